/*
 * Draws the cards of a farm's financial summary: headline figures, operating costs, establishment
 * costs and general entries. All of them receive figures that are already worked out and, apart
 * from the sums over the general entries, just choose what to show. Each card returns null if it
 * has nothing to show, so a view can place them without checks of its own. Costs unfold through
 * `Breakdown`, while general entries use `Folded` with their own rows.
 */
import type { ComponentProps, ReactNode } from 'react'
import { StyleSheet } from 'react-native'
import { type DailyRecord, generalNoteOf } from '@/features/farm-records'
import { SERVICE_TYPE_LABELS } from '@/features/work'
import { sumOf } from '@/lib/amount'
import { labelOf } from '@/lib/labels'
import { leftToRight, withNumbersInOrder } from '@/lib/text/left-to-right'
import type { Waiting } from '@/lib/records'
import { Badge } from '@/ui/badge'
import { Card } from '@/ui/card'
import { Colors } from '@/ui/colors'
import { formatDate, formatFigure } from '@/ui/format'
import { FourStatGrid } from '@/ui/figures/four-stat-grid'
import { Heading } from '@/ui/heading'
import { Icon } from '@/ui/icon'
import { Column, Row } from '@/ui/layout'
import { WaitingBadge } from '@/ui/record-card'
import { Text } from '@/ui/text'
import { TitledCard } from '@/ui/titled-card'
import type { FarmSummary } from '../farm-summary'
import { MONEY_COLORS } from '../money-colors'
import { AmountLine, Breakdown, Folded } from './amount-lines'
import { costLines, type ProjectMoney } from './project-money'

/**
 * The symbol is left out of the type of `figures` because the card passes it to the grid itself.
 */
type TotalsCardProps = {
  title: string
  symbol: string
  figures?: Omit<ComponentProps<typeof FourStatGrid>, 'currencySymbol'>
  note: ReactNode
}

/** The first card of each view. */
export function TotalsCard({ title, symbol, figures, note }: TotalsCardProps) {
  // The card disappears if figures were passed and every one of them is undefined. Leaving
  // `figures` out altogether keeps the card, with its title and note, and a figure of 0 counts as
  // a value.
  const isHidden = figures && Object.values(figures).every((figure) => figure === undefined)
  if (isHidden) return null
  return (
    <Card style={styles.totals}>
      <Heading title={title} color="primary" />
      {figures ? <FourStatGrid currencySymbol={symbol} {...figures} /> : null}
      {note ? (
        <Text size={12} color="mutedForeground">
          {note}
        </Text>
      ) : null}
    </Card>
  )
}

type FarmCardProps = { farm: FarmSummary; symbol: string }

type OperatingCostsCardProps = FarmCardProps & { money: ProjectMoney[] }

/**
 * Shows up to three breakdowns and then their total. `money` isn't displayed directly but goes
 * into `costLines`, which makes the items of the first breakdown.
 */
export function OperatingCostsCard({ farm, money, symbol }: OperatingCostsCardProps) {
  const { records, recordsCosts, dailyCosts, services, maintenance } = farm
  // Compares with undefined, so a total of zero still shows the card.
  if (dailyCosts === undefined) return null
  // Shared by the breakdowns and the total, so they agree in currency and colour.
  const look = { symbol, color: MONEY_COLORS.cost }
  // The line for the records is shown even at zero if there are any records, but not if its amount
  // is undefined. Services and maintenance need a cost above zero. A service without a type gets
  // no chip.
  return (
    <TitledCard title="تفصيل التكاليف">
      {recordsCosts !== undefined && (records > 0 || recordsCosts > 0) ? (
        <Breakdown
          {...look}
          icon="edit"
          label="إجمالي المصاريف التشغيلية"
          amount={recordsCosts}
          items={costLines(farm, money)}
        />
      ) : null}
      {services.cost > 0 ? (
        <Breakdown
          {...look}
          icon="scissors"
          label="تكاليف الخدمات الزراعية"
          amount={services.cost}
          items={services.items.map(({ title, service_type, cost }) => ({
            label: title,
            amount: cost,
            chip: service_type && labelOf(SERVICE_TYPE_LABELS, service_type),
          }))}
        />
      ) : null}
      {maintenance.cost > 0 ? (
        <Breakdown
          {...look}
          icon="tool"
          label="صيانة المعدات"
          amount={maintenance.cost}
          items={maintenance.items.map((item) => ({
            label: item.equipment_name,
            amount: item.total_cost,
          }))}
        />
      ) : null}
      <AmountLine {...look} isTotal label="إجمالي المصاريف التشغيلية" amount={dailyCosts} />
    </TitledCard>
  )
}

/**
 * Adds the price of the land and the phases of the founding as separate lines above their total.
 */
