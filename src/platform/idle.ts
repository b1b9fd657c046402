/** Runs a task once nothing more urgent is to be done; returns what cancels it. */
export function whenIdle(task: () => void): () => void {
  // Not every browser has the idle queue.
  if (typeof requestIdleCallback !== 'function') {
    const timer = setTimeout(task, 200)
    return () => clearTimeout(timer)
  }
  const request = requestIdleCallback(task, { timeout: 2000 })
  return () => cancelIdleCallback(request)
}

let resolveFirstScreen: () => void
const firstScreen = new Promise<void>((resolve) => {
  resolveFirstScreen = resolve
})

/** Called when the first screen shows, so that the tasks of `afterFirstScreen` may begin. */
export const noteFirstScreen = () => resolveFirstScreen()

/** Runs a task that the first screen doesn't need, after that screen; returns what cancels it. */
export function afterFirstScreen(task: () => void): () => void {
  let wanted = true
  void firstScreen.then(() =>
    whenIdle(() => {
      if (wanted) task()
    }),
  )
  return () => {
    wanted = false
  }
}
