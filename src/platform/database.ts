import { Directory, File } from 'expo-file-system'
import { defaultDatabaseDirectory, openDatabaseAsync, type SQLiteDatabase } from 'expo-sqlite'

/** What the offline store uses of a connection. */
export type Database = Pick<
  SQLiteDatabase,
  'execAsync' | 'runAsync' | 'getAllAsync' | 'getFirstAsync' | 'closeAsync'
>

/**
 * Only this app opens the file. With `EXCLUSIVE`, set before the first read, SQLite needs no second
 * file beside it, for which a full phone has no room. The time-out is for an earlier run of the app
 * that is still closing the file. In development a reload never closes it, hence `NORMAL`.
 */
export async function openDatabase(name: string): Promise<Database> {
  const database = await openDatabaseAsync(name)
  const mode = __DEV__ ? 'NORMAL' : 'EXCLUSIVE'
  await database.execAsync(`PRAGMA busy_timeout = 5000; PRAGMA locking_mode = ${mode}`)
  return database
}

/**
 * Renames a closed database with all that belongs to it, so that its name is free again. Only the
 * last one set aside is kept.
 */
export async function setDatabaseAside(name: string) {
  const folder = `file://${defaultDatabaseDirectory}`
  for (const entry of new Directory(folder).list()) {
    if (entry.name.startsWith(`${name}.damaged-`)) entry.delete()
  }
  const damaged = `${name}.damaged-${Date.now()}`
  for (const part of ['', '-wal', '-shm']) {
    const file = new File(`${folder}/${name}${part}`)
    if (file.exists) file.rename(damaged + part)
  }
}
