import { useQuery, useQueryClient } from '@tanstack/react-query'
import { useRef, useState } from 'react'
import { extractError } from '../errors'
import { useInView } from './in-view'
import { keepAnswer, type OfflineCopy, useOfflineCopy } from './offline-copy'
import { useAccount } from './use-account'
import { countSentWrites, useWaitingWrites, type WaitingWrite } from './waiting-writes'

export type Page<T> = { rows: T[]; hasMore: boolean }
type LoadedPages<T> = Page<T> & { next: number; sentBefore: number }

type PagedOptions<T> = {
  key: readonly unknown[]
  page: (page: number) => Promise<Page<T>>
  enabled?: boolean
  /** The first page is kept on the phone under this key. */
  offlineCopy?: OfflineCopy
  /** Lays a change that still waits on the phone over the rows, where filter and search fit. */
  waiting?: (rows: T[], write: WaitingWrite) => T[]
}

const withNewRows = <T extends { id: string }>(rows: T[], more: T[]) => {
  const known = new Set(rows.map((row) => row.id))
  return [...rows, ...more.filter((row) => !known.has(row.id))]
}

/**
 * A list that the server gives page by page. A reload asks for page 0 alone; its answer replaces
 * all that was loaded, and later pages come back by scrolling.
 */
export function usePagedRecords<T extends { id: string }>(options: PagedOptions<T>) {
  const { key, page, enabled = true, offlineCopy, waiting } = options
  const account = useAccount()
  const inView = useInView()
  const client = useQueryClient()
  const asks = enabled && account !== null
  const queryKey = ['list', account, ...key]
  const query = useQuery<LoadedPages<T>>({
    queryKey,
    queryFn: async () => {
      const sentBefore = await countSentWrites()
      const first = await page(0)
      keepAnswer(account, offlineCopy, first.rows)
      return { ...first, next: 1, sentBefore }
    },
    enabled: asks,
    subscribed: inView,
    // Who comes back to a list that they had scrolled far keeps their place, unless something changed.
    refetchOnMount: ({ state }) => state.isInvalidated || state.data?.next === 1,
  })
  const { copied, reading } = useOfflineCopy<T[]>(account, offlineCopy, asks && !query.data)
  const writes = useWaitingWrites(query.data?.sentBefore)

  const [loadingMore, setLoadingMore] = useState(false)
  const running = useRef<LoadedPages<T> | null>(null)

  const loadMore = async () => {
    const loaded = query.data
    if (!loaded?.hasMore || running.current === loaded) return
    running.current = loaded
    setLoadingMore(true)
    try {
      const more = await page(loaded.next)
      // A reload that came meanwhile began the list anew: these rows no longer follow on its own.
      const followsOn = client.getQueryData(queryKey) === loaded
      if (followsOn) {
        client.setQueryData<LoadedPages<T>>(
          queryKey,
          {
            ...loaded,
            rows: withNewRows(loaded.rows, more.rows),
            hasMore: more.hasMore,
            next: loaded.next + 1,
          },
          { updatedAt: query.dataUpdatedAt },
        )
      }
    } catch {
      // The rows stay; scrolling on asks for the page again.
    } finally {
      if (running.current === loaded) {
        running.current = null
        setLoadingMore(false)
      }
    }
  }

  /** Takes out a row that the server has just removed, without waiting for the next answer. */
  const remove = (id: string) =>
    client.setQueryData<LoadedPages<T>>(
      queryKey,
      (loaded) => loaded && { ...loaded, rows: loaded.rows.filter((row) => row.id !== id) },
      { updatedAt: query.dataUpdatedAt },
    )

  // That there was nothing some time ago is no answer.
  const stored = query.data?.rows ?? (copied?.length ? copied : undefined)
  const rows = waiting ? writes.reduce(waiting, stored ?? []) : (stored ?? [])
  const nothing = stored === undefined

  return {
    rows,
    loading: asks && nothing && (query.isFetching || query.isPending || reading),
    refreshing: query.isFetching && !nothing,
    loadingMore,
    error:
      asks && nothing && query.error && !reading && !query.isFetching
        ? extractError(query.error)
        : null,
    /** What is shown is an earlier answer: the newest read failed. */
    isOutdated: !nothing && query.isError,
    /** The last page loaded, counted from 0. */
    page: (query.data?.next ?? 1) - 1,
    hasMore: query.data?.hasMore ?? false,
    /** Reads again; a failure is told to whoever asked, since what is shown stays. */
    refresh: async () => {
      const { error } = await query.refetch()
      return { error: error && extractError(error) }
    },
    loadMore,
    remove,
  }
}
