import { currentUserId } from '../account'
import { settings } from '../settings'
import { forceRefreshToken, readToken, type Token } from './auth-token'
import { AccountChangedError, ApiError, makeBrokenAnswerError, NetworkError } from './errors'
import { getSupportToken } from './support-token'
import { withTimeout } from './time-limits'

export const API_BASE = settings.apiUrl

/** For whom a call is made: fixed when it begins, whatever happens on the phone meanwhile. */
export type Caller = { userId: string | null; supportToken: string | null }

export const currentCaller = (): Caller => ({
  userId: currentUserId(),
  supportToken: getSupportToken(),
})

export type Request = {
  method?: string
  path: string
  /** JSON text. */
  body?: string
  /** Names a write to the server, which books it once however often it arrives. */
  key?: string
  caller: Caller
  /** Milliseconds that each send may take, or the first send and the second together. */
  timeout: number
  timeoutSpansResend?: boolean
}

export type Answer = { status: number; ok: boolean; text: string }

type Headers = Record<string, string>

/** Sends a request under the rights of its caller. */
export async function send(request: Request): Promise<Answer> {
  const { supportToken } = request.caller
  return supportToken
    ? exchange(request, { Authorization: `Bearer ${supportToken}`, 'x-support-mode': 'true' })
    : withRefreshOn401(request)
}

/** Sends once more with a new token when the server refuses the old one. */
async function withRefreshOn401(request: Request) {
  const token = await readToken()
  const start = Date.now()
  const answer = await exchange(request, resolveAuthHeaders(token, request.caller))
  if (answer.status !== 401) return answer

  const fresh = await forceRefreshToken(token.text)
  const spent = request.timeoutSpansResend ? Date.now() - start : 0
  const again = { ...request, timeout: request.timeout - spent }
  return exchange(again, resolveAuthHeaders(fresh, request.caller))
}

function resolveAuthHeaders(token: Token, caller: Caller): Headers {
  const isOthers = caller.userId && token.userId && token.userId !== caller.userId
  if (isOthers) throw new AccountChangedError()
  return token.text === null ? {} : { Authorization: `Bearer ${token.text}` }
}

/** At the start of the app a call may begin before its session is there: that is no change. */
const isStillThere = ({ userId, supportToken }: Caller) =>
  supportToken === getSupportToken() && (userId === null || userId === currentUserId())

async function exchange(request: Request, auth: Headers): Promise<Answer> {
  const { method = 'GET', path, body, key, caller, timeout } = request
  if (!isStillThere(caller)) throw new AccountChangedError()
  const isRead = method === 'GET'
  const headers = {
    'Content-Type': 'application/json',
    ...(isRead && { 'Cache-Control': 'no-cache' }),
    ...(key && { 'Idempotency-Key': key }),
    ...auth,
  }
  return withTimeout(timeout, async (signal) => {
    try {
      const cache = isRead ? 'no-store' : undefined
      const answer = await fetch(API_BASE + path, { method, body, headers, cache, signal })
      noteServerTime(answer.headers.get('Date'))
      return { status: answer.status, ok: answer.ok, text: await answer.text() }
    } catch (error) {
      throw new NetworkError(error instanceof Error ? error.message : String(error))
    }
  })
}

let serverAhead = 0

function noteServerTime(date: string | null) {
  const time = Date.parse(date ?? '')
  if (time) serverAhead = time - Date.now()
}

/** A time on the phone's clock, which people set by hand, as the server would have written it. */
export const toServerTime = (phoneTime: number) => phoneTime + serverAhead

/** What a request came to; a failure or refusal as an error. */
export function resultOf<T>(answer: Answer): T {
  if (!answer.ok) throw failureOf(answer)
  if (answer.status === 204) return {} as T
  try {
    return JSON.parse(answer.text)
  } catch {
    // The phone takes an answer that broke off for a whole one.
    throw makeBrokenAnswerError()
  }
}

function failureOf({ status, text }: Answer) {
  const { error, code } = readFields(text)
  const message =
    typeof error === 'string' ? error : error ? JSON.stringify(error) : `API error ${status}`
  return new ApiError(message, typeof code === 'string' ? code : undefined, status)
}

function readFields(text: string): { error?: unknown; code?: unknown } {
  try {
    return JSON.parse(text) ?? {}
  } catch {
    return {}
  }
}
