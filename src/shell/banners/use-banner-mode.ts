import { useEffect, useRef, useState } from 'react'
import {
  getFailedMutationCount,
  getPendingFileUploadCount,
  getPendingMutationCount,
} from '@/lib/offline/store'
import { useSyncStatus } from '@/lib/offline/sync-status'
import { isOnline, watchNetwork } from '@/platform/network'
import { useLastingSync } from './use-lasting-sync'

export type BannerMode = 'offline' | 'syncing' | 'synced'

const SYNCED_SHOWN_MS = 3000

/** What the banner shows, if anything, and how many writes wait on the phone. */
export function useBannerMode(): { mode: BannerMode | null; waiting: number } {
  const { isSyncing, pendingCount } = useSyncStatus()
  const online = useOnline()
  const synced = useEverythingSent(isSyncing)
  // A sync that ends at once isn't shown, because the banner would make the screen jump.
  const syncing = useLastingSync(isSyncing)
  const mode = !online ? 'offline' : synced ? 'synced' : syncing ? 'syncing' : null
  return { mode, waiting: pendingCount }
}

function useOnline() {
  const [online, setOnline] = useState(true)
  useEffect(() => watchNetwork((state) => setOnline(isOnline(state))), [])
  return online
}

/** True for a moment after a replay that left nothing waiting and nothing refused. */
function useEverythingSent(isSyncing: boolean) {
  const [synced, setSynced] = useState(false)
  const replayed = useRef(false)

  useEffect(() => {
    if (isSyncing) {
      replayed.current = true
      return
    }
    if (!replayed.current) return
    replayed.current = false

    let isMounted = true
    let timer: ReturnType<typeof setTimeout> | undefined
    void countLeftOver().then((leftOver) => {
      if (!isMounted || leftOver > 0) return
      setSynced(true)
      timer = setTimeout(() => setSynced(false), SYNCED_SHOWN_MS)
    })
    return () => {
      isMounted = false
      clearTimeout(timer)
      setSynced(false)
    }
  }, [isSyncing])
  return synced
}

/** Read from the store itself: the shared counts follow a moment after the end of a replay. */
async function countLeftOver() {
  const counts = await Promise.all([
    getPendingMutationCount(),
    getPendingFileUploadCount(),
    getFailedMutationCount(),
  ])
  return counts.reduce((sum, count) => sum + count, 0)
}
