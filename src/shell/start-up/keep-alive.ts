import { useEffect } from 'react'
import { dlog } from '@/lib/log'
import { settings } from '@/lib/settings'
import { currentAppState, watchAppState } from '@/platform/app-state'

const PERIOD_MS = 240_000

/** Keeps the server awake for the next request; nobody waits for the answer. */
export function pingServer() {
  fetch(`${settings.apiUrl}/healthz`).catch(() => {})
}

/** Pings while the app is in the foreground, and calls back when it returns there. */
export function useKeepAlive(onReturn: () => void) {
  useEffect(() => {
    let timer: ReturnType<typeof setInterval> | undefined
    const start = () => {
      timer ??= setInterval(pingServer, PERIOD_MS)
    }
    const stop = () => {
      clearInterval(timer)
      timer = undefined
    }

    let last = currentAppState()
    start()
    const stopWatching = watchAppState((state) => {
      dlog('APP_STATE_CHANGED', { from: last, to: state })
      last = state
      if (state !== 'active') return stop()
      start()
      pingServer()
      onReturn()
    })
    return () => {
      stopWatching()
      stop()
    }
  }, [onReturn])
}
