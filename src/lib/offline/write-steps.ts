import { currentUserId } from '../account'
import { createLimiter } from '../async/limiter'
import { insertRow, type Row, withDb, withDbOr } from './database'
import { beginLive, beginNoting, endNoting, liveRows } from './rows-to-skip'
import { mayBeKept } from './keepable'
import {
  addOwnWrite,
  addStoredWrites,
  changeOwnWrite,
  findOwnWrite,
  getOwnWrites,
  loadOwnWrites,
  removeOwnWrite,
} from './own-writes'
import { announceQueue } from './queue-signal'
import {
  type EnteredLine,
  isQueued,
  operationOf,
  type SyncStatus,
  type Write,
  type WriteMethod,
} from './queued-mutation'
import { readRecordNames } from './record-names'
import { tick } from './write-clock'

// The steps in a write's life. Each changes the write's row and its copy in `own-writes`.

const NO_ROOM = 'لا يوجد اتصال، ولا تتسع ذاكرة الهاتف لحفظ التغيير. أفرغ مساحة ثم أعد المحاولة.'

export const makeNoRoomError = () => new Error(NO_ROOM)

type WriteRef = Pick<Write, 'id' | 'account'>
type NewRow = Row & { account: string; api_path: string | null; method: WriteMethod }

/** Rows are inserted one by one, so that their numbers have the order in which the writes were made. */
const oneByOne = createLimiter(1)

/** Writes without a row get negative numbers. */
let lastUnstoredId = 0

/** Stores a write that the replay is to send; fails when the store does. */
export const enqueue = (row: NewRow, body: unknown) =>
  oneByOne(async () => {
    const { account, api_path: path, method } = row
    const payload = JSON.stringify(body ?? {})
    const queuedAt = Date.now()
    const id = await insert({ ...row, payload, queued_at: queuedAt }).catch(() => {
      throw makeNoRoomError()
    })
    if (path) addOwnWrite(account, { id, method, path, body: JSON.parse(payload), queuedAt })
    return id
  })

async function insert(row: NewRow) {
  await loadOwnWrites(row.account)
  return (await withDb((db) => insertRow(db, 'mutation_queue', row))).lastInsertRowId
}

type KeepOptions = {
  mayWait: boolean
  about?: unknown
  /** The row of a refused write that this one corrects, and that it takes over if it may wait. */
  refused?: number
  /** The path of the write without which this one must not be sent: the newest unbooked one. */
  follows?: string
}

/** A write whose `id` is the number of its row, or negative if it has none. */
export type KeptWrite = Write & {
  /** The refused write that was in its row before, and that it corrects. */
  replaced?: Row | null
}

/** Stores a write whose caller waits for the answer. */
export function keep(write: Omit<Write, 'id'>, options: KeepOptions): Promise<KeptWrite> {
  const { mayWait, about, refused, follows: firstPath } = options
  const { method, path, body, key, account, storedIn } = write
  const isKeepable = mayBeKept(body)
  const payload = isKeepable ? JSON.stringify(body ?? {}) : '{}'
  const queuedAt = Date.now()
  beginLive(key)
  return oneByOne(async () => {
    if (!account) return { ...write, id: --lastUnstoredId }
    await loadOwnWrites(account)
    const replaced = mayWait && refused !== undefined ? await takeOver(refused, account) : null
    const follows = getOwnWrites(account).findLast(
      (own) => own.path === firstPath && own.bookedAt === undefined && own.id > 0,
    )?.id
    const id = await insert({
      ...(replaced && { id: refused }),
      table_name: '__api__',
      operation: operationOf[method],
      record_id: path,
      api_path: path,
      account,
      method,
      idempotency_key: key,
      sync_status: mayWait ? 'pending' : 'live',
      follows: follows ?? null,
      about: JSON.stringify(about) ?? null,
      stored_in: JSON.stringify(storedIn) ?? null,
      payload,
      queued_at: queuedAt,
    }).catch(() => --lastUnstoredId)
    const own = { id, method, path, body: JSON.parse(payload), queuedAt, about, follows }
    if (isKeepable) addOwnWrite(account, { ...own, underWay: true })
    // The writes that were given up with the refused one wait again, and have to show.
    if (replaced) await addStoredWrites(account, id).catch(() => {})
    return { ...write, id, follows, replaced }
  })
}

/** Reads the refused write that a new one replaces. What was given up with it waits for the new one. */
const takeOver = (id: number, account: string) =>
  withDbOr(null, async (db) => {
    const row = await db.getFirstAsync<Row>(
      "SELECT * FROM mutation_queue WHERE id = ? AND account = ? AND sync_status = 'failed'",
      [id, account],
    )
    if (row)
      await db.runAsync(
        `UPDATE mutation_queue SET sync_status = 'pending', retry_count = 0, failed_at = NULL
         WHERE follows = ? AND sync_status = 'failed'`,
        [id],
      )
    return row
  })

/**
 * Sends a change to a table directly; it is never sent later. It is noted under the record's REST
 * `path`, so that lists show it like every other write.
 */
export async function sendToTable<Stored extends object>(
  path: string,
  send: () => Promise<Stored>,
) {
  const account = currentUserId()
  const sentAt = tick()
  const stored = await send()
  const write = { id: --lastUnstoredId, method: 'PATCH', path, body: stored } as const
  if (account) addOwnWrite(account, { ...write, queuedAt: Date.now(), sentAt, bookedAt: tick() })
  return stored
}

