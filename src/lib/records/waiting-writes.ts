import { useSyncExternalStore } from 'react'
import { currentAccount, subscribeToAccount } from '../account'
import { readRefusedWrites, readWaitingWrites, subscribeToQueue } from '../offline/store'
import type { WaitingWrite } from '../offline/store'
import { oneAtATime } from '../one-at-a-time'

export type { WaitingWrite }

/** Once the server took a write it has a number: answers asked for before that may not hold it. */
type Entry = { write: WaitingWrite; sent?: { number: number; at: number } }

/** No answer on screen is older than this, once the server has taken a write. */
const KEPT_AFTER_SENDING_MS = 600_000

let entries: Entry[] = []
let sentWrites = 0
let stopWatching: (() => void) | undefined
const listeners = new Set<() => void>()

function show(next: Entry[]) {
  if (JSON.stringify(next) === JSON.stringify(entries)) return
  entries = next
  listeners.forEach((listener) => listener())
}

const readQueue = oneAtATime(async () => {
  const account = currentAccount()
  const [waiting, refused] = await Promise.all([readWaitingWrites(), readRefusedWrites()])
  if (account !== currentAccount()) return
  const unsent = new Set([...waiting, ...refused].map(({ id }) => id))
  // Unlike the phone's clock, nobody can set this one.
  const now = performance.now()
  const sent = entries
    .filter(({ write }) => !unsent.has(write.id))
    .map(({ write, sent }) => ({ write, sent: sent ?? { number: ++sentWrites, at: now } }))
    .filter(({ sent }) => now - sent.at < KEPT_AFTER_SENDING_MS)
  show([...sent, ...waiting.map((write) => ({ write }))])
})

function watch(listener: () => void) {
  listeners.add(listener)
  if (!stopWatching) {
    const ends = [
      subscribeToQueue(() => void readQueue()),
      subscribeToAccount(() => {
        show([])
        void readQueue()
      }),
    ]
    stopWatching = () => ends.forEach((end) => end())
    void readQueue()
  }
  return () => {
    listeners.delete(listener)
    if (listeners.size > 0) return
    stopWatching?.()
    stopWatching = undefined
    entries = []
  }
}

/** Ends when what is on screen shows all that waits now. */
export const showWaitingWrites = () => stopWatching && readQueue()

const getEntries = () => entries

/** Asked as a read begins: so many of the phone's waiting writes will its answer hold. */
export async function countSentWrites() {
  if (entries.length > 0) await readQueue()
  return sentWrites
}

/**
 * The account's own changes that an answer may lack, given its `countSentWrites`: those that wait on
 * the phone, and those that the server took after it was asked.
 */
export function useWaitingWrites(sentBefore = 0): WaitingWrite[] {
  const all = useSyncExternalStore(watch, getEntries, getEntries)
  return all.filter(({ sent }) => !sent || sent.number > sentBefore).map(({ write }) => write)
}
