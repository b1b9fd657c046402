export const TOO_LATE = Symbol('too late')

/** What a task gives, or TOO_LATE once its time is over. The task itself is not stopped. */
export async function within<T>(milliseconds: number, task: Promise<T>) {
  let timer: ReturnType<typeof setTimeout> | undefined
  const limit = new Promise<typeof TOO_LATE>((resolve) => {
    timer = setTimeout(() => resolve(TOO_LATE), milliseconds)
  })
  return Promise.race([task, limit]).finally(() => clearTimeout(timer))
}
