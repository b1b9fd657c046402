import { Asset } from 'expo-asset'
import { File, Paths } from 'expo-file-system'

/** The size in bytes; null when there is no such file or its size is not known. */
export async function readFileSize(uri: string): Promise<number | null> {
  const file = new File(uri)
  return file.exists ? file.size : null
}

export async function readFileAsBase64(uri: string): Promise<string> {
  const file = new File(uri)
  if (!uri.startsWith('content:')) return file.base64()
  // Read directly, a document would block all the app's requests while a cloud drive fetches it.
  const copy = new File(Paths.cache, 'document')
  await file.copy(copy, { overwrite: true })
  // The copy is empty if the drive only streams the document.
  return (copy.size ? copy : file).base64()
}

/** A file that comes with the app, such as a font. */
export async function readAssetAsBase64(asset: number) {
  const { localUri, uri } = await Asset.fromModule(asset).downloadAsync()
  return readFileAsBase64(localUri ?? uri)
}

/** Downloads an address, through a file of this name in the cache folder. */
export async function downloadAsBase64(address: string, name: string, signal: AbortSignal) {
  const target = new File(Paths.cache, name)
  return (await File.downloadFileAsync(address, target, { idempotent: true, signal })).base64()
}
