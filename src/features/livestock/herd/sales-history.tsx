/*
 * Shows a herd's sales in a sheet, with totals by category above and a card for each sale below,
 * the latest first. Sums, grouping, order and colours come from `./sales`, and `Line` draws both
 * the totals and the top of each card. The totals are the list's header and are left out when
 * there are no sales, so that only the empty text shows.
 */
import { StyleSheet } from 'react-native'
import type { HerdRevenue } from '@/features/farm-records'
import { amountOf } from '@/lib/amount'
import { withNumbersInOrder } from '@/lib/text/left-to-right'
import { Card } from '@/ui/card'
import { formatDate, formatMoney } from '@/ui/format'
import { Heading } from '@/ui/heading'
import { Column, Row } from '@/ui/layout'
import { PageSheet } from '@/ui/sheets/page-sheet'
import { Facts, RecordCard } from '@/ui/record-card'
import { RecordList } from '@/ui/lists/record-list'
import { Text } from '@/ui/text'
import {
  categoryOf,
  colorOfCategory,
  headText,
  latestFirst,
  REGISTERED_SALES_HINT,
  revenueOf,
  totalsByCategory,
} from './sales'

type SalesHistoryModalProps = {
  visible: boolean
  revenues: HerdRevenue[]
  currencySymbol: string
  onClose: () => void
}

/** A herd's sales, without those of registered animals. */
export function SalesHistoryModal({ revenues, currencySymbol, ...sheet }: SalesHistoryModalProps) {
  // Takes `unknown` because it formats both the sums worked out here and the amount stored on a
  // sale, which may be text.
  const money = (amount: unknown) => formatMoney(amount, currencySymbol)
  // A category whose total is not above zero shows a dash for its money but keeps its head count,
  // so animals that left without a price are still accounted for.
  const summary = (
    <Column gap={16} style={styles.summary}>
      <Card>
        <Column>
          <Line
            name="إجمالي الإيرادات"
            amount={money(revenueOf(revenues))}
            color="primary"
            size={16}
          />
          {totalsByCategory(revenues).map(({ category, total, head }) => (
            <Line
              key={category}
              name={`${category} (${head} رأس)`}
              amount={total > 0 ? money(total) : '—'}
              color={colorOfCategory(category)}
            />
          ))}
        </Column>
      </Card>
      <Facts facts={[{ icon: 'info', text: REGISTERED_SALES_HINT }]} />
      <Heading title={`تفاصيل المبيعات (${revenues.length} عملية)`} />
    </Column>
  )
  // The rows are sorted before they get their ids, so an id is a place in the list: the latest
  // sale is "0", the one before it "1". A sale whose amount is not above zero says that it has no
  // price instead of showing a zero.
  return (
    <PageSheet {...sheet} title="سجل المبيعات" scrolls={false}>
      <RecordList
        list={{
          rows: latestFirst(revenues).map((sale, index) => ({ ...sale, id: String(index) })),
        }}
        header={revenues.length > 0 ? summary : undefined}
        empty={{ icon: 'shopping-bag', title: 'لا توجد مبيعات بعد' }}
        card={(sale) => (
          <RecordCard>
            <Line
              name={categoryOf(sale)}
              color={colorOfCategory(categoryOf(sale))}
              {...(amountOf(sale.amount) > 0
                ? { amount: money(sale.amount), amountColor: 'success' }
                : { amount: 'بدون سعر', amountColor: 'mutedForeground' })}
            />
            <Facts
              facts={[
                { icon: 'calendar', text: sale.date && formatDate(sale.date) },
                { text: headText(sale) },
                { icon: 'file-text', text: withNumbersInOrder(sale.notes) },
              ]}
            />
          </RecordCard>
        )}
      />
    </PageSheet>
  )
}

type LineProps = {
  name: string
  amount: string
  color: string
  /**
   * Left out for the totals, where name and amount share one colour. A sale's card sets it, to
   * tell a price from a missing one while the name keeps the colour of its category.
   */
  amountColor?: string
  size?: number
}

/**
 * `color` has to stand before `amountColor` in the pattern, because the default of the second
 * reads the first.
 */
const Line = ({ name, amount, color, amountColor = color, size }: LineProps) => (
  <Row>
    <Column grow>
      <Text weight="semibold" size={size} color={color}>
        {name}
      </Text>
    </Column>
    <Text weight="bold" size={size} color={amountColor}>
      {amount}
    </Text>
  </Row>
)

const styles = StyleSheet.create({ summary: { marginBottom: 12 } })
