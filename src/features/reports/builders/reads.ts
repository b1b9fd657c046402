import { readFarmCurrencies } from '@/features/farm-records'
import { pagedSelect } from '@/lib/tables'
import { getSupabase } from '@/lib/supabase'
import type { ReportRequest, DateRange } from '../report'
import { currencyOf } from './figures'

export const select = <Row>(table: string, columns: string) =>
  getSupabase().from(table).select<string, Row>(columns)

type Query<Row> = ReturnType<typeof select<Row>>

export const unarchived = <Row>(table: string, columns: string) =>
  select<Row>(table, columns).is('archived_at', null)

export type OfFarm = { farms: { id: string; name: string | null } }

/** The rows of live farms, each with its farm. */
export const ofLiveFarms = <Row>(table: string, columns: string) =>
  select<Row & OfFarm>(table, `${columns}, farms!farm_id!inner(id, name)`).is(
    'farms.archived_at',
    null,
  )

/** Returns a function for the currency of a row's farm. */
export async function readCurrencies() {
  const currencies = await readFarmCurrencies()
  return ({ farms }: OfFarm) => currencyOf({ currency: currencies.get(farms.id) ?? null })
}

export const NEWEST_FIRST = { ascending: false }

/** All rows of a query; an error if there are more than `hardCap`. `name` is for the log. */
export const readAll = <Row>(
  { signal }: ReportRequest,
  name: string,
  query: () => Query<Row>,
  hardCap?: number,
) => pagedSelect<Row>(query, { label: `reports:${name}`, signal, hardCap })

export function between<Row>(query: Query<Row>, column: string, { dateFrom, dateTo }: DateRange) {
  const begun = dateFrom ? query.gte(column, dateFrom) : query
  return dateTo ? begun.lte(column, dateTo) : begun
}

/** When a day begins on this device, or the day that is `daysLater` days after it. */
function midnightOf(day: string, daysLater = 0) {
  const instant = new Date(`${day}T00:00:00`)
  instant.setDate(instant.getDate() + daysLater)
  return instant.toISOString()
}

export function createdBetween<Row>(query: Query<Row>, { dateFrom, dateTo }: DateRange) {
  const begun = dateFrom ? query.gte('created_at', midnightOf(dateFrom)) : query
  return dateTo ? begun.lt('created_at', midnightOf(dateTo, 1)) : begun
}
