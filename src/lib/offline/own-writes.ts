import { currentAccount, currentUserId, subscribeToAccount } from '../account'
import { parseJson } from '../json'
import { getDb, withDb } from './database'
import {
  type QueuedMutation,
  readMutation,
  type StoredMutation,
  toEnteredWrite,
  type EnteredWrite,
} from './queued-mutation'
import { writeClock } from './write-clock'

/**
 * A write of this phone that is booked, under way or waiting. A read that lasted from tick B to
 * tick E contains it if `bookedAt <= B`, lacks it if `sentAt` is missing or `> E`, and may or may
 * not contain it otherwise.
 */
export type OwnWrite = EnteredWrite & {
  /** The tick of the first sending that may have reached the server. */
  sentAt?: number
  /** The tick at which it was known to be booked. */
  bookedAt?: number
  /** The server's answer, if it may be stored. */
  answer?: unknown
  /** Its caller still waits for the first answer. */
  underWay?: boolean
}

/** An account's writes in memory: read from the store once, then changed with their rows. */
type Ledger = {
  writes: Map<number, OwnWrite>
  snapshot?: readonly OwnWrite[]
  loading?: Promise<void>
}

/** A replay changes a write with every request. Screens are told this often at most. */
const BATCH_MS = 300
const NONE: readonly OwnWrite[] = []

const ledgers = new Map<string, Ledger>()
const listeners = new Set<() => void>()
let notifying: ReturnType<typeof setTimeout> | undefined

function ledgerOf(account: string) {
  if (!ledgers.has(account)) ledgers.set(account, { writes: new Map() })
  return ledgers.get(account)!
}

/** Null in support mode: the signed-in person's writes must not show among a subscriber's data. */
const shownAccount = () => (currentAccount() === currentUserId() ? currentUserId() : null)

function notify() {
  clearTimeout(notifying)
  notifying = undefined
  listeners.forEach((listener) => listener())
}

function changed(ledger: Ledger, isUrgent = true) {
  ledger.snapshot = undefined
  if (isUrgent) notify()
  else if (listeners.size > 0) notifying ??= setTimeout(notify, BATCH_MS)
}

/**
 * The clock at the moment of the call. It resolves late while the store is opening: so call it
 * before a request, and await it afterwards.
 */
export async function readWriteClock() {
  if (writeClock.now) return writeClock.now
  await getDb().catch(() => {})
  return writeClock.start
}

/** An account's writes in the order the server gets them; the same list until one changes. */
export function getOwnWrites(account = shownAccount()): readonly OwnWrite[] {
  if (!account) return NONE
  const ledger = ledgerOf(account)
  return (ledger.snapshot ??= ledger.writes.size > 0 ? [...ledger.writes.values()] : NONE)
}

/** Resolves when the stored writes are loaded. If the store fails, the next call tries again. */
export async function loadOwnWrites(account = shownAccount()) {
  if (!account) return
  const ledger = ledgerOf(account)
  await (ledger.loading ??= addStoredWrites(account).catch(() => void (ledger.loading = undefined)))
}

/** Calls the listener when `getOwnWrites` returns another list; returns its removal. */
export function subscribeToOwnWrites(listener: () => void) {
  listeners.add(listener)
  const stopWatching = subscribeToAccount(() => {
    void loadOwnWrites()
    listener()
  })
  void loadOwnWrites()
  return () => {
    listeners.delete(listener)
    stopWatching()
  }
}

const toOwnWrite = (row: QueuedMutation): OwnWrite => ({
  ...toEnteredWrite(row),
  sentAt: row.sent_at ?? undefined,
  bookedAt: row.booked_at ?? undefined,
  answer: row.answer === null ? undefined : parseJson(row.answer),
})

const inServersOrder = (some: OwnWrite, other: OwnWrite) =>
  (some.bookedAt ?? Infinity) - (other.bookedAt ?? Infinity) || some.id - other.id

/**
 * Loads the account's stored writes; with an `id`, only the one that is back in the queue and those
 * that follow it.
 */
export async function addStoredWrites(account: string, id?: number) {
  const rows = await withDb((db) =>
    db.getAllAsync<StoredMutation>(
      `SELECT * FROM mutation_queue
       WHERE account = ? AND sync_status IN ('pending', 'synced') AND api_path IS NOT NULL
         AND COALESCE(?, id) IN (id, follows)`,
      [account, id ?? null],
    ),
  )
  if (!rows.length) return
  const ledger = ledgerOf(account)
  const stored = rows.filter((row) => !ledger.writes.has(row.id)).map(readMutation)
  const all = [...stored.map(toOwnWrite), ...ledger.writes.values()].sort(inServersOrder)
  ledger.writes = new Map(all.map((write) => [write.id, write]))
  changed(ledger)
}

type WriteRef = { account: string | null; id: number }

export const findOwnWrite = ({ account, id }: WriteRef) =>
  account ? ledgerOf(account).writes.get(id) : undefined

export function addOwnWrite(account: string, write: OwnWrite) {
  const ledger = ledgerOf(account)
  ledger.writes.set(write.id, write)
  changed(ledger)
}

export function changeOwnWrite(ref: WriteRef, change: Partial<OwnWrite>) {
  const before = findOwnWrite(ref)
  if (!before) return
  const ledger = ledgerOf(ref.account!)
  ledger.writes.set(ref.id, { ...before, ...change })
  changed(ledger, before.underWay === true)
}

export function removeOwnWrite({ account, id }: WriteRef) {
  if (account && ledgerOf(account).writes.delete(id)) changed(ledgerOf(account))
}
