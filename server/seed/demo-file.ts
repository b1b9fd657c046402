import { readFile } from 'node:fs/promises'

const read = (name: string) => readFile(new URL(`./demo-files/${name}`, import.meta.url))

/** What a file of the demonstration data holds. The last letter of a picture's name chooses its field. */
export function readDemoFile(path: string) {
  if (path.endsWith('.pdf')) return read('document.pdf')
  if (path.endsWith('/logo.png')) return read('logo.png')
  return read(`field-${path.charCodeAt(path.lastIndexOf('.') - 1) % 4}.png`)
}
