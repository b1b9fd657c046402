import { type Amount, roundMoney, sumOf } from '@/lib/amount'
import { parseJson } from '@/lib/json'
import { INFRA_SECTIONS, type InfraSection } from './infra-sections'
import { type FarmPhase, meanPercent, percentOfStatus } from './phases'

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

/** The field values in a text of notes; null where it is free text. */
export function structuredFields(notes: string | null | undefined): Record<string, string> | null {
  const { __structured, fields } = Object(parseJson(notes ?? ''))
  return __structured && fields && typeof fields === 'object' ? fields : null
}

export const parseInfraFields = (notes: string | null | undefined) => structuredFields(notes) ?? {}

/** The fields of a section that these notes give a value, for people to read. */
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

/** How far the entered items have come; sections without one don't count. */
export const infraProgress = (items: readonly InfrastructureItem[]) =>
  meanPercent(items.map(({ status }) => infraScore(status)))

const infraKeyToPhaseType = (key: string) =>
  key === 'pumps' || key === 'filters' ? 'pumps_filters' : key

/** The sections that are carried into a phase; the first one gives it its details. */
export const sectionsOfPhase = (phaseType: string) =>
  INFRA_SECTIONS.filter(({ key }) => infraKeyToPhaseType(key) === phaseType)

/** The details of a phase: its own, or else those of its section in the checklist. */
export function phaseDetails(phase: FarmPhase, items: readonly InfrastructureItem[]) {
  const [section] = sectionsOfPhase(phase.phase_type)
  if (!section) return []
  const notes = phase.notes || itemOf(items, phase.phase_type)?.notes
  return infraDetails(section, notes || itemOf(items, section.key)?.notes)
}

/** The entered sections that are still open although the phase into which they are carried is completed. */
export const behindTheirPhase = <Item extends InfrastructureItem>(
  items: readonly Item[],
  phases: readonly FarmPhase[],
) =>
  items.filter(({ item_type, status }) => {
    const phase = phases.find(({ phase_type }) => phase_type === infraKeyToPhaseType(item_type))
    return status !== 'completed' && phase?.status === 'completed'
  })

/** Several items are completed when all are, and under way as soon as one is. */
function commonStatus(items: readonly InfrastructureItem[]) {
  const begun = items.filter(({ status }) => percentOfStatus(status) > 0)
  if (begun.length === 0) return 'pending'
  return items.every(({ status }) => status === 'completed') ? 'completed' : 'in_progress'
}

type Carried = {
  saved: InfrastructureItem
  /** The checklist, for the section that shares the phase. */
  items: readonly InfrastructureItem[]
  phases: readonly FarmPhase[]
}

/**
 * What a saved section gives its phase. A phase that has the status already keeps its percentage:
 * correcting a cost must not set it from 80 % back to 50 %.
 */
export function phaseSync({ saved, items, phases }: Carried) {
  const key = saved.item_type
  const phase_type = infraKeyToPhaseType(key)
  const sections = sectionsOfPhase(phase_type)
  const entered = sections.flatMap(
    (section) => (section.key === key ? saved : itemOf(items, section.key)) ?? [],
  )

  const status = commonStatus(entered)
  const phase = phases.find((phase) => phase.phase_type === phase_type)
  const ownPercent = phase?.status === status ? phase.completion_pct : null
  const costed = entered.filter(({ cost }) => cost != null)
  const notes = sections[0]?.fields.length ? itemOf(entered, sections[0].key)?.notes : null
  return {
    infra_key: key,
    phase_type,
    status,
    completion_pct: ownPercent ?? percentOfStatus(status),
    ...(costed.length > 0 && { phase_cost: roundMoney(sumOf(costed, ({ cost }) => cost)) }),
    ...(notes && { notes }),
  }
}
