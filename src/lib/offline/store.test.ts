/*
 * Runs the offline store of a simulated phone on a real SQLite file and checks what survives
 * expiry, a change of account, an upgrade, damage, a lock and a full disk. The phone's request
 * handler always throws a network error, so no write gets an answer and queued rows stay there to
 * be counted. Several tests stop the app, alter its file from outside and restart it on the same
 * folder. After a restart they go through `phone.core` again instead of using modules taken from
 * it earlier.
 */
import fs from 'node:fs'
import path from 'node:path'
import { Database } from 'node-sqlite3-wasm'
import { makePhone, type Phone } from '../../../testing/offline-runs/phone'
import { startVirtualTime } from '../../../testing/offline-runs/virtual-time'

let phone: Phone
const time = startVirtualTime()

beforeEach(() => {
  phone = makePhone('phone', async () => {
    throw new TypeError('Network request failed')
  })
  phone.signIn('amal')
})
afterEach(() => {
  // If an expectation fails midway, the disk may still be set to full, so that is undone before
  // the phone is disposed of.
  phone.core.database.setDiskFull(false)
  phone.dispose()
})
afterAll(() => time.stop())

/**
 * A function, because `phone` is assigned anew before each test.
 */
const file = () => path.join(phone.folder, 'tarvio_offline.db')

test('a copy is kept for its time, and for its account alone', async () => {
  const { account, store } = phone.core
  await store.cacheSet('farms', ['a'], 60)
  // The lifetime is given in seconds and the clock runs in milliseconds: 60 becomes 60000. At
  // exactly 60000 the copy still counts, one millisecond later it doesn't.
  await time.pass(60000)
  expect(await store.cacheGet('farms')).toEqual(['a'])
  await time.pass(1)
  expect(await store.cacheGet('farms')).toBeNull()

  await store.cacheSet('farms', ['b'])
  account.setViewedSubscription('company')
  expect(await store.cacheGet('farms')).toBeNull()
  phone.signIn('badr')
  expect(await store.cacheGet('farms')).toBeNull()
  // Naming the account finds the copy again, so the two reads before it were kept from it and
  // nothing was deleted.
  expect(await store.cacheGet('farms', 'amal')).toEqual(['b'])
})

test('takes over the queue of an earlier release for the restored session', async () => {
  phone.stop()
  for (const name of fs.readdirSync(phone.folder)) fs.rmSync(path.join(phone.folder, name))
  const old = new Database(file())
  // This table has no columns for account, method, status or retries. The upgrade has to add them
  // without losing the row.
  old.exec(`
    CREATE TABLE mutation_queue (id INTEGER PRIMARY KEY AUTOINCREMENT, table_name TEXT NOT NULL,
      operation TEXT NOT NULL, record_id TEXT NOT NULL, payload TEXT NOT NULL,
      queued_at INTEGER NOT NULL, attempts INTEGER NOT NULL DEFAULT 0);
    INSERT INTO mutation_queue (table_name, operation, record_id, payload, queued_at)
      VALUES ('monthly_care_tasks', 'update', '9', '{"status":"completed"}', 5)`)
  old.close()
  phone.restart()
  const { store } = phone.core
  // Nobody is known to own the old row yet, so it stays out of the queue until an account claims
  // it.
  expect(await store.getPendingMutations()).toEqual([])
  await store.claimOlderWrites('amal')
  expect(await store.getPendingMutations()).toMatchObject([
    { record_id: '9', method: 'PATCH', sync_status: 'pending', retry_count: 0 },
  ])
  expect(phone.core.ownWrites.getOwnWrites('amal')).toMatchObject([{ path: '/care-tasks/9' }])
})

