import { type Changes, ownChange, ownStep } from '@/lib/own-changes'
import { labelsOf, type StatusTable } from '@/ui/status-badge'
import type { InfrastructureItem } from './infra-items'

export type ItemValues = Pick<InfrastructureItem, 'status' | 'notes' | 'cost'>

const OPEN = ['pending', 'in_progress', 'installed', 'not_present', null]

/** Can still be sent without the status if that is refused, because a colleague has changed it. */
const ENTERED = ['item_type', 'label', 'notes', 'cost']

/** Only somebody who saw the section as completed can open it again. */
export const sectionStep = (shown: string | undefined, to: string, statuses: StatusTable) =>
  ownStep([shown, ...(shown === 'completed' ? [] : OPEN)], to, labelsOf(statuses), {
    lasting: ENTERED,
  })

/**
 * A new section; `before` is what already waits for it on this phone. If a colleague enters it first,
 * only the fields that were filled in or changed here are saved.
 */
export function newSection(
  before: Partial<ItemValues>,
  { status, notes, cost }: ItemValues,
  changedStatus: string | undefined,
  statuses: StatusTable,
) {
  return {
    status: changedStatus
      ? sectionStep(before.status, changedStatus, statuses)
      : ownChange(status, status),
    notes: ownChange<unknown>(before.notes ?? null, notes),
    cost: ownChange<unknown>(before.cost ?? null, cost),
  } as Changes<ItemValues>
}
