import { mkdirSync } from 'node:fs'
import { readFile, rename, rm, writeFile } from 'node:fs/promises'
import { join } from 'node:path'

export type FileStore = ReturnType<typeof createFileStore>

/** Stores the content of files under their ids, never under a name that came from outside. */
export function createFileStore(folder: string) {
  mkdirSync(folder, { recursive: true })
  const pathOf = (id: string) => join(folder, id)
  return {
    read: (id: string) => readFile(pathOf(id)),
    /** A read at the same time gets the old content or the new one, never a part. */
    async write(id: string, content: Uint8Array) {
      const unfinished = `${pathOf(id)}.${process.hrtime.bigint()}`
      await writeFile(unfinished, content)
      await rename(unfinished, pathOf(id))
    },
    remove: (id: string) => rm(pathOf(id), { force: true }),
  }
}
