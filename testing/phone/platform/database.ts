import fs from 'node:fs'
import os from 'node:os'
import path from 'node:path'
import { type BindValues, Database as SQLite } from 'node-sqlite3-wasm'
import type { Database } from '../../../src/platform/database'
import { phoneMemory } from '../phone-memory'

export type { Database }

/** Where the files lie; an app that starts anew on the same phone finds them again. */
const disk = phoneMemory('databases', () => ({
  folder: fs.mkdtempSync(path.join(os.tmpdir(), 'tarvio-')),
  isFull: false,
}))
const { folder } = disk
const open = new Set<SQLite>()
let stopped = false

const fileOf = (name: string) => path.join(folder, name)

/** As from another process: what a stopped app still asks for never gets an answer. */
async function answer<T>(ask: () => T): Promise<T> {
  await null
  return stopped ? new Promise<T>(() => {}) : ask()
}

/** Nobody else opens the file, and tests end processes, not the power supply. */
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
    /** The phone, too, asks for both numbers after the step, when another call may have come between. */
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

/** From the next start on nothing more can be written, or everything again. */
export const setDiskFull = (isFull: boolean) => void (disk.isFull = isFull)

/** Ends the app as the system does: between two statements, without a word. */
export function stopDatabases() {
  stopped = true
  open.forEach((sqlite) => sqlite.close())
  open.clear()
}