const changeRow = (id: number, columns: string, ...values: Row[string][]) =>
  withDbOr(null, (db) =>
    db.runAsync(`UPDATE mutation_queue SET ${columns} WHERE id = ?`, [...values, id]),
  )

/** Leaves a write to the replay. Its row, already "pending", lacks only the records' names. */
export async function leaveWaiting({ id, path, body, account }: Omit<Write, 'method' | 'key'>) {
  const names = await readRecordNames(path, body, account!)
  if (names) await changeRow(id, 'record_name = ?', names)
}

/** If the write that got this answer waits, stores what its form showed, for the list of refused writes. */
export async function noteEntered(answer: unknown, lines: readonly EnteredLine[]) {
  if (!isQueued(answer) || !answer.row) return
  const kept = lines.filter(({ field, text }) => mayBeKept({ [field]: text }))
  await changeRow(answer.row, 'entered = ?', JSON.stringify(kept))
}

/** Keys that the server may have received. The rows of failed presses are gone, but a repeat has the same key. */
const sentKeys = new Set<string>()

export const wasSentBefore = (write: Write) =>
  sentKeys.has(write.key) || findOwnWrite(write)?.sentAt !== undefined

/** Call before a request is sent: from then on the server may have the write. Returns what undoes the note. */
export async function noteSending(ref: WriteRef & Pick<Write, 'key'>) {
  const isFirst = !sentKeys.has(ref.key)
  sentKeys.add(ref.key)
  const before = findOwnWrite(ref)?.sentAt
  const sentAt = before ?? tick()
  if (before === undefined) changeOwnWrite(ref, { sentAt })
  const columns = 'attempts = attempts + ?, sent_at = ?'
  await changeRow(ref.id, columns, 1, sentAt)
  return async () => {
    if (isFirst) sentKeys.delete(ref.key)
    // If an earlier press was sent under this key, the server may have that one, so its note stays.
    const earlier = isFirst ? before : sentAt
    changeOwnWrite(ref, { sentAt: earlier })
    await changeRow(ref.id, columns, -1, earlier ?? null)
  }
}

export async function noteBooked(ref: WriteRef, serversAnswer?: unknown) {
  // A write with a secret is not among the own writes, and needs no row once it is booked.
  if (!findOwnWrite(ref)) return deleteMutation(ref.id, ref.account)
  const answer = mayBeKept(serversAnswer) ? serversAnswer : undefined
  const bookedAt = tick()
  changeOwnWrite(ref, { bookedAt, answer, underWay: false })
  await noteOutcome(
    ref.id,
    changeRow(
      ref.id,
      "sync_status = 'synced', booked_at = ?, answer = ?, booked_time = ?",
      bookedAt,
      JSON.stringify(answer) ?? null,
      Date.now(),
    ),
  )
}

export const updateMutationStatus = (id: number, status: SyncStatus, error: string | null = null) =>
  noteOutcome(id, changeRow(id, 'sync_status = ?, last_error = ?', status, error))

type Refusal = { reason: string | null; mayBeBooked?: boolean; isStepStale?: boolean }

/** Takes a write out of the queue and lists it for the person who made it. */
export async function giveUp(ref: WriteRef, { reason, mayBeBooked, isStepStale }: Refusal) {
  removeOwnWrite(ref)
  const columns = "sync_status = 'failed', last_error = ?, may_be_booked = ?, is_step_stale = ?"
  const values = [reason, mayBeBooked ? 1 : 0, isStepStale ? 1 : 0]
  await noteOutcome(ref.id, changeRow(ref.id, columns, ...values))
}

export const deleteMutation = (id: number, account = currentUserId()) =>
  deleteRows('id = ?', { id, account })

/**
 * Removes a write whose caller is told that it failed, and the writes that follow it. If it was to
 * correct a refused write, that one gets its row back instead.
 */
export async function dropFailed({ replaced, ...ref }: KeptWrite) {
  if (!replaced) return deleteRows('? IN (id, follows)', ref)
  removeOwnWrite(ref)
  await noteOutcome(
    ref.id,
    withDbOr(null, (db) => insertRow(db, 'mutation_queue', replaced)),
  )
}

async function deleteRows(condition: string, ref: WriteRef) {
  removeOwnWrite(ref)
  const sql = `DELETE FROM mutation_queue WHERE ${condition}`
  await noteOutcome(
    ref.id,
    withDbOr(null, (db) => db.runAsync(sql, [ref.id])),
  )
}

/** The replay skips the row until its outcome is stored. */
async function noteOutcome(id: number, storing: Promise<object | null>) {
  beginNoting(id)
  if (await storing) endNoting(id)
  if (!liveRows().includes(id)) announceQueue('changed')
}

type Outcome = 'booked' | 'waits' | 'given up'

/**
 * What became of the write that this one `follows`; "booked" if there is none. A row that is gone
 * counts as booked: it was deleted after its booking, or its author removed it from the refused writes
 * although it may be booked. If the store can't be read, that write counts as waiting.
 */
export async function outcomeOfFirst({
  account,
  follows,
}: Pick<Write, 'account' | 'follows'>): Promise<Outcome> {
  if (follows === undefined) return 'booked'
  const first = findOwnWrite({ account, id: follows })
  if (first) return first.bookedAt === undefined ? 'waits' : 'booked'
  return withDbOr('waits', async (db) => {
    const row = await db.getFirstAsync<{ sync_status: SyncStatus }>(
      'SELECT sync_status FROM mutation_queue WHERE id = ?',
      [follows],
    )
    return !row || row.sync_status === 'synced' ? 'booked' : 'given up'
  })
}
