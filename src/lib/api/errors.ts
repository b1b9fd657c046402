import { messageOf } from '../message-of'

/** The server's refusal or failure: an answer came, and this is what it said. */
export class ApiError extends Error {
  override name = 'ApiError'

  constructor(
    message: string,
    readonly code?: string,
    readonly status?: number,
  ) {
    super(message)
  }
}

const NO_ANSWER = 'تعذّر الوصول إلى الخادم. تحقق من اتصالك وأعد المحاولة.'

/** No answer came, so nobody knows whether the server has done what it was asked. */
export class NetworkError extends Error {
  constructor(
    /** For the log. */
    message: string,
    /** For people. */
    readonly explanation = NO_ANSWER,
    override name = 'NetworkError',
    /** The HTTP status of a page that came instead of the server's answer. */
    readonly status?: number,
  ) {
    super(message)
  }
}

export const OFFLINE = 'لا يوجد اتصال بالإنترنت'

/** For what must not overtake an earlier write that still waits. */
export const makeTooEarlyError = () =>
  new Error('لم يصل تغيير سابق إلى الخادم بعد. أعد المحاولة بعد قليل.')

/** The phone has no connection, so nothing was sent. */
export const makeOfflineError = () => new NetworkError(OFFLINE, OFFLINE, 'OfflineError')

export const makeTimeoutError = () =>
  new NetworkError(
    'Request timed out',
    'انتهت مهلة الاتصال. تحقق من اتصالك وأعد المحاولة.',
    'TimeoutError',
  )

/** The answer was cut off, or did not come from the server. */
export const makeBrokenAnswerError = (status: number) =>
  new NetworkError(
    `No answer of the server (HTTP ${status})`,
    undefined,
    'BrokenAnswerError',
    status,
  )

export const MAY_BE_DONE = 'لم يصل رد الخادم، وربما نُفّذ الطلب. راجع القائمة قبل إعادة المحاولة.'

/** A change left the phone and got no answer, so the server may have made it. */
export const makeUnansweredError = (cause: unknown) =>
  new NetworkError(`Unanswered: ${messageOf(cause)}`, MAY_BE_DONE, 'UnansweredError')

/** Looks at the text, because the Supabase client reports nothing else of an error. */
export const isUnanswered = (error: unknown) =>
  /^(UnansweredError: )?Unanswered: /.test(String((error as Partial<Error> | null)?.message))

/**
 * Somebody else took over the phone, or support mode began or ended, before the request was sent.
 */
export class AccountChangedError extends Error {
  override name = 'AccountChangedError'

  constructor() {
    super('تغيّر الحساب قبل إرسال الطلب. أعد المحاولة.')
  }
}

export const SESSION_ENDED = 'انتهت الجلسة، يرجى تسجيل الدخول مجددًا'

/** The server no longer accepts the person's token, and gives no new one. */
export class SessionEndedError extends ApiError {
  constructor() {
    super(SESSION_ENDED, undefined, 401)
  }
}

/** The server no longer accepts the token, and the request for a new one got no answer. */
export class NoRenewalError extends NetworkError {}

/** Whether a request failed only because its account had no session. */
export const lacksSession = (error: unknown) =>
  [AccountChangedError, SessionEndedError, NoRenewalError].some((kind) => error instanceof kind)

/** Whether a write may succeed later: it got no answer, or its account had no session. */
export const maySucceedLater = (error: unknown) => isNetworkError(error) || lacksSession(error)

const noAnswerMessage =
  /network request failed|failed to fetch|fetch failed|load failed|timed out|network error|connection refused|econnrefused|etimedout/i

/** How the Supabase client's message begins after a missing or broken answer. */
const supabaseNoAnswerMessage =
  /^((Network|Timeout|Offline|BrokenAnswer|Unanswered|Abort|Syntax)Error|Unanswered): /

/** Whether no answer came. An `ApiError` is an answer, even if its text names the network. */
export function isNetworkError(error: unknown): boolean {
  if (error instanceof NetworkError) return true
  if (error instanceof ApiError || typeof error !== 'object' || error === null) return false
  const { name, message = '' } = error as Partial<Error>
  if (name === 'AbortError' || name === 'AuthRetryableFetchError') return true
  return (
    supabaseNoAnswerMessage.test(message) ||
    (error instanceof Error && noAnswerMessage.test(message))
  )
}

/** A missing answer in words for people. */
export function explainNoAnswer(error: unknown) {
  if (error instanceof NetworkError) return error.explanation
  return isUnanswered(error) ? MAY_BE_DONE : NO_ANSWER
}

/** Answers after which the same request may still succeed, or may have been carried out already. */
const openStatuses = [401, 408, 429]

/** Whether the server refused for good: it did nothing, and would refuse the same again. */
export const isRefusal = (error: unknown): error is ApiError =>
  error instanceof ApiError &&
  error.status !== undefined &&
  error.status < 500 &&
  !openStatuses.includes(error.status)

/** Whether the server has certainly done nothing with a request that failed. */
export const hadNoEffect = (error: unknown) =>
  lacksSession(error) ||
  isRefusal(error) ||
  (error instanceof ApiError && (error.status === 401 || error.status === 429))
