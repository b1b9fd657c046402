import { useEffect } from 'react'
import { whenIdle } from '@/platform/idle'
import { hideSplash } from '@/platform/splash'

const LIMIT_MS = 8000

/** Takes the splash screen away when there is something to see, or when the wait gets long. */
export function useSplash(busy: boolean) {
  useEffect(() => {
    const timer = setTimeout(hideSplash, LIMIT_MS)
    return () => clearTimeout(timer)
  }, [])

  useEffect(() => (busy ? undefined : whenIdle(hideSplash)), [busy])
}
