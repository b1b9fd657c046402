import { type ComponentType, useEffect, useState } from 'react'
import { useSyncStatus } from '@/lib/offline/sync-status'
import { useReopenedForm } from '@/ui/forms/kept-form'

/** Loads the forms that can be reopened, but only when one is needed, which is rare. */
export function ReopenedFormsLoader({ load }: { load: () => Promise<ComponentType> }) {
  const { failedCount, isOnline } = useSyncStatus()
  const reopened = useReopenedForm()
  const [loaded, setLoaded] = useState<{ Part: ComponentType }>()
  const isWanted = (failedCount > 0 || reopened !== null) && !loaded

  useEffect(() => {
    if (!isWanted) return
    load().then(
      (Part) => setLoaded({ Part }),
      // Without a connection, a browser can't fetch the forms. `isOnline` starts the next try.
      () => {},
    )
  }, [load, isWanted, isOnline])

  return loaded ? <loaded.Part /> : null
}
