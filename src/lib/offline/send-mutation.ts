import { currentUserId } from '../account'
import {
  ApiError,
  isNetworkError,
  isRefusal,
  lacksSession,
  NetworkError,
  hadNoEffect,
} from '../api/errors'
import { isServerUp, toServerTime } from '../api/request'
import { getSupportToken } from '../api/support-token'
import { withTimeout } from '../api/time-limits'
import { extractError } from '../errors'
import { parseJson } from '../json'
import { applyChanges, isSameValue } from '../own-changes'
import { getSupabase } from '../supabase'
import { logSyncConflict } from './conflicts'
import { incrementMutationAttempts, noteRecordWritten, lastWrittenAt } from './mutation-queue'
import { bodyToSend, changedFields, type QueuedMutation } from './queued-mutation'
import { SEND_MS, sendWrite } from './send-write'
import { mergeWithStored, STALE_STEP, type StoredIn } from './stored-record'
import { deleteMutation, giveUp, outcomeOfFirst } from './write-steps'

/** Counted in `retry_count`. */
const MAX_FAILURES = 5
/** Failures closer together than this count as one. */
const SAME_TROUBLE_MS = 180000
/** By how much a row must be newer than what this phone knew of it to count as a conflict. */
const CONFLICT_MS = 60000

/**
 * Some servers store a repeated creation twice. So it is sent five times at most, again only while
 * the server is up, and with these pauses in between: the last outlasts short trouble.
 */
const CREATION_PAUSES_MS = [0, 4000, 30000, 480000]
const MAX_SENDINGS = CREATION_PAUSES_MS.length + 1

let lastFailure: { id: number; at: number } | undefined

/** Called when the connection is lost, so that the next try comes as soon as it is back. */
export const endPause = () => void (lastFailure = undefined)

export const FIRST_FAILED = 'لم يُرسل، لأن ما قبله لم يُحفظ'

/** Whether this account's waiting writes may be sent now. */
export const mayReplay = (account: string) => currentUserId() === account && !getSupportToken()

/**
 * Sends one waiting write and notes the outcome in its row. After "later" nothing more may be sent:
 * a newer change must not reach the server before this one.
 */
export async function sendMutation(row: QueuedMutation): Promise<'sent' | 'refused' | 'later'> {
  const { id, method, api_path: path, idempotency_key: key, account } = row
  const body = bodyToSend(row)
  if (body === undefined) return refuse(row, { reason: row.last_error })
  const first = await outcomeOfFirst({ account, follows: row.follows ?? undefined })
  if (first === 'waits') return 'later'
  if (first === 'given up') return refuse(row, { reason: FIRST_FAILED })
  if (method === 'POST' && row.attempts > 0) {
    if (row.attempts >= MAX_SENDINGS) return refuse(row, { reason: null, mayBeBooked: true })
    if (isPausing(row) || !(await isServerUp(SEND_MS))) return 'later'
  }
  await checkConflict(row)
  if (!mayReplay(account)) return 'later'
  try {
    const write = { id, method, key, account, body, storedIn: storedInOf(row) }
    await (path
      ? sendWrite({ ...write, path })
      : writeToTable(row, (await mergeWithStored(write, true)).body))
    return 'sent'
  } catch (error) {
    const sendings = row.attempts + (hadNoEffect(error) ? 0 : 1)
    // Also after a refusal: an earlier sending may be booked, and be its reason.
    const mayBeBooked = method === 'POST' && sendings > 0
    lastFailure = { id, at: Date.now() }
    const isHopeless =
      isRefusal(error) ||
      (mayBeBooked && sendings >= MAX_SENDINGS) ||
      (await failsTooOften(row, error))
    const reason = mayBeBooked && isNetworkError(error) ? null : extractError(error, 'Sync error')
    const isStepStale = error instanceof ApiError && error.code === STALE_STEP
    return isHopeless ? refuse(row, { reason, mayBeBooked, isStepStale }) : 'later'
  }
}

/** A change to a table's row is merged with that row, whichever path it is sent to. */
const storedInOf = ({ table_name: table, record_id: id, stored_in }: QueuedMutation) =>
  table === '__api__' ? (parseJson(stored_in ?? '') as StoredIn | undefined) : { table, id }

async function refuse(row: QueuedMutation, refusal: Parameters<typeof giveUp>[1]) {
  await giveUp(row, refusal)
  return 'refused' as const
}

/** `abs`, because somebody may set the clock back. */
const isWithin = (milliseconds: number, time: number | null) =>
  time !== null && Math.abs(Date.now() - time) < milliseconds

const isPausing = ({ id, attempts }: QueuedMutation) =>
  lastFailure?.id === id && isWithin(CREATION_PAUSES_MS[attempts - 1]!, lastFailure.at)

/** If the server is up and still fails on a write again and again, the write itself must be the reason. */
async function failsTooOften({ id, failed_at, retry_count }: QueuedMutation, error: unknown) {
  if (lacksSession(error)) return false
  if (isWithin(SAME_TROUBLE_MS, failed_at) || !(await isServerUp())) return false
  await incrementMutationAttempts(id)
  return retry_count + 1 >= MAX_FAILURES
}

async function writeToTable(row: QueuedMutation, body: unknown) {
  const { table_name, operation, record_id } = row
  const table = getSupabase().from(table_name)
  const { error, status } = await withTimeout(SEND_MS, async (signal) => {
    if (operation === 'delete') return table.delete().eq('id', record_id).abortSignal(signal)
    if (operation === 'update') {
      return table
        .update(body as object)
        .eq('id', record_id)
        .abortSignal(signal)
    }
    // The key is the new row's id, so that a second arrival changes nothing.
    const newRow = { id: row.idempotency_key, ...(body as object) }
    return table.upsert(newRow, { ignoreDuplicates: true }).abortSignal(signal)
  })
  if (error) {
    throw status ? new ApiError(error.message, error.code, status) : new NetworkError(error.message)
  }
  await noteRecordWritten(row, changedFields(row.method, body))
  await deleteMutation(row.id, row.account)
}

/** Notes a conflict if a waiting change to a table's row is about to overwrite a colleague's newer one. */
async function checkConflict(row: QueuedMutation) {
  const { id, table_name, operation, record_id, payload, queued_at } = row
  if (operation !== 'update' || table_name === '__api__') return
  const copy = await readServersCopy(row)
  if (!copy?.updated_at) return
  const knownAt = toServerTime(Math.max(queued_at, await lastWrittenAt(id)))
  // An earlier sending may have arrived although its answer did not.
  const holdsChange = isSameValue({ ...copy, ...applyChanges(payload as object, copy) }, copy)
  if (Date.parse(copy.updated_at) - knownAt > CONFLICT_MS && !holdsChange) {
    const kind = row.entity_type ?? table_name
    await logSyncConflict(kind, record_id, payload, copy.updated_at, queued_at, row.account)
  }
  // For later writes to the record, neither what was just checked nor this write itself is a conflict.
  await noteRecordWritten(row)
}

const readServersCopy = ({ table_name, record_id }: QueuedMutation) =>
  withTimeout(SEND_MS, async (signal) =>
    getSupabase()
      .from(table_name)
      .select('*')
      .eq('id', record_id)
      .abortSignal(signal)
      .maybeSingle<{ updated_at?: string | null; [column: string]: unknown }>(),
  ).then(
    ({ data }) => data,
    () => null,
  )
