import {
  ApiError,
  isNetworkError,
  makeOfflineError,
  isUnanswered,
  makeTimeoutError,
  makeUnansweredError,
  NetworkError,
} from '../api/errors'
import { dlog } from '../log'

type TableError = { message?: string; code?: string; details?: string; hint?: string }
export type TableAnswer = { error: TableError | null; status?: number }

/** The answer to a table query. A failure is logged, and thrown as a REST path would throw it. */
export async function answerOf<Answer extends TableAnswer>(
  query: PromiseLike<Answer>,
  label = 'table',
) {
  const answer = await query
  const { error, status } = answer
  if (!error) return answer as Extract<Answer, { error: null }>
  const { message = '', code, details, hint } = error
  if (message.startsWith('OfflineError')) throw makeOfflineError()

  // Where no answer came, the details are only the client's call stack.
  const isFromServer = !isNetworkError(error)
  dlog('TABLE_ERROR', { msg: `${label}: ${message}`, ...(isFromServer && { code, details, hint }) })
  if (message.startsWith('TimeoutError')) throw makeTimeoutError()
  if (isUnanswered(error)) throw makeUnansweredError(message)
  if (!isFromServer) throw new NetworkError(message)
  // The database's own messages are English, and not for people.
  throw new ApiError(/^[ء-ي]/.test(message) ? message : '', code, status)
}

/** Whether a query failed because this server's table lacks one of the columns. */
export const isUnknownColumn = (error: unknown) =>
  error instanceof ApiError && error.code === '42703'
