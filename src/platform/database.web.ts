import type { SQLiteDatabase } from 'expo-sqlite'
import { afterFirstScreen } from './idle'

/** What the offline store uses of a connection. */
export type Database = Pick<
  SQLiteDatabase,
  'execAsync' | 'runAsync' | 'getAllAsync' | 'getFirstAsync' | 'closeAsync'
>

const placeOf = (name: string) => `database:${name}`

let isHeld = false

const WHO = 'who holds the files?'
const I_DO = 'another tab'

/**
 * Files in the browser belong to one page at a time. SQLite has to find them free at its first try:
 * in a page where it failed it never starts again, even when the other page is closed. A page that
 * has just ended lets go a moment later; another tab says that it won't.
 */
const holdFiles = () =>
  new Promise<void>((resolve, reject) => {
    const tabs = new BroadcastChannel('database')
    const waiting = new AbortController()
    const refuse = () => {
      tabs.close()
      reject(new Error('Another tab has the database open'))
    }
    tabs.onmessage = ({ data }) => {
      if (data === I_DO && !isHeld) waiting.abort()
      if (data === WHO && isHeld) tabs.postMessage(I_DO)
    }
    const hold = () => {
      isHeld = true
      resolve()
      const pageEnds = new Promise<void>(() => {})
      return pageEnds
    }
    navigator.locks.request('database', { signal: waiting.signal }, hold).catch(refuse)
    tabs.postMessage(WHO)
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
