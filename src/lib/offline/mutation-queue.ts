import { currentUserId } from '../account'
import { assertWritable } from '../api/support-token'
import { newWriteKey } from '../api/write-key'
import { withoutStep } from '../own-changes'
import { withDb, withDbOr } from './database'
import { rowsToSkip } from './rows-to-skip'
import { mayBeKept } from './keepable'
import { addStoredWrites } from './own-writes'
import { announceQueue } from './queue-signal'
import {
  bodyToSend,
  methodOf,
  type Operation,
  type QueuedMutation,
  readMutation,
  type StoredMutation,
  toRefusedWrites,
  type Write,
} from './queued-mutation'
import { getApiPath } from './table-paths'
import { enqueue, leaveWaiting } from './write-steps'

type Details = {
  entityType?: string
  farmId?: string
  apiPath?: string
  /** Who made it; by default whoever is signed in now. */
  account?: string | null
}

type Value = string | number | null

const IS_PENDING = "sync_status = 'pending'"
const IS_FAILED = "sync_status = 'failed'"

/** Without writes that were given up with the one that they follow: they show on that one's card. */
const IS_LISTED = `${IS_FAILED}
  AND COALESCE(follows, 0) NOT IN (SELECT id FROM mutation_queue WHERE ${IS_FAILED})`

/** The account's rows, without those whose caller still waits or whose outcome isn't stored. */
function rowsOf(account: string | null, condition: string, values: Value[]): [string, Value[]] {
  const { keys, rows } = rowsToSkip()
  return [
    `FROM mutation_queue WHERE account = ? AND id NOT IN (${rows.join()})
       AND idempotency_key NOT IN (${keys.map(() => '?').join()}) AND ${condition}`,
    [account, ...keys, ...values],
  ]
}

const readWhere = (account: string | null, condition: string, ...values: Value[]) =>
  withDbOr([], async (db) => {
    const [rows, bound] = rowsOf(account, condition, values)
    return (await db.getAllAsync<StoredMutation>(`SELECT * ${rows}`, bound)).map(readMutation)
  })

const countWhere = (account: string | null, condition: string) =>
  withDbOr(0, async (db) => {
    const [rows, bound] = rowsOf(account, condition, [])
    const row = await db.getFirstAsync<{ count: number }>(`SELECT COUNT(*) AS count ${rows}`, bound)
    return row?.count ?? 0
  })

const change = async (sql: string, ...values: Value[]) => {
  const done = await withDbOr(undefined, (db) => db.runAsync(sql, values))
  if (done?.changes) announceQueue('changed')
}

/** Stores a write until it can be sent; fails when the phone can't store it. */
export async function enqueueMutation(
  tableName: string,
  operation: Operation,
  recordId: string,
  payload: unknown,
  details: Details = {},
) {
  assertWritable()
  const { entityType = null, farmId = null, account = currentUserId() } = details
  if (!account || !mayBeKept(payload)) throw new Error('لا يمكن حفظ هذا التغيير لإرساله لاحقاً')
  const path = details.apiPath ?? getApiPath(tableName, operation, recordId, farmId)
  const row = {
    table_name: tableName,
    operation,
    record_id: recordId,
    entity_type: entityType,
    linked_farm_id: farmId,
    api_path: path,
    account,
    method: methodOf[operation],
    idempotency_key: newWriteKey(),
  }
  const id = await enqueue(row, payload)
  await leaveWaiting({ id, path: path ?? recordId, body: payload, account })
  announceQueue('added')
}

/** The next writes to send, in their order. */
export const getPendingMutations = (account = currentUserId(), limit = 50) =>
  readWhere(account, `${IS_PENDING} ORDER BY id LIMIT ?`, limit)

/**
 * Whether a write of the account waits; with `before`, one that is older than that row. Fails when the
 * store can't be read.
 */
export const isAnyWaiting = (account: string | null, before = Infinity) =>
  withDb(async (db) => {
    const [rows, bound] = rowsOf(account, `${IS_PENDING} ORDER BY id LIMIT 1`, [])
    const oldest = await db.getFirstAsync<{ id: number }>(`SELECT id ${rows}`, bound)
    return !!oldest && oldest.id < before
  })

/** The writes that were given up, each with the reason. */
export const getFailedMutations = () => readWhere(currentUserId(), `${IS_FAILED} ORDER BY id`)

export const readRefusedWrites = async () => toRefusedWrites(await getFailedMutations())

export const getPendingMutationCount = () => countWhere(currentUserId(), IS_PENDING)
export const getFailedMutationCount = () => countWhere(currentUserId(), IS_LISTED)

/** The waiting writes of all accounts. Each one is sent only while its own account is signed in. */
export const countWaitingOnPhone = () =>
  withDbOr(0, async (db) => {
    const row = await db.getFirstAsync<{ count: number }>(
      `SELECT COUNT(*) AS count FROM mutation_queue WHERE account <> '' AND ${IS_PENDING}`,
    )
    return row?.count ?? 0
  })

