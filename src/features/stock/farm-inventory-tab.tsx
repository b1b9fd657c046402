/*
 * Shows a farm's stock as cards below their totals, with the general warehouse as the footer. One
 * reading of `useFarmStock` supplies the list, the totals and the surrounding `DirectSales`, so an
 * open sale sees the same rows as the cards. Rows marked `is_stale` are still listed, but faded,
 * and they can't be opened, sold or added to the totals.
 */
import { Pressable, StyleSheet } from 'react-native'
import {
  inferStockUnit,
  nurseryCategory,
  PROJECT_TYPE_LABELS,
  sumsByUnit,
} from '@/features/farm-records'
import { amountOf } from '@/lib/amount'
import { labelOf } from '@/lib/labels'
import type { Waiting } from '@/lib/records'
import { Badge } from '@/ui/badge'
import { Card } from '@/ui/card'
import { Colors, HUES } from '@/ui/colors'
import { formatDate } from '@/ui/format'
import { IconHeading } from '@/ui/heading'
import { Column, Row } from '@/ui/layout'
import { WaitingBadge } from '@/ui/record-card'
import { RecordList } from '@/ui/lists/record-list'
import { Text } from '@/ui/text'
import { TitledCard } from '@/ui/titled-card'
import { DirectSales, DirectSellButton } from './direct-sell-button'
import { GeneralWarehouseSection } from './general-warehouse-section'
import { sellTargetOf, useFarmStock } from './stock'
import type { ProjectInventory } from './stock-rows'
import { StockText } from './stock-text'

type FarmInventoryTabProps = {
  farmId: string
  currency: string
  canEdit?: boolean
  onOpenProject?: (projectId: string) => void
}

/** All that a farm has in store: its projects' produce, its seedlings and its supplies. */
export function FarmInventoryTab({ farmId, canEdit = false, ...card }: FarmInventoryTabProps) {
  // Until `data` arrives the list gets no rows and the header is left out, so no totals of zero
  // appear; loading and errors travel to the list in `reading`.
  const { data, ...reading } = useFarmStock(farmId)
  return (
    <DirectSales stock={data ?? []}>
      <RecordList
        list={{ ...reading, rows: data ?? [] }}
        empty={{
          icon: 'archive',
          title: 'لا توجد مخزونات في هذه المزرعة',
          description: 'عند تخزين كميات من الإنتاج تظهر هنا تلقائيًا',
        }}
        header={data && <Totals rows={data} />}
        card={(row) => <StockCard row={row} canEdit={canEdit} {...card} />}
        footer={
          <Column style={styles.footer}>
            <GeneralWarehouseSection farmId={farmId} currency={card.currency} canEdit={canEdit} />
          </Column>
        }
      />
    </DirectSales>
  )
}

/**
 * Stale rows are left out of the sums. The project type goes along with each quantity and unit, as
 * it does for `inferStockUnit` on the cards.
 */
const totalsByUnit = (rows: ProjectInventory[]) =>
  sumsByUnit(
    rows.filter(({ is_stale }) => !is_stale),
    (row) => ({ quantity: row.current_stock, unit: row.stock_unit, type: row.project_type }),
  )

/**
 * The heading counts the stale rows too: with 300, 200 and a stale 50 it says 3 items, while the
 * sums receive 300 and 200. If no row is left to sum, the totals card disappears and the heading
 * remains.
 */
function Totals({ rows }: { rows: ProjectInventory[] }) {
  const totals = totalsByUnit(rows)
  return (
    <Column gap={12} style={styles.header}>
      <IconHeading icon="archive" title="المخازن العامة">
        <Text color="mutedForeground">{`${rows.length} ${rows.length === 1 ? 'صنف' : 'أصناف'}`}</Text>
      </IconHeading>
      {totals.length > 0 ? (
        <TitledCard title="الإجماليات حسب الوحدة">
          <Row wrap>
            {totals.map(({ unit, sum }) => (
              <Column key={unit} style={[styles.total, sum < 0 && styles.negative]}>
                <StockText value={sum} unit={unit} neutralColor={HUES.darkSlate} />
              </Column>
            ))}
          </Row>
        </TitledCard>
      ) : null}
    </Column>
  )
}

