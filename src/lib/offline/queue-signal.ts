/** "added" when something new is there to be sent, "changed" for all else. */
type QueueChange = 'added' | 'changed'
type Listener = (change: QueueChange) => void

/** Changes are collected for longer, because a replay changes the queue with every write. */
const BATCH_MS = { added: 50, changed: 300 }

const listeners = new Set<Listener>()
let pending: { change: QueueChange; timer: ReturnType<typeof setTimeout> } | undefined

/** Tells the listeners of a change to the queue, once for a burst of changes. */
export function announceQueue(change: QueueChange) {
  if (pending?.change === change || pending?.change === 'added') return
  clearTimeout(pending?.timer)
  const notify = () => {
    pending = undefined
    listeners.forEach((listener) => listener(change))
  }
  pending = { change, timer: setTimeout(notify, BATCH_MS[change]) }
}

/** Calls the listener when writes were queued, sent, refused or removed; returns its removal. */
export function subscribeToQueue(listener: Listener) {
  listeners.add(listener)
  return () => {
    listeners.delete(listener)
  }
}
