import { Directory, File, Paths } from 'expo-file-system'
import { getPendingResultAsync } from 'expo-image-picker'
import type { PickedFile } from './pickers'

const folderOf = (account: string) => new Directory(Paths.document, 'photos', account)

/** Moves a photo out of the cache, which the system may clear any time; returns its new address. */
export async function keepPhoto({ uri }: Pick<PickedFile, 'uri' | 'name'>, account: string) {
  const folder = folderOf(account)
  folder.create({ intermediates: true, idempotent: true })
  const photo = new File(uri)
  await photo.move(new File(folder, photo.name))
  return photo.uri
}

export function deletePhoto(address: string) {
  const photo = new File(address)
  if (photo.exists) photo.delete()
}

/** Deletes the account's photos that nothing needs any more, such as those of a closed form. */
export function deleteOtherPhotos(account: string, needed: readonly string[]) {
  const folder = folderOf(account)
  if (!folder.exists) return
  for (const photo of folder.list()) {
    if (!needed.some((address) => address.endsWith(`/${photo.name}`))) photo.delete()
  }
}

/**
 * A photo taken after this time that never reached the app, because the system ended the app while
 * the camera was open. The picker has the photo if only the screen was ended. If the whole process
 * was, only the file that the camera wrote is left.
 */
export async function readPendingPhoto(since: number): Promise<string | null> {
  const pending = await getPendingResultAsync()
  if (pending && 'assets' in pending && pending.assets?.[0]) return pending.assets[0].uri
  const folder = new Directory(Paths.cache, 'ImagePicker')
  const taken = (folder.exists ? folder.list() : []).flatMap((file) =>
    file instanceof File && file.size > 0 && (file.lastModified ?? 0) >= since ? [file] : [],
  )
  return taken.sort((one, other) => other.lastModified! - one.lastModified!)[0]?.uri ?? null
}
