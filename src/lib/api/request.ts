import { postWithProgress } from '@/platform/post-with-progress'
import { currentUserId } from '../account'
import { parseJson } from '../json'
import { messageOf } from '../message-of'
import { settings } from '../settings'
import { forceRefreshToken, readToken, type Token } from './auth-token'
import {
  AccountChangedError,
  ApiError,
  makeBrokenAnswerError,
  makeUnansweredError,
  NetworkError,
  NoRenewalError,
  SessionEndedError,
} from './errors'
import { getSupportToken } from './support-token'
import { withTimeout } from './time-limits'

export const API_BASE = settings.apiUrl

const HEALTH_MS = 4000

/** For whom a call is made: fixed when it begins, whatever happens on the phone meanwhile. */
export type Caller = {
  userId: string | null
  supportToken: string | null
  /** Sends the operator's own token in support mode too, for rows that are theirs. */
  asSelf?: boolean
}

export const currentCaller = (): Caller => ({
  userId: currentUserId(),
  supportToken: getSupportToken(),
})

export type Request = {
  method?: string
  /** `API_BASE` unless another service is asked. */
  base?: string
  path: string
  /** JSON text. */
  body?: string
  /** Names a write to the server, which books it once however often it arrives. */
  key?: string
  caller: Caller
  /** In milliseconds, for each sending; with `timeoutSpansResend`, for both together. */
  timeout: number
  timeoutSpansResend?: boolean
  /** The time-out starts anew each time that a part of the body has been sent. */
  isUpload?: boolean
  /** An upload ends early when nobody wants it any more. */
  isWanted?: () => boolean
}

/** `body` is undefined when it is no JSON. */
type Answer = { status: number; body: unknown }

type Headers = Record<string, string>

/** Sends a request under the rights of its caller. */
export async function send(request: Request): Promise<Answer> {
  const { supportToken, asSelf } = request.caller
  return supportToken && !asSelf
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
  const second = await exchange(again, resolveAuthHeaders(fresh, request.caller))
  if (second.status === 401 && fresh.text === null) throw new SessionEndedError()
  return second
}

function resolveAuthHeaders(token: Token, caller: Caller): Headers {
  const isOthers = caller.userId && token.userId && token.userId !== caller.userId
  if (isOthers) throw new AccountChangedError()
  return token.text === null ? {} : { Authorization: `Bearer ${token.text}` }
}

/** A caller without a `userId` began before the session was restored: that is no change. */
const isStillThere = ({ userId, supportToken }: Caller) =>
  supportToken === getSupportToken() && (userId === null || userId === currentUserId())

async function exchange(request: Request, auth: Headers): Promise<Answer> {
  const { method = 'GET', base = API_BASE, path, body, key, caller, timeout } = request
  if (!isStillThere(caller)) throw new AccountChangedError()
  const isRead = method === 'GET'
  const headers = {
    'Content-Type': 'application/json',
    ...(isRead && { 'Cache-Control': 'no-cache' }),
    ...(key && { 'Idempotency-Key': key }),
    ...auth,
  }
  const cache = isRead ? 'no-store' : undefined
  const { status, text } = await withTimeout(timeout, (signal, moved) =>
    (request.isUpload
      ? postWithProgress(base + path, { body, headers, signal }, () => moved(request.isWanted?.()))
      : fetchText(base + path, { method, body, headers, cache, signal })
    ).catch((error: unknown) => {
      throw new NetworkError(messageOf(error))
    }),
  )
  const answer = { status, body: parseJson(text) }
  // A 4xx page may be a proxy's. It is the server's own if the server can be reached.
  const isRefusingPage = isClientError(status) && answer.body === undefined && base === API_BASE
  return isRefusingPage && (await isServerUp()) ? { status, body: {} } : answer
}

async function fetchText(address: string, init: RequestInit) {
  // After a redirect another server would answer, and a write would become a GET.
  const answer = await fetch(address, { ...init, redirect: 'error' })
  noteServerTime(answer.headers.get('Date'))
  return { status: answer.status, text: await answer.text() }
}

/** Whether the server itself answers, and not a proxy or a login page on the way to it. */
export const isServerUp = (timeout = HEALTH_MS) =>
  withTimeout(timeout, (signal) => fetchText(`${API_BASE}/healthz`, { signal })).then(
    ({ status, text }) => status >= 200 && status < 300 && !/^\s*</.test(text),
    () => false,
  )

/** A `Date` header has whole seconds and arrives late, so a smaller difference means nothing. */
const SAME_TIME_MS = 5000

let serverAhead = 0

function noteServerTime(date: string | null) {
  const time = Date.parse(date ?? '')
  if (Math.abs(time - toServerTime()) > SAME_TIME_MS) serverAhead = time - Date.now()
}

/** Turns a time of the phone's clock, which people may have set wrong, into the server's. */
export const toServerTime = (phoneTime = Date.now()) => phoneTime + serverAhead

type Failure = { error?: unknown; code?: unknown } | null | undefined

const isClientError = (status: number) => status >= 400 && status < 500

const errorIn = (body: unknown) => (body as Failure)?.error ?? false

/** Whether the server itself failed (`{ error }`) or refused (JSON): a proxy sends other pages. */
export const isServersOwnError = ({ status, body }: Answer) =>
  errorIn(body) !== false || (isClientError(status) && body !== undefined)

/** Returns the value of an answer, or throws its failure or refusal. */
export function resultOf<T>(answer: Answer): T {
  const { status, body } = answer
  if (status === 204) return {} as T
  // On a phone a cut-off answer looks complete. Only its broken JSON gives it away.
  if (status < 300 && body !== undefined) return body as T
  if (!isServersOwnError(answer)) throw makeBrokenAnswerError(status)
  const error = errorIn(body) === false ? `API error ${status}` : errorIn(body)
  const code = (body as Failure)?.code
  const message = typeof error === 'string' ? error : JSON.stringify(error)
  throw new ApiError(message, typeof code === 'string' ? code : undefined, status)
}

/** Returns a change's result. Without an answer it may have been made, and the error says so. */
export const sendChange = <T>(request: Request): Promise<T> =>
  send(request)
    .then(resultOf<T>)
    .catch((error: unknown) => {
      const mayBeDone = error instanceof NetworkError && !(error instanceof NoRenewalError)
      throw mayBeDone ? makeUnansweredError(error) : error
    })
