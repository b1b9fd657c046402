import fs from 'node:fs'
import os from 'node:os'
import path from 'node:path'
import { type BindValues, Database as SQLite } from 'node-sqlite3-wasm'
import type { Database } from '../../src/platform/database'

export type { Database }

/** Where the files lie; one phone that starts its app anew keeps its folder. */
let folder: string | undefined
const open = new Set<SQLite>()
let stopped = false

const fileOf = (name: string) =>
  path.join((folder ??= fs.mkdtempSync(path.join(os.tmpdir(), 'tarvio-'))), name)

/** As from another process: what a stopped app still asks for never gets an answer. */
async function answer<T>(ask: () => T): Promise<T> {
  await null
  return stopped ? new Promise<T>(() => {}) : ask()
}

export async function openDatabase(name: string): Promise<Database> {
  const sqlite = await answer(() => new SQLite(fileOf(name)))
  open.add(sqlite)
  const connection = {
    execAsync: (script: string) => answer(() => sqlite.exec(script)),
    runAsync: (sql: string, values: BindValues = []) =>
      answer(() => {
        const { changes, lastInsertRowid } = sqlite.run(sql, values)
        return { changes, lastInsertRowId: Number(lastInsertRowid) }
      }),
    getAllAsync: (sql: string, values: BindValues = []) => answer(() => sqlite.all(sql, values)),
    getFirstAsync: (sql: string, values: BindValues = []) => answer(() => sqlite.get(sql, values)),
    closeAsync: () =>
      answer(() => {
        open.delete(sqlite)
        sqlite.close()
      }),
  }
  return connection as unknown as Database
}

export async function setDatabaseAside(name: string) {
  fs.renameSync(fileOf(name), `${fileOf(name)}.damaged-${Date.now()}`)
}

/** Takes the files of an earlier start of the app, or those that a test prepared. */
export function useDatabaseFolder(existing: string) {
  folder = existing
}

/** Ends the app as the system does: between two statements, without a word. */
export function stopDatabases() {
  stopped = true
  open.forEach((sqlite) => sqlite.close())
  open.clear()
}
