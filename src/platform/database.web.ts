import type { SQLiteDatabase } from 'expo-sqlite'
import { afterFirstScreen } from './idle'

/** What the offline store uses of a connection. */
export type Database = Pick<
  SQLiteDatabase,
  'execAsync' | 'runAsync' | 'getAllAsync' | 'getFirstAsync' | 'closeAsync'
>

const placeOf = (name: string) => `database:${name}`

let isHeld = false

/**
 * Files in the browser belong to one page at a time. SQLite has to find them free at its first try:
 * in a page where it failed it never starts again, even when the other page is closed.
 */
const holdFiles = () =>
  new Promise<void>((resolve, reject) => {
    if (isHeld) return resolve()
    void navigator.locks.request('database', { ifAvailable: true }, (lock) => {
      if (!lock) return reject(new Error('Another page has the database open'))
      isHeld = true
      resolve()
      const pageEnds = new Promise<void>(() => {})
      return pageEnds
    })
  })

/** SQLite is loaded behind the first screen, which nobody has to wait for. */
export async function openDatabase(name: string): Promise<Database> {
  await new Promise<void>((resolve) => afterFirstScreen(resolve))
  await holdFiles()
  const { openDatabaseAsync } = await import('expo-sqlite')
  return openDatabaseAsync(localStorage.getItem(placeOf(name)) ?? name)
}

/** The browser can't rename a database: the old file keeps its name, the next one gets another. */
export async function setDatabaseAside(name: string) {
  localStorage.setItem(placeOf(name), `${name}.${Date.now()}`)
}
