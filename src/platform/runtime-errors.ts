type Handler = (error: unknown, isFatal?: boolean) => void

type Runtime = {
  ErrorUtils?: { getGlobalHandler(): Handler; setGlobalHandler(handler: Handler): void }
  HermesInternal?: {
    enablePromiseRejectionTracker?(options: {
      allRejections: boolean
      onUnhandled(id: number, reason: unknown): void
      onHandled(id: number): void
    }): void
  }
}

const { ErrorUtils, HermesInternal } = globalThis as Runtime

/** Replaces the runtime's handler, which the new one gets as `next`. Returns what undoes this. */
export function interceptErrors(
  handler: (error: unknown, isFatal: boolean, next: Handler) => void,
) {
  if (!ErrorUtils) return () => {}
  const previous = ErrorUtils.getGlobalHandler()
  ErrorUtils.setGlobalHandler((error, isFatal) => handler(error, Boolean(isFatal), previous))
  return () => ErrorUtils.setGlobalHandler(previous)
}

/** Reports every promise that fails without a handler. */
export function watchUnhandledRejections(listener: (reason: unknown) => void) {
  let active = true
  HermesInternal?.enablePromiseRejectionTracker?.({
    allRejections: true,
    onUnhandled: (_id, reason) => {
      if (active) listener(reason)
    },
    onHandled: () => {},
  })
  return () => {
    active = false
  }
}
