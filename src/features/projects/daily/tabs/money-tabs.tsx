/*
 * Provides two tabs over a project's records, one for costs and one for sales. Each loads the
 * records with `useAllRecords`, keeps those with an amount above zero, and hands the rows, their
 * total and a way to draw a card to `RecordTab`. The total is taken from the filtered rows, so it
 * covers the same records as the list below it. The remaining props pass through unchanged.
 */
import { moneyOf, useAllRecords } from '@/features/farm-records'
import { withNumbersInOrder } from '@/lib/text/left-to-right'
import { getCurrencySymbol } from '@/lib/currencies'
import { formatFigure, formatMoney, formatPrice } from '@/ui/format'
import { Facts } from '@/ui/record-card'
import { FIGURE_COLORS, isAboveZero } from '../record-figures'
import { FigureCard, RecordTab, type RecordTabProps } from './record-tab'

/**
 * Sales use the green of production here, not the gold that marks revenue in a record's row.
 */
const [RED, GREEN] = [FIGURE_COLORS.costs, FIGURE_COLORS.production]

export function CostsTab({ project, currency, ...tab }: RecordTabProps) {
  const list = useAllRecords(project)
  const symbol = getCurrencySymbol(currency)
  // A record with costs is kept whatever else it holds, so one that also earned money can be in
  // both tabs.
  const rows = list.rows.filter((record) => isAboveZero(record.costs_amount))
  return (
    <RecordTab
      {...tab}
      list={list}
      rows={rows}
      totals={[
        { label: 'إجمالي التكاليف', value: formatMoney(moneyOf(rows).costs, symbol), color: RED },
      ]}
      addLabel="تسجيل تكلفة"
      empty={{ emoji: '💰', title: 'لا توجد تكاليف مسجلة' }}
      card={(record) => (
        <FigureCard record={record} figure={formatPrice(record.costs_amount, symbol)} color={RED}>
          <Facts facts={[{ text: withNumbersInOrder(record.costs_notes) }]} />
        </FigureCard>
      )}
    />
  )
}

export function SalesTab({ project, currency, ...tab }: RecordTabProps) {
  const list = useAllRecords(project)
  const symbol = getCurrencySymbol(currency)
  // Both conditions are needed: revenue on a record whose status is "none" is neither listed nor
  // added to the total.
  const rows = list.rows.filter(
    (record) => record.sale_status !== 'none' && isAboveZero(record.total_revenue),
  )
  return (
    <RecordTab
      {...tab}
      list={list}
      rows={rows}
      totals={[
        {
          label: 'إجمالي المبيعات',
          value: formatMoney(moneyOf(rows).revenue, symbol),
          color: GREEN,
        },
      ]}
      addLabel="تسجيل مبيعة"
      empty={{ emoji: '🛒', title: 'لا توجد مبيعات مسجلة' }}
      card={(record) => {
        const { sale_quantity: sold, sale_price_per_unit: price, buyer_name: buyer } = record
        // A missing price shows as a dash, so 4 sold without one reads "4 × —". A price of 0 is a
        // known price and is written as a number.
        const each = price == null ? '—' : `${symbol}${formatFigure(price)}`
        return (
          <FigureCard
            record={record}
            figure={formatPrice(record.total_revenue, symbol)}
            color={GREEN}
          >
            <Facts
              facts={[
                { text: isAboveZero(sold) && `${formatFigure(sold)} × ${each}` },
                { text: buyer && `🧑 ${buyer}` },
              ]}
            />
          </FigureCard>
        )
      }}
    />
  )
}
