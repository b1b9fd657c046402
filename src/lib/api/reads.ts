import { deviceIsOffline } from './connection'
import { ApiError, makeOfflineError } from './errors'
import { withLogLines } from './log-lines'
import { currentCaller, isServersOwnError, type Request, resultOf, send } from './request'
import { withRetry } from './retry'

async function attemptGet<T>(request: Request): Promise<T> {
  const answer = await send(request)
  if (answer.status === 304) return [] as T
  if (answer.status < 500 || !isServersOwnError(answer)) return resultOf(answer)
  throw new ApiError(`API error ${answer.status}`, undefined, answer.status)
}

/**
 * Reads from the server. After a failure that may pass it asks again, three times in all at most.
 * `asSelf` reads what belongs to the signed-in person, even in support mode.
 */
export async function apiGet<T = unknown>(path: string, { asSelf = false } = {}): Promise<T> {
  const caller = { ...currentCaller(), asSelf }
  if (await deviceIsOffline()) throw makeOfflineError()
  return withLogLines('API_REQUEST', path, () =>
    withRetry(() => attemptGet<T>({ path, caller, timeout: 15000 }), 3, 2000),
  )
}

/** For short look-ups that a form waits for: the answer comes soon or not at all. */
export async function apiGetFast<T = unknown>(path: string): Promise<T> {
  const caller = currentCaller()
  if (await deviceIsOffline()) throw makeOfflineError()
  return withRetry(
    () => attemptGet<T>({ path, caller, timeout: 4000, timeoutSpansResend: true }),
    2,
    800,
  )
}
