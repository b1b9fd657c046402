import { useEffect } from 'react'
import { dlog, flushRemoteLogs } from '@/lib/log'
import { interceptErrors, watchUnhandledRejections } from '@/platform/runtime-errors'
import { emitGlobalError } from '@/ui/states/global-errors'

const WINDOW_MS = 10_000
const FATAL_LIMIT = 3

function formatReason(reason: unknown) {
  if (reason instanceof Error) return reason.message
  return typeof reason === 'string' ? reason : 'حدث خطأ غير متوقع'
}

/**
 * The runtime's own handler ends the app after a fatal error. So it gets only every third fatal one
 * in quick succession, and all that are not fatal.
 */
function createFatalFilter() {
  let start = -Infinity
  let count = 0
  return (isFatal: boolean) => {
    if (!isFatal) return true
    if (Date.now() - start > WINDOW_MS) {
      start = Date.now()
      count = 0
    }
    count++
    if (count < FATAL_LIMIT) return false
    count = 0
    return true
  }
}

/** Logs what no error boundary catches, and tells the person in the banner. */
export function useErrorReports() {
  useEffect(() => {
    const passesOn = createFatalFilter()
    const stopIntercepting = interceptErrors((error, isFatal, next) => {
      const msg = formatReason(error)
      const { name, stack } = error instanceof Error ? error : {}
      dlog('JS_ERROR', {
        msg,
        fatal: isFatal,
        name,
        stack: stack?.split('\n').slice(0, 6).join(' | '),
      })
      void flushRemoteLogs()
      emitGlobalError(msg)
      if (passesOn(isFatal)) next(error, isFatal)
    })
    const stopWatching = watchUnhandledRejections((reason) => {
      const msg = formatReason(reason instanceof Error ? reason : new Error(String(reason)))
      dlog('UNHANDLED_PROMISE_REJECTION', { msg })
      emitGlobalError(msg)
    })
    return () => {
      stopIntercepting()
      stopWatching()
    }
  }, [])
}
