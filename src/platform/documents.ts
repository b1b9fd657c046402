import { File, Paths } from 'expo-file-system'

/** Writes a text file for passing on and gives its address. The system may clear it later. */
export async function writeTextFile(name: string, text: string): Promise<string> {
  const file = new File(Paths.cache, name)
  file.create({ overwrite: true })
  file.write(text)
  return file.uri
}
