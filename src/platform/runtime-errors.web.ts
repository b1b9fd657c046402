/** The browser's handler of errors can't be replaced; it reports them in its console. */
export const interceptErrors = () => () => {}

export function watchUnhandledRejections(listener: (reason: unknown) => void) {
  const report = (event: PromiseRejectionEvent) => listener(event.reason)
  window.addEventListener('unhandledrejection', report)
  return () => window.removeEventListener('unhandledrejection', report)
}
