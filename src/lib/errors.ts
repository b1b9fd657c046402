import { explainNoAnswer, isNetworkError } from './api/errors'

export { MAY_BE_DONE } from './api/errors'

const isText = (value: unknown): value is string =>
  typeof value === 'string' && value !== '' && value !== '[object Object]'

/** The message of the REST client when the server sent no text for people. */
const BARE_STATUS = /^API error \d+$/

/** One text for people out of whatever a failed operation threw. */
export function extractError(value: unknown, fallback = 'حدث خطأ غير متوقع'): string {
  if (!value) return fallback
  if (isNetworkError(value)) return explainNoAnswer(value)
  if (typeof value !== 'object') return isText(String(value)) ? String(value) : fallback

  const { message, error, details, hint, code } = value as Record<string, unknown>
  const text = [message, error, details, hint].find(isText)
  if (text) return BARE_STATUS.test(text) ? `تعذّر على الخادم تنفيذ الطلب (${text})` : text
  return isText(code) ? `خطأ في قاعدة البيانات (${code})` : fallback
}
