import { useEffect } from 'react'
import { noteFirstScreen, whenIdle } from '@/platform/idle'
import { hideSplash } from '@/platform/splash'

const TIMEOUT_MS = 8000

const showScreens = () => void hideSplash().then(noteFirstScreen)

/** Hides the splash screen when there is something to see, or when the wait gets long. */
export function useSplash(busy: boolean) {
  useEffect(() => {
    const timer = setTimeout(showScreens, TIMEOUT_MS)
    return () => clearTimeout(timer)
  }, [])

  useEffect(() => (busy ? undefined : whenIdle(showScreens)), [busy])
}
