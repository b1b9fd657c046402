import { AsyncLocalStorage } from 'node:async_hooks'

/**
 * The hosted project's interfaces and the REST paths share one embedded database, which knows a
 * single session. So that no statement lands in another request's transaction, one request holds
 * the database at a time.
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
