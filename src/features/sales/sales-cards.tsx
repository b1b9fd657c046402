/*
 * Turns sales records into cards. `UnifiedCard` and `DocumentCard` take an entry tagged with its
 * kind and pass it through `summaryOf`, which reduces the different record shapes to one set of
 * title, status, amount and facts. `OppCard` reads its record directly, because it also needs the
 * stage dot, the lateness and the buttons for editing. All three cards put a `Headline` and
 * `Facts` inside a `RecordCard`, and amounts travel as finished text, with null for none.
 */
import { StyleSheet, View } from 'react-native'
import { CONTRACT_STATUSES, CONTRACT_TYPE_LABELS, amountThenCurrency } from '@/features/contracts'
import { OFFER_STATUSES, OFFER_TYPE_LABELS } from '@/features/offers'
import { type Amount, amountOf } from '@/lib/amount'
import { labelOf } from '@/lib/labels'
import { leftToRight, withNumbersInOrder } from '@/lib/text/left-to-right'
import type { Waiting } from '@/lib/records'
import { Badge } from '@/ui/badge'
import { colorOf, HUES } from '@/ui/colors'
import { getCurrencySymbol } from '@/lib/currencies'
import { formatDate, formatMoney } from '@/ui/format'
import { Icon } from '@/ui/icon'
import { Column, Row } from '@/ui/layout'
import { EditAndDelete, type Fact, Facts, RecordCard } from '@/ui/record-card'
import { type Status, StatusBadge, statusOf, type StatusTable } from '@/ui/status-badge'
import { Text } from '@/ui/text'
import {
  isManualSale,
  isOverdue,
  MANUAL_SALE,
  OPPORTUNITY_STATUSES,
  type SalesOpportunity,
  STAGE_COLORS,
} from './opportunity'
import { type SalesEntry, SOURCES } from './sales-entries'

// These compact cards have shorter words than the screens of contracts and offers.
const CANCELLED = { label: 'ملغي' }
/**
 * The shared labels are spread first so that the shorter words after them win; the other types
 * keep their usual label.
 */
const CONTRACT_TYPES = { ...CONTRACT_TYPE_LABELS, service: 'خدمة', consulting: 'استشارة' }
const CONTRACT_BADGES: StatusTable = { ...CONTRACT_STATUSES, cancelled: CANCELLED }
const OFFER_TYPES = { ...OFFER_TYPE_LABELS, receipt: 'إيصال' }
/**
 * Both entries replace the shared ones whole, not field by field. `cancelled` therefore has no
 * variant here, even if the shared table gives it one.
 */
const OFFER_BADGES: StatusTable = {
  ...OFFER_STATUSES,
  cancelled: CANCELLED,
  converted: { label: 'محوّل', variant: 'info' },
}

/**
 * An amount that counts as 0 gives null, so `Headline` leaves it out instead of showing a price of
 * zero.
 */
const amountText = (amount: Amount | undefined) =>
  amountOf(amount) === 0 ? null : formatMoney(amount, getCurrencySymbol())

/**
 * Empty parts are dropped before joining, so no separator is left hanging: ' · ' with undefined
 * and 'خدمة' gives just 'خدمة'. If no part is left the result is an empty string, which `Headline`
 * treats as no note.
 */
const joined = (between: string, ...parts: (string | undefined)[]) =>
  parts.filter(Boolean).join(between)

/** Only a manual sale shows its day. */
const customerAndDay = (item: SalesOpportunity): Fact[] => [
  { text: item.customer_name && `العميل: ${item.customer_name}` },
  {
    icon: 'calendar',
    text: isManualSale(item) && formatDate(item.last_contact || item.created_at),
  },
]

/**
 * `number` and `facts` are read by `UnifiedCard`, and `more` by `DocumentCard`; what one card
 * needs must be put in its own fields.
 */
type Summary = {
  status: Status
  title: string
  number?: string
  amount: string | null
  facts?: Fact[]
  /** Shown only by the card on the entry's own tab. */
  more?: { note?: string; facts: Fact[] }
}

/**
 * The switch on `kind` also narrows `data` to the matching record. Each case returns and there is
 * no default, so under strict type checks a new kind in `SalesEntry` is an error here until it
 * gets a case.
 */
function summaryOf({ kind, data }: SalesEntry): Summary {
  switch (kind) {
    case 'crm':
      return {
        status: statusOf(OPPORTUNITY_STATUSES, data.status),
        title: data.request_type,
        number: data.opportunity_code,
        amount: amountText(data.estimated_value),
      }
    // The badge is fixed and ignores the stored status. The title is the stored `notes` as they
    // are, so a service type written by `writeSaleNotes` still stands in front; without notes it
    // is `MANUAL_SALE`.
    case 'manual':
      return {
        status: { label: 'مبيعة مسجلة', variant: 'success' },
        title: withNumbersInOrder(data.notes || MANUAL_SALE),
        amount: amountText(data.estimated_value),
        facts: customerAndDay(data),
      }
    // The contract number appears twice because each card reads only one of the places:
    // `UnifiedCard` uses `number` and `DocumentCard` uses `more.note`. The whole record goes to
    // `amountThenCurrency` along with the value, unlike the other kinds, which use the default
    // currency symbol.
    case 'contract':
      return {
        status: statusOf(CONTRACT_BADGES, data.status),
        title: data.title,
        number: data.contract_number,
        amount: amountOf(data.value) === 0 ? null : amountThenCurrency(data, data.value),
        more: {
          note: joined(' · ', data.contract_number, labelOf(CONTRACT_TYPES, data.type)),
          facts: [
            { text: data.client_name && `العميل: ${data.client_name}` },
            { text: data.farm_name && `المزرعة: ${data.farm_name}` },
            { text: data.start_date && `من: ${formatDate(data.start_date)}` },
          ],
        },
      }
    // The offer number is part of the title, so `number` stays unset and is not shown twice. The
    // total is formatted without a check for zero, so an offer of 0 still shows its amount.
    case 'offer':
      return {
        status: statusOf(OFFER_BADGES, data.status),
        title: joined(' — ', labelOf(OFFER_TYPES, data.type), data.offer_number),
        amount: formatMoney(data.total, getCurrencySymbol()),
        more: {
          facts: [
            { text: data.client_name && `العميل: ${data.client_name}` },
            { text: data.valid_until && `صالح حتى: ${formatDate(data.valid_until)}` },
          ],
        },
      }
  }
}

