import type { SQLiteDatabase } from 'expo-sqlite'
import { afterFirstScreen } from './idle'

/** What the offline store uses of a connection. */
export type Database = Pick<
  SQLiteDatabase,
  'execAsync' | 'runAsync' | 'getAllAsync' | 'getFirstAsync' | 'closeAsync'
>

const placeOf = (name: string) => `database:${name}`

let isHeld = false
let isOthers = false

/** So long a page that has just ended may take to let go. Another tab does not. */
const LETTING_GO_MS = 15_000

/** Files in the browser belong to one page at a time; `database-worker` awaits the end of the former one's. */
const holdFiles = () =>
  new Promise<void>((resolve, reject) => {
    const refuse = () => {
      isOthers = true
      reject(new Error('Another tab has the database open'))
    }
    const hold = (lock: Lock | null) => {
      if (!lock) return refuse()
      isHeld = true
      resolve()
      const pageEnds = new Promise<void>(() => {})
      return pageEnds
    }
    const patience = isOthers
      ? { ifAvailable: true }
      : { signal: AbortSignal.timeout(LETTING_GO_MS) }
    navigator.locks.request('database', patience, hold).catch(refuse)
  })

/** SQLite is loaded behind the first screen, which nobody has to wait for. */
export async function openDatabase(name: string): Promise<Database> {
  await new Promise<void>((resolve) => afterFirstScreen(resolve))
  if (!isHeld) await holdFiles()
  const { openDatabaseAsync } = await import('expo-sqlite')
  return openDatabaseAsync(localStorage.getItem(placeOf(name)) ?? name)
}

/** The browser can't rename a database: the old file keeps its name, the next one gets another. */
export async function setDatabaseAside(name: string) {
  localStorage.setItem(placeOf(name), `${name}.${Date.now()}`)
}
