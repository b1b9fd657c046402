/** A picked file is an address that only this page can read. */
async function readBlob(uri: string) {
  const answer = await fetch(uri)
  if (!answer.ok) throw new Error(`Cannot read ${uri}`)
  return answer.blob()
}

/** The size in bytes; null when there is no such file or its size is not known. */
export const readFileSize = async (uri: string): Promise<number | null> =>
  readBlob(uri).then(
    (blob) => blob.size,
    () => null,
  )

export async function readFileAsBase64(uri: string): Promise<string> {
  const blob = await readBlob(uri)
  return new Promise((resolve, reject) => {
    const reader = new FileReader()
    reader.onload = () => resolve(String(reader.result).replace(/^[^,]*,/, ''))
    reader.onerror = () => reject(reader.error)
    reader.readAsDataURL(blob)
  })
}
