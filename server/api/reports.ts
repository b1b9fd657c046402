import { Hono } from 'hono'
import { isOutsider, type Env } from './context'

/** What a farm's daily records add up to; an investor gets the sums that the farm shows to them. */
export const farmHistory = new Hono<Env>().get('/:farm/summary', async (context) => {
  const { db, caller } = context.var
  const farm = await db.found<{ shown: Record<string, boolean> | null }>(
    `select investor_visibility as shown from farms where id = $1`,
    [context.req.param('farm')],
  )
  const sums = await db.found(
    `select coalesce(sum(total_revenue), 0) as total_revenue,
       coalesce(sum(costs_amount), 0) as total_costs,
       coalesce(sum(total_revenue), 0) - coalesce(sum(costs_amount), 0) as net_profit,
       count(*)::int as total_records
     from daily_records where farm_id = $1`,
    [context.req.param('farm')],
  )
  if (isOutsider(caller)) {
    if (farm.shown?._farm_costs === false) delete sums.total_costs
    if (farm.shown?._farm_revenue === false) delete sums.total_revenue
    if (farm.shown?._farm_profit === false) delete sums.net_profit
  }
  return context.json(sums)
})
