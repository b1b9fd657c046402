import { type Amount, amountOf, roundMoney, sumOf } from '@/lib/amount'
import { apiGet } from '@/lib/api'
import { answerOf } from '@/lib/tables'
import { formatDate, formatFigure } from '@/ui/format'
import { type Asked, card, type DateRange, type ReportResult, tableOf } from '../report'
import {
  type Booking,
  BOOKING_COLUMNS,
  currencyOf,
  isQuantityUpdate,
  labelIn,
  labelInCurrency,
  moneyIn,
  revenueOf,
} from './figures'
import { between, NEWEST_FIRST, ofLiveFarms, readAll } from './reads'

type DayRecord = Booking & {
  id: string
  record_date: string
  production_quantity: Amount
  production_unit: string | null
}

type Money = {
  currency?: string
  total_revenue?: Amount
  total_costs?: Amount
  net_profit?: Amount
}
type Production = { unit?: string | null; total_production?: Amount }

/** A server may leave out any field, and not every one tells currencies and units apart. */
type DailySummary = Money &
  Production & { records_count?: Amount; by_currency?: Money[]; by_unit?: Production[] }

const LISTED_RECORDS = 200

const recordsOf = (range: DateRange) =>
  between(
    ofLiveFarms<DayRecord>(
      'daily_records',
      `id, record_date, production_quantity, production_unit, ${BOOKING_COLUMNS}`,
    ),
    'record_date',
    range,
  ).order('record_date', NEWEST_FIRST)

function readSummary({ dateFrom, dateTo }: DateRange) {
  const bounds = { ...(dateFrom && { date_from: dateFrom }), ...(dateTo && { date_to: dateTo }) }
  return apiGet<DailySummary>(`/reports/daily-summary?${new URLSearchParams(bounds)}`)
}

/** What the summary leaves out is added up here: from all records, not from those that are listed. */
async function completed(summary: DailySummary, listed: DayRecord[], asked: Asked) {
  const { records_count, total_revenue, total_costs, total_production } = summary
  const lacksSome = [records_count, total_revenue, total_costs, total_production].some(
    (figure) => figure == null,
  )
  const records =
    lacksSome && listed.length === LISTED_RECORDS
      ? await readAll(asked, 'daily_records(daily-tab)', () => recordsOf(asked))
      : listed
  return {
    ...summary,
    records_count: records_count ?? records.length,
    total_revenue: total_revenue ?? sumOf(records, revenueOf),
    total_costs: total_costs ?? sumOf(records, ({ costs_amount }) => costs_amount),
    total_production:
      total_production ??
      sumOf(records, (record) => !isQuantityUpdate(record) && record.production_quantity),
  }
}

function moneyCards({ currency, total_revenue, total_costs, net_profit }: Money) {
  const net = amountOf(net_profit ?? roundMoney(amountOf(total_revenue) - amountOf(total_costs)))
  return [
    card('إجمالي الإيرادات', amountOf(total_revenue), 'success'),
    card('إجمالي التكاليف', amountOf(total_costs), 'warning'),
    card('صافي الربح', net, net >= 0 ? 'success' : 'danger'),
  ].map(({ label, value, color }) =>
    card(labelInCurrency(label, currency ?? null), formatFigure(value), color),
  )
}

const productionCard = ({ unit, total_production }: Production) =>
  card(labelIn('إجمالي الإنتاج', unit), formatFigure(total_production))

export async function buildDailyReport(asked: Asked): Promise<ReportResult> {
  const [answer, { data: records }] = await Promise.all([
    readSummary(asked),
    answerOf(
      recordsOf(asked).order('id').limit(LISTED_RECORDS),
      'reports:daily_records(daily-tab)',
    ),
  ])
  const summary = await completed(answer, records, asked)
  const { by_currency, by_unit } = summary
  return {
    exportTitle: 'تقرير المصاريف التشغيلية',
    summary: [
      card('عدد السجلات', amountOf(summary.records_count)),
      ...(by_currency?.length ? by_currency : [summary]).flatMap(moneyCards),
      ...(by_unit?.length ? by_unit : [summary]).map(productionCard),
    ],
    ...tableOf(records, {
      التاريخ: ({ record_date }) => formatDate(record_date),
      المزرعة: ({ farms }) => farms.name,
      الإيرادات: (record) => moneyIn(currencyOf(record.farms), revenueOf(record)),
      التكاليف: ({ farms, costs_amount }) => moneyIn(currencyOf(farms), costs_amount),
      الإنتاج: ({ production_quantity, production_unit }) =>
        amountOf(production_quantity) !== 0 &&
        `${amountOf(production_quantity)} ${production_unit ?? ''}`,
    }),
  }
}
