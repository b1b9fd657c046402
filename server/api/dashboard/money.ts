/*
 * Adds up the company's revenue and costs from many tables and converts them into dollars. One
 * statement returns a sum for each kind and currency, and `readCompanyMoney` turns these into
 * amounts by kind, totals and the net profit. The keys of `REVENUE` and `COSTS` serve as the kinds
 * in the SQL and as the names in the answer, so a new entry there is enough to be counted.
 */
import { amountOf, roundMoney, sumOf } from '../../../src/lib/amount'
import type { Db } from '../request/context'
import { inDollars } from '../dollar-rates'
import { LIVE_FARMS } from './live-farms'

/**
 * The inner join drops the rows of archived farms and supplies the currency. The source must not
 * have a `currency` column itself, or the name would be ambiguous.
 */
const onFarms = (amount: string, source: string) =>
  `select currency, ${amount} as amount from ${source} join live_farms using (farm_id)`

const fromFarmMoney = (amount: string) =>
  `select currency, ${amount} as amount from farm_money where is_live`

/** Each amount with its currency. Receipts are left out, because they repeat their invoices. */
const REVENUE = {
  farm_project_revenue: fromFarmMoney('total_revenue'),
  contract_revenue: `select currency, amount
    from contract_installments installment join contracts on contracts.id = contract_id
    where installment.status = 'paid' and archived_at is null`,
  invoice_revenue: `select 'USD' as currency, total as amount from offers
    where type = 'invoice' and paid_at is not null and status <> 'cancelled' and archived_at is null`,
}

/**
 * As in a farm's own summary, but without its projects' founding capital. A service without a farm
 * is in dollars.
 */
const COSTS = {
  farm_project_costs: fromFarmMoney('costs_amount'),
  services_cost: `select currency, cost as amount
    from agricultural_services service left join live_farms farm using (farm_id)
    where status <> 'cancelled' and archived_at is null
      and (service.farm_id is null or farm.farm_id is not null)`,
  maintenance_cost: onFarms('total_cost', 'equipment_costs'),
  infra_cost: onFarms('cost', 'infrastructure_outside_phases'),
  phase_cost: onFarms('phase_cost', 'farm_phases'),
}

/**
 * Grouping by the second output column puts missing, empty and `USD` currencies into one sum.
 */
const sumsByCurrency = Object.entries({ ...REVENUE, ...COSTS }).map(
  ([kind, amounts]) =>
    `select '${kind}' as kind, coalesce(nullif(currency, ''), 'USD') as currency,
       sum(amount) as amount from (${amounts}) amounts group by 2`,
)

/**
 * The order applies to the whole union, so the currencies of the contract revenue come in a fixed
 * order.
 */
const STATEMENT = `with ${LIVE_FARMS} ${sumsByCurrency.join(' union all ')} order by currency`

type Sum = { kind: string; currency: string; amount: unknown }

/** The company's revenue and costs in dollars. Totals add the rounded amounts. */
export async function readCompanyMoney(db: Db) {
  const sums = await db.rows<Sum>(STATEMENT)
  // A kind without any amounts has no rows here. It still appears in the answer, because `partsOf`
  // goes through the names and not through the sums.
  const ofKind = (kind: string) => sums.filter((sum) => sum.kind === kind)
  const dollarsOf = (kind: string) =>
    roundMoney(
      sumOf(ofKind(kind), ({ amount, currency }) => inDollars(amount, currency)),
      'USD',
    )
  const partsOf = (kinds: object) =>
    Object.fromEntries(Object.keys(kinds).map((kind) => [kind, dollarsOf(kind)]))

  // Adding rounded parts keeps a total equal to the sum of the amounts shown: two parts of 10.004
  // give 20.00, not 20.01.
  const total_revenue = roundMoney(sumOf(Object.keys(REVENUE), dollarsOf))
  const total_costs = roundMoney(sumOf(Object.keys(COSTS), dollarsOf))
  const net_profit = roundMoney(total_revenue - total_costs)
  return {
    amounts: { ...partsOf(REVENUE), ...partsOf(COSTS), total_revenue, total_costs, net_profit },
    contract_revenue_by_currency: Object.fromEntries(
      ofKind('contract_revenue').map(({ currency, amount }) => [currency, amountOf(amount)]),
    ),
  }
}
