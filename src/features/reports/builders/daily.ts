/*
 * Builds the daily operating report from three reads started together: the farms' currencies, the
 * server's summary for the dates, and the records themselves. Units need a further read
 * afterwards, because it takes the project ids from the records. `sumsOf` then decides, for money
 * and for production separately, whether the server's totals stand or sums by currency or unit
 * replace them, and the cards follow from its answer. The table is made from the records alone.
 */
import {
  countedUnit,
  type DailyRecord,
  isQuantityUpdate,
  toDailyRecord,
  unitOf,
} from '@/features/farm-records'
import { type Amount, amountOf, roundMoney, sumOf } from '@/lib/amount'
import { apiGet } from '@/lib/api'
import { readNames } from '@/lib/tables'
import { grouped } from '@/lib/grouped'
import { formatDate, formatFigure } from '@/ui/format'
import { type ReportRequest, card, type DateRange, type ReportResult, tableOf } from '../report'
import {
  type RecordMoney,
  MONEY_COLUMNS,
  labelIn,
  labelInCurrency,
  moneyIn,
  revenueOf,
} from './figures'
import { between, NEWEST_FIRST, type OfFarm, ofLiveFarms, readAll, readCurrencies } from './reads'

type DayRecord = RecordMoney & {
  id: string
  record_date: string
  project_id: string | null
  production_quantity: Amount
  production_unit: string | null
  extra_data: DailyRecord['extra_data']
}

/**
 * Holds either the server's totals or the sums made here, hence the optional fields. The sums made
 * here have no `net_profit`, so `moneyCards` works it out.
 */
type Money = {
  currency?: string
  total_revenue?: Amount
  total_costs?: Amount
  net_profit?: Amount
}
type Production = { unit?: string | null; total_production?: Amount }

/** A server may leave out any field, and its sums mix currencies and units. */
type DailySummary = Money & Production & { records_count?: Amount }

type FarmDayRecord = DayRecord & OfFarm

const COLUMNS = `id, record_date, project_id, production_quantity, production_unit, extra_data, ${MONEY_COLUMNS}`

/**
 * `record_date` is compared as a plain day with both ends included, unlike creation times, which
 * need the device's midnight.
 */
const readRecords = (request: ReportRequest) =>
  readAll(request, 'daily_records(daily-tab)', () =>
    between(ofLiveFarms<DayRecord>('daily_records', COLUMNS), 'record_date', request).order(
      'record_date',
      NEWEST_FIRST,
    ),
  )

/** Returns a function for a record's unit, by default the usual one for its project type. */
async function readUnits(records: FarmDayRecord[], { signal }: ReportRequest) {
  // Asks for project types alone. The ids can repeat, and can be null for a record without a
  // project.
  const projects = await readNames<{ id: string; project_type: string }>(
    'farm_projects',
    'id, project_type',
    records.map(({ project_id }) => project_id),
    signal,
  )
  // When the project isn't in the map, `countedUnit` gets undefined as its type.
  return ({ project_id, production_unit, extra_data }: FarmDayRecord) =>
    countedUnit(
      unitOf(toDailyRecord({ production_unit, extra_data })),
      projects.get(project_id ?? '')?.project_type,
    )
}

function readSummary({ dateFrom, dateTo }: DateRange) {
  // Spreading a falsy date adds nothing, so an open end leaves its parameter out of the URL.
  // Passed directly, an undefined date would be sent as the text `undefined`.
  const bounds = { ...(dateFrom && { date_from: dateFrom }), ...(dateTo && { date_to: dateTo }) }
  return apiGet<DailySummary>(`/reports/daily-summary?${new URLSearchParams(bounds)}`)
}

/** One sum for each currency and each unit. */
function sumsOf(
  { records_count, ...sums }: DailySummary,
  records: FarmDayRecord[],
  farmCurrencyOf: (record: FarmDayRecord) => string,
  countedUnitOf: (record: FarmDayRecord) => string,
) {
  // Drops null and missing figures, so that spreading `served` over a sum made here can't replace
  // it with nothing. A served zero stays and does replace it.
  const served = Object.fromEntries(Object.entries(sums).filter(([, figure]) => figure != null))
  // Quantity updates go before grouping, so a unit found only on them makes no group and can't
  // force separate production cards.
  const produced = records.filter((record) => !isQuantityUpdate(record))

  // A currency with neither revenue nor costs is filtered out. Otherwise it would raise the group
  // count above one and set the server's sum aside for no reason.
  const money = [...grouped(records, farmCurrencyOf)]
    .map(([currency, own]) => ({
      currency,
      total_revenue: sumOf(own, revenueOf),
      total_costs: sumOf(own, ({ costs_amount }) => costs_amount),
    }))
    .filter(({ total_revenue, total_costs }) => total_revenue || total_costs)
  const production = [...grouped(produced, countedUnitOf)]
    .map(([unit, own]) => ({
      unit,
      total_production: sumOf(own, ({ production_quantity }) => production_quantity),
    }))
    .filter(({ total_production }) => total_production)
  // With 100 in USD and 50 in SAR there are two groups, and a served total of 150 is ignored. With
  // USD alone, the served figures overwrite the group's, which then only fills gaps such as the
  // currency. With no group at all, `money[0]` is undefined and spreads to nothing, so one entry
  // still remains to make cards from.
  return {
    records_count: records_count ?? records.length,
    // With one currency or unit, the server's own sum is right.
    money: money.length > 1 ? money : [{ ...money[0], ...served }],
    production: production.length > 1 ? production : [{ ...production[0], ...served }],
  }
}

/**
 * Prefers a given `net_profit`, else takes costs from revenue: 120.50 less 80.25 gives 40.25. The
 * cards are first made with plain numbers and then rebuilt with the currency in the label and the
 * figure formatted, so the colour of the net is chosen while it is still a number.
 */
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

export async function buildDailyReport(request: ReportRequest): Promise<ReportResult> {
  const [farmCurrencyOf, answer, records] = await Promise.all([
    readCurrencies(),
    readSummary(request),
    readRecords(request),
  ])
  // Has to follow the reads above, as it looks up the projects named in the records.
  const countedUnitOf = await readUnits(records, request)
  const { records_count, money, production } = sumsOf(
    answer,
    records,
    farmCurrencyOf,
    countedUnitOf,
  )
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
      الإيرادات: (record) => moneyIn(farmCurrencyOf(record), revenueOf(record)),
      التكاليف: (record) => moneyIn(farmCurrencyOf(record), record.costs_amount),
      // A zero quantity yields `false` instead of a 0 with a unit after it.
      الإنتاج: (record) =>
        amountOf(record.production_quantity) !== 0 &&
        `${amountOf(record.production_quantity)} ${countedUnitOf(record)}`,
    }),
  }
}
