import { currentAccount, currentUserId } from '../account'
import { assertWritable } from '../api/support-token'
import { newWriteKey } from '../api/write-key'
import { createLanes } from '../lanes'
import { insertRow, withDb, withDbOr } from './database'
import { mayBeKept } from './keepable'
import { announceQueue } from './queue-signal'
import {
  methodOf,
  type Operation,
  operationOf,
  type QueuedMutation,
  readMutation,
  type StoredMutation,
  type SyncStatus,
  toRefusedWrite,
  toWaitingWrite,
  type Write,
} from './queued-mutation'
import { readRecordNames } from './record-names'
import { getApiPath } from './table-paths'

type Details = {
  entityType?: string
  farmId?: string
  apiPath?: string
  /** Who made it; by default whoever is signed in now. */
  account?: string | null
}

type Value = string | number | null

const IS_PENDING = "COALESCE(sync_status, 'pending') = 'pending'"
const IS_FAILED = "sync_status = 'failed'"

const readWhere = (account: string | null, condition: string, ...values: Value[]) =>
  withDbOr([], async (db) => {
    const rows = await db.getAllAsync<StoredMutation>(
      `SELECT * FROM mutation_queue WHERE account = ? AND ${condition}`,
      [account, ...values],
    )
    return rows.map(readMutation)
  })

const countWhere = (account: string | null, condition: string, ...values: Value[]) =>
  withDbOr(0, async (db) => {
    const row = await db.getFirstAsync<{ count: number }>(
      `SELECT COUNT(*) AS count FROM mutation_queue WHERE account = ? AND ${condition}`,
      [account, ...values],
    )
    return row?.count ?? 0
  })

const change = async (sql: string, ...values: Value[]) => {
  const done = await withDbOr(undefined, (db) => db.runAsync(sql, values))
  if (done?.changes) announceQueue('changed')
}

/** Rows get their numbers, and so their order, as the writes were made. */
const oneByOne = createLanes(1)

async function insert(row: Record<string, Value>, payload: unknown) {
  const whole = { ...row, payload: JSON.stringify(payload ?? {}), queued_at: Date.now() }
  const inserted = await oneByOne(() => withDb((db) => insertRow(db, 'mutation_queue', whole)))
  return inserted.lastInsertRowId
}

/** Keeps a write until it can be sent; fails when the phone could not keep it. */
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
  await leaveWaiting(await insert(row, payload), path ?? recordId, payload, account)
}

/** Keeps a write that is about to be sent; gives its row number, or null when it could not be kept. */
export async function keepWhileSending({ method, path, body, key, account }: Write) {
  if (!account) return null
  const row = {
    table_name: '__api__',
    operation: operationOf[method],
    record_id: path,
    api_path: path,
    account,
    method,
    idempotency_key: key,
    sync_status: 'sending',
  }
  return insert(row, body).catch(() => null)
}

/** The caller has the server's answer, so the phone need not keep the write. */
export const endSending = (id: number) =>
  withDbOr(undefined, (db) => db.runAsync('DELETE FROM mutation_queue WHERE id = ?', [id]))

/** Hands a kept write over to the replay. */
export async function leaveWaiting(id: number, path: string, body: unknown, account: string) {
  await change(
    `UPDATE mutation_queue SET record_name = ?, sync_status = 'pending'
     WHERE id = ? AND NOT ${IS_FAILED}`,
    await readRecordNames(path, body, account),
    id,
  )
  announceQueue('added')
}

/** The next writes to send, in their order; those to a path on which one is being sent come later. */
export const getPendingMutations = (account = currentUserId()) =>
  readWhere(
    account,
    `${IS_PENDING} AND COALESCE(api_path, '') NOT IN
       (SELECT api_path FROM mutation_queue WHERE account = ? AND sync_status = 'sending')
     ORDER BY id LIMIT 50`,
    account,
  )

