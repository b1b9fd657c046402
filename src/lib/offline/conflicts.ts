/*
 * Keeps a log of sync conflicts in the offline store, separately for each account. Counting and
 * clearing go by the user who is current at the call, while logging can be given another account.
 * If the store fails, the entry is dropped and the count is 0.
 */
import { currentUserId } from '../account'
import { insertRow, withDbOr } from './database'

/** Notes that a waiting write overwrites a newer change on the server. */
export const logSyncConflict = async (
  entityType: string,
  recordId: string,
  localPayload: unknown,
  serverUpdatedAt: string | null,
  queuedAt: number,
  account = currentUserId(),
) => {
  await withDbOr(undefined, (db) =>
    insertRow(db, 'sync_conflicts', {
      entity_type: entityType,
      record_id: recordId,
      local_payload: JSON.stringify(localPayload),
      server_updated_at: serverUpdatedAt,
      queued_at: queuedAt,
      logged_at: Date.now(),
      account,
    }),
  )
}

export const getSyncConflictCount = () =>
  withDbOr(0, async (db) => {
    // In SQL `= ?` never matches a null `account`, so rows stored before that column was added are
    // neither counted nor cleared.
    const row = await db.getFirstAsync<{ count: number }>(
      'SELECT COUNT(*) AS count FROM sync_conflicts WHERE account = ?',
      [currentUserId()],
    )
    return row?.count ?? 0
  })

export const clearSyncConflicts = async () => {
  await withDbOr(undefined, (db) =>
    db.runAsync('DELETE FROM sync_conflicts WHERE account = ?', [currentUserId()]),
  )
}
