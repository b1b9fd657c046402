import { useEffect, useState, useSyncExternalStore } from 'react'
import { subscribeToDataChanges } from '@/lib/data-changes'
import { heldState } from '../held-state'
import { oneAtATime } from '../one-at-a-time'

type Loaded<T> = { data: T | null; loading: boolean; error: string | null }

const messageOf = (failure: unknown) =>
  typeof failure === 'object' && failure && 'message' in failure ? failure.message : undefined

function createFetcher<T>(loading: boolean) {
  const loaded = heldState<Loaded<T>>({ data: null, loading, error: null })
  let source: { load: () => Promise<T>; errorMessage: string } | undefined
  let isAsked = true

  const request = oneAtATime(async () => {
    if (!source) return
    // What was asked for shows that it loads, and that it failed; any other reload is quiet.
    const isQuiet = !isAsked
    isAsked = false
    if (!isQuiet) loaded.change({ loading: true, error: null })
    try {
      loaded.change({ data: await source.load(), loading: false, error: null })
    } catch (failure) {
      if (isQuiet) return
      isAsked = true
      const message = messageOf(failure)
      loaded.change({
        loading: false,
        error: typeof message === 'string' ? message : source.errorMessage,
      })
    }
  })

  return {
    ...loaded,
    request,
    refresh() {
      isAsked = true
      return request()
    },
    loadWith(load: () => Promise<T>, errorMessage: string) {
      source = { load, errorMessage }
    },
  }
}

/**
 * Holds what a loading function gives for a screen. Once there is something to show, a reload is
 * quiet and a failed one leaves it standing; `refresh` shows the loading state and a failure again.
 */
export function useFetchWithRetry<T>(
  load: () => Promise<T>,
  {
    errorMessage = 'فشل تحميل البيانات. يرجى المحاولة مجدداً.',
    autoFetch = true,
    subscribeToChanges = false,
  }: { errorMessage?: string; autoFetch?: boolean; subscribeToChanges?: boolean } = {},
) {
  const [fetcher] = useState(() => createFetcher<T>(autoFetch))
  const loaded = useSyncExternalStore(fetcher.subscribe, fetcher.get, fetcher.get)

  useEffect(() => fetcher.loadWith(load, errorMessage), [fetcher, load, errorMessage])
  useEffect(() => {
    if (autoFetch) void fetcher.request()
  }, [fetcher, autoFetch])
  useEffect(() => {
    if (subscribeToChanges) return subscribeToDataChanges(() => void fetcher.request())
  }, [fetcher, subscribeToChanges])

  return { ...loaded, refresh: fetcher.refresh }
}
