import { hadNoEffect } from '../api/errors'
import { sendChange } from '../api/request'
import { createLimiter } from '../async/limiter'
import { noteRecordWritten } from './mutation-queue'
import { changedFields, type Write } from './queued-mutation'
import { findCreated, prepareWrite } from './stored-record'
import { noteBooked, noteSending, wasSentBefore } from './write-steps'

export const SEND_MS = 20000

/** Only one write is sent at a time, live or replayed, because two could arrive in the wrong order. */
export const oneSending = createLimiter(1)

/** Every write to the REST server is sent here, the first time and each time after. */
export async function sendWrite(write: Write) {
  const { id, body, account } = write
  const wasSent = wasSentBefore(write)
  const { method, path, key, body: merged } = await prepareWrite(write, wasSent)
  const text = JSON.stringify(merged)
  const takeBack = await noteSending(write)
  // Runs after `noteSending`: if the look-up fails, that note makes the next try look again.
  const sending = async () =>
    (wasSent && (await findCreated(write, SEND_MS))) ||
    sendChange({
      method,
      path,
      body: method === 'DELETE' && text === '{}' ? undefined : text,
      key,
      caller: { userId: account, supportToken: null },
      timeout: SEND_MS,
    })
  const result = await sending().catch(async (error: unknown) => {
    if (hadNoEffect(error)) await takeBack()
    throw error
  })
  await noteRecordWritten({ id, account, api_path: path }, changedFields(method, body))
  await noteBooked(write, result)
  return result
}
