import { AsyncLocalStorage } from 'node:async_hooks'

/**
 * The hosted project's interfaces and the REST paths share one embedded database, which has a single
 * session. One request uses it at a time: otherwise a statement could run in the transaction of
 * another request.
 */
export function createLock() {
  const holding = new AsyncLocalStorage<true>()
  let last: Promise<unknown> = Promise.resolve()
  return function exclusive<T>(work: () => Promise<T>): Promise<T> {
    if (holding.getStore()) return work()
    const result = last.then(() => holding.run(true, work))
    last = result.catch(() => undefined)
    return result
  }
}