/** Counts a failure. The row's `attempts` are its sendings. */
export const incrementMutationAttempts = (id: number) =>
  change(
    'UPDATE mutation_queue SET retry_count = retry_count + 1, failed_at = ? WHERE id = ?',
    Date.now(),
    id,
  )

/** A record is known by its path, or, without one, by its table and id. */
type WrittenRecord = Pick<Write, 'id' | 'account'> &
  Pick<QueuedMutation, 'api_path'> &
  Partial<Pick<QueuedMutation, 'table_name' | 'record_id'>>

/**
 * Notes that the record's newest change on the server is this phone's own, and so no conflict, and
 * that older writes to it must not send these `fields` again.
 */
export const noteRecordWritten = (change: WrittenRecord, fields?: string[]) =>
  withDbOr(undefined, async (db) => {
    if (fields?.length === 0) return
    const { id, account, api_path, table_name = null, record_id = null } = change
    const ofRecord = `account = ? AND api_path IS ?
      AND (api_path IS NOT NULL OR (table_name = ? AND record_id = ?))`
    const record = [account, api_path, table_name, record_id]
    // Writes of the REST client, `__api__`, are never checked for conflicts.
    await db.runAsync(
      `UPDATE mutation_queue SET own_change_at = ?
       WHERE ${ofRecord} AND table_name <> '__api__' AND sync_status <> 'synced'`,
      [Date.now(), ...record],
    )
    if (!fields) return
    await db.runAsync(
      `UPDATE mutation_queue SET replaced_fields = replaced_fields || ?
       WHERE ${ofRecord} AND sync_status IN ('failed', 'pending') AND id < ?`,
      [['', ...fields].join('\n'), ...record, id],
    )
  })

/** When this phone last wrote the record that a waiting write is for, or checked it for a conflict. */
export const lastWrittenAt = (id: number) =>
  withDbOr(0, async (db) => {
    const row = await db.getFirstAsync<Pick<StoredMutation, 'own_change_at'>>(
      'SELECT own_change_at FROM mutation_queue WHERE id = ?',
      [id],
    )
    return row?.own_change_at ?? 0
  })

/**
 * Puts a write that was given up back in its place in the queue, under its old key, and with it those
 * that were given up because they follow it.
 */
export async function sendAgain(id: number) {
  const account = currentUserId()
  if (!account) return
  await change(
    `UPDATE mutation_queue
     SET sync_status = 'pending', attempts = 0, retry_count = 0, failed_at = NULL, may_be_booked = 0
     WHERE ? IN (id, follows) AND ${IS_FAILED}`,
    id,
  )
  await addStoredWrites(account, id).catch(() => {})
  announceQueue('added')
}

/**
 * Sends only the `lasting` fields of a write whose step was refused, such as the notes on work that a
 * colleague has closed. They are a new write, with a key of its own. What follows the step is deleted,
 * because it must not be sent without it.
 */
export async function sendWithoutStep(id: number) {
  const row = (await getFailedMutations()).find((failed) => failed.id === id)
  const left = row && withoutStep(bodyToSend(row))
  if (!left) return
  await change(
    `UPDATE mutation_queue SET payload = ?, idempotency_key = ? WHERE id = ? AND ${IS_FAILED}`,
    JSON.stringify(left),
    newWriteKey(),
    id,
  )
  await change(`DELETE FROM mutation_queue WHERE follows = ? AND ${IS_FAILED}`, id)
  await sendAgain(id)
}

/**
 * Removes a write that was given up. Those that follow it are removed too, unless the server may have
 * booked it after all.
 */
export const discard = (id: number) =>
  change(
    `DELETE FROM mutation_queue WHERE ${IS_FAILED} AND id IN (
       SELECT own.id FROM mutation_queue AS own LEFT JOIN mutation_queue AS first ON first.id = own.follows
       WHERE own.id = ? OR (first.id = ? AND first.may_be_booked = 0))`,
    id,
    id,
  )

/**
 * An earlier release stored writes without their account. At the first start of this one they get the
 * account of the restored session. If nobody is signed in, they get none, and are never sent.
 */
export async function claimOlderWrites(restoredUserId: string | null) {
  const account = restoredUserId ?? ''
  await withDbOr(undefined, async (db) => {
    const unnamed = await db.getAllAsync<StoredMutation>(
      'SELECT * FROM mutation_queue WHERE account IS NULL',
    )
    for (const { id, table_name, operation, record_id, linked_farm_id, api_path } of unnamed) {
      const path = api_path ?? getApiPath(table_name, operation, record_id, linked_farm_id)
      await db.runAsync(
        'UPDATE mutation_queue SET account = ?, api_path = ?, idempotency_key = ? WHERE id = ?',
        [account, path, newWriteKey(), id],
      )
    }
    for (const table of ['file_upload_queue', 'sync_conflicts']) {
      await db.runAsync(`UPDATE ${table} SET account = ? WHERE account IS NULL`, [account])
    }
    if (!unnamed.length) return
    await addStoredWrites(account)
    announceQueue('added')
  })
}
