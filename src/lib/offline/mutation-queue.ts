import { currentAccount, currentUserId } from '../account'
import { assertWritable } from '../api/support-token'
import { newWriteKey } from '../api/write-key'
import { insertRow, withDb, withDbOr } from './database'
import { mayBeKept } from './keepable'
import { announceQueue } from './queue-signal'
import {
  methodOf,
  type Operation,
  readMutation,
  type StoredMutation,
  type SyncStatus,
  toRefusedWrite,
  toWaitingWrite,
  type WriteMethod,
} from './queued-mutation'
import { getApiPath } from './table-paths'

type Details = {
  entityType?: string
  farmId?: string
  apiPath?: string
  method?: WriteMethod
  /** Names the write to the server, however often it is sent. */
  key?: string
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
  const write = {
    table_name: tableName,
    operation,
    record_id: recordId,
    payload: JSON.stringify(payload ?? {}),
    queued_at: Date.now(),
    entity_type: entityType,
    linked_farm_id: farmId,
    api_path: details.apiPath ?? getApiPath(tableName, operation, recordId, farmId),
    account,
    method: details.method ?? methodOf[operation],
    idempotency_key: details.key ?? newWriteKey(),
  }
  await withDb((db) => insertRow(db, 'mutation_queue', write))
  announceQueue('added')
}

/** The next writes to send after a given one, in the order in which they were made. */
export const getPendingMutations = (after = 0, account = currentUserId()) =>
  readWhere(account, `${IS_PENDING} AND id > ? ORDER BY id LIMIT 50`, after)

/** Whether an older write to the same path still waits, which a newer one must not overtake. */
export const isPathWaiting = async (path: string, account: string) =>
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
    'UPDATE mutation_queue SET attempts = attempts + 1, retry_count = retry_count + 1 WHERE id = ?',
    id,
  )

export const deleteMutation = (id: number) => change('DELETE FROM mutation_queue WHERE id = ?', id)

export const clearSucceededMutations = () =>
  change("DELETE FROM mutation_queue WHERE sync_status = 'synced'")

/** Notes that the server's copy of a record is now this phone's own, for the writes that follow. */
export const noteOwnChange = (path: string, account: string) =>
  withDbOr(undefined, (db) =>
    db.runAsync('UPDATE mutation_queue SET own_change_at = ? WHERE account = ? AND api_path = ?', [
      Date.now(),
      account,
      path,
    ]),
  )

/** When an earlier write of this phone last changed the record that a waiting one is for. */
export const readOwnChange = (id: number) =>
  withDbOr(0, async (db) => {
    const row = await db.getFirstAsync<Pick<StoredMutation, 'own_change_at'>>(
      'SELECT own_change_at FROM mutation_queue WHERE id = ?',
      [id],
    )
    return row?.own_change_at ?? 0
  })

/** Puts a write that was given up at the end of the queue, under the key that it always had. */
export async function sendAgain(id: number) {
  await withDb(async (db) => {
    const next = await db.getFirstAsync<{ seq: number }>(
      "UPDATE sqlite_sequence SET seq = seq + 1 WHERE name = 'mutation_queue' RETURNING seq",
    )
    await db.runAsync(
      `UPDATE mutation_queue
       SET id = ?, sync_status = 'pending', last_error = NULL, attempts = 0, retry_count = 0
       WHERE id = ? AND ${IS_FAILED}`,
      [next!.seq, id],
    )
  })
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
