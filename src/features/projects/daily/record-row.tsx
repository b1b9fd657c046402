/*
 * Draws one daily record as a card with its date, author, figures, operations and notes, and a
 * list of newborns, chicks and hives that can be unfolded. `RecordRow` first derives all of this
 * from the record through `figuresOf`, `wordsOf` and `detailsOf`, and then decides which parts to
 * show. Facts with nothing to say carry false as their text, which is how a record without content
 * is recognised and passed to `FallbackFacts`. Whether the list is unfolded is held by the caller.
 */
import { StyleSheet } from 'react-native'
import {
  bornIn,
  countOf,
  type DailyRecord,
  notesOf,
  operationLabels,
  producedKind,
  toStringArray,
} from '@/features/farm-records'
import { type SupplyUse, useWarehouse, warehouseUnit } from '@/features/stock'
import { withNumbersInOrder } from '@/lib/text/left-to-right'
import type { Waiting } from '@/lib/records'
import { Badge } from '@/ui/badge'
import { Colors, HUES } from '@/ui/colors'
import { formatFigure, formatPrice, formatQuantity, monthLabel } from '@/ui/format'
import { Column, Row } from '@/ui/layout'
import { EditAndDelete, type Fact, Facts, RecordCard } from '@/ui/record-card'
import { Text } from '@/ui/text'
import { FIGURE_COLORS, isAboveZero } from './record-figures'

/**
 * The flags keep costs and revenue out of the row for viewers who shouldn't see them. `showsCosts`
 * is also handed to `notesOf`.
 */
type Money = { currencySymbol: string; showsCosts: boolean; showsRevenue: boolean }

type RecordRowProps = Money & {
  record: Waiting<DailyRecord>
  isExpanded: boolean
  onToggle: () => void
  canEdit: boolean
  onEdit: () => void
  onDelete: () => void
}

/**
 * Shared by the figures and the unfolded details, so a detail has the colour of the figure it
 * explains.
 */
const [BIRTHS, HATCH, HIVES] = [HUES.violet, HUES.darkAmber, HUES.amber]

export function RecordRow({
  record,
  isExpanded,
  onToggle,
  canEdit,
  onEdit,
  onDelete,
  ...money
}: RecordRowProps) {
  // The day is cut out of the year-month-day text at positions 8 and 9. No `Date` is created, so a
  // time zone can't move it to a neighbouring day.
  const date = `${record.record_date.slice(8, 10)} ${monthLabel(record.record_date)}`
  const author = record.entered_by_profile?.full_name
  // Without details the card can't be pressed and shows no badge for unfolding.
  const details = detailsOf(record)
  const operations = operationLabels(record).join(' · ')
  const figures = figuresOf(record, money)
  const texts = [...notesOf(record, money.showsCosts), ...wordsOf(record)]
  // Details needn't be tested here: the births, chicks, splits and added colonies that lead to
  // details each give a figure as well, so a record with details is never bare.
  const isBare = !operations && texts.length === 0 && figures.every(({ text }) => !text)
  return (
    <RecordCard
      waiting={record.waiting}
      badges={
        <>
          <Text weight="bold">{date}</Text>
          {author ? <Badge size="sm" variant="muted" label={author} style={styles.badge} /> : null}
        </>
      }
      actions={
        canEdit ? <EditAndDelete name={`سجل ${date}`} onEdit={onEdit} onDelete={onDelete} /> : null
      }
      onPress={details.length > 0 ? onToggle : undefined}
    >
      {isBare ? <FallbackFacts record={record} /> : <Facts facts={figures} />}
      {details.length > 0 ? (
        <Badge size="sm" variant="primary" label={isExpanded ? '▲' : '▼ مواليد'} />
      ) : null}
      {isExpanded && details.length > 0 ? (
        <Column style={styles.details}>
          {details.map(({ tag, color, text }, index) => (
            <Row key={index} wrap>
              {tag ? <Badge size="sm" label={tag} color={color} style={styles.badge} /> : null}
              <Text size={13}>{text}</Text>
            </Row>
          ))}
        </Column>
      ) : null}
      {operations ? (
        <Text size={13} color="mutedForeground" numberOfLines={1}>
          {operations}
        </Text>
      ) : null}
      {texts.map((text) => (
        <Text key={text} size={13} numberOfLines={2} color="mutedForeground">
          {text}
        </Text>
      ))}
    </RecordCard>
  )
}

