/*
 * Keeps files that wait for upload as rows of `file_upload_queue`, each under the account that was
 * signed in when it was queued. `getPendingFileUploads` hands the next rows to the replay, which
 * reports the outcome of each try through `updateFileUploadStatus`. Every query goes through
 * `withDbOr`, with a fallback such as null, an empty list or 0 as its first argument.
 */
import { currentUserId } from '../account'
import { assertWritable } from '../api/support-token'
import { insertRow, withDbOr } from './database'
import { announceQueue } from './queue-signal'

export type QueuedFile = {
  id: number
  local_uri: string
  entity_type: string
  /** The farm that the file is for. */
  entity_id: string
  file_name: string
  file_type: string
  status: 'local' | 'uploading' | 'uploaded' | 'failed'
  remote_url: string | null
  queued_at: number
  last_error: string | null
  account: string
}

/** Stores a farm's file for a later upload; no screen does this today. Returns its row number, or null. */
export async function enqueueFileUpload(
  localUri: string,
  entityType: string,
  entityId: string,
  fileName: string,
  fileType = 'image/jpeg',
) {
  assertWritable()
  const account = currentUserId()
  if (!account) return null
  return withDbOr(null, async (db) => {
    const { lastInsertRowId } = await insertRow(db, 'file_upload_queue', {
      local_uri: localUri,
      entity_type: entityType,
      entity_id: entityId,
      file_name: fileName,
      file_type: fileType,
      queued_at: Date.now(),
      account,
    })
    announceQueue('added')
    return lastInsertRowId
  })
}

/**
 * In SQLite `status = 'failed'` is 0 or 1, so files without a failure come first; within both
 * groups the oldest leads, and `id` decides between equal times. With 19 'local' and 3 'failed'
 * rows, a call returns the 19 and the oldest failed one.
 */
export const getPendingFileUploads = (account = currentUserId()) =>
  withDbOr([], (db) =>
    db.getAllAsync<QueuedFile>(
      `SELECT * FROM file_upload_queue WHERE account = ? AND status IN ('local', 'failed')
       ORDER BY status = 'failed', queued_at, id LIMIT 20`,
      [account],
    ),
  )

/**
 * Both optional values are written each time: a call without them sets `remote_url` and
 * `last_error` to NULL, so the step to 'uploading' clears the error of the last try.
 */
export const updateFileUploadStatus = async (
  id: number,
  status: QueuedFile['status'],
  remoteUrl: string | null = null,
  error: string | null = null,
) => {
  await withDbOr(undefined, (db) =>
    db.runAsync(
      'UPDATE file_upload_queue SET status = ?, remote_url = ?, last_error = ? WHERE id = ?',
      [status, remoteUrl, error, id],
    ),
  )
}

/** Leaves out failed uploads, which `getPendingFileUploads` returns to be tried again. */
export const getPendingFileUploadCount = () =>
  withDbOr(0, async (db) => {
    const row = await db.getFirstAsync<{ count: number }>(
      `SELECT COUNT(*) AS count FROM file_upload_queue
       WHERE account = ? AND status IN ('local', 'uploading')`,
      [currentUserId()],
    )
    return row?.count ?? 0
  })
