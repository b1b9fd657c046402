/*
 * Describes how a person's own notes are read, kept offline and saved, and uploads the file that
 * goes with one.
 */
import type { EmployeeNote } from '@/features/employees'
import { readRows, type RecordKind, WEEK } from '@/lib/records'
import { postFile } from '@/lib/uploads'
import type { Attachment } from '@/ui/attachment-field'

export const ownNoteKind: RecordKind<EmployeeNote> = {
  path: '/employee/notes',
  fallbacks: { read: 'فشل تحميل الطلبات', save: 'فشل في الإرسال', archive: 'فشل في الحذف' },
  // Each type has its own copy, so a filtered answer can't replace the full list, kept as
  // `own_notes_all`.
  offlineCopy: ({ type = 'all' }) => ({ key: `own_notes_${type}`, seconds: WEEK }),
  readPage: (_, { type }) => readRows(`/employee/notes${type ? `?type=${type}` : ''}`),
}

/** The address at which the file is stored. Without one it fails: no note goes out without its file. */
export async function uploadRequestAttachment(file: Attachment) {
  if ('url' in file) return file.url
  // The name `طلب 1.pdf` is sent as `____1.pdf`.
  const { url } = await postFile<{ url?: string }>(
    '/upload/request-attachment',
    file.uri,
    (base64) => ({
      base64,
      mimeType: file.mimeType,
      filename: file.name.replace(/[^a-zA-Z0-9._-]/g, '_'),
    }),
  )
  if (!url) throw new Error('لم يُرجع الخادم رابط الملف')
  return url
}
