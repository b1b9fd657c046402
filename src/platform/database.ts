import { File } from 'expo-file-system'
import { defaultDatabaseDirectory, openDatabaseAsync, type SQLiteDatabase } from 'expo-sqlite'

/** What the offline store uses of a connection. */
export type Database = Pick<
  SQLiteDatabase,
  'execAsync' | 'runAsync' | 'getAllAsync' | 'getFirstAsync' | 'closeAsync'
>

export const openDatabase = (name: string): Promise<Database> => openDatabaseAsync(name)

/** Renames a closed database with all that belongs to it, so that its name is free again. */
export async function setDatabaseAside(name: string) {
  const suffix = `damaged-${Date.now()}`
  for (const part of ['', '-wal', '-shm']) {
    const file = new File(`file://${defaultDatabaseDirectory}/${name}${part}`)
    if (file.exists) file.rename(`${name}.${suffix}${part}`)
  }
}
