/*
 * Shows what a project has in stock, the records that stored something, and the farm's general
 * warehouse below them. Stock comes from `useProjectStock`, or is worked out from the daily
 * records when every row there is merely expected. `RecordTab` lays out the page, and the stock
 * card goes into its `summary` in place of totals.
 */
import { useDailyRecords } from '@/features/farm-records'
import { stockFromRecords, GeneralWarehouseSection, useProjectStock } from '@/features/stock'
import { amountOf } from '@/lib/amount'
import { formatQuantity } from '@/ui/format'
import { Column } from '@/ui/layout'
import { CurrentStockCard } from '../current-stock-card'
import { NewestOnlyNote } from '../newest-only-note'
import { FIGURE_COLORS, isAboveZero } from '../record-figures'
import { FigureCard, RecordTab, type RecordTabProps } from './record-tab'

export function WarehouseTab({ project, currency, ...tab }: RecordTabProps) {
  const list = useDailyRecords(project)
  const { rows: listed, loading } = useProjectStock(project)
  const rows = list.rows.filter((record) => isAboveZero(record.stored_quantity))
  // If the server has no stock of this project, it is counted from the records.
  const isFromRecords = !loading && list.isKnown && listed.every(({ isExpected }) => isExpected)
  // `every` is also true for an empty list, so a project without any stock rows is counted from
  // its records too. While either source is loading, `listed` is kept.
  const stock = isFromRecords ? stockFromRecords(project, list.rows) : listed
  // True without rows, or if each amount is 0. The notice of an empty warehouse depends on this,
  // not on `rows`: stock can exist without a record that stored it.
  const isEmpty = stock.every((row) => amountOf(row.current_stock) === 0)
  return (
    <RecordTab
      {...tab}
      list={{ ...list, loading: list.loading || loading }}
      rows={rows}
      summary={
        <>
          <CurrentStockCard
            stock={stock}
            canSell={tab.canEdit}
            currency={currency}
            sellLabel="بيع من المخزن"
          />
          {isFromRecords && !isEmpty ? <NewestOnlyNote list={list} /> : null}
        </>
      }
      addLabel="تحديث المخزون"
      title="سجل المخزون"
      empty={isEmpty ? { icon: 'archive', title: 'لا توجد بيانات مخزن' } : null}
      card={(record) => (
        <FigureCard
          record={record}
          figure={formatQuantity(record.stored_quantity, record.production_unit)}
          color={FIGURE_COLORS.stored}
        />
      )}
      footer={
        <Column style={{ marginTop: 12 }}>
          <GeneralWarehouseSection
            farmId={project.farm_id}
            currency={currency}
            canEdit={tab.canEdit}
          />
        </Column>
      }
    />
  )
}
