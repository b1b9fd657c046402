import { type Database, openDatabase, setDatabaseAside } from '@/platform/database'
import { createLimiter } from '../async/limiter'
import { announceQueue } from './queue-signal'
import { advanceWriteClock } from './write-clock'

const FILE = 'tarvio_offline.db'

/** In seconds: the longest life of a record's offline copy. A farm may be days from a connection. */
export const WEEK = 7 * 86_400

/** A booked write outlives every offline copy that lacks it, otherwise it would vanish from the list. */
const BOOKED_KEPT_MS = (WEEK + 86_400) * 1000

const SCHEMA = `
CREATE TABLE IF NOT EXISTS cache_entries (
  cache_key TEXT PRIMARY KEY,
  data TEXT NOT NULL,
  cached_at INTEGER NOT NULL,
  ttl_seconds INTEGER NOT NULL DEFAULT 3600
);
CREATE TABLE IF NOT EXISTS mutation_queue (
  id INTEGER PRIMARY KEY AUTOINCREMENT,
  table_name TEXT NOT NULL,
  operation TEXT NOT NULL,
  record_id TEXT NOT NULL,
  payload TEXT NOT NULL,
  queued_at INTEGER NOT NULL,
  attempts INTEGER NOT NULL DEFAULT 0
);
CREATE TABLE IF NOT EXISTS file_upload_queue (
  id INTEGER PRIMARY KEY AUTOINCREMENT,
  local_uri TEXT NOT NULL,
  entity_type TEXT NOT NULL,
  entity_id TEXT NOT NULL,
  file_name TEXT NOT NULL,
  file_type TEXT NOT NULL DEFAULT 'image/jpeg',
  status TEXT NOT NULL DEFAULT 'local',
  remote_url TEXT,
  queued_at INTEGER NOT NULL,
  last_error TEXT
);
CREATE TABLE IF NOT EXISTS sync_conflicts (
  id INTEGER PRIMARY KEY AUTOINCREMENT,
  entity_type TEXT NOT NULL,
  record_id TEXT NOT NULL,
  local_payload TEXT NOT NULL,
  server_updated_at TEXT,
  queued_at INTEGER NOT NULL,
  logged_at INTEGER NOT NULL
);
CREATE TABLE IF NOT EXISTS write_clock (id INTEGER PRIMARY KEY, start INTEGER NOT NULL);`

/** Columns that later releases added. A file of an earlier release gets them when it is opened. */
const ADDED_COLUMNS: [table: string, column: string, type: string][] = [
  ['mutation_queue', 'entity_type', 'TEXT'],
  ['mutation_queue', 'linked_farm_id', 'TEXT'],
  ['mutation_queue', 'sync_status', "TEXT NOT NULL DEFAULT 'pending'"],
  ['mutation_queue', 'last_error', 'TEXT'],
  ['mutation_queue', 'retry_count', 'INTEGER NOT NULL DEFAULT 0'],
  ['mutation_queue', 'api_path', 'TEXT'],
  ['mutation_queue', 'account', 'TEXT'],
  ['mutation_queue', 'method', 'TEXT'],
  ['mutation_queue', 'idempotency_key', 'TEXT'],
  // When this phone last changed the same record on the server, or checked it for a conflict.
  ['mutation_queue', 'own_change_at', 'INTEGER'],
  ['mutation_queue', 'failed_at', 'INTEGER'],
  ['mutation_queue', 'replaced_fields', "TEXT NOT NULL DEFAULT ''"],
  ['mutation_queue', 'record_name', 'TEXT'],
  ['mutation_queue', 'sent_at', 'INTEGER'],
  ['mutation_queue', 'booked_at', 'INTEGER'],
  ['mutation_queue', 'answer', 'TEXT'],
  ['mutation_queue', 'about', 'TEXT'],
  // By the phone's time, like the age of the offline copies.
  ['mutation_queue', 'booked_time', 'INTEGER'],
  ['mutation_queue', 'may_be_booked', 'INTEGER NOT NULL DEFAULT 0'],
  ['mutation_queue', 'stored_in', 'TEXT'],
  // The row of the write without which this one must not be sent.
  ['mutation_queue', 'follows', 'INTEGER'],
  ['mutation_queue', 'is_step_stale', 'INTEGER NOT NULL DEFAULT 0'],
  ['mutation_queue', 'entered', 'TEXT'],
  ['file_upload_queue', 'account', 'TEXT'],
  ['sync_conflicts', 'account', 'TEXT'],
]

const AFTER_COLUMNS = `
CREATE INDEX IF NOT EXISTS mutation_queue_line ON mutation_queue (account, sync_status);
CREATE UNIQUE INDEX IF NOT EXISTS mutation_queue_key ON mutation_queue (idempotency_key);
CREATE INDEX IF NOT EXISTS mutation_queue_table_rows ON mutation_queue (account, api_path)
  WHERE table_name <> '__api__' AND sync_status <> 'synced';
DELETE FROM mutation_queue WHERE sync_status = 'live';
UPDATE file_upload_queue SET status = 'local' WHERE status = 'uploading';
DELETE FROM file_upload_queue WHERE status = 'uploaded';`

let connection: Promise<Database> | undefined
let hasFailedToOpen = false

