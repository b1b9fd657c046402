import { readFile } from 'node:fs/promises'

const read = (name: string) => readFile(new URL(`./demo-files/${name}`, import.meta.url))

/** The content of a demonstration file. The last character of a picture's name chooses one of four fields. */
export function readDemoFile(path: string) {
  if (path.endsWith('.pdf')) return read('document.pdf')
  if (path.endsWith('/logo.png')) return read('logo.png')
  return read(`field-${path.charCodeAt(path.lastIndexOf('.') - 1) % 4}.png`)
}
