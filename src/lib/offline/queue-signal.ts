/** "added" when something new is there to be sent, "changed" for all else. */
type QueueChange = 'added' | 'changed'
type Listener = (change: QueueChange) => void

/** What is new is told at once; a replay, which changes the queue with every write, is told less often. */
const BATCH_MS = { added: 50, changed: 300 }

const listeners = new Set<Listener>()
let pending: { change: QueueChange; timer: ReturnType<typeof setTimeout> } | undefined

/** Tells of a change to the queue; a burst of changes is told once. */
export function announceQueue(change: QueueChange) {
  if (pending?.change === change || pending?.change === 'added') return
  clearTimeout(pending?.timer)
  const tell = () => {
    pending = undefined
    listeners.forEach((listener) => listener(change))
  }
  pending = { change, timer: setTimeout(tell, BATCH_MS[change]) }
}

/** Calls the listener when writes were queued, sent, refused or removed; returns its removal. */
export function subscribeToQueue(listener: Listener) {
  listeners.add(listener)
  return () => {
    listeners.delete(listener)
  }
}
