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
 * Runs a request and cancels it when it takes longer than that. A phone may end a cancelled request
 * as if its answer were complete, or not at all: nobody hears of it any more.
 */
export async function withTimeout<T>(
  milliseconds: number,
  request: (signal: AbortSignal) => Promise<T>,
): Promise<T> {
  const controller = new AbortController()
  try {
    return await within(milliseconds, request(controller.signal), () => {
      throw makeTimeoutError()
    })
  } catch (error) {
    controller.abort()
    throw error
  }
}

/** Waits for a call of the Supabase client, which can't be cancelled, but not for ever. */
export const withSupabaseTimeout = <T>(milliseconds: number, call: Promise<T>): Promise<T> =>
  within(milliseconds, call, () => {
    throw new Error('SUPABASE_AUTH_TIMEOUT')
  })
