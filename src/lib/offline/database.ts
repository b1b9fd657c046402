import { type Database, openDatabase, setDatabaseAside } from '@/platform/database'

const FILE = 'tarvio_offline.db'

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
);`

/** What later releases added, so that the files of earlier ones grow along. */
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
  // When an earlier write from this phone last changed the same record on the server.
  ['mutation_queue', 'own_change_at', 'INTEGER'],
  ['mutation_queue', 'failed_at', 'INTEGER'],
  ['mutation_queue', 'replaced_fields', "TEXT NOT NULL DEFAULT ''"],
  ['mutation_queue', 'record_name', 'TEXT'],
  ['file_upload_queue', 'account', 'TEXT'],
  ['sync_conflicts', 'account', 'TEXT'],
]

const AFTER_COLUMNS = `
CREATE INDEX IF NOT EXISTS mutation_queue_path ON mutation_queue (account, api_path);
UPDATE mutation_queue SET sync_status = 'pending' WHERE sync_status = 'sending';
UPDATE file_upload_queue SET status = 'local' WHERE status = 'uploading';
DELETE FROM file_upload_queue WHERE status = 'uploaded';`

let connection: Promise<Database> | undefined

/** The one connection, opened at first use; an opening that failed is tried again by the next call. */
export const getDb = () => connection ?? remember(open())

function remember(opening: Promise<Database>) {
  connection = opening
  opening.catch(() => {
    if (connection === opening) connection = undefined
  })
  return opening
}

async function open(): Promise<Database> {
  let db: Database | undefined
  try {
    db = await openDatabase(FILE)
    await prepare(db)
    return db
  } catch (error) {
    if (isDamaged(error)) return beginAnew(db)
    await db?.closeAsync().catch(() => {})
    throw error
  }
}

/** Sets the damaged file aside; the writes that can still be read from it go on waiting in a new one. */
async function beginAnew(damaged?: Database): Promise<Database> {
  const writes = await damaged?.getAllAsync<Row>('SELECT * FROM mutation_queue').catch(() => [])
  await damaged?.closeAsync().catch(() => {})
  await setDatabaseAside(FILE)
  const db = await openDatabase(FILE)
  await prepare(db)
  for (const write of writes ?? []) {
    await insertRow(db, 'mutation_queue', write).catch(() => {})
  }
  return db
}

/** In one transaction: a new file would otherwise wait for the disk two dozen times, and the first save with it. */
async function prepare(db: Database) {
  await db.execAsync(`PRAGMA journal_mode = WAL; BEGIN; ${SCHEMA}`)
  await addMissingColumns(db)
  await db.execAsync(AFTER_COLUMNS)
  // Nobody asks any more for most copies that are too old to be shown.
  await db.runAsync('DELETE FROM cache_entries WHERE cached_at + ttl_seconds * 1000 < ?', [
    Date.now(),
  ])
  await db.execAsync('COMMIT')
}

async function addMissingColumns(db: Database) {
  for (const table of new Set(ADDED_COLUMNS.map(([name]) => name))) {
    const present = await db.getAllAsync<{ name: string }>(`PRAGMA table_info(${table})`)
    for (const [owner, column, type] of ADDED_COLUMNS) {
      if (owner !== table || present.some(({ name }) => name === column)) continue
      await db.execAsync(`ALTER TABLE ${table} ADD COLUMN ${column} ${type}`)
    }
  }
}

/** A full disk or a lock passes; only these words of SQLite say that the file itself is lost. */
const isDamaged = (error: unknown) =>
  error instanceof Error && /malformed|not a database/i.test(error.message)

type Row = Record<string, string | number | null>

export function insertRow(db: Database, table: string, row: Row) {
  const columns = Object.keys(row)
  return db.runAsync(
    `INSERT INTO ${table} (${columns.join()}) VALUES (${columns.map(() => '?').join()})`,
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

/** For whatever the app can do without: a failure gives the fallback. */
export const withDbOr = <T, F>(fallback: F, operation: (db: Database) => Promise<T>) =>
  withDb(operation).catch(() => fallback)
