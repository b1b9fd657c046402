/*
 * Answers with one row of totals over the live farm records of a period: count, revenue, costs,
 * production and net profit. Customers are refused.
 */
import { Hono } from 'hono'
import { isCalendarDate } from '../../src/lib/dates'
import { type Env, refuse, refuseCustomers } from './request/context'
import { IS_PRODUCTION } from './daily/project-summaries'

/**
 * A record whose `total_revenue` is 0 or null counts quantity times price instead: 2.5 × 4 gives
 * 10. If either factor is null too, it counts 0.
 */
const SUMS = `select *, total_revenue - total_costs as net_profit
  from (select count(*)::int as records_count,
      coalesce(sum(coalesce(
        nullif(total_revenue, 0), round(sale_quantity * sale_price_per_unit, 3))), 0) as total_revenue,
      coalesce(sum(costs_amount), 0) as total_costs,
      coalesce(sum(production_quantity) filter (where ${IS_PRODUCTION}), 0) as total_production
    from farm_money where is_record and is_live and record_date
      between coalesce($1::date, '-infinity') and coalesce($2::date, 'infinity')) sums`

export const reports = new Hono<Env>().get('/daily-summary', async (context) => {
  refuseCustomers(context)
  // An empty parameter becomes null, which leaves that end of the period open.
  const range = ['date_from', 'date_to'].map((name) => context.req.query(name) || null)
  if (range.some((day) => day && !isCalendarDate(day))) refuse(400, 'التاريخ غير صحيح')
  return context.json(await context.var.db.requireRow(SUMS, range))
})
