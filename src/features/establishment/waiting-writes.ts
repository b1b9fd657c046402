/*
 * Works out how a farm's phases and checklist look once waiting writes are applied. Each applier
 * takes the farm's id and returns a reducer over rows and one write, so writes must be folded in
 * the order they were made. The write's path picks the case, and a phase write for another farm
 * matches none and changes nothing.
 */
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

/**
 * Requests are sent to this path and waiting writes are compared with it, so a write is recognised
 * only while both agree.
 */
export const phasesPath = (farmId: string) => `/farms/${farmId}/phases`
export const checklistPath = (farmId: string) => `/farms/${farmId}/infrastructure`

const withoutDeleted = <Row extends { id: string }>(
  path: string,
  rows: Row[],
  write: UnseenWrite,
) => rows.filter(({ id }) => write.method !== 'DELETE' || write.path !== `${path}/${id}`)

/** Applies a waiting write to a farm's phases, as the server will book it. */
export const withWaitingPhase =
  (farmId: string) =>
  (phases: Waiting<FarmPhase>[], write: UnseenWrite): Waiting<FarmPhase>[] => {
    const path = phasesPath(farmId)
    const body = write.body as Partial<FarmPhase> & { phases: FarmPhase[] }
    // The default status comes first, so that a row's own status wins. The index tells apart the
    // rows that one bulk write adds.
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
        const isSynced = ({ phase_type }: { phase_type: string }) => phase_type === body.phase_type
        const synced = phases.find(isSynced)
        // The sent fields follow the standard ones and override them. A type without a standard
        // phase gets only what was sent.
        if (!synced) return added([{ ...STANDARD_PHASES.find(isSynced), ...applyChanges(body) }])
        // Compared by identity: if several phases share the type, only the first one found
        // changes.
        return phases.map((phase) => (phase === synced ? withChange(phase, write, body) : phase))
      }
      default:
        // `withCompletion` also gets the old phase, as a change may hold only part of its
        // progress: a `completion_pct` of 100 alone turns a phase in progress into a completed
        // one.
        return withoutDeleted(path, phases, write).map((phase) =>
          write.path === `${path}/${phase.id}`
            ? withChange(phase, write, withCompletion(applyChanges(body, phase), phase))
            : phase,
        )
    }
  }

/** Applies a waiting write to a farm's checklist. A second creation of a section changes the first. */
export const withWaitingItem =
  (farmId: string) =>
  (items: Waiting<InfrastructureItem>[], write: UnseenWrite): Waiting<InfrastructureItem>[] => {
    const path = checklistPath(farmId)
    if (write.path !== path) {
      return withoutDeleted(path, items, write).map((item) => withWaitingChange(path, item, write))
    }
    const entered = write.body as Changes<InfrastructureItem>
    // The earlier section may itself be waiting. Roads entered at cost 1 and then at 2 stay one
    // row with cost 2, still marked as a creation.
    const earlier = items.findLast(({ item_type }) => item_type === entered.item_type)
    // The server may have merged it into a colleague's section, which its answer then contains.
    if (!earlier)
      return [...items, ...createdRow(items, write, applyChanges(entered, Object(write.answer)))]
    return items.map((item) => (item === earlier ? withChange(item, write, entered) : item))
  }
