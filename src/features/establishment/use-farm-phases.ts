import { apiGet } from '@/lib/api'
import { createLanes } from '@/lib/lanes'
import { useRecord } from '@/lib/records'
import { useSettledValue } from '@/lib/settled-value'

export type PhaseState = { title: string; completion_pct: number; status: string }

/** A screen of farms must not ask for all their phases at once. */
const threeAtATime = createLanes(3)

/**
 * How far the establishment of a farm has come, read while its card is in view. Nothing is known
 * until the phases have been read: a farm is not at 0 % because the connection is down.
 */
export function useFarmPhases(farmId: string) {
  const passingBy = useSettledValue(farmId, 250) !== farmId
  const { data: phases } = useRecord({
    key: ['farm-phases', farmId],
    read: () => threeAtATime(() => readPhases(farmId)),
    enabled: !passingBy,
    // Longer than the list's own copy: a list that opens offline still has the progress seen in it.
    offlineCopy: { key: `farm_phases_${farmId}`, seconds: 86_400 },
  })
  return phases && { phases, average: averageProgress(phases) }
}

async function readPhases(farmId: string): Promise<PhaseState[]> {
  const phases = await apiGet<Partial<PhaseState>[]>(`/farms/${farmId}/phases`)
  return phases.map(({ title = '', completion_pct, status = 'pending' }) => ({
    title,
    completion_pct: Number(completion_pct ?? 0),
    status,
  }))
}

export const averageProgress = (phases: PhaseState[]) =>
  phases.length === 0
    ? 0
    : Math.round(phases.reduce((sum, phase) => sum + phase.completion_pct, 0) / phases.length)
