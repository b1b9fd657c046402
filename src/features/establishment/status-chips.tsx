/*
 * Draws a chip for each entry of a status table, in the table's order. It keeps no state: the
 * selection moves only when the caller answers `onChange` with a new `value`.
 */
import { FilterChip } from '@/ui/lists/filter-chip'
import { Row } from '@/ui/layout'
import type { StatusTable } from '@/ui/status-badge'

type StatusChipsProps = {
  statuses: StatusTable
  /**
   * A value that the table lacks selects no chip.
   */
  value: string
  /** While a change is being saved, no chip can be chosen. */
  busy?: boolean
  onChange: (status: string) => void
}

export const StatusChips = ({ statuses, value, busy, onChange }: StatusChipsProps) => (
  <Row wrap role="group" aria-label="الحالة" style={{ rowGap: 0 }}>
    {Object.entries(statuses).map(([status, { label, color }]) => (
      <FilterChip
        key={status}
        label={busy && status === value ? '...' : label}
        accent={color}
        selected={status === value}
        onPress={() => !busy && status !== value && onChange(status)}
      />
    ))}
  </Row>
)
