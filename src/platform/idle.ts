/** Runs a task once nothing more urgent is to be done; returns how to call that off. */
export function whenIdle(task: () => void): () => void {
  // Not every browser has the idle queue.
  if (typeof requestIdleCallback !== 'function') {
    const timer = setTimeout(task, 200)
    return () => clearTimeout(timer)
  }
  const request = requestIdleCallback(task, { timeout: 2000 })
  return () => cancelIdleCallback(request)
}