type EntryCardProps = { entry: SalesEntry; onPress?: () => void }

/** A short card for any entry, with an edge in the colour of its kind. */
export function UnifiedCard({ entry, onPress }: EntryCardProps) {
  // `more` is left aside to keep this card short, and `number` takes the place of the note. An
  // opportunity has no `facts`, hence the default.
  const { status, title, number, amount, facts = [] } = summaryOf(entry)
  return (
    <RecordCard
      waiting={entry.data.waiting}
      style={edged(SOURCES[entry.kind].color)}
      badges={<Badge size="sm" {...status} />}
      aside={<SourceBadge kind={entry.kind} />}
      onPress={onPress}
    >
      <Headline title={title} note={number} amount={amount} />
      <Facts facts={facts} />
    </RecordCard>
  )
}

/** A contract or an offer on its own tab. */
export function DocumentCard({ entry, onPress }: EntryCardProps) {
  // Only contracts and offers fill `more`; the fallbacks satisfy the type for the other kinds,
  // which would get a card without note or facts.
  const { status, title, amount, more } = summaryOf(entry)
  return (
    <RecordCard
      waiting={entry.data.waiting}
      badges={<Badge size="sm" {...status} />}
      aside={<SourceBadge kind={entry.kind} />}
      actions={onPress && <Icon name="chevron-left" color="mutedForeground" />}
      onPress={onPress}
    >
      <Headline title={title} note={more?.note} amount={amount} />
      <Facts facts={more?.facts ?? []} />
    </RecordCard>
  )
}

type OppCardProps = {
  item: Waiting<SalesOpportunity>
  /** Left out in support mode. */
  manage?: { onEdit: () => void; onDelete: () => void }
}

/** An opportunity or a manual sale on its own tab. */
export function OppCard({ item, manage }: OppCardProps) {
  const { status, request_type, opportunity_code, closing_probability, next_followup } = item
  // Lateness drives the red edge, the red clock and the word before the date. A won or lost
  // opportunity is never late, however old its follow-up date.
  const isLate = isOverdue(item)
  const amount = amountText(item.estimated_value)
  // A probability that is missing or 0 adds nothing. The leading space is part of the text because
  // it is appended straight to the amount: 60 gives ' (60%)'.
  const chance = amountOf(closing_probability) ? ` (${leftToRight(`${closing_probability}%`)})` : ''
  // Labels the card and names the record for the edit and delete buttons. An opportunity that has
  // no code yet goes by its type alone.
  const name = joined(' ', request_type, opportunity_code)
  // The chance is shown only beside an amount: when `amount` is null, `amount && amount + chance`
  // stays null and the percentage disappears with it.
  return (
    <RecordCard
      label={name}
      waiting={item.waiting}
      style={isLate && edged(HUES.red)}
      badges={
        <Row gap={6}>
          <View
            style={[styles.dot, { backgroundColor: colorOf(STAGE_COLORS[status] ?? HUES.grey) }]}
          />
          <StatusBadge of={OPPORTUNITY_STATUSES} status={status} />
          <SourceBadge kind="crm" />
        </Row>
      }
      actions={manage && <EditAndDelete name={name} {...manage} />}
    >
      <Headline title={request_type} note={opportunity_code} amount={amount && amount + chance} />
      <Facts
        facts={[
          ...customerAndDay(item),
          // Manual sales all have the same title.
          { text: isManualSale(item) && withNumbersInOrder(item.notes) },
          {
            icon: 'clock',
            color: isLate ? HUES.red : undefined,
            text:
              next_followup && `${isLate ? 'متأخرة — ' : ''}متابعة: ${formatDate(next_followup)}`,
          },
        ]}
      />
    </RecordCard>
  )
}

/**
 * A null `amount` or an empty `note` is not drawn, and the other one moves to the start of the
 * row.
 */
type HeadlineProps = { title: string; note?: string; amount: string | null }

/** The amount stands at the start, because the floating buttons could cover it at the end. */
const Headline = ({ title, note, amount }: HeadlineProps) => (
  <Column gap={2}>
    <Text weight="bold" size={16}>
      {title}
    </Text>
    <Row gap={12}>
      {amount ? (
        <Text weight="bold" size={15} color="primary">
          {amount}
        </Text>
      ) : null}
      {note ? (
        <Text size={12} color="mutedForeground">
          {note}
        </Text>
      ) : null}
    </Row>
  </Column>
)

/**
 * The border colour depends on the kind, so it is added here and not in the shared style.
 */
function SourceBadge({ kind }: { kind: SalesEntry['kind'] }) {
  const { label, color } = SOURCES[kind]
  return (
    <Badge size="sm" label={label} color={color} style={[styles.source, { borderColor: color }]} />
  )
}

/**
 * The start edge follows the writing direction, so in a right-to-left layout the stripe is on the
 * right.
 */
const edged = (color: string) => ({ borderStartWidth: 4, borderStartColor: color })

const styles = StyleSheet.create({
  dot: { width: 8, height: 8, borderRadius: 4 },
  source: { alignSelf: 'center', borderWidth: 1, paddingVertical: 0 },
})
