import { File } from 'expo-file-system'

/** The size in bytes; null when there is no such file or its size is not known. */
export async function readFileSize(uri: string): Promise<number | null> {
  const file = new File(uri)
  return file.exists ? file.size : null
}

export const readFileAsBase64 = (uri: string): Promise<string> => new File(uri).base64()
