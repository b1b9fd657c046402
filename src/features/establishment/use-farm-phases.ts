import { apiDelete, apiPatch, apiPost, isQueued } from '@/lib/api'
import { readRows, useCardRecord, useWrite, type Waiting, WEEK } from '@/lib/records'
import { type FarmPhase, withCompletion } from './phases'
import { phasesPath, withWaitingPhase } from './waiting-writes'

export const readPhases = async (farmId: string) =>
  (await readRows<Waiting<FarmPhase>>(phasesPath(farmId))).rows

/** The phases of a farm in their order, with what waits on the phone; also for a card in a list. */
export const useFarmPhases = (farmId: string, { enabled = true } = {}) =>
  useCardRecord({
    key: ['farm-phases', farmId],
    read: () => readPhases(farmId),
    enabled,
    // As long as the farm's own copy: whoever can open it in the field can work on its phases.
    offlineCopy: { key: `farm:${farmId}:phases`, seconds: WEEK },
    waiting: withWaitingPhase(farmId),
  })

export type HeldPhases = ReturnType<typeof useFarmPhases>

/** Shows a change that the server has booked, so that the next press builds on it. */
export const showChange = (held: HeldPhases, id: string, change: Partial<FarmPhase>) =>
  held.showBooked((phases) =>
    phases.map((phase) =>
      phase.id === id ? { ...phase, ...withCompletion(change, phase) } : phase,
    ),
  )

export function usePhaseWrites(farmId: string, held: HeldPhases) {
  const path = phasesPath(farmId)
  const creation = useWrite(
    (phase: Partial<FarmPhase>) =>
      apiPost(path, { phase_type: 'custom', status: 'pending', ...phase }),
    { fallback: 'فشل إضافة المرحلة' },
  )
  const change = useWrite(
    async ({ id, ...changes }: Partial<FarmPhase> & { id: string }) => {
      const answer = await apiPatch(`${path}/${id}`, changes)
      if (!isQueued(answer)) await showChange(held, id, changes)
      return answer
    },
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