type StockCardProps = Omit<FarmInventoryTabProps, 'farmId'> & { row: Waiting<ProjectInventory> }

function StockCard({ row, currency, canEdit, onOpenProject }: StockCardProps) {
  // `||` also skips empty names, so the item's name comes first, then the project's, then a
  // general word that tells a deleted project from an unnamed one.
  const name = row.item_name || row.project_name || (row.is_stale ? 'مشروع محذوف' : 'مشروع')
  // Undefined when there is no handler or the row is stale. The badge, the border and the
  // pressable head all depend on this one value, so they can't disagree about whether the card
  // opens.
  const open = onOpenProject && !row.is_stale ? () => onOpenProject(row.project_id) : undefined
  // Built once and then placed either in a `Pressable` or directly in the card, so both variants
  // look the same.
  const head = (
    <Row>
      <Column grow gap={2}>
        <Text weight="bold" size={15} numberOfLines={1}>
          {name}
        </Text>
        <Origin row={row} />
      </Column>
      {open ? <Badge label="فتح" icon="chevron-left" variant="primary" /> : null}
    </Row>
  )
  // Only the head is pressable; the sell button lies outside it, so selling doesn't also open the
  // project. The order of styles counts: `negative` comes last, so an openable row with a stock of
  // -5 gets the danger border and not the primary one. A waiting change takes the place of the
  // last update's date.
  return (
    <Card
      role="group"
      aria-label={name}
      style={[
        styles.card,
        open && styles.openable,
        row.is_stale && styles.stale,
        amountOf(row.current_stock) < 0 && styles.negative,
      ]}
    >
      {open ? (
        <Pressable accessibilityRole="button" accessibilityLabel={`فتح ${name}`} onPress={open}>
          {head}
        </Pressable>
      ) : (
        head
      )}
      <Row wrap style={styles.figure}>
        <StockText
          value={row.current_stock}
          unit={inferStockUnit(row.stock_unit, row.project_type)}
          size={22}
        />
        {row.waiting ? (
          <WaitingBadge />
        ) : row.last_updated ? (
          <Text
            size={12}
            color="mutedForeground"
          >{`آخر تحديث ${formatDate(row.last_updated)}`}</Text>
        ) : null}
      </Row>
      <DirectSellButton
        target={sellTargetOf(row)}
        currency={currency}
        enabled={canEdit && !row.is_stale}
      />
    </Card>
  )
}

/**
 * Says where a stock comes from: the category and project for a named item, a notice for an
 * abandoned record, otherwise the project type or nothing.
 */
function Origin({ row }: { row: ProjectInventory }) {
  // Checked before `is_stale`, so a stale row with an item name still shows its category and
  // project; the fading then marks it as stale.
  if (row.item_name) {
    const { label, color } = nurseryCategory(row.item_category ?? '')
    return (
      <Row wrap>
        {label ? <Badge size="sm" label={label} color={color} /> : null}
        <Text size={12} color="mutedForeground">
          {row.project_name}
        </Text>
      </Row>
    )
  }
  if (row.is_stale)
    return (
      <Text size={12} color="danger">
        سجل متروك — لم يعد المشروع موجودًا
      </Text>
    )
  return row.project_type ? (
    <Text size={12} color="mutedForeground">
      {labelOf(PROJECT_TYPE_LABELS, row.project_type)}
    </Text>
  ) : null
}

/**
 * `negative` serves both the unit totals and the cards, so a change to it shows in both.
 */
const styles = StyleSheet.create({
  header: { marginBottom: 12 },
  footer: { marginTop: 12 },
  total: {
    paddingHorizontal: 12,
    paddingVertical: 4,
    borderRadius: 999,
    backgroundColor: Colors.light.muted,
  },
  card: { gap: 10 },
  openable: { borderColor: Colors.light.primary },
  stale: { opacity: 0.7 },
  negative: { backgroundColor: Colors.light.dangerLight, borderColor: Colors.light.danger },
  figure: {
    justifyContent: 'space-between',
    paddingTop: 8,
    borderTopWidth: 1,
    borderColor: Colors.light.border,
  },
})
