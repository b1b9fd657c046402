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
 * In the browser one page at a time can use the files. This waits until the browser has released
 * those of a page that has ended. An open tab answers that it has them, and then this fails.
 */
const holdFiles = () =>
  new Promise<void>((resolve, reject) => {
    const pages = new BroadcastChannel('database')
    const waiting = new AbortController()
    const hold = () => {
      isHeld = true
      pages.onmessage = ({ data }) => data === 'who?' && pages.postMessage('held')
      pages.postMessage('held')
      resolve()
      const untilPageEnds = new Promise<void>(() => {})
      return untilPageEnds
    }
    pages.onmessage = ({ data }) => data === 'held' && waiting.abort()
    navigator.locks.request('database', { signal: waiting.signal }, hold).catch(() => {
      pages.close()
      reject(new Error('Another tab has the database open'))
    })
    pages.postMessage('who?')
  })

/**
 * The page locks the files at its first query, before a later page can. SQLite itself is loaded
 * after the first screen, which doesn't need it.
 */
export async function openDatabase(name: string): Promise<Database> {
  if (!isHeld) await holdFiles()
  await new Promise<void>((resolve) => afterFirstScreen(resolve))
  const { openDatabaseAsync } = await import('expo-sqlite')
  return openDatabaseAsync(localStorage.getItem(placeOf(name)) ?? name)
}

/** The browser can't rename a database: the old file keeps its name, the next one gets another. */
export async function setDatabaseAside(name: string) {
  localStorage.setItem(placeOf(name), `${name}.${Date.now()}`)
}
