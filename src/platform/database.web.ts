import type { SQLiteDatabase } from 'expo-sqlite'
import { afterFirstScreen } from './idle'

/** What the offline store uses of a connection. */
export type Database = Pick<
  SQLiteDatabase,
  'execAsync' | 'runAsync' | 'getAllAsync' | 'getFirstAsync' | 'closeAsync'
>

const placeOf = (name: string) => `database:${name}`

/** SQLite is loaded behind the first screen, which nobody has to wait for. */
export async function openDatabase(name: string): Promise<Database> {
  await new Promise<void>((resolve) => afterFirstScreen(resolve))
  const { openDatabaseAsync } = await import('expo-sqlite')
  return openDatabaseAsync(localStorage.getItem(placeOf(name)) ?? name)
}

/** The browser can't rename a database: the old file keeps its name, the next one gets another. */
export async function setDatabaseAside(name: string) {
  localStorage.setItem(placeOf(name), `${name}.${Date.now()}`)
}
