export type SyncState = {
  isSyncing: boolean
  /** When a replay last got through the whole queue, in milliseconds. */
  lastSyncAt: number | null
}

type Listener = (state: SyncState) => void

let state: SyncState = { isSyncing: false, lastSyncAt: null }
const listeners = new Set<Listener>()

export function announceSync(change: Partial<SyncState>) {
  state = { ...state, ...change }
  listeners.forEach((listener) => listener(state))
}

/** Tells the listener the present state and every start and end of a replay; returns its removal. */
export function subscribeSyncState(listener: Listener) {
  listeners.add(listener)
  listener(state)
  return () => {
    listeners.delete(listener)
  }
}
