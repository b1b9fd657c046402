import { type ComponentType, useEffect, useState } from 'react'
import { useSyncStatus } from '@/lib/offline/sync-status'

/** Loads the forms of all areas once a write has been refused: most days nobody needs them. */
export function RefusedForms({ forms }: { forms: readonly (() => Promise<ComponentType>)[] }) {
  const { failedCount, isOnline } = useSyncStatus()
  const [loaded, setLoaded] = useState<ComponentType[]>([])
  const isWanted = failedCount > 0 && loaded.length === 0

  useEffect(() => {
    if (!isWanted) return
    // A browser without a connection can't fetch them; it tries again when it has one.
    Promise.all(forms.map((load) => load())).then(setLoaded, () => {})
  }, [forms, isWanted, isOnline])

  return loaded.map((Form, index) => <Form key={index} />)
}
