import { dlog } from '../log'
import { messageOf } from '../message-of'

/** Logs the start and the end of a request, with the time that it took. */
export async function withLogLines<T>(
  name: 'API_REQUEST' | 'API_POST' | 'API_POST_AI',
  path: string,
  request: () => Promise<T>,
): Promise<T> {
  const start = Date.now()
  dlog(`${name}_START`, { path })
  try {
    const result = await request()
    dlog(`${name}_DONE`, { path, ms: Date.now() - start })
    return result
  } catch (error) {
    dlog(`${name}_ERROR`, { path, ms: Date.now() - start, msg: messageOf(error) })
    throw error
  }
}