/** The one connection, opened at first use; an opening that failed is tried again by the next call. */
export const getDb = () => connection ?? remember(open())

/** Call before the app restarts: on a phone the process stays, and would keep the file locked. */
export const closeDb = async () => connection?.then((db) => db.closeAsync()).catch(() => {})

/** Call when that restart failed: the next query opens the file again. */
export const reopenDb = () => void (connection = undefined)

function remember(opening: Promise<Database>) {
  connection = opening
  opening.then(
    () => {
      // While the file didn't open, the replay and the status bar saw an empty queue.
      if (hasFailedToOpen) announceQueue('added')
      hasFailedToOpen = false
    },
    (error: unknown) => {
      console.warn('The store did not open:', error)
      hasFailedToOpen = true
      if (connection === opening) connection = undefined
    },
  )
  return opening
}

/**
 * Android runs a connection's calls side by side, and asks for a new row's number only after the row is
 * there. So its writes go one after the other, otherwise one could get the row number of another.
 */
async function openFile() {
  const db = await openDatabase(FILE)
  const oneByOne = createLimiter(1)
  const run = db.runAsync.bind(db)
  db.runAsync = ((...call: Parameters<typeof run>) => oneByOne(() => run(...call))) as typeof run
  return db
}

async function open(): Promise<Database> {
  let db: Database | undefined
  try {
    db = await openFile()
    await prepare(db)
    return db
  } catch (error) {
    if (isDamaged(error)) return beginAnew(db)
    if (db && isFull(error) && (await canBeRead(db))) return db
    await db?.closeAsync().catch(() => {})
    throw error
  }
}

/** On a full phone even `prepare` can't write, but the waiting writes can still be read and sent. */
async function canBeRead(db: Database) {
  await db.execAsync('ROLLBACK').catch(() => {})
  return advanceWriteClock(db, false).then(
    () => true,
    () => false,
  )
}

/** Sets the damaged file aside, and copies the writes that aren't booked into a new one, if they can be read. */
async function beginAnew(damaged?: Database): Promise<Database> {
  const writes = await damaged?.getAllAsync<Row>('SELECT * FROM mutation_queue').catch(() => [])
  await damaged?.closeAsync().catch(() => {})
  await setDatabaseAside(FILE)
  const db = await openFile()
  await prepare(db)
  for (const write of writes ?? []) {
    if (write.sync_status === 'synced') continue
    // The clock of its ticks may be lost with the file. 0 still says that it was sent.
    const sent_at = write.sent_at ? 0 : (write.sent_at ?? null)
    await insertRow(db, 'mutation_queue', { ...write, sent_at }).catch(() => {})
  }
  return db
}

/** In one transaction, otherwise a new file would wait for the disk two dozen times. */
async function prepare(db: Database) {
  await db.execAsync(`PRAGMA journal_mode = WAL; BEGIN; ${SCHEMA}`)
  await addMissingColumns(db)
  await db.execAsync(AFTER_COLUMNS)
  // Most copies that are too old to be shown are never read again, and so would never be replaced.
  await db.runAsync('DELETE FROM cache_entries WHERE cached_at + ttl_seconds * 1000 < ?', [
    Date.now(),
  ])
  await clearSucceededMutations(db)
  await advanceWriteClock(db)
  await db.execAsync('COMMIT')
}

const clearSucceededMutations = (db: Database) =>
  db.runAsync(
    "DELETE FROM mutation_queue WHERE sync_status = 'synced' AND COALESCE(booked_time, 0) < ?",
    [Date.now() - BOOKED_KEPT_MS],
  )

async function addMissingColumns(db: Database) {
  for (const table of new Set(ADDED_COLUMNS.map(([name]) => name))) {
    const present = await db.getAllAsync<{ name: string }>(`PRAGMA table_info(${table})`)
    for (const [owner, column, type] of ADDED_COLUMNS) {
      if (owner !== table || present.some(({ name }) => name === column)) continue
      await db.execAsync(`ALTER TABLE ${table} ADD COLUMN ${column} ${type}`)
    }
  }
}

/** A full disk or a lock is temporary; only these words of SQLite say that the file itself is lost. */
const isDamaged = (error: unknown) =>
  error instanceof Error && /malformed|not a database/i.test(error.message)

const isFull = (error: unknown) =>
  error instanceof Error && /disk is full|disk I\/O error|readonly/i.test(error.message)

export type Row = Record<string, string | number | null>

/** REPLACE: storing a write again under its key also removes its old row. */
export function insertRow(db: Database, table: string, row: Row) {
  const columns = Object.keys(row)
  return db.runAsync(
    `INSERT OR REPLACE INTO ${table} (${columns.join()}) VALUES (${columns.map(() => '?').join()})`,
    Object.values(row),
  )
}

/** Runs an operation of the store; when it finds the file damaged, once more in a new one. */
export async function withDb<T>(operation: (db: Database) => Promise<T>): Promise<T> {
  const used = getDb()
  try {
    return await operation(await used)
  } catch (error) {
    if (!isDamaged(error)) throw error
    if (connection === used) remember(used.then(beginAnew))
    return operation(await getDb())
  }
}

/** For what the app can do without: returns the fallback when the store fails. */
export const withDbOr = <T, F>(fallback: F, operation: (db: Database) => Promise<T>) =>
  withDb(operation).catch(() => fallback)
