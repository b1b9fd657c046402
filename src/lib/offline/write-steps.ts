import { currentUserId } from '../account'
import { createLanes } from '../lanes'
import { insertRow, type Row, withDb, withDbOr } from './database'
import { mayBeKept } from './keepable'
import {
  addOwnWrite,
  changeOwnWrite,
  findOwnWrite,
  loadOwnWrites,
  removeOwnWrite,
} from './own-writes'
import { announceQueue } from './queue-signal'
import { operationOf, type SyncStatus, type Write, type WriteMethod } from './queued-mutation'
import { readRecordNames } from './record-names'
import { tick } from './write-clock'

// The steps in the life of a write. Each changes its own row and no other, and the ledger with it.

/** By their keys, the writes whose callers wait for the first answer; with their rows once they are in line. */
export const underWay = new Map<string, number | undefined>()

/** Rows that the queue passes over: they are being corrected, or the store failed to note their outcome. */
export const passedOver = new Set<number>()

type Place = Pick<Write, 'id' | 'account'>
type NewRow = Row & { account: string; api_path: string | null; method: WriteMethod }

/** Rows get their numbers, and so their order, as the writes were made. */
const oneByOne = createLanes(1)

/** Names writes for which the store has no row. */
let lastUnstoredId = 0

/** Stores a write that the replay is to send; fails when the store does. */
export const enqueue = (row: NewRow, body: unknown) =>
  oneByOne(async () => {
    const { account, api_path: path, method } = row
    const payload = JSON.stringify(body ?? {})
    const queuedAt = Date.now()
    const id = await insert({ ...row, payload, queued_at: queuedAt })
    if (path) addOwnWrite(account, { id, method, path, body: JSON.parse(payload), queuedAt })
    return id
  })

async function insert(row: NewRow) {
  await loadOwnWrites(row.account)
  return (await withDb((db) => insertRow(db, 'mutation_queue', row))).lastInsertRowId
}

type Manner = {
  mayWait: boolean
  about?: unknown
  /** The row whose place it takes, also when the app ends before there is an answer. */
  replaces?: number
  /** Its own row, when it moves to the end of the line. */
  formerId?: number
}

/** Keeps a write whose caller waits for the answer; its number is negative when the store has failed. */
export function keep(write: Omit<Write, 'id'>, { mayWait, about, replaces, formerId }: Manner) {
  const { method, path, body, key, account, storedIn } = write
  const isKeepable = mayBeKept(body)
  const payload = isKeepable ? JSON.stringify(body ?? {}) : '{}'
  const queuedAt = Date.now()
  underWay.set(key, undefined)
  return oneByOne(async () => {
    if (!account) return --lastUnstoredId
    const id = await insert({
      table_name: '__api__',
      operation: operationOf[method],
      record_id: path,
      api_path: path,
      account,
      method,
      idempotency_key: key,
      sync_status: mayWait ? 'pending' : 'live',
      replaces: replaces ?? null,
      about: JSON.stringify(about) ?? null,
      stored_in: JSON.stringify(storedIn) ?? null,
      payload,
      queued_at: queuedAt,
    }).catch(() => formerId ?? --lastUnstoredId)
    const own = { id, method, path, body: JSON.parse(payload), queuedAt, about, underWay: true }
    if (isKeepable) addOwnWrite(account, own, formerId ?? replaces)
    return id
  })
}

/**
 * Sends a change that goes to a table by itself and is never sent later. Lists show what it stored
 * under the record's REST path, as they do with every other write.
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

/** Hands a kept write over to the replay. Its row says so already, so a failing store loses only the names. */
export async function leaveWaiting({ id, path, body, account }: Omit<Write, 'method' | 'key'>) {
  const names = await readRecordNames(path, body, account!)
  if (names) await changeRow(id, 'record_name = ?', names)
}

/** Before a request leaves: from now on the server may have the write. Gives what takes that back. */
export async function noteSending(place: Place) {
  const before = findOwnWrite(place)?.sentAt
  const sentAt = before ?? tick()
  if (before === undefined) changeOwnWrite(place, { sentAt })
  const columns = 'attempts = attempts + ?, sent_at = ?'
  await changeRow(place.id, columns, 1, sentAt)
  return async () => {
    changeOwnWrite(place, { sentAt: before })
    await changeRow(place.id, columns, -1, before ?? null)
  }
}

export async function noteBooked(place: Place, serversAnswer?: unknown) {
  if (!findOwnWrite(place)) return deleteMutation(place.id, place.account)
  const answer = mayBeKept(serversAnswer) ? serversAnswer : undefined
  const bookedAt = tick()
  changeOwnWrite(place, { bookedAt, answer, underWay: false })
  await noteOutcome(
    place.id,
    changeRow(
      place.id,
      "sync_status = 'synced', booked_at = ?, answer = ?, booked_time = ?",
      bookedAt,
      JSON.stringify(answer) ?? null,
      Date.now(),
    ),
  )
}

export const updateMutationStatus = (id: number, status: SyncStatus, error: string | null = null) =>
  noteOutcome(id, changeRow(id, 'sync_status = ?, last_error = ?', status, error))

/** Takes a write out of the queue and lists it for the person who made it. */
export async function giveUp(place: Place, reason: string | null, mayBeBooked = false) {
  removeOwnWrite(place)
  if (mayBeBooked) await changeRow(place.id, 'may_be_booked = 1')
  await updateMutationStatus(place.id, 'failed', reason)
}

export async function deleteMutation(id: number, account = currentUserId()) {
  removeOwnWrite({ account, id })
  await noteOutcome(
    id,
    withDbOr(null, (db) => db.runAsync('DELETE FROM mutation_queue WHERE id = ?', [id])),
  )
}

async function noteOutcome(id: number, noting: Promise<object | null>) {
  passedOver.add(id)
  if (await noting) passedOver.delete(id)
  if (![...underWay.values()].includes(id)) announceQueue('changed')
}
