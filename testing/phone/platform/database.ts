import fs from 'node:fs'
import os from 'node:os'
import path from 'node:path'
import { type BindValues, Database as SQLite } from 'node-sqlite3-wasm'
import type { Database } from '../../../src/platform/database'
import { phoneMemory } from '../phone-memory'

export type { Database }

/** The folder of the database files, which an app that starts anew on the same phone finds again. */
const disk = phoneMemory('databases', () => ({
  folder: fs.mkdtempSync(path.join(os.tmpdir(), 'tarvio-')),
  isFull: false,
}))
const { folder } = disk
const open = new Set<SQLite>()
let stopped = false

const fileOf = (name: string) => path.join(folder, name)

/** Answers later, as another process would. An app that was stopped gets no answer. */
async function answer<T>(ask: () => T): Promise<T> {
  await null
  return stopped ? new Promise<T>(() => {}) : ask()
}

/** Its fast settings are safe, because nothing else opens the file and no test cuts the power. */
function connect(file: string) {
  const sqlite = new SQLite(file)
  try {
    sqlite.exec('PRAGMA locking_mode = EXCLUSIVE; PRAGMA synchronous = OFF')
    if (disk.isFull) sqlite.exec('PRAGMA query_only = ON')
    return sqlite
  } catch (error) {
    sqlite.close()
    throw error
  }
}

export async function openDatabase(name: string): Promise<Database> {
  const sqlite = await answer(() => connect(fileOf(name)))
  open.add(sqlite)
  const connection = {
    execAsync: (script: string) => answer(() => sqlite.exec(script)),
    /** Like the phone, this reads both numbers after the statement, so another call may come in between. */
    async runAsync(sql: string, values: BindValues = []) {
      await answer(() => sqlite.run(sql, values))
      return answer(() =>
        sqlite.get('SELECT changes() AS changes, last_insert_rowid() AS lastInsertRowId'),
      )
    },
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

/** Takes effect when a database is opened next: on a full disk nothing can be written. */
export const setDiskFull = (isFull: boolean) => void (disk.isFull = isFull)

/** Ends the app as the system does: without warning, between two statements. */
export function stopDatabases() {
  stopped = true
  open.forEach((sqlite) => sqlite.close())
  open.clear()
}
