/*
 * Answers with the company's figures in two forms, after one role check that runs before both
 * routes. `/kpis` joins the counts with three totals under shorter names, and `/financial-summary`
 * gives every amount.
 */
import { Hono } from 'hono'
import { ADMIN_LIKE_ROLES } from '../../../src/lib/roles'
import { requireRole, type Env } from '../request/context'
import { readCompanyCounts } from './counts'
import { readCompanyMoney } from './money'

/** The whole company's figures, for those who manage it. */
export const dashboard = new Hono<Env>()
  .use((context, next) => {
    requireRole(context, ADMIN_LIKE_ROLES)
    return next()
  })
  .get('/kpis', async (context) => {
    const { amounts } = await readCompanyMoney(context.var.db)
    return context.json({
      ...(await readCompanyCounts(context)),
      total_revenue: amounts.total_revenue,
      total_cost: amounts.total_costs,
      net: amounts.net_profit,
    })
  })
  .get('/financial-summary', async (context) => {
    const { amounts, contract_revenue_by_currency } = await readCompanyMoney(context.var.db)
    // Amounts leave as texts with two decimals, such as `1320.00` for 1320, while the revenue by
    // currency stays in numbers.
    const texts = Object.entries(amounts).map(([name, amount]) => [name, amount.toFixed(2)])
    return context.json({ ...Object.fromEntries(texts), contract_revenue_by_currency })
  })
