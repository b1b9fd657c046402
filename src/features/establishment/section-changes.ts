import { type Changes, ownChange, ownStep } from '@/lib/own-changes'
import { labelsOf, type StatusTable } from '@/ui/status-badge'
import type { InfrastructureItem } from './infra-items'

export type ItemValues = Pick<InfrastructureItem, 'status' | 'notes' | 'cost'>

const OPEN = ['pending', 'in_progress', 'installed', 'not_present', null]

/** What was entered beside a status stands also when the section was completed meanwhile. */
const ENTERED = ['item_type', 'label', 'notes', 'cost']

/** Only who was shown a section as completed opens it again. */
export const sectionStep = (shown: string | undefined, to: string, statuses: StatusTable) =>
  ownStep(shown === 'completed' ? [shown] : OPEN, to, labelsOf(statuses), { lasting: ENTERED })

/** A new section. Where a colleague has entered it by then, only what was filled in changes theirs. */
export function newSection(
  { status, notes, cost }: ItemValues,
  step: string | undefined,
  statuses: StatusTable,
) {
  return {
    status: step ? sectionStep(undefined, step, statuses) : ownChange(status, status),
    notes: ownChange<unknown>(null, notes),
    cost: ownChange<unknown>(null, cost),
  } as Changes<ItemValues>
}
