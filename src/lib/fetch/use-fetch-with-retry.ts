import { useEffect, useRef, useState } from 'react'
import { subscribeToDataChanges } from '@/lib/data-changes'
import { oneAtATime } from './one-at-a-time'

type Options = { errorMessage?: string; autoFetch?: boolean; subscribeToChanges?: boolean }
type Loaded<T> = { data: T | null; loading: boolean; error: string | null }

const messageOf = (failure: unknown) =>
  typeof failure === 'object' && failure && 'message' in failure ? failure.message : undefined

/**
 * Holds what a loading function gives for a screen. Once there is something to show, reloads are
 * quiet and a failed one leaves it standing; `refresh` shows the loading state and a failure again.
 */
export function useFetchWithRetry<T>(
  load: () => Promise<T>,
  {
    errorMessage = 'فشل تحميل البيانات. يرجى المحاولة مجدداً.',
    autoFetch = true,
    subscribeToChanges = false,
  }: Options = {},
) {
  const [loaded, setLoaded] = useState<Loaded<T>>({ data: null, loading: autoFetch, error: null })
  const latest = useRef({ load, errorMessage })
  useEffect(() => {
    latest.current = { load, errorMessage }
  })

  const quiet = useRef(false)
  const request = useRef<() => Promise<void>>(undefined)
  const ask = () =>
    (request.current ??= oneAtATime(async () => {
      const isQuiet = quiet.current
      quiet.current = true
      if (!isQuiet) setLoaded((before) => ({ ...before, loading: true, error: null }))
      try {
        const data = await latest.current.load()
        setLoaded({ data, loading: false, error: null })
      } catch (failure) {
        const message = messageOf(failure)
        if (isQuiet) return
        quiet.current = false
        setLoaded((before) => ({
          ...before,
          loading: false,
          error: typeof message === 'string' ? message : latest.current.errorMessage,
        }))
      }
    }))()

  const refresh = () => {
    quiet.current = false
    return ask()
  }

  useEffect(() => {
    if (autoFetch) void ask()
    // eslint-disable-next-line react-hooks/exhaustive-deps -- once, when the screen is first shown
  }, [])

  return { ...loaded, refresh }
}
