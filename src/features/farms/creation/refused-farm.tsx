import { lazy, Suspense, useEffect, useState } from 'react'
import { type RefusedWrite, registerReopen } from '@/lib/offline/refused-writes'
import { isFarmCreation } from '../records/waiting-farms'

const loadFlow = () => import('./refused-farm-flow')
const RefusedFarmFlow = lazy(async () => ({ default: (await loadFlow()).RefusedFarmFlow }))

/** Takes a farm that the server refused back into the flow in which it was entered. */
export function RefusedFarm() {
  const [refused, setRefused] = useState<RefusedWrite | null>(null)

  useEffect(() => {
    // Loaded after the screens, yet in time for somebody who opens it without a connection.
    void loadFlow()
    return registerReopen(isFarmCreation, setRefused)
  }, [])

  return refused ? (
    <Suspense>
      <RefusedFarmFlow refused={refused} onClose={() => setRefused(null)} />
    </Suspense>
  ) : null
}
