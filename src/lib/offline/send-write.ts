import { resultOf, send } from '../api/request'
import { noteOwnChange } from './mutation-queue'
import { changedFields, type Write } from './queued-mutation'

export const SEND_MS = 20000

/** The one way of a write to the REST server, at its first sending and at every later one. */
export async function sendWrite(write: Write) {
  const { id, method, path, body, key, account } = write
  const text = JSON.stringify(body)
  const answer = await send({
    method,
    path,
    body: method === 'DELETE' && text === '{}' ? undefined : text,
    key,
    caller: { userId: account, supportToken: null },
    timeout: SEND_MS,
  })
  const result = resultOf(answer)
  await noteOwnChange({ id, account, api_path: path }, changedFields(method, body))
  return result
}
