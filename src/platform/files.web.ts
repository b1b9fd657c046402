import { Asset } from 'expo-asset'

/** A picked file is an address that only this page can read. */
async function readBlob(uri: string, signal?: AbortSignal) {
  const answer = await fetch(uri, { signal })
  if (!answer.ok) throw new Error(`Cannot read ${uri}`)
  return answer.blob()
}

/** The size in bytes; null when there is no such file or its size is not known. */
export const readFileSize = async (uri: string): Promise<number | null> =>
  readBlob(uri).then(
    (blob) => blob.size,
    () => null,
  )

function base64Of(blob: Blob): Promise<string> {
  return new Promise((resolve, reject) => {
    const reader = new FileReader()
    reader.onload = () => resolve(String(reader.result).replace(/^[^,]*,/, ''))
    reader.onerror = () => reject(reader.error)
    reader.readAsDataURL(blob)
  })
}

export const readFileAsBase64 = async (uri: string) => base64Of(await readBlob(uri))

export const readAssetAsBase64 = (asset: number) => readFileAsBase64(Asset.fromModule(asset).uri)

export const downloadAsBase64 = async (address: string, _name: string, signal: AbortSignal) =>
  base64Of(await readBlob(address, signal))
