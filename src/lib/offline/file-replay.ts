import { readFileSize } from '@/platform/files'
import { withTimeout } from '../api/time-limits'
import { uploadFile } from '../uploads'
import { getPendingFileUploads, type QueuedFile, updateFileUploadStatus } from './file-queue'
import { enqueueMutation } from './mutation-queue'
import { mayReplay } from './send-mutation'

const UPLOAD_MS = 10 * 60 * 1000

/** Uploads the waiting files one at a time, since each is held whole in memory. */
export async function replayFileUploads(account: string) {
  for (const file of await getPendingFileUploads(account)) {
    if (!mayReplay(account)) return
    await replayOneFileUpload(file)
  }
}

async function replayOneFileUpload(file: QueuedFile) {
  const { id, local_uri, entity_id, file_name, file_type, account } = file
  const safeName = file_name.replace(/[^A-Za-z0-9._-]/g, '_')
  try {
    await updateFileUploadStatus(id, 'uploading')
    const { publicUrl } = await withTimeout(UPLOAD_MS, (signal) =>
      uploadFile(
        local_uri,
        'farm-images',
        `media/${entity_id}/${Date.now()}_${safeName}`,
        file_type,
        signal,
      ),
    )
    // The farm learns of its file through the queue, which does not lose it.
    const path = `/farms/${entity_id}/files`
    const file_size = (await readFileSize(local_uri).catch(() => null)) ?? 0
    const entry = { file_name, file_type, file_url: publicUrl, file_size }
    await enqueueMutation('__api__', 'insert', path, entry, { apiPath: path, account })
    await updateFileUploadStatus(id, 'uploaded', publicUrl)
  } catch (error) {
    const message = (error instanceof Error && error.message) || 'Upload failed'
    await updateFileUploadStatus(id, 'failed', null, message)
  }
}
