import { useSyncExternalStore } from 'react'
import { currentAccount, subscribeToAccount } from '../account'
import { readRefusedWrites, readWaitingWrites, subscribeToQueue } from '../offline/store'
import type { WaitingWrite } from '../offline/store'

export type { WaitingWrite }

/** `sentAt` is set once the server took the write: answers from before it do not hold it yet. */
type Entry = { write: WaitingWrite; sentAt: number | null }

/** No answer on screen is older than this, once the server has taken a write. */
const KEPT_AFTER_SENDING_MS = 600_000

let entries: Entry[] = []
let reading = 0
let stopWatching: (() => void) | undefined
const listeners = new Set<() => void>()

function show(next: Entry[]) {
  entries = next
  listeners.forEach((listener) => listener())
}

async function readQueue() {
  const turn = ++reading
  const account = currentAccount()
  const [waiting, refused] = await Promise.all([readWaitingWrites(), readRefusedWrites()])
  if (turn !== reading || account !== currentAccount()) return
  const here = new Set(waiting.map(({ id }) => id))
  const givenUp = new Set(refused.map(({ id }) => id))
  const now = Date.now()
  const sent = entries
    .filter(({ write }) => !here.has(write.id) && !givenUp.has(write.id))
    .map(({ write, sentAt }) => ({ write, sentAt: sentAt ?? now }))
    .filter(({ sentAt }) => now - sentAt < KEPT_AFTER_SENDING_MS)
  const next = [...sent, ...waiting.map((write) => ({ write, sentAt: null }))]
  if (next.length > 0 || entries.length > 0) show(next)
}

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

const getEntries = () => entries

/**
 * The account's own changes that an answer of this time (0 for none) cannot hold: those that wait
 * on the phone, and those that the server took after it.
 */
export function useWaitingWrites(answeredAt: number): WaitingWrite[] {
  const all = useSyncExternalStore(watch, getEntries, getEntries)
  return all
    .filter(({ sentAt }) => sentAt === null || sentAt > answeredAt)
    .map(({ write }) => write)
}
