import { useQueryClient } from '@tanstack/react-query'
import { useRef, useState } from 'react'
import type { ApplyWrite } from './answer'
import { applyToPage, type Page, rowsOfPages } from './pages'
import { type OfflineCopy, readAnswer } from './read-answer'
import { type LoadedAnswer, useAnswer } from './use-answer'

type PagedOptions<T> = {
  key: readonly unknown[]
  page: (page: number) => Promise<Page<T>>
  enabled?: boolean
  /** What to say when a failure carries no message of its own. */
  fallback?: string
  /** Where the first page is stored on the phone. */
  offlineCopy?: OfflineCopy
  /** Applies a write of this phone to the rows, where filter and search fit. */
  applyWrite?: ApplyWrite<T[]>
}

/**
 * A list that the server gives page by page. A reload asks for page 0 alone; its answer replaces
 * all that was loaded, and later pages come back by scrolling.
 */
export function usePagedRecords<T extends { id: string }>(options: PagedOptions<T>) {
  const { key, page, enabled = true, offlineCopy, fallback } = options
  const applyWrite = options.applyWrite && applyToPage(options.applyWrite)
  const client = useQueryClient()
  const { account, queryKey, query, answer, writes, blank, state } = useAnswer<Page<T>>(
    {
      key: ['list', ...key],
      read: () => page(0),
      // An empty copy doesn't count, because there may be records by now.
      isWorthShowing: ({ rows }) => rows.length > 0,
      enabled,
      offlineCopy,
      applyWrite,
      fallback,
    },
    // A list that was scrolled far keeps its place when it opens again, unless something changed.
    { refetchOnMount: ({ state }) => state.isInvalidated || !state.data?.later },
  )
  const loaded = query.data
  const later = loaded?.later ?? []
  const hasMore = (later.at(-1) ?? loaded)?.value.hasMore ?? false

  const [loadingMore, setLoadingMore] = useState(false)
  const running = useRef<LoadedAnswer<Page<T>> | null>(null)

  const loadMore = async () => {
    if (!loaded || !hasMore || running.current === loaded) return
    running.current = loaded
    setLoadingMore(true)
    const read = () => page(later.length + 1)
    // After a failure, or with a write in doubt, the page isn't added: scrolling on reads it again.
    const more = await readAnswer(account, { read, applyWrite }).catch(() => null)
    // If a reload began the list anew meanwhile, these rows no longer follow its last one.
    if (more?.inDoubt.length === 0 && client.getQueryData(queryKey) === loaded) {
      const longer = { ...loaded, later: [...later, more.answer] }
      client.setQueryData(queryKey, longer, { updatedAt: query.dataUpdatedAt })
    }
    if (running.current === loaded) {
      running.current = null
      setLoadingMore(false)
    }
  }

  return {
    ...state,
    rows: rowsOfPages([answer ?? blank({ rows: [], hasMore }), ...later], writes, applyWrite),
    loadingMore,
    /** The last page loaded, counted from 0. */
    page: later.length,
    hasMore,
    loadMore,
  }
}
