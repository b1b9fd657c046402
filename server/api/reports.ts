import { Hono } from 'hono'
import { roundMoney, sumOf } from '../../src/lib/amount'
import { isCalendarDate } from '../../src/lib/dates'
import { type Env, isOutsider, refuse } from './context'
import { IS_PRODUCTION } from './daily/project-summaries'

const MONEY = `farm_money money
  where is_record and is_kept and record_date between coalesce($1::date, '-infinity') and coalesce($2::date, 'infinity')`

const BY_CURRENCY = `select currency, records_count, total_revenue, total_costs,
    total_revenue - total_costs as net_profit
  from (select upper(currency) as currency, count(*)::int as records_count,
      coalesce(sum(coalesce(
        nullif(total_revenue, 0), round(sale_quantity * sale_price_per_unit, 3))), 0) as total_revenue,
      coalesce(sum(costs_amount), 0) as total_costs
    from ${MONEY} group by 1) sums
  order by records_count desc, currency`

const BY_UNIT = `select counted_unit(production_unit, project_type, extra_data) as unit,
    sum(production_quantity) as total_production
  from (select money.* from ${MONEY} and ${IS_PRODUCTION}) produce
    left join farm_projects project on project.id = project_id
  group by 1 order by count(*) desc, unit`

export const reports = new Hono<Env>().get('/daily-summary', async (context) => {
  const { db, caller } = context.var
  if (isOutsider(caller)) refuse(403, 'ليست لديك صلاحية لهذا الإجراء')
  const range = ['date_from', 'date_to'].map((name) => context.req.query(name) || null)
  if (range.some((day) => day && !isCalendarDate(day))) refuse(400, 'التاريخ غير صحيح')

  const by_currency = await db.rows(BY_CURRENCY, range)
  const by_unit = await db.rows(BY_UNIT, range)
  const total = (column: string) => roundMoney(sumOf(by_currency, (row) => row[column]))
  return context.json({
    records_count: total('records_count'),
    total_revenue: total('total_revenue'),
    total_costs: total('total_costs'),
    net_profit: total('net_profit'),
    total_production: sumOf(by_unit, (row) => row.total_production),
    by_currency,
    by_unit,
  })
})