export function EstablishmentCostsCard({ farm, symbol }: FarmCardProps) {
  const { establishmentCosts, landPrice, phases } = farm
  // Undefined and zero both leave the card out, unlike the card of operating costs, which is shown
  // at zero.
  if (!establishmentCosts) return null
  const look = { symbol, color: MONEY_COLORS.capital }
  // The land gets a colour of its own, so it doesn't take `look`. The phases fold even if there is
  // one, which keeps its title out of sight until the line is tapped.
  return (
    <TitledCard title="تفصيل التكاليف التأسيسية">
      {landPrice > 0 ? (
        <AmountLine
          symbol={symbol}
          color={MONEY_COLORS.revenue}
          icon="map-pin"
          label="سعر الأرض / المزرعة"
          amount={landPrice}
        />
      ) : null}
      {phases.cost > 0 ? (
        <Breakdown
          {...look}
          foldsOne
          icon="layers"
          label="رأس المال التأسيسي"
          amount={phases.cost}
          items={phases.items.map((item) => ({ label: item.title, amount: item.phase_cost }))}
        />
      ) : null}
      <AmountLine {...look} isTotal label="إجمالي التكاليف التأسيسية" amount={establishmentCosts} />
    </TitledCard>
  )
}

/**
 * The order matters, because `GeneralEntry` picks a kind by its index: costs first, revenue
 * second. `as const` keeps each `field` a literal, so `entry[field]` is checked against the
 * record.
 */
const ENTRY_KINDS = [
  { field: 'costs_amount', sign: '-', label: 'تكاليف عامة', color: MONEY_COLORS.cost },
  { field: 'total_revenue', sign: '+', label: 'إيرادات عامة', color: MONEY_COLORS.revenue },
] as const

/**
 * The sign is joined to the number before `leftToRight` is applied, so that it stays in front of
 * the digits within right-to-left text. The symbol is added outside of that.
 */
const signed = (sign: string, amount: unknown, symbol: string) =>
  `${leftToRight(sign + formatFigure(amount))} ${symbol}`

/**
 * Shows the general entries under a head with their number and the sum of each kind.
 */
export function GeneralEntriesCard({ farm: { generalEntries: entries }, symbol }: FarmCardProps) {
  if (entries.length === 0) return null
  // The head shows a waiting badge just for two or more entries. A single entry isn't folded, so
  // its own badge is already in view right below.
  const head = (
    <Row wrap>
      <Icon name="list" size={18} color="primary" />
      <Text weight="bold" size={15} style={styles.wide}>{`القيود العامة (${entries.length})`}</Text>
      <Row wrap>
        {ENTRY_KINDS.map(({ field, sign, color }) => {
          // Costs and revenues are added up separately and not set off against each other. A kind
          // whose sum isn't above zero is left out of the head.
          const sum = sumOf(entries, (entry) => entry[field])
          return sum > 0 ? (
            <Text key={field} weight="semibold" size={13} color={color}>
              {signed(sign, sum, symbol)}
            </Text>
          ) : null
        })}
      </Row>
      {entries.some(({ waiting }) => waiting) && entries.length > 1 ? <WaitingBadge /> : null}
    </Row>
  )
  // With more than one entry the list starts closed, and the count and sums in the head are what
  // can be seen of it.
  return (
    <Card>
      <Folded
        head={head}
        items={entries}
        item={(entry) => <GeneralEntry key={entry.id} entry={entry} symbol={symbol} />}
      />
    </Card>
  )
}

function GeneralEntry({ entry, symbol }: { entry: Waiting<DailyRecord>; symbol: string }) {
  // Goes by whether the entry has the key `costs_amount`, not by its value. A revenue must
  // therefore come without that key, since even a null there would make it a cost.
  const { field, sign, label, color } = ENTRY_KINDS['costs_amount' in entry ? 0 : 1]
  // Appending `0f` to a six-digit hex colour sets its opacity to 15 of 255, about 6%, which gives
  // a faint tint of the entry's colour. It needs `MONEY_COLORS` to hold colours in that form.
  return (
    <Column gap={4} style={[styles.entry, { backgroundColor: `${color}0f` }]}>
      <Row>
        <Row wrap gap={6} style={styles.grow}>
          <Badge size="sm" label={label} color={color} />
          {entry.record_date ? (
            <Text size={12} color="mutedForeground">
              {formatDate(entry.record_date)}
            </Text>
          ) : null}
          {entry.waiting ? <WaitingBadge /> : null}
        </Row>
        <Text weight="bold" color={color}>
          {signed(sign, entry[field], symbol)}
        </Text>
      </Row>
      <Text size={13} numberOfLines={2}>
        {withNumbersInOrder(generalNoteOf(entry))}
      </Text>
    </Column>
  )
}

/**
 * `grow` also lets an entry's badges shrink and wrap beside the amount, while `wide` just takes up
 * spare room in the head.
 */
const styles = StyleSheet.create({
  totals: {
    gap: 12,
    backgroundColor: Colors.light.primaryLight,
    borderColor: Colors.light.primary,
  },
  entry: { padding: 10, borderRadius: Colors.radius },
  grow: { flex: 1 },
  wide: { flexGrow: 1 },
})