/**
 * Gives false for a count of zero, which marks the fact as empty; a count of 3 gives the number
 * followed by the word.
 */
const counted = (value: unknown, what: string) =>
  countOf(value) > 0 && `${formatFigure(countOf(value))} ${what}`

/**
 * Lists the possible figures in the order of display. Each text is false if its amount is missing
 * or the viewer may not see it.
 */
function figuresOf(
  record: DailyRecord,
  { currencySymbol, showsCosts, showsRevenue }: Money,
): Fact[] {
  const {
    production_quantity: made,
    production_unit: unit,
    sale_quantity: sold,
    stored_quantity: stored,
    extra_data: extra,
  } = record
  // A sale from stock shows its sold quantity in any case, and a notice if none was recorded.
  // Other records show it only if nothing was stored: for 10 made, 4 sold and 6 stored, the row
  // gives the 10 and the 6, from which the 4 follows.
  const isFromStore = record.record_source === 'stock_sale'
  // For money: zero gives false instead of a price of 0.
  const amount = (value: unknown) => isAboveZero(value) && formatPrice(value, currencySymbol, 'all')
  // The number of animals picked, taken from a list of ids in the extras.
  const chosen = (name: string) => toStringArray(extra[name]).length
  // Type and quantity are independent; either alone is enough for the feed to be shown.
  const feed = [
    extra.feed_type,
    isAboveZero(extra.feed_quantity) && formatQuantity(extra.feed_quantity, 'كغ'),
  ].filter(Boolean)
  // Eggs and honey from the extras stand in for the production only when that is zero. Otherwise
  // one harvest could appear twice.
  return [
    {
      icon: 'package',
      color: FIGURE_COLORS.production,
      text: isAboveZero(made) && formatQuantity(made, producedKind(record)),
    },
    {
      icon: 'bar-chart-2',
      color: FIGURE_COLORS.revenue,
      text: showsRevenue && amount(record.total_revenue),
    },
    {
      icon: 'trending-down',
      color: FIGURE_COLORS.costs,
      text: showsCosts && amount(record.costs_amount),
    },
    {
      icon: 'archive',
      color: FIGURE_COLORS.stored,
      text: isAboveZero(stored) && `${formatFigure(stored)} مخزن`,
    },
    {
      icon: 'shopping-cart',
      color: HUES.cyan,
      text:
        isAboveZero(sold) &&
        (isFromStore || !isAboveZero(stored)) &&
        `${formatQuantity(sold, unit || 'وحدة')} مباعة`,
    },
    {
      icon: 'alert-circle',
      color: HUES.brown,
      text: isFromStore && !isAboveZero(sold) && 'بيع من مخزن — كمية غير مسجلة',
    },
    { icon: 'star', color: BIRTHS, text: counted(bornIn(extra), 'مولود') },
    { icon: 'feather', color: HATCH, text: counted(extra.hatch_count, 'كتكوت') },
    { icon: 'git-branch', color: HIVES, text: counted(extra.hive_split_count, 'خلية جديدة') },
    { icon: 'plus-circle', color: HIVES, text: counted(extra.colony_added_count, 'طائفة مضافة') },
    { icon: 'minus-circle', color: HUES.red, text: counted(extra.deaths_count, 'نافق') },
    { icon: 'thermometer', text: counted(chosen('treatment_animal_ids'), 'مُعالَج') },
    { icon: 'shield', text: counted(chosen('vaccine_animal_ids'), 'مُلقَّح') },
    { text: feed.length > 0 && `العلف: ${feed.join(' ')}` },
    {
      icon: 'package',
      color: FIGURE_COLORS.production,
      text: !isAboveZero(made) && counted(extra.egg_count, 'بيضة'),
    },
    {
      icon: 'package',
      color: FIGURE_COLORS.production,
      text:
        !isAboveZero(made) &&
        isAboveZero(extra.honey_quantity) &&
        formatQuantity(extra.honey_quantity, 'كغ عسل'),
    },
  ]
}

/**
 * Blank texts vanish, since `flatMap` adds nothing for an empty array. `isBare` relies on this,
 * because it tests the length of the result.
 */