/** Whether an older write to the same path still waits, which a newer one must not overtake. */
export const isPathWaiting = async ({ path, account }: Write) =>
  (await countWhere(account, `api_path = ? AND ${IS_PENDING}`, path)) > 0

/** What the signed-in account has changed on this phone and the server does not know yet. */
export async function readWaitingWrites() {
  const account = currentUserId()
  // What the operator changed has no place among the records of an account that is looked at.
  if (account !== currentAccount()) return []
  const rows = await readWhere(account, `${IS_PENDING} AND api_path IS NOT NULL ORDER BY id`)
  return rows.map(toWaitingWrite)
}

/** The writes that were given up, each with the server's words. */
export const getFailedMutations = () => readWhere(currentUserId(), `${IS_FAILED} ORDER BY id`)

export const readRefusedWrites = async () => (await getFailedMutations()).map(toRefusedWrite)

export const getPendingMutationCount = () => countWhere(currentUserId(), IS_PENDING)
export const getFailedMutationCount = () => countWhere(currentUserId(), IS_FAILED)

export const updateMutationStatus = (id: number, status: SyncStatus, error: string | null = null) =>
  change(
    'UPDATE mutation_queue SET sync_status = ?, last_error = ? WHERE id = ?',
    status,
    error,
    id,
  )

export const incrementMutationAttempts = (id: number) =>
  change(
    `UPDATE mutation_queue
     SET attempts = attempts + 1, retry_count = retry_count + 1, failed_at = ? WHERE id = ?`,
    Date.now(),
    id,
  )

export const deleteMutation = (id: number) => change('DELETE FROM mutation_queue WHERE id = ?', id)

export const clearSucceededMutations = () =>
  change("DELETE FROM mutation_queue WHERE sync_status = 'synced'")

/** A record is known by its path, or, without one, by its table and id. */
type OwnChange = Pick<Write, 'id' | 'account'> &
  Pick<QueuedMutation, 'api_path'> &
  Partial<Pick<QueuedMutation, 'table_name' | 'record_id'>>

/**
 * Tells the other writes to a record that the server's copy is now this phone's own, and the older
 * ones among them, which were given up, that these fields have newer values than theirs.
 */
export const noteOwnChange = (change: OwnChange, fields: string[] = []) =>
  withDbOr(undefined, (db) => {
    const { id = null, account, api_path, table_name = null, record_id = null } = change
    const isOlder = `COALESCE(id < ?, ${IS_FAILED})`
    return db.runAsync(
      `UPDATE mutation_queue
       SET own_change_at = ?,
         replaced_fields = replaced_fields || CASE WHEN ${isOlder} THEN ? ELSE '' END
       WHERE account = ? AND api_path IS ?
         AND (api_path IS NOT NULL OR (table_name = ? AND record_id = ?))`,
      [Date.now(), id, ['', ...fields].join('\n'), account, api_path, table_name, record_id],
    )
  })

/** When an earlier write of this phone last changed the record that a waiting one is for. */
export const readOwnChange = (id: number) =>
  withDbOr(0, async (db) => {
    const row = await db.getFirstAsync<Pick<StoredMutation, 'own_change_at'>>(
      'SELECT own_change_at FROM mutation_queue WHERE id = ?',
      [id],
    )
    return row?.own_change_at ?? 0
  })

/** Puts a write that was given up back in its place in the queue, under the key that it always had. */
export async function sendAgain(id: number) {
  await change(
    `UPDATE mutation_queue
     SET sync_status = 'pending', attempts = 0, retry_count = 0, failed_at = NULL
     WHERE id = ? AND ${IS_FAILED}`,
    id,
  )
  announceQueue('added')
}

/** Removes a write that was given up, at the wish of the person who made it. */
export const discard = (id: number) =>
  change(`DELETE FROM mutation_queue WHERE id = ? AND ${IS_FAILED}`, id)

/**
 * Gives the writes that an earlier release queued without a name to the session that the first
 * start of this one restored. With nobody signed in they are nobody's, and are never sent.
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
    if (unnamed.length) announceQueue('added')
  })
}
