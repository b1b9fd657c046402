import { makeTimeoutError } from './errors'

/** Runs a request and cancels it when it takes longer than that. */
export async function withTimeout<T>(
  milliseconds: number,
  request: (signal: AbortSignal) => Promise<T>,
): Promise<T> {
  const controller = new AbortController()
  const timer = setTimeout(() => controller.abort(), milliseconds)
  try {
    return await request(controller.signal)
  } catch (error) {
    throw controller.signal.aborted ? makeTimeoutError() : error
  } finally {
    clearTimeout(timer)
  }
}

/** Waits for a call of the Supabase client, which can't be cancelled, but not for ever. */
export async function withSupabaseTimeout<T>(milliseconds: number, call: Promise<T>): Promise<T> {
  let timer: ReturnType<typeof setTimeout> | undefined
  const limit = new Promise<never>((_, reject) => {
    timer = setTimeout(() => reject(new Error('SUPABASE_AUTH_TIMEOUT')), milliseconds)
  })
  return Promise.race([call, limit]).finally(() => clearTimeout(timer))
}
