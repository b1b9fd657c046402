/*
 * Gathers the queue's counts, the replay's state and the phone's connection into one context
 * value. Signals from the replay, the network, the queue and the account set off a recount in the
 * store. Those from the queue are ignored while a replay runs, and the count at its end makes up
 * for them. Components outside the provider get the defaults: zero counts, online, not syncing.
 */
import { createContext, type ReactNode, use, useEffect, useState } from 'react'
import { watchNetwork } from '@/platform/network'
import { subscribeToAccount } from '../account'
import { dlog } from '../log'
import {
  getFailedMutationCount,
  getPendingFileUploadCount,
  getPendingMutationCount,
  getSyncConflictCount,
  subscribeToQueue,
} from './store'
import { subscribeSyncState, type SyncState } from './sync-state'

const noCounts = {
  pendingCount: 0,
  failedCount: 0,
  /** No screen lets a file wait today. */
  fileUploadPendingCount: 0,
  conflictCount: 0,
}

type Counts = typeof noCounts

type SyncStatus = Counts &
  SyncState & {
    /** The phone reports a connection. The server may be out of reach all the same. */
    isOnline: boolean
    refresh: () => Promise<void>
  }

const SyncStatusContext = createContext<SyncStatus>({
  ...noCounts,
  isOnline: true,
  isSyncing: false,
  lastSyncAt: null,
  refresh: async () => {},
})

/** How many of the account's writes wait, were refused, or were sent over a newer change. */
export const useSyncStatus = (): SyncStatus => use(SyncStatusContext)

/**
 * If one of the four reads fails, the whole reading fails, and the counts shown before stay.
 */
async function readCounts(): Promise<Counts> {
  dlog('SYNC_STATUS_REFRESH_START')
  const [pendingCount, failedCount, fileUploadPendingCount, conflictCount] = await Promise.all([
    getPendingMutationCount(),
    getFailedMutationCount(),
    getPendingFileUploadCount(),
    getSyncConflictCount(),
  ])
  dlog('SYNC_STATUS_REFRESH_DONE', {
    pending: pendingCount,
    failed: failedCount,
    filePending: fileUploadPendingCount,
    conflicts: conflictCount,
  })
  return { pendingCount, failedCount, fileUploadPendingCount, conflictCount }
}

const isSame = (some: Counts, other: Counts) =>
  (Object.keys(some) as (keyof Counts)[]).every((name) => some[name] === other[name])

export function SyncStatusProvider({ children }: { children: ReactNode }) {
  const [counts, setCounts] = useState(noCounts)
  const [isOnline, setOnline] = useState(true)
  const [sync, setSync] = useState<SyncState>({ isSyncing: false, lastSyncAt: null })

  const refresh = async () => {
    const next = await readCounts()
    // Giving back the same object tells React that nothing changed, so a recount with equal
    // numbers doesn't render the readers again.
    setCounts((shown) => (isSame(shown, next) ? shown : next))
  }

  useEffect(() => {
    // A variable of the effect rather than the `sync` state: the callbacks are made once, and
    // would see the state of the first render for good.
    let isSyncing = false
    const refreshQuietly = () => void refresh()
    // The first subscription calls back at once with the present state, so outside a replay it
    // also does the first count.
    const endings = [
      subscribeSyncState((state) => {
        isSyncing = state.isSyncing
        setSync(state)
        if (!isSyncing) refreshQuietly()
      }),
      watchNetwork(({ connected }) => {
        setOnline(connected)
        dlog('CONNECTIVITY_CHANGED', { online: connected })
        if (connected) refreshQuietly()
      }),
      subscribeToQueue(() => {
        // During a replay nothing is counted, only at its end.
        if (!isSyncing) refreshQuietly()
      }),
      subscribeToAccount(refreshQuietly),
    ]
    return () => endings.forEach((end) => end())
  }, [])

  return (
    <SyncStatusContext value={{ ...counts, ...sync, isOnline, refresh }}>
      {children}
    </SyncStatusContext>
  )
}
