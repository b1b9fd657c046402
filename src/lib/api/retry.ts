import { ApiError, NetworkError } from './errors'

export const PASSING_STATUSES = [502, 503, 504]

/**
 * The codes of a missing right, a bad token and an unknown column or relation: a repeat changes
 * nothing.
 */
const lastingCodes = ['42501', 'PGRST301', 'PGRST302', '42703', 'PGRST204', 'PGRST200']

function isRetryable(error: unknown) {
  if (error instanceof ApiError && error.status) return PASSING_STATUSES.includes(error.status)
  if (typeof error !== 'object' || error === null) return false

  const { name, status, code, message } = error as Record<string, unknown>
  // After a time-out people have waited long enough; without a connection a repeat is useless.
  if ([name, message].some((text) => /^(Timeout|Offline)Error/.test(String(text)))) return false
  if (error instanceof NetworkError) return true
  if (error instanceof Error) {
    if (/network|fetch|timeout|econnrefused|api error 50[234]/i.test(error.message)) return true
  }
  if ([400, 401, 403, 500].includes(status as number)) return false
  if (lastingCodes.includes(code as string)) return false
  if (PASSING_STATUSES.includes(status as number)) return true
  return typeof message === 'string' && /timeout|connection|network/i.test(message)
}

/** Repeats an operation after failures that may pass, with a wait that doubles each time. */
export async function withRetry<T>(operation: () => Promise<T>, attempts = 4, baseDelay = 1000) {
  for (let attempt = 0; ; attempt++) {
    try {
      return await operation()
    } catch (error) {
      if (attempt >= attempts - 1 || !isRetryable(error)) throw error
    }
    await new Promise((resume) => setTimeout(resume, baseDelay * 2 ** attempt))
  }
}
