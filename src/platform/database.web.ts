import type { SQLiteDatabase } from 'expo-sqlite'
import { afterFirstScreen } from './idle'

/** What the offline store uses of a connection. */
export type Database = Pick<
  SQLiteDatabase,
  'execAsync' | 'runAsync' | 'getAllAsync' | 'getFirstAsync' | 'closeAsync'
>

const placeOf = (name: string) => `database:${name}`

/** So long a page that has just ended may take to let go. Another tab does not. */
const LETTING_GO_MS = 3000

let isHeld = false
let hasWaited = false

/**
 * Files in the browser belong to one page at a time. SQLite has to find them free at its first try:
 * in a page where it failed it never starts again, even when the other page is closed.
 */
const holdFiles = () =>
  new Promise<void>((resolve, reject) => {
    const patience = hasWaited
      ? { ifAvailable: true }
      : { signal: AbortSignal.timeout(LETTING_GO_MS) }
    hasWaited = true
    const refuse = () => reject(new Error('Another page has the database open'))
    const hold = (lock: Lock | null) => {
      if (!lock) return refuse()
      isHeld = true
      resolve()
      const pageEnds = new Promise<void>(() => {})
      return pageEnds
    }
    navigator.locks.request('database', patience, hold).catch(refuse)
  })

/** Where SQLite keeps its files. */
const FOLDER = 'expo-sqlite'
const TRIES = 100
const PAUSE_MS = 100

/** Files that a worker has open can't be written from elsewhere. */
async function areFilesFree() {
  const root = await navigator.storage.getDirectory()
  const folder = await root.getDirectoryHandle(FOLDER, { create: true })
  try {
    for await (const file of folder.values())
      if (file instanceof FileSystemFileHandle) await (await file.createWritable()).abort()
    return true
  } catch {
    return false
  }
}

/** After a reload, the former page's worker ends a moment later than the page and its hold. */
async function awaitFormerWorker() {
  for (let tries = 0; tries < TRIES && !(await areFilesFree()); tries++)
    await new Promise((resume) => setTimeout(resume, PAUSE_MS))
}

/** SQLite is loaded behind the first screen, which nobody has to wait for. */
export async function openDatabase(name: string): Promise<Database> {
  await new Promise<void>((resolve) => afterFirstScreen(resolve))
  if (!isHeld) {
    await holdFiles()
    await awaitFormerWorker()
  }
  const { openDatabaseAsync } = await import('expo-sqlite')
  return openDatabaseAsync(localStorage.getItem(placeOf(name)) ?? name)
}

/** The browser can't rename a database: the old file keeps its name, the next one gets another. */
export async function setDatabaseAside(name: string) {
  localStorage.setItem(placeOf(name), `${name}.${Date.now()}`)
}
