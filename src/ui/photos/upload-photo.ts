import { extractError } from '@/lib/errors'
import { uploadFile } from '@/lib/uploads'
import type { PickedFile } from '@/platform/pickers'
import { platformAlert } from '../dialogs'

function extensionOf(name: string) {
  const extension = /\.([a-z0-9]+)$/.exec(name.split('?')[0]!.toLowerCase())?.[1] ?? 'jpg'
  return extension === 'heic' ? 'jpg' : extension
}

/** Stores one photo of somebody's work under a name of its own, and gives its public address. */
export async function uploadImageViaApi({ uri, name }: PickedFile, folder: string) {
  const extension = extensionOf(name)
  const path = `${folder}/${Date.now()}_${Math.random().toString(36).slice(2)}.${extension}`
  const type = extension === 'png' ? 'image/png' : 'image/jpeg'
  const { publicUrl } = await uploadFile(uri, 'task-images', path, type)
  if (!publicUrl) throw new Error('لم يُرجع الخادم رابط الصورة')
  return publicUrl
}

/** Stores photos one by one, as long as they are wanted; says which failed, and gives the others' addresses. */
export async function storePhotos(
  photos: PickedFile[],
  folder: string,
  areWanted: () => boolean,
  failure?: string,
) {
  const stored: string[] = []
  const failures: string[] = []
  for (const photo of photos) {
    await uploadImageViaApi(photo, folder).then(
      (address) => stored.push(address),
      (error) => failures.push(extractError(error, 'خطأ غير معروف')),
    )
    if (!areWanted()) return []
  }
  if (failures.length > 0) {
    console.warn('[Upload] failed:', failures.join('; '))
    if (failure) platformAlert('خطأ', failure)
    else if (stored.length === 0) platformAlert('فشل الرفع', `تعذّر رفع الصور:\n${failures[0]}`)
    else platformAlert('تحذير', `تم رفع ${stored.length} صور، فشل ${failures.length}`)
  }
  return stored
}
