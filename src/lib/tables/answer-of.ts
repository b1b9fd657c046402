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

/** The answer to a table query. Its failure is thrown as that of a REST path is, and logged in full. */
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
  const isAnswer = !isNetworkError(error)
  dlog('TABLE_ERROR', { msg: `${label}: ${message}`, ...(isAnswer && { code, details, hint }) })
  if (message.startsWith('TimeoutError')) throw makeTimeoutError()
  if (isUnanswered(error)) throw makeUnansweredError(message)
  if (!isAnswer) throw new NetworkError(message)
  // What the database says by itself is English, and not for people.
  throw new ApiError(/^[ء-ي]/.test(message) ? message : '', code, status)
}

/** Whether a table was asked for a column that this server's does not have. */
export const isUnknownColumn = (error: unknown) =>
  error instanceof ApiError && error.code === '42703'
