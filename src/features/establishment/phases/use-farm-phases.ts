import { apiDelete, apiPatch, apiPost } from '@/lib/api'
import { readRows, useCardRecord, useWrite, type Waiting, WEEK } from '@/lib/records'
import type { Changes } from '@/lib/own-changes'
import { type FarmPhase } from './phases'
import { phasesPath, withWaitingPhase } from '../waiting-writes'

const readPhases = async (farmId: string) =>
  (await readRows<Waiting<FarmPhase>>(phasesPath(farmId))).rows

/** The phases of a farm in their order, with what waits on the phone; also for a card in a list. */
export const useFarmPhases = (farmId: string, { enabled = true } = {}) =>
  useCardRecord({
    key: ['farm-phases', farmId],
    read: () => readPhases(farmId),
    enabled,
    // Kept as long as the farm's copy: whoever can open the farm offline can work on its phases.
    offlineCopy: { key: `farm:${farmId}:phases`, seconds: WEEK },
    applyWrite: withWaitingPhase(farmId),
  })

export type PhasesQuery = ReturnType<typeof useFarmPhases>

export function usePhaseWrites(farmId: string) {
  const path = phasesPath(farmId)
  const creation = useWrite(
    (phase: Partial<FarmPhase>) =>
      apiPost(path, { phase_type: 'custom', status: 'pending', ...phase }),
    { fallback: 'فشل إضافة المرحلة' },
  )
  const change = useWrite(
    ({ id, ...changes }: Changes<FarmPhase> & { id: string }) =>
      apiPatch(`${path}/${id}`, changes, { storedIn: { path, id } }),
    { record: ({ id }) => id, fallback: 'فشل تحديث المرحلة' },
  )
  const deletion = useWrite((id: string) => apiDelete(`${path}/${id}`), { record: (id) => id })
  return {
    create: creation.run,
    update: change.run,
    remove: deletion.run,
    isBusy: (id: string) => change.isRunning(id) || deletion.isRunning(id),
  }
}

export type PhaseWrites = ReturnType<typeof usePhaseWrites>
