import { plainUnit } from '@/features/farm-records'
import { type Amount, amountOf, roundMoney, sumOf } from '@/lib/amount'
import { apiGet } from '@/lib/api'
import { grouped } from '@/lib/grouped'
import { answerOf } from '@/lib/tables'
import { formatDate, formatFigure } from '@/ui/format'
import { type Asked, card, type DateRange, type ReportResult, tableOf } from '../report'
import {
  type Booking,
  BOOKING_COLUMNS,
  isQuantityUpdate,
  labelIn,
  labelInCurrency,
  moneyIn,
  revenueOf,
} from './figures'
import { between, NEWEST_FIRST, type OfFarm, ofLiveFarms, readAll, readCurrencies } from './reads'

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

/** A server may leave out any field, and adds up what is of several currencies or units. */
type DailySummary = Money & Production & { records_count?: Amount }

type Listed = DayRecord & OfFarm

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

/** The sum of each currency and unit, from all records and not from those that are listed. */
async function sumsOf(
  { records_count, ...sums }: DailySummary,
  listed: Listed[],
  asked: Asked,
  currencyIn: (record: Listed) => string,
) {
  const told = Object.fromEntries(Object.entries(sums).filter(([, figure]) => figure != null))
  const records =
    listed.length === LISTED_RECORDS
      ? await readAll(asked, 'daily_records(daily-tab)', () => recordsOf(asked))
      : listed
  const produced = records.filter((record) => !isQuantityUpdate(record))

  const money = [...grouped(records, currencyIn)]
    .map(([currency, own]) => ({
      currency,
      total_revenue: sumOf(own, revenueOf),
      total_costs: sumOf(own, ({ costs_amount }) => costs_amount),
    }))
    .filter(({ total_revenue, total_costs }) => total_revenue || total_costs)
  const production = [...grouped(produced, ({ production_unit }) => plainUnit(production_unit))]
    .map(([unit, own]) => ({
      unit,
      total_production: sumOf(own, ({ production_quantity }) => production_quantity),
    }))
    .filter(({ total_production }) => total_production)
  return {
    records_count: records_count ?? records.length,
    // Of one currency or unit, the server's own sum holds.
    money: money.length > 1 ? money : [{ ...money[0], ...told }],
    production: production.length > 1 ? production : [{ ...production[0], ...told }],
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
  const [currencyIn, answer, { data: records }] = await Promise.all([
    readCurrencies(),
    readSummary(asked),
    answerOf(
      recordsOf(asked).order('id').limit(LISTED_RECORDS),
      'reports:daily_records(daily-tab)',
    ),
  ])
  const { records_count, money, production } = await sumsOf(answer, records, asked, currencyIn)
  return {
    exportTitle: 'تقرير المصاريف التشغيلية',
    summary: [
      card('عدد السجلات', amountOf(records_count)),
      ...money.flatMap(moneyCards),
      ...production.map(productionCard),
    ],
    ...tableOf(records, {
      التاريخ: ({ record_date }) => formatDate(record_date),
      المزرعة: ({ farms }) => farms.name,
      الإيرادات: (record) => moneyIn(currencyIn(record), revenueOf(record)),
      التكاليف: (record) => moneyIn(currencyIn(record), record.costs_amount),
      الإنتاج: ({ production_quantity, production_unit }) =>
        amountOf(production_quantity) !== 0 &&
        `${amountOf(production_quantity)} ${production_unit ?? ''}`,
    }),
  }
}
