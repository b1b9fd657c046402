/*
 * Shows the entries of a maintenance log as cards, with optional content such as a form above
 * them. The caller loads the log and passes it in, so the component holds no state and only turns
 * each entry into badges, a description and facts. Whether an entry looks like a fault is decided
 * by isFaultReport, which also understands types written as free text.
 */
import type { ComponentProps, ReactNode } from 'react'
import { labelOf } from '@/lib/labels'
import { withNumbersInOrder } from '@/lib/text/left-to-right'
import type { Waiting } from '@/lib/records'
import { Badge } from '@/ui/badge'
import { formatDate, formatMoney } from '@/ui/format'
import { Column } from '@/ui/layout'
import { Facts, RecordCard } from '@/ui/record-card'
import { RecordList } from '@/ui/lists/record-list'
import { Text } from '@/ui/text'
import { isFaultReport, MAINTENANCE_TYPE_LABELS, type MaintenanceLog } from './maintenance'

type Entry = Waiting<MaintenanceLog>

type MaintenanceLogListProps = {
  /**
   * Taken from the props of RecordList, so whatever list that component accepts for these entries
   * fits here without a second definition.
   */
  log: ComponentProps<typeof RecordList<Entry>>['list']
  currencySymbol: string
  emptyTitle: string
  emptyText?: string
  /** Shown for an entry without a reporter. */
  nobody?: string
  /** What stands above the entries, such as the form for a new one. */
  children?: ReactNode
}

/** The work done on an asset or a piece of equipment, and the faults reported on it. */
export function MaintenanceLogList({
  log,
  currencySymbol,
  emptyTitle,
  emptyText = 'لم يتم تسجيل أي صيانة بعد',
  nobody,
  children,
}: MaintenanceLogListProps) {
  // The default turns a missing cost into null, so one comparison hides both. A cost of 0 is not
  // null and is therefore still shown. A free-text type such as «عطل بعد الصيانة» gets the warning
  // badge, since its first deciding word is a fault.
  const card = ({ type, cost = null, next_maintenance: next, ...entry }: Entry) => (
    <RecordCard
      waiting={entry.waiting}
      badges={
        <>
          <Text weight="bold" size={13}>
            {formatDate(entry.date)}
          </Text>
          <Badge
            size="sm"
            label={labelOf(MAINTENANCE_TYPE_LABELS, type)}
            variant={isFaultReport(type) ? 'warning' : 'info'}
          />
        </>
      }
    >
      {entry.description ? <Text>{withNumbersInOrder(entry.description)}</Text> : null}
      <Facts
        facts={[
          { text: cost !== null && `التكلفة: ${formatMoney(cost, currencySymbol)}` },
          { text: next && `الصيانة القادمة: ${formatDate(next)}`, color: 'accent' },
          { icon: 'user', text: entry.reported_by_name || nobody },
        ]}
      />
    </RecordCard>
  )
  // The children go into the list's header and not beside the list, so they belong to the same
  // component as the entries and its empty state.
  return (
    <RecordList
      list={log}
      empty={{ icon: 'tool', title: emptyTitle, description: emptyText }}
      header={
        <Column gap={12} style={{ marginBottom: 12 }}>
          {children}
        </Column>
      }
      card={card}
    />
  )
}
