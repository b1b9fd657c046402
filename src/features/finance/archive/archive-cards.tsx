/*
 * Draws the two kinds of cards in a farm's archive: one for a daily record and one for a monthly
 * care program. Both fill a `RecordCard` with a status badge, a date in the corner and a row of
 * facts. The caller decides through `showsMoney` whether a record's amounts may appear. Neither
 * card keeps state or loads anything.
 */
import { type DailyRecord, isGeneral, notesOf, producedKind } from '@/features/farm-records'
import { amountOf } from '@/lib/amount'
import { dayOf } from '@/lib/dates'
import type { Waiting } from '@/lib/records'
import { Badge } from '@/ui/badge'
import { Colors } from '@/ui/colors'
import { formatAmount, formatQuantity, monthLabel } from '@/ui/format'
import { Column, Row } from '@/ui/layout'
import { ProgressBar } from '@/ui/figures/progress-bar'
import { Facts, RecordCard } from '@/ui/record-card'
import type { Status } from '@/ui/status-badge'
import { Text } from '@/ui/text'
import { MONEY_COLORS } from '../money-colors'
import { saleStatusOf } from '../sale'
import type { ArchivedProgram } from './farm-archive'

const UNSOLD: Status = { label: 'لم يُباع', variant: 'muted' }

/**
 * Keyed by what `saleStatusOf` returns. A status without an entry here, or no status at all, falls
 * back to `UNSOLD` in the card.
 */
const SALE_STATUSES: Record<string, Status> = {
  sold: { label: 'مباع', variant: 'success' },
  stored: { label: 'مخزن', variant: 'accent' },
  split: { label: 'بيع+تخزين', variant: 'warning' },
}

/** «05 مارس 2026» */
const longDate = (day: string) => `${day.slice(8, 10)} ${monthLabel(day)}`

type ArchivedRecordProps = {
  record: Waiting<DailyRecord>
  projectName?: string
  showsMoney: boolean
  symbol: string
}

export function ArchivedRecordCard({
  record,
  projectName,
  showsMoney,
  symbol,
}: ArchivedRecordProps) {
  // Gives false instead of a text for whatever `amountOf` doesn't read as above 0, so that no fact
  // says zero.
  const quantity = (value: unknown, unit?: string | null) =>
    amountOf(value) > 0 && formatQuantity(value, unit)
  // The right to see money is checked first, so a hidden amount is never formatted. A negative
  // amount gives no text either.
  const amount = (value: unknown) =>
    showsMoney && amountOf(value) > 0 && formatAmount(value, symbol, 'all')
  // A general entry gets a fixed name, even if a project name was passed in. For other records the
  // caller's name wins, and the one inside the record is the fallback.
  const name = isGeneral(record) ? 'قيد عام' : (projectName ?? record.project?.name)
  return (
    <RecordCard
      waiting={record.waiting}
      badges={<Badge size="sm" {...(SALE_STATUSES[saleStatusOf(record) ?? ''] ?? UNSOLD)} />}
      aside={<Facts size={12} facts={[{ text: longDate(record.record_date) }]} />}
    >
      <Text weight="bold" numberOfLines={1}>
        {name}
      </Text>
      <Facts
        facts={[
          {
            icon: 'package',
            text: quantity(record.production_quantity, producedKind(record)),
            color: MONEY_COLORS.revenue,
          },
          { icon: 'dollar-sign', text: amount(record.total_revenue), color: 'accent' },
          { icon: 'trending-down', text: amount(record.costs_amount), color: MONEY_COLORS.cost },
          { icon: 'archive', text: quantity(record.stored_quantity, 'مخزن'), color: 'info' },
          { icon: 'user', text: record.entered_by_profile?.full_name },
        ]}
      />
      {notesOf(record, showsMoney).map((text) => (
        <Text key={text} size={13} color="mutedForeground" numberOfLines={2}>
          {text}
        </Text>
      ))}
    </RecordCard>
  )
}

export function ProgramCard({ program }: { program: ArchivedProgram }) {
  const { year_month, title, tasks_count: tasks = 0, completed_count: done = 0 } = program
  // With 0 of 0 tasks this is NaN. Then `isDone` is false, and the check of `tasks > 0` below
  // keeps the percentage off the card. For 3 of 8 tasks it is 37.5, rounded to 38.
  const percent = Math.round((done / tasks) * 100)
  const isDone = percent === 100
  // Any status other than `archived` is shown as active. `as const` keeps the variants and icons
  // as literal names instead of widening them to plain strings.
  const [status, icon, color] =
    program.status === 'archived'
      ? ([{ label: 'مؤرشف', variant: 'warning' }, 'archive', MONEY_COLORS.capital] as const)
      : ([{ label: 'نشط', variant: 'success' }, 'clipboard', 'primary'] as const)
  return (
    <RecordCard
      badges={<Badge size="sm" {...status} />}
      aside={<Facts facts={[{ icon, color, text: monthLabel(year_month) }]} />}
    >
      {title ? <Text weight="bold">{title}</Text> : null}
      {tasks > 0 ? (
        <Column gap={4}>
          <Row style={{ justifyContent: 'space-between' }}>
            <Text size={13} color={isDone ? MONEY_COLORS.revenue : 'mutedForeground'}>
              {`${percent}% منجز`}
            </Text>
            <Text size={13} color="mutedForeground">{`${done}/${tasks} مهمة`}</Text>
          </Row>
          <ProgressBar
            value={done}
            max={tasks}
            color={isDone ? MONEY_COLORS.revenue : Colors.light.primary}
          />
        </Column>
      ) : null}
      <Facts
        size={12}
        facts={[{ icon: 'calendar', text: longDate(dayOf(new Date(program.created_at))) }]}
      />
    </RecordCard>
  )
}
