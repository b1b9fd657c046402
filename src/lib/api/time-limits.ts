import { makeTimeoutError } from './errors'

/** What a call comes to, or what `late` gives when it takes longer than that. */
export function within<T, L>(milliseconds: number, call: Promise<T>, late: () => L) {
  let timer: ReturnType<typeof setTimeout> | undefined
  const limit = new Promise<void>((resolve) => {
    timer = setTimeout(resolve, milliseconds)
  }).then(late)
  return Promise.race([call, limit]).finally(() => clearTimeout(timer))
}

/**
 * Runs a request and cancels it when it takes longer than that. The time begins anew whenever it
 * says that it has `moved`; when it is no longer wanted by then, it ends at once. A phone may end a
 * cancelled request as if its answer were complete, or not at all: nobody hears of it any more.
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
