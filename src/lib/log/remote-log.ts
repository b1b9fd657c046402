/*
 * Holds log rows in a stored queue of at most 300 and inserts them into a table in batches. The
 * first row starts a timer, and rows added before it fires share its upload. A flush works from
 * the front until the queue is empty or an insert fails.
 */
import { getSupabase } from '@/lib/supabase'
import { createKeptList } from './kept-list'

export const REMOTE_PLATFORM = 'android'

export type RemoteLogRow = {
  session_id: string
  user_id: string | null
  role: string | null
  platform: typeof REMOTE_PLATFORM
  app_version: string | null
  event: string
  data: unknown
  created_at: string
}

const BATCH = 50
const UPLOAD_DELAY_MS = 800

const queue = createKeptList<RemoteLogRow>('tarvio_remote_log_queue_v2', 300)
let uploadTimer: ReturnType<typeof setTimeout> | null = null
let uploading = false

export function enqueueRemoteLog(row: RemoteLogRow) {
  queue.add(row)
  void queue.save()
  uploadTimer ??= setTimeout(() => {
    uploadTimer = null
    void flushRemoteLogs()
  }, UPLOAD_DELAY_MS)
}

/** Uploads the waiting rows, oldest first. Those that are refused or get no answer stay. */
export async function flushRemoteLogs(): Promise<void> {
  // A second call returns at once, without waiting for the upload under way; otherwise both would
  // send the same batch.
  if (uploading) return
  uploading = true
  try {
    await queue.ready
    for (;;) {
      const batch = queue.entries().slice(0, BATCH)
      if (!batch.length) return
      const { error } = await getSupabase().from('app_diagnostic_logs').insert(batch)
      if (error) return
      // Removes these very rows, not the first 50, since new rows may have pushed old ones out
      // during the insert.
      queue.remove(batch)
      // Stored before the next batch, so that a restart doesn't send accepted rows again.
      await queue.save()
    }
  } catch {
    // The log never fails its callers.
  } finally {
    uploading = false
  }
}
