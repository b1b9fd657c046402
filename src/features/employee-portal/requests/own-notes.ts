/*
 * Defines how an employee's own notes are read, kept offline and saved, and uploads the file
 * attached to one. The screen and the form share `ownNoteKind`.
 */
import type { EmployeeNote } from '@/features/employees'
import { readRows, type RecordKind, WEEK } from '@/lib/records'
import { postFile } from '@/lib/uploads'
import type { FileOfPhone } from '@/ui/fields/attachment-field'

export const ownNoteKind: RecordKind<EmployeeNote> = {
  path: '/employee/notes',
  fallbacks: { read: 'فشل تحميل الطلبات', save: 'فشل في الإرسال', archive: 'فشل في الحذف' },
  // One copy for each type, so that offline a filtered list does not replace the full one. Without
  // a type the key is `own_notes_all`, the same as for `all`.
  offlineCopy: ({ type = 'all' }) => ({ key: `own_notes_${type}`, seconds: WEEK }),
  readPage: (_, { type }) => readRows(`/employee/notes${type ? `?type=${type}` : ''}`),
}

/** Returns the stored file's address. */
export async function uploadRequestAttachment(file: FileOfPhone) {
  // Characters other than ASCII letters, digits, dot, underscore and hyphen become underscores,
  // one for one: `my file(1).pdf` is sent as `my_file_1_.pdf`.
  const { url } = await postFile<{ url?: string }>(
    '/upload/request-attachment',
    file.uri,
    (base64) => ({
      base64,
      mimeType: file.mimeType,
      filename: file.name.replace(/[^a-zA-Z0-9._-]/g, '_'),
    }),
  )
  return url
}
