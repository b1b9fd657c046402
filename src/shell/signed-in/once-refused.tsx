import { type ComponentType, useEffect, useState } from 'react'
import { useSyncStatus } from '@/lib/offline/sync-status'

/** Loads a part of the app once a write has been refused: most days nobody needs it. */
export function OnceRefused({ load }: { load: () => Promise<ComponentType> }) {
  const { failedCount, isOnline } = useSyncStatus()
  const [loaded, setLoaded] = useState<{ Part: ComponentType }>()
  const isWanted = failedCount > 0 && !loaded

  useEffect(() => {
    if (!isWanted) return
    load().then(
      (Part) => setLoaded({ Part }),
      // A browser without a connection can't fetch it; it tries again when it has one.
      () => {},
    )
  }, [load, isWanted, isOnline])

  return loaded ? <loaded.Part /> : null
}
