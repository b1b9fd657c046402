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

let tell: () => void
const firstScreen = new Promise<void>((resolve) => {
  tell = resolve
})

/** Says that there is something to see: the work that it can do without may begin. */
export const tellFirstScreen = () => tell()

/** Runs a task that the first screen can do without; returns how to call it off. */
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
