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
 * Files in the browser belong to one page at a time. One that has ended lets go by itself, however
 * long the browser takes for that. Another tab does not, and says so.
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
      const pageEnds = new Promise<void>(() => {})
      return pageEnds
    }
    pages.onmessage = ({ data }) => data === 'held' && waiting.abort()
    navigator.locks.request('database', { signal: waiting.signal }, hold).catch(() => {
      pages.close()
      reject(new Error('Another tab has the database open'))
    })
    pages.postMessage('who?')
  })

/**
 * The page holds the files from its first question on, so that no later one takes them. SQLite itself
 * is loaded behind the first screen, which has no need of it.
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
