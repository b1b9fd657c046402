/** The browser hands errors to no replaceable handler; it reports them in its console. */
export const interceptErrors = () => () => {}

export function watchUnhandledRejections(listener: (reason: unknown) => void) {
  const report = (event: PromiseRejectionEvent) => listener(event.reason)
  window.addEventListener('unhandledrejection', report)
  return () => window.removeEventListener('unhandledrejection', report)
}
