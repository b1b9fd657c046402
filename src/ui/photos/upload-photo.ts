import { extractError } from '@/lib/errors'
import { pictureFormat } from '@/lib/text/stored-files'
import { uploadFile } from '@/lib/uploads'
import { deletePhoto } from '@/platform/kept-photos'
import type { PickedFile } from '@/platform/pickers'
import { platformAlert, platformConfirm } from '../sheets/dialogs'

/** Uploads one photo of somebody's work under a unique name, and returns its public address. */
export async function uploadImageViaApi(
  { uri, name }: Pick<PickedFile, 'uri' | 'name'>,
  folder: string,
  isWanted?: () => boolean,
) {
  const { extension, mimeType } = pictureFormat(name)
  const path = `${folder}/${Date.now()}_${Math.random().toString(36).slice(2)}.${extension}`
  const { publicUrl } = await uploadFile(uri, 'task-images', path, mimeType, isWanted)
  if (!publicUrl) throw new Error('لم يُرجع الخادم رابط الصورة')
  return publicUrl
}

/** Until it is uploaded, a photo is in its form's list with its address on this phone. */
export const isUnsent = (photo: unknown) => typeof photo === 'string' && /^(file|blob):/.test(photo)

/** The form's current list of photos, which may change during an upload. */
export type PhotoList = {
  has: (photo: string) => boolean
  replace: (photo: string, address: string) => void
}

/** Uploads photos one by one, unless they were removed from their list. Those that fail stay in it. */
export async function sendPhotos(
  photos: readonly string[],
  folder: string,
  list: PhotoList,
  failure?: string,
) {
  let stored = 0
  const failures: string[] = []
  for (const photo of photos) {
    if (!list.has(photo)) continue
    try {
      const isWanted = () => list.has(photo)
      const address = await uploadImageViaApi({ uri: photo, name: photo }, folder, isWanted)
      if (!list.has(photo)) continue
      list.replace(photo, address)
      deletePhoto(photo)
      stored += 1
    } catch (error) {
      if (list.has(photo)) failures.push(extractError(error, 'خطأ غير معروف'))
    }
  }
  if (failures.length === 0) return
  console.warn('[Upload] failed:', failures.join('; '))
  if (failure) platformAlert('خطأ', failure)
  else if (stored === 0) platformAlert('فشل الرفع', `تعذّر رفع الصور:\n${failures[0]}`)
  else platformAlert('تحذير', `تم رفع ${stored} صور، فشل ${failures.length}`)
}

/** Asks before a save leaves out photos that are not uploaded. */
export function confirmWithoutUnsent(photos: readonly unknown[], save: () => void) {
  const count = photos.filter(isUnsent).length
  if (count === 0) return save()
  platformConfirm(
    'صور لم تُرفع',
    `${count === 1 ? 'صورة واحدة لم تُرفع' : `صور لم تُرفع: ${count}`}. اضغط على الصورة لإعادة رفعها، أو احفظ بدونها فلا يمكن استعادتها.`,
    save,
    'حفظ بدونها',
    true,
  )
}
