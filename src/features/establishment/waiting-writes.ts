import {
  createdRow,
  type Waiting,
  type UnseenWrite,
  withChange,
  withWaitingChange,
} from '@/lib/records'
import { applyChanges, type Changes } from '@/lib/own-changes'
import type { InfrastructureItem } from './checklist/infra-items'
import { type FarmPhase, missingPhases, STANDARD_PHASES, withCompletion } from './phases/phases'

export const phasesPath = (farmId: string) => `/farms/${farmId}/phases`
export const checklistPath = (farmId: string) => `/farms/${farmId}/infrastructure`

const withoutDeleted = <Row extends { id: string }>(
  path: string,
  rows: Row[],
  write: UnseenWrite,
) => rows.filter(({ id }) => write.method !== 'DELETE' || write.path !== `${path}/${id}`)

/** Lays a waiting write over a farm's phases, as the server will book it. */
export const withWaitingPhase =
  (farmId: string) =>
  (phases: Waiting<FarmPhase>[], write: UnseenWrite): Waiting<FarmPhase>[] => {
    const path = phasesPath(farmId)
    const body = write.body as Partial<FarmPhase> & { phases: FarmPhase[] }
    const added = (rows: Partial<FarmPhase>[], stored?: unknown) => [
      ...phases,
      ...rows.flatMap((row, index) =>
        createdRow(phases, write, { status: 'pending', ...row }, { stored, index }),
      ),
    ]
    switch (write.path) {
      case path:
        return added([body], write.answer)
      case `${path}/bulk`:
        return added(missingPhases(body.phases, phases))
      case `${path}/sync`: {
        const isItsPhase = ({ phase_type }: { phase_type: string }) =>
          phase_type === body.phase_type
        const its = phases.find(isItsPhase)
        if (!its) return added([{ ...STANDARD_PHASES.find(isItsPhase), ...applyChanges(body) }])
        return phases.map((phase) => (phase === its ? withChange(phase, write, body) : phase))
      }
      default:
        return withoutDeleted(path, phases, write).map((phase) =>
          write.path === `${path}/${phase.id}`
            ? withChange(phase, write, withCompletion(applyChanges(body, phase), phase))
            : phase,
        )
    }
  }

/** Lays a waiting write over a farm's checklist, in which a second creation changes the first. */
export const withWaitingItem =
  (farmId: string) =>
  (items: Waiting<InfrastructureItem>[], write: UnseenWrite): Waiting<InfrastructureItem>[] => {
    const path = checklistPath(farmId)
    if (write.path !== path) {
      return withoutDeleted(path, items, write).map((item) => withWaitingChange(path, item, write))
    }
    const entered = write.body as Changes<InfrastructureItem>
    const its = items.findLast(({ item_type }) => item_type === entered.item_type)
    // It may have joined what a colleague had entered, which the answer then tells.
    if (!its)
      return [...items, ...createdRow(items, write, applyChanges(entered, Object(write.answer)))]
    return items.map((item) => (item === its ? withChange(item, write, entered) : item))
  }
