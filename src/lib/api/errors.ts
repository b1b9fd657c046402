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

/** No answer came, so nobody knows whether the server has done what it was asked. */
export class NoAnswerError extends Error {
  override name = 'NetworkError'
  /** What people read; the message itself is for the log. */
  readonly explanation: string = 'تعذّر الوصول إلى الخادم. تحقق من اتصالك وأعد المحاولة.'
}

export class TimeoutError extends NoAnswerError {
  override name = 'TimeoutError'
  override readonly explanation = 'انتهت مهلة الاتصال. تحقق من اتصالك وأعد المحاولة.'

  constructor() {
    super('Request timed out')
  }
}

const noAnswerMessage =
  /network request failed|failed to fetch|fetch failed|load failed|timed out|network error|connection refused|econnrefused|etimedout/i

/** Whether a request got no answer; an answer is one whatever its text says. */
export function isNetworkError(error: unknown): boolean {
  if (error instanceof NoAnswerError) return true
  if (error instanceof ApiError || !(error instanceof Error)) return false
  return error.name === 'AbortError' || noAnswerMessage.test(error.message)
}
