/*
 * Loads a farm's newest daily records and shows them to an investor as cards beneath the total
 * revenue and costs. The farm's switches are first written onto its projects, then the records are
 * joined with these projects, and totals and cards both work on the joined records. The switches
 * must be set before the join, because the cards print a record's amounts without checking any
 * switch themselves.
 */
import {
  type DailyRecord,
  FARM_MONEY_KEYS,
  operationLabels,
  toDailyRecord,
  withProjectEntries,
} from '@/features/farm-records'
import { amountOf, sumOf } from '@/lib/amount'
import { apiGet } from '@/lib/api'
import { parseJson } from '@/lib/json'
import { useRecord } from '@/lib/records'
import { HUES } from '@/ui/colors'
import { FigureTiles } from '@/ui/figures/figure-tiles'
import { formatDate, formatMoney } from '@/ui/format'
import { Column, Row } from '@/ui/layout'
import { Facts, RecordCard } from '@/ui/record-card'
import { RecordList } from '@/ui/lists/record-list'
import { Text } from '@/ui/text'
import { asFarmProject, type InvestorFarmDetail, tabVisible } from '../investor-farm'
import { revenueAndCostFacts } from '../money'

/**
 * Serves both as the limit of the request and as the mark above which the header says that its
 * sums are partial, so the two can't drift apart.
 */
const NEWEST = 50

/** Very old records name their work in plain text. */
function operationsOf(record: DailyRecord) {
  const stored: unknown = record.operations_performed
  // A string can still hold a JSON array, and that goes on to the labels as a list. Other strings
  // are shown as stored.
  const isPlain = typeof stored === 'string' && !Array.isArray(parseJson(stored))
  return isPlain ? stored : operationLabels(toDailyRecord(record)).join(' • ')
}

/**
 * The answer itself can be null as well, so the reads below fall back to no records and a total of
 * 0.
 */
type Archive = { records?: DailyRecord[]; total?: number }

type ArchiveTabProps = { farmId: string; detail: InvestorFarmDetail; symbol: string }

/** The farm's newest daily records, with what they brought in and cost. */
export function ArchiveTab({ farmId, detail, symbol }: ArchiveTabProps) {
  // All but the data stays in `reading` and is spread into the list below, which thus gets the
  // state of the request along with the rows.
  const { data, ...reading } = useRecord({
    key: ['investor-archive', farmId],
    read: () => apiGet<Archive | null>(`/farm-archive/${farmId}?limit=${NEWEST}`),
  })
  // The farm's switches hide the costs or the revenue of all its projects.
  const projects = detail.projects.map((project) => ({
    ...asFarmProject(project, farmId),
    ...(!tabVisible(detail, FARM_MONEY_KEYS.costs) && { show_costs_to_investor: false }),
    ...(!tabVisible(detail, FARM_MONEY_KEYS.revenue) && { show_revenue_to_investor: false }),
  }))
  const records = data ? withProjectEntries(data.records ?? [], projects, true) : []
  const total = (
    key: string,
    amount: 'total_revenue' | 'costs_amount',
    label: string,
    color: string,
  ) => {
    // A hidden figure sums to 0, and a sum that isn't above 0 gives false, so neither gets a tile.
    const sum = tabVisible(detail, key) ? sumOf(records, (record) => record[amount]) : 0
    return sum > 0 && { label, color, value: formatMoney(sum, symbol, 0) }
  }
  // If both are false the whole header goes, and the note on partial sums with it. Otherwise a
  // reported total of 120 brings up the note, while one of exactly 50 doesn't.
  const totals = [
    total(FARM_MONEY_KEYS.revenue, 'total_revenue', 'إجمالي الإيرادات', HUES.green),
    total(FARM_MONEY_KEYS.costs, 'costs_amount', 'إجمالي التكاليف', HUES.red),
  ]
  return (
    <RecordList
      list={{ ...reading, rows: records }}
      header={
        totals.some(Boolean) ? (
          <Column style={{ marginBottom: 12 }}>
            <FigureTiles figures={totals} />
            {(data?.total ?? 0) > NEWEST ? (
              <Text size={12} color="mutedForeground">
                {`تشمل المجاميع أحدث ${NEWEST} سجلاً فقط، من أصل ${data?.total}.`}
              </Text>
            ) : null}
          </Column>
        ) : undefined
      }
      empty={{
        icon: 'archive',
        title: 'لا يوجد سجلات مالية',
        description: 'لم يتم تسجيل أي عمليات مالية بعد.',
      }}
      card={(record) => <DailyRecordCard record={record} symbol={symbol} />}
    />
  )
}

function DailyRecordCard({ record, symbol }: { record: DailyRecord; symbol: string }) {
  // An amount of 0 becomes false, which leaves its fact out of the card.
  const money = (amount: unknown) => amountOf(amount) !== 0 && formatMoney(amount, symbol)
  return (
    <RecordCard>
      <Row>
        <Column grow>
          <Text weight="semibold">{formatDate(record.record_date)}</Text>
        </Column>
        <Text
          size={13}
          weight="semibold"
          color="primary"
          numberOfLines={1}
          style={{ maxWidth: '65%' }}
        >
          {record.project?.name}
        </Text>
      </Row>
      <Facts facts={[{ text: operationsOf(record) }]} />
      <Facts facts={revenueAndCostFacts(money(record.total_revenue), money(record.costs_amount))} />
    </RecordCard>
  )
}
