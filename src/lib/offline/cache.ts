import { currentAccount } from '../account'
import { withDbOr } from './database'

type CachedRow = { data: string; cached_at: number; ttl_seconds: number }

/** Everybody who uses the phone has copies of their own. */
const keyOf = (account: string, key: string) => `${account}:${key}`

/** Give the `account` for which the value was read, if somebody else may have signed in since. */
export async function cacheSet(
  key: string,
  value: unknown,
  seconds = 3600,
  account = currentAccount(),
) {
  if (!account) return
  await withDbOr(undefined, (db) =>
    db.runAsync(
      `INSERT OR REPLACE INTO cache_entries (cache_key, data, cached_at, ttl_seconds)
       VALUES (?, ?, ?, ?)`,
      [keyOf(account, key), JSON.stringify(value), Date.now(), seconds],
    ),
  )
}

/** The copy kept under the key; null when there is none or its time is over. */
export async function cacheGet<T>(key: string, account = currentAccount()): Promise<T | null> {
  if (!account) return null
  return withDbOr(null, async (db) => {
    const row = await db.getFirstAsync<CachedRow>(
      'SELECT data, cached_at, ttl_seconds FROM cache_entries WHERE cache_key = ?',
      [keyOf(account, key)],
    )
    const lives = row && Date.now() - row.cached_at <= row.ttl_seconds * 1000
    return lives ? (JSON.parse(row.data) as T) : null
  })
}

export async function cacheDelete(key: string, account = currentAccount()) {
  if (!account) return
  await withDbOr(undefined, (db) =>
    db.runAsync('DELETE FROM cache_entries WHERE cache_key = ?', [keyOf(account, key)]),
  )
}

/** The account's copies that contain a record with this id. */
export const readCopiesWith = (id: string, account: string) =>
  withDbOr([], async (db) => {
    const rows = await db.getAllAsync<Pick<CachedRow, 'data'>>(
      'SELECT data FROM cache_entries WHERE instr(cache_key, ?) = 1 AND instr(data, ?) > 0',
      [keyOf(account, ''), `"id":${JSON.stringify(id)}`],
    )
    return rows.map(({ data }): unknown => JSON.parse(data))
  })
