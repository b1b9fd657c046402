/*
 * Reads sizes and contents from disk: an unreadable size gives null, an unreadable file rejects.
 */
import fs from 'node:fs/promises'

export const readFileSize = (path: string): Promise<number | null> =>
  fs.stat(path).then(
    ({ size }) => size,
    () => null,
  )

export const readFileAsBase64 = (path: string): Promise<string> => fs.readFile(path, 'base64')
