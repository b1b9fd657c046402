import { currentUserId } from '../account'
import { withDbOr } from './database'

/** Notes that a queued change was laid over a newer copy on the server. */
export const logSyncConflict = async (
  entityType: string,
  recordId: string,
  localPayload: unknown,
  serverUpdatedAt: string | null,
  queuedAt: number,
  account = currentUserId(),
) => {
  await withDbOr(undefined, (db) =>
    db.runAsync(
      `INSERT INTO sync_conflicts
         (entity_type, record_id, local_payload, server_updated_at, queued_at, logged_at, account)
       VALUES (?, ?, ?, ?, ?, ?, ?)`,
      [
        entityType,
        recordId,
        JSON.stringify(localPayload),
        serverUpdatedAt,
        queuedAt,
        Date.now(),
        account,
      ],
    ),
  )
}

export const getSyncConflictCount = () =>
  withDbOr(0, async (db) => {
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
