/** "added" when something new is there to be sent, "changed" for all else. */
export type QueueChange = 'added' | 'changed'
type Listener = (change: QueueChange) => void

const TOGETHER_MS = 50

const listeners = new Set<Listener>()
let change: QueueChange | undefined

/** Tells of a change to the queue; a burst of changes is told once. */
export function announceQueue(next: QueueChange) {
  if (!change) {
    setTimeout(() => {
      const told = change!
      change = undefined
      listeners.forEach((listener) => listener(told))
    }, TOGETHER_MS)
  }
  if (change !== 'added') change = next
}

/** Calls the listener when writes were queued, sent, refused or removed; returns its removal. */
export function subscribeToQueue(listener: Listener) {
  listeners.add(listener)
  return () => {
    listeners.delete(listener)
  }
}
