import { readFileSize } from '@/platform/files'
import { isNetworkError } from '../api/errors'
import { storedName } from '../text/stored-files'
import { uploadFile } from '../uploads'
import { getPendingFileUploads, type QueuedFile, updateFileUploadStatus } from './file-queue'
import { enqueueMutation } from './mutation-queue'
import { mayReplay } from './send-mutation'

/** Uploads waiting files until one gets no answer. Today no screen leaves files to wait. */
export async function replayFileUploads(account: string) {
  for (const file of await getPendingFileUploads(account)) {
    if (!mayReplay(account) || !(await replayOneFileUpload(file))) return
  }
}

async function replayOneFileUpload(file: QueuedFile) {
  const { id, local_uri, entity_id, file_name, file_type, account } = file
  try {
    await updateFileUploadStatus(id, 'uploading')
    const storagePath = `media/${entity_id}/${storedName(file_name)}`
    const { publicUrl } = await uploadFile(local_uri, 'farm-images', storagePath, file_type)
    // The file is added to its farm through the queue, because a write in there isn't lost.
    const path = `/farms/${entity_id}/files`
    const file_size = (await readFileSize(local_uri).catch(() => null)) ?? 0
    const entry = { file_name, file_type, file_url: publicUrl, file_size }
    await enqueueMutation('__api__', 'insert', path, entry, { apiPath: path, account })
    await updateFileUploadStatus(id, 'uploaded', publicUrl)
    return true
  } catch (error) {
    const message = (error instanceof Error && error.message) || 'Upload failed'
    await updateFileUploadStatus(id, 'failed', null, message)
    return !isNetworkError(error)
  }
}