const wordsOf = ({ extra_data: extra }: DailyRecord) =>
  [
    ['العلاج', extra.treatment_notes],
    ['اللقاح', extra.vaccination_type],
    ['الفحص', extra.hive_inspection],
    ['التغذية', extra.hive_feeding],
    ['سبب النفوق', extra.deaths_reason],
  ].flatMap(([label, text]) => (text ? withNumbersInOrder(`${label}: ${text}`) : []))

/** Shown for a record that has no other facts. */
function FallbackFacts({ record }: { record: DailyRecord }) {
  // This hook is why the fallback is a component of its own: rows with other facts never mount it,
  // and so don't ask for the warehouse.
  const supplies = useWarehouse(record.farm_id)
  const { birds_count, hive_count, queen_status, warehouse_usages } = record.extra_data
  // Anything but a list counts as no supplies used.
  const used = (Array.isArray(warehouse_usages) ? warehouse_usages : []) as SupplyUse[]
  return (
    <Facts
      facts={[
        { text: counted(birds_count, 'طائر') },
        { text: counted(hive_count, 'خلية') },
        { text: !!queen_status && `الملكات: ${queen_status}` },
        ...used.map(({ item_id, quantity_used }): Fact => {
          // A supply that can't be found among the loaded rows still shows its quantity, with a
          // general name and no unit.
          const item = supplies.rows.find(({ id }) => id === item_id)
          const quantity = formatQuantity(quantity_used, item && warehouseUnit(item))
          return { icon: 'archive', text: `${item?.name ?? 'من المخزن'}: ${quantity}` }
        }),
      ]}
    />
  )
}

/**
 * The values come from untyped extras, so nothing is assumed about them beyond these keys.
 */
type Newborn = { id?: unknown; gender?: unknown; weight?: unknown }

/** The newborns, chicks and hives of a record, each under its own number. */
function detailsOf({ extra_data: extra }: DailyRecord) {
  // Puts together one detail. Words that are false drop out, and a missing tag becomes empty text,
  // for which `RecordRow` draws no badge.
  const line = (tag: unknown, color: string, ...words: (string | false)[]) => ({
    tag: String(tag ?? '').trim(),
    color,
    text: words.filter(Boolean).join(' · '),
  })
  // The order must match the names that the counts are unpacked into below; swapping two would,
  // for instance, describe chicks as hives.
  const counts = [
    bornIn(extra),
    extra.hatch_count,
    extra.hive_split_count,
    extra.colony_added_count,
  ]
  const [births = 0, hatched = 0, splits = 0, colonies = 0] = counts.map(countOf)
  // The list of newborns is ignored if the record counts no births.
  const listed: Newborn[] =
    births > 0 && Array.isArray(extra.newborns_list) ? extra.newborns_list : []
  // A single birth may be described by the `birth_` fields instead of a list. It gets a line only
  // if it has an id; several births without a list get none.
  const isSingle = births === 1 && listed.length === 0 && String(extra.birth_id ?? '').trim()
  const newborns: Newborn[] = isSingle
    ? [{ id: extra.birth_id, gender: extra.birth_gender }]
    : listed
  const healthy = countOf(extra.hatch_healthy_count)
  // A newborn without an id is tagged by its position, so the second becomes NB-2. A gender other
  // than "male" is shown as female, and a missing one is left out. Counts of zero leave false in
  // the array, which the filter at the end removes.
  return [
    ...newborns.map(({ id, gender, weight }, index) =>
      line(
        id || `NB-${index + 1}`,
        BIRTHS,
        !!gender && (gender === 'male' ? 'ذكر' : 'أنثى'),
        !!weight && `${weight} كجم`,
      ),
    ),
    hatched > 0 &&
      line(extra.hatch_batch_id, HATCH, `${hatched} مفقوسة`, healthy > 0 && `${healthy} سليمة`),
    splits > 0 && line(extra.hive_split_colony_id, HIVES, `${splits} خلية جديدة من انقسام`),
    colonies > 0 && line(extra.colony_added_id, HIVES, `${colonies} طائفة مضافة (طرود)`),
  ].filter((detail) => detail !== false)
}

const styles = StyleSheet.create({
  badge: { alignSelf: 'center' },
  details: { padding: 10, borderRadius: Colors.radius, backgroundColor: Colors.light.muted },
})
