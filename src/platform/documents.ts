import { File, Paths } from 'expo-file-system'

/** Writes a text file to be shared, and returns its address. The system may delete it later. */
export async function writeTextFile(name: string, text: string): Promise<string> {
  const file = new File(Paths.cache, name)
  file.create({ overwrite: true })
  file.write(text)
  return file.uri
}

/**
 * Moves a file to the documents folder, where it replaces one of that name; returns its address.
 */
export async function moveToDocuments(address: string, name: string): Promise<string> {
  const target = new File(Paths.document, name)
  if (target.exists) target.delete()
  await new File(address).move(target)
  return target.uri
}
