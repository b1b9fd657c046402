import { useEffect, useState } from 'react'
import { type RefusedWrite, registerReopen } from '@/lib/offline/refused-writes'
import { isFarmCreation } from '../records/waiting-farms'
import { RefusedFarmFlow } from './refused-farm-flow'

/** Takes a farm that the server refused back into the flow in which it was entered. */
export function RefusedFarm() {
  const [refused, setRefused] = useState<RefusedWrite | null>(null)
  useEffect(() => registerReopen(isFarmCreation, setRefused), [])
  return refused ? <RefusedFarmFlow refused={refused} onClose={() => setRefused(null)} /> : null
}
