import { uploadFile } from '@/lib/uploads'
import type { PickedFile } from '@/platform/pickers'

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