test('a damaged file is set aside for a new one; a locked file only fails until it is free', async () => {
  const { store } = phone.core
  await store.enqueueMutation('farms', 'update', '1', { name: 'a' })
  phone.stop()
  const other = new Database(file())
  other.exec('PRAGMA locking_mode = EXCLUSIVE; BEGIN EXCLUSIVE')
  phone.restart()
  // The row is there but can't be read, and counting gives 0 instead of failing. Storing has to
  // throw, or the caller would believe that the write is kept.
  expect(await phone.core.store.getPendingMutationCount()).toBe(0)
  await expect(phone.core.store.enqueueMutation('farms', 'update', '1', {})).rejects.toThrow()
  await time.pass(0)
  other.close()
  // The row from before the lock is back: the locked file was neither replaced nor given up for
  // good.
  expect(await phone.core.store.getPendingMutationCount()).toBe(1)

  phone.stop()
  fs.writeFileSync(file(), 'no database '.repeat(1000))
  phone.restart()
  await phone.core.store.enqueueMutation('farms', 'update', '2', {})
  // The one row is the write just stored in the new file. The unreadable file is kept beside it
  // under another name.
  expect(await phone.core.store.getPendingMutationCount()).toBe(1)
  expect(fs.readdirSync(phone.folder).filter((name) => /damaged/.test(name))).toHaveLength(1)
})

test('waiting writes are saved from a file whose other parts are damaged', async () => {
  await phone.core.store.enqueueMutation('farms', 'update', '1', { name: 'a' })
  await phone.core.store.cacheSet('farms', 'x'.repeat(200000))
  phone.stop()
  const bytes = fs.readFileSync(file())
  // The large copy was stored after the write, so overwriting the second half of the file hits the
  // copy and spares the queue's row. SQLite files consist of whole pages, so half the length is a
  // whole number.
  fs.writeFileSync(file(), bytes.fill(7, bytes.length / 2))
  phone.restart()
  expect(await phone.core.store.cacheGet('farms')).toBeNull()
  await phone.core.store.cacheSet('farms', ['b'])
  expect(await phone.core.store.cacheGet('farms')).toEqual(['b'])
  expect(await phone.core.store.getPendingMutations()).toMatchObject([
    { record_id: '1', payload: { name: 'a' }, account: 'amal' },
  ])
})

test('on a full phone thirty waiting writes are still read, and only new ones fail', async () => {
  phone.setConnected(false)
  for (let value = 1; value <= 30; value++) await phone.core.api.apiPatch(`/farms/${value}`, {})
  phone.core.database.setDiskFull(true)
  phone.restart()
  expect(await phone.core.store.getPendingMutationCount()).toBe(30)
  await phone.core.ownWrites.loadOwnWrites('amal')
  expect(phone.core.ownWrites.getOwnWrites('amal')).toHaveLength(30)
  const { api, store } = phone.core
  // Both ways into the queue must report the lack of room: a save through the API and a write
  // stored directly.
  for (const write of [
    api.apiPatch('/farms/31', {}),
    store.enqueueMutation('monthly_care_tasks', 'update', '9', { status: 'completed' }),
  ])
    await expect(write).rejects.toThrow('ولا تتسع ذاكرة الهاتف')
  const clock = await phone.core.ownWrites.readWriteClock()

  phone.core.database.setDiskFull(false)
  phone.restart()
  // The clock must not run backwards over a restart, even if its last value was read while nothing
  // could be stored.
  expect(await phone.core.ownWrites.readWriteClock()).toBeGreaterThanOrEqual(clock)
  expect(await phone.core.store.getPendingMutationCount()).toBe(30)
})

test('copies that are too old to be shown are deleted when the app starts', async () => {
  const { store } = phone.core
  await store.cacheSet('old', 'a', 60)
  await store.cacheSet('new', 'b', 3600)
  await time.pass(61000)
  phone.restart()
  const db = await phone.core.store.getDb()
  // The table is read directly, because `cacheGet` returns null for an expired copy whether or not
  // its row is still there.
  expect(await db.getAllAsync('SELECT cache_key FROM cache_entries')).toEqual([
    { cache_key: 'amal:new' },
  ])
})

// Passwords and files are found at any of these depths, in objects and lists. The words alone in a
// note, or an empty password field, don't keep a write from being stored.
test.each([
  [{ new_password: 'sesame' }, false],
  [{ user: { password: 'sesame' } }, false],
  [{ photos: [{ base64: 'aGk=' }] }, false],
  [{ image: 'data:image/png;base64,aGk=' }, false],
  [{ notes: 'base64 and password', password: '' }, true],
  [undefined, true],
])('no password and no file is stored: %j', async (payload, isKept) => {
  const kept = phone.core.store.enqueueMutation('__api__', 'insert', '/x', payload)
  await (isKept ? expect(kept).resolves.toBeUndefined() : expect(kept).rejects.toThrow())
})
