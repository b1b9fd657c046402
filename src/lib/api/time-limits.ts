import { makeTimeoutError } from './errors'

/** The result of the call, or that of `late` if the call takes longer than `milliseconds`. */
export function within<T, L>(milliseconds: number, call: Promise<T>, late: () => L) {
  let timer: ReturnType<typeof setTimeout> | undefined
  const limit = new Promise<void>((resolve) => {
    timer = setTimeout(resolve, milliseconds)
  }).then(late)
  return Promise.race([call, limit]).finally(() => clearTimeout(timer))
}

/**
 * Runs a request, and cancels it after `milliseconds`. Each call of `moved` starts that time anew,
 * or cancels the request at once when it is no longer wanted. The caller gets the time-out first,
 * because a phone may end a cancelled request as if its answer were complete, or never.
 */
export function withTimeout<T>(
  milliseconds: number,
  request: (signal: AbortSignal, moved: (isWanted?: boolean) => void) => Promise<T>,
): Promise<T> {
  const controller = new AbortController()
  let timer: ReturnType<typeof setTimeout> | undefined
  return new Promise<T>((resolve, reject) => {
    const end = () => {
      reject(makeTimeoutError())
      controller.abort()
    }
    const countAnew = (isWanted = true) => {
      clearTimeout(timer)
      if (isWanted) timer = setTimeout(end, milliseconds)
      else end()
    }
    countAnew()
    request(controller.signal, countAnew).then(resolve, reject)
  }).finally(() => clearTimeout(timer))
}

/** Waits for a call of the Supabase client, which can't be cancelled, but not for ever. */
export const withSupabaseTimeout = <T>(milliseconds: number, call: Promise<T>): Promise<T> =>
  within(milliseconds, call, () => {
    throw new Error('SUPABASE_AUTH_TIMEOUT')
  })
