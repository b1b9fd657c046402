import { type Amount, roundMoney, sumOf } from '@/lib/amount'
import { parseJson } from '@/lib/json'
import { INFRA_SECTIONS, type InfraSection } from './infra-sections'
import { type FarmPhase, meanPercent, percentOfStatus } from '../phases/phases'

/** What was entered for one section of a farm's checklist. */
export type InfrastructureItem = {
  id: string
  item_type: string
  label: string
  status: string
  /** The values of the section's fields, as `serializeInfraFields` writes them. */
  notes: string | null
  cost?: Amount
  completed_at?: string | null
}

export const serializeInfraFields = (fields: Record<string, string>) =>
  JSON.stringify({ __structured: true, fields })

/** The field values in an item's notes; null if the notes are free text. */
export function structuredFields(notes: string | null | undefined): Record<string, string> | null {
  const { __structured, fields } = Object(parseJson(notes ?? ''))
  return __structured && fields && typeof fields === 'object' ? fields : null
}

export const parseInfraFields = (notes: string | null | undefined) => structuredFields(notes) ?? {}

/** The fields of a section that have a value in these notes, for people to read. */
export function infraDetails({ fields }: InfraSection, notes: string | null | undefined) {
  const values = parseInfraFields(notes)
  return fields
    .filter(({ key }) => values[key])
    .map(({ key, label, unit }) => ({ label, value: [values[key], unit].join(' ').trim() }))
}

/** Of two items of one section the later one counts. */
export const itemOf = <Item extends InfrastructureItem>(items: readonly Item[], key: string) =>
  items.findLast((item) => item.item_type === key)

/** Nothing writes "installed" any more, but stored items have it. */
export const infraScore = (status: string | undefined) =>
  status === 'installed' ? 75 : percentOfStatus(status)

/** The mean progress of the entered items; sections without an item don't count. */
export const infraProgress = (items: readonly InfrastructureItem[]) =>
  meanPercent(items.map(({ status }) => infraScore(status)))

const infraKeyToPhaseType = (key: string) =>
  key === 'pumps' || key === 'filters' ? 'pumps_filters' : key

/** The sections that are synced into a phase. The first one provides its details. */
export const sectionsOfPhase = (phaseType: string) =>
  INFRA_SECTIONS.filter(({ key }) => infraKeyToPhaseType(key) === phaseType)

/** The details of a phase: its own, or else those of its section in the checklist. */
export function phaseDetails(phase: FarmPhase, items: readonly InfrastructureItem[]) {
  const [section] = sectionsOfPhase(phase.phase_type)
  if (!section) return []
  // Both look-ups find the same item, except for pumps and filters: no section has their phase's type.
  const notes = phase.notes || itemOf(items, phase.phase_type)?.notes
  return infraDetails(section, notes || itemOf(items, section.key)?.notes)
}

/** The phase into which a section is synced. */
export const phaseOf = (phases: readonly FarmPhase[], key: string) =>
  phases.find(({ phase_type }) => phase_type === infraKeyToPhaseType(key))

/** The entered sections that are still open although their phase is completed. */
export const openItemsOfCompletedPhases = <Item extends InfrastructureItem>(
  items: readonly Item[],
  phases: readonly FarmPhase[],
) =>
  items.filter(
    ({ item_type, status }) =>
      status !== 'completed' && phaseOf(phases, item_type)?.status === 'completed',
  )

/** «completed» if all items are, «in_progress» if only some are or one is in progress. */
function commonStatus(items: readonly InfrastructureItem[]) {
  const begun = items.filter(({ status }) => percentOfStatus(status) > 0)
  if (begun.length === 0) return 'pending'
  return items.every(({ status }) => status === 'completed') ? 'completed' : 'in_progress'
}

/** The entered sections of a phase. */
const enteredOf = (items: readonly InfrastructureItem[], phaseType: string) =>
  sectionsOfPhase(phaseType).flatMap(({ key }) => itemOf(items, key) ?? [])

/** The cost and the details that a phase has from its sections. */
export function syncedFrom(items: readonly InfrastructureItem[], phaseType: string) {
  const costed = enteredOf(items, phaseType).filter(({ cost }) => cost != null)
  const [section] = sectionsOfPhase(phaseType)
  const notes = section?.fields.length ? itemOf(items, section.key)?.notes : null
  return {
    ...(costed.length > 0 && { phase_cost: roundMoney(sumOf(costed, ({ cost }) => cost)) }),
    ...(notes && { notes }),
  }
}

type SavedSection = {
  saved: InfrastructureItem
  /** Whether the save changed the section's status: only then does that of the phase change. */
  isStep: boolean
  /** The whole checklist, because pumps and filters share a phase. */
  items: readonly InfrastructureItem[]
  phases: readonly FarmPhase[]
}

/** What a saved section changes in its phase. A phase that has the status already keeps its percentage. */
export function phaseSync({ saved, isStep, items, phases }: SavedSection) {
  const phase_type = infraKeyToPhaseType(saved.item_type)
  const all = [...items, saved]
  const phase = phaseOf(phases, saved.item_type)
  const status = phase && !isStep ? phase.status : commonStatus(enteredOf(all, phase_type))
  const ownPercent = phase?.status === status ? phase.completion_pct : null
  return {
    infra_key: saved.item_type,
    phase_type,
    status,
    completion_pct: ownPercent ?? percentOfStatus(status),
    ...syncedFrom(all, phase_type),
  }
}
