import { currentUserId } from '../account'
import { AccountChangedError, ApiError, isRefusal, lacksSession, NetworkError } from '../api/errors'
import { resultOf, send } from '../api/request'
import { withTimeout } from '../api/time-limits'
import { applyChanges, findStaleStep, needsStored } from '../own-changes'
import { getSupabase } from '../supabase'
import type { Write } from './queued-mutation'

type Fields = Record<string, unknown>

/**
 * Where a record can be read. `path`: a REST answer; with `id`, that record in it. `like`: for a
 * creation of something that can exist only once, the fields that identify the existing one. `keyIn`:
 * for any other creation, the field that gets the write's key, by which the record is found after a
 * lost answer. `table`: a row; `path` gives what it lacks, or all of it where the row is hidden.
 */
export type StoredIn =
  | { path: string; id?: string }
  | { path: string; like: Fields }
  | { path: string; keyIn: string }
  | { table: string; id: string; path?: string }

/** The code with which the phone itself refuses a write, because the record has left the expected state. */
export const STALE_STEP = 'stale_step'

/** A write must not hold up those behind it for long. */
const READ_MS = 10000

/**
 * The body to send: the person's changes to lists, records and states are merged into the record as it
 * is `stored` now. If the write `wasSent` before, they may be stored already. Without an answer about
 * the record it fails like a lost connection, so that the write waits.
 */
export async function mergeWithStored(
  { body, storedIn, account }: Pick<Write, 'body' | 'storedIn' | 'account'>,
  wasSent = false,
) {
  const mayBeThere = !!storedIn && 'like' in storedIn
  if (!needsStored(body) && !mayBeThere) return { body, stored: {} as Fields }
  const changes = body as Fields
  const stored = storedIn ? await readStored(storedIn, account, changes) : {}
  const objection = findStaleStep(changes, stored, wasSent)
  if (objection) throw new ApiError(objection, STALE_STEP, 409)
  return { body: applyChanges(changes, stored, wasSent), stored }
}

/** The write to send. If what it creates exists by now, it becomes a change to that. */
export async function prepareWrite(write: Write, wasSent: boolean): Promise<Write> {
  const { body, stored } = await mergeWithStored(write, wasSent)
  const { storedIn } = write
  if (storedIn && 'keyIn' in storedIn) {
    const fields = body as Record<string, object | null>
    const keyed = { ...fields[storedIn.keyIn], write_key: write.key }
    return { ...write, body: { ...fields, [storedIn.keyIn]: keyed } }
  }
  const isThere = storedIn && 'like' in storedIn && stored.id
  if (!isThere) return { ...write, body }
  const path = `${write.path}/${stored.id}`
  // A server takes a key for one request only.
  const key = `${write.key.slice(0, 14)}8${write.key.slice(15)}`
  return { ...write, method: 'PATCH', path, key, body }
}

/** The record that an earlier sending of this creation has made, even on a server that ignores keys. */
export async function findCreated({ storedIn, account, key }: Write, timeout: number) {
  if (!storedIn || !('keyIn' in storedIn)) return undefined
  const answer = await readAnswer(storedIn.path, account, timeout)
  // Some servers give the field as text.
  return findRecord(answer, (record) => !!JSON.stringify(record[storedIn.keyIn])?.includes(key))
}

const readAnswer = (path: string, account: string | null, timeout = READ_MS) =>
  unlessRefused(
    send({ path, caller: { userId: account, supportToken: null }, timeout }).then(resultOf),
  )

async function readStored(
  storedIn: StoredIn,
  account: string | null,
  body: Fields = {},
  timeout = READ_MS,
): Promise<Fields> {
  const { path } = storedIn
  const row =
    'table' in storedIn ? await unlessRefused(readRow(storedIn.table, storedIn.id, timeout)) : {}
  const isKnown = (field: string) => field in row || !needsStored({ [field]: body[field] })
  const isWhole = 'id' in row && Object.keys(body).every(isKnown)
  const answer = path && !isWhole ? await readAnswer(path, account, timeout) : {}
  if (account !== currentUserId()) throw new AccountChangedError()
  const { id } = storedIn as { id?: string }
  const identity = 'like' in storedIn ? storedIn.like : id && { id }
  const isWanted = (record: Fields) =>
    Object.entries(identity!).every(([field, value]) => record[field] === value)
  return { ...row, ...(identity ? findRecord(answer, isWanted) : answer) }
}

/** A refusal with a reason, or of an unknown path, is the server's own. Any other may be a proxy's. */
const isServersRefusal = (error: unknown) =>
  isRefusal(error) &&
  (error.status === 404 || error.status === 405 || !error.message.startsWith('API error'))

/** A refused read gives an empty record. If the write is refused too, its own reason is better. */
async function unlessRefused(reading: Promise<unknown>) {
  try {
    return ((await reading) ?? {}) as Fields
  } catch (error) {
    if (isServersRefusal(error)) return {}
    throw error instanceof ApiError && !lacksSession(error)
      ? new NetworkError(error.message)
      : error
  }
}

const readRow = (table: string, id: string, timeout: number) =>
  withTimeout(timeout, async (signal) => {
    const row = getSupabase().from(table).select('*').eq('id', id).abortSignal(signal)
    const { data, error, status } = await row.maybeSingle<Fields>()
    if (error && status) throw new ApiError(error.message, error.code, status)
    if (error) throw new NetworkError(error.message)
    return data
  })

/** Somebody waits for their save meanwhile. */
const FORM_READ_MS = 5000

/** A record as it is stored now; null without a quick answer. */
export const newestRecord = <Row>(storedIn: StoredIn) =>
  readStored(storedIn, currentUserId(), {}, FORM_READ_MS).then(
    (record) => ('id' in record ? (record as Row) : null),
    () => null,
  )

/** The record in an answer, which may contain it under a name or in a list. */
function findRecord(answer: unknown, isWanted: (record: Fields) => boolean): Fields | undefined {
  if (typeof answer !== 'object' || answer === null) return undefined
  if (isWanted(answer as Fields)) return answer as Fields
  for (const part of Object.values(answer)) {
    const found = findRecord(part, isWanted)
    if (found) return found
  }
}
