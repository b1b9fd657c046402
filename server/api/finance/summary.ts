/*
 * Adds up what a farm costs and earns from the queries in SOURCES, then hands out the parts that
 * the caller may see. The queries run without row policies, so customers are held back in this
 * code: by the flags from shownMoney for a whole figure, and by the `is_hidden` and `hides_…`
 * columns for single rows and projects. The sums are built first, partly with and partly without
 * the hidden items, and the answer is put together from them at the end. A withheld sum is a
 * missing key there, not null or 0.
 */
import { isVisible, type Visibility } from '../../../src/features/investor-portal/shown-sums'
import { amountOf, roundMoney, sumOf } from '../../../src/lib/amount'
import { type ApiContext, type Db, isCustomer } from '../request/context'
import type { Fields } from '../records/records'
import { shownMoney } from './shown-money'

/**
 * The rows from which a farm's money is added up. `is_hidden` marks one that customers don't get. The
 * `hides_…` of a project also consider the entries in its `data`, which its sums leave out.
 */
const SOURCES = {
  farm: `select land_price, investor_visibility from farms where id = $1`,
  projects: `select coalesce(founding_capital::text, data->>'founding_capital') as capital
    from farm_projects where farm_id = $1 and archived_at is null`,
  recordSums: `select coalesce(name, 'قيود عامة') as project_name,
      count(*) filter (where is_record)::int as count,
      sum(costs_amount) filter (where is_record) as total_cost,
      sum(total_revenue) filter (where is_record) as revenue,
      show_costs_to_investor is false and sum(costs_amount) > 0 as hides_costs,
      show_revenue_to_investor is false and sum(total_revenue) > 0 as hides_revenue,
      show_profit_to_investor is false and sum(greatest(costs_amount, total_revenue)) > 0
        as hides_profit
    from farm_money money left join farm_projects project on project.id = project_id
    where money.farm_id = $1 group by project.id order by total_cost desc, name`,
  entries: `select case when costs_amount > 0 then 'cost' else 'revenue' end as kind,
      coalesce(nullif(costs_amount, 0), total_revenue) as amount, record_date as date,
      extra_data->>'general_note' as note
    from daily_records where farm_id = $1 and extra_data->'is_farm_general' = 'true'
      and greatest(costs_amount, total_revenue) > 0
    order by record_date desc, created_at desc`,
  services: `select title, service_type, cost from agricultural_services service
    where farm_id = $1 and cost > 0 and status <> 'cancelled' and archived_at is null
      and subscription_id is not distinct from (select subscription_id from farms where id = $1)
    order by cost desc, id`,
  maintenance: `select equipment_name, total_cost from equipment_costs
    where farm_id = $1 order by total_cost desc`,
  phases: `select title, phase_cost, not show_cost_to_investor as is_hidden from farm_phases
    where farm_id = $1 and phase_cost > 0 order by place`,
  infrastructure: `select cost, phase_hides_cost(farm_id, item_type) as is_hidden
    from infrastructure_outside_phases where farm_id = $1`,
}

/** Without policies, so that everybody gets the same sums, even if they can't open all services. */
const readSources = (db: Db, farmId: string) =>
  db.withoutPolicies(async () => {
    // The queries run one after another with the farm's id as their sole parameter, so a text
    // added to SOURCES may use $1 and no other placeholder.
    const found: [string, Fields[]][] = []
    for (const [name, sql] of Object.entries(SOURCES))
      found.push([name, await db.rows(sql, [farmId])])
    // Object.fromEntries forgets the key names; the cast brings them back, so that a misspelt
    // source is a type error where the result is taken apart.
    return Object.fromEntries(found) as Record<keyof typeof SOURCES, Fields[]>
  })

const total = (rows: Fields[], column: string) => roundMoney(sumOf(rows, (row) => row[column]))

/**
 * A farm's costs and revenue, without those that were typed into its projects: the app adds them itself.
 * Customers get what the farm shows them, and no sum that includes money which a project hides: on a
 * farm with one project, that sum is the hidden amount.
 */
export async function readFarmSummary(context: ApiContext, farmId: string) {
  const { db, caller } = context.var
  // Has to come before readSources: it refuses callers who can't see the farm, and after it the
  // policies no longer do.
  const shown = await shownMoney(context, farmId)
  const { farm, projects, recordSums, entries, services, maintenance, phases, infrastructure } =
    await readSources(db, farmId)
  // Takes `is_hidden` off the rows it keeps, so the flag itself doesn't reach the answer. Staff
  // keep the hidden rows too.
  const visible = (rows: Fields[]) =>
    rows.flatMap(({ is_hidden, ...row }) => (is_hidden && isCustomer(caller) ? [] : [row]))
  const visibility = farm[0]?.investor_visibility as Visibility
  /** The items of a sum; none if their section is hidden from the caller. */
  const itemsOf = (section: string, rows: Fields[]) =>
    isCustomer(caller) && !isVisible(visibility, section) ? [] : rows
  // One hiding project with an amount is enough to withhold the figure; one whose amount is 0
  // changes nothing. For staff the three are false.
  const [hidesCosts, hidesRevenue, hidesProfit] = ['costs', 'revenue', 'profit'].map(
    (figure) => isCustomer(caller) && recordSums.some((project) => project[`hides_${figure}`]),
  )
  // The net falls away if a project hides any of the three figures: with a revenue of 1000 and a
  // net of 700 on show, hidden costs of 300 could be worked out.
  const showsNet = shown.profit && !hidesCosts && !hidesRevenue && !hidesProfit

  const total_revenue = total(recordSums, 'revenue')
  const operating = {
    total_costs: total(recordSums, 'total_cost'),
    services_cost: total(services, 'cost'),
    maintenance_cost: total(maintenance, 'total_cost'),
  }
  // For customers, infrastructure and phases count without their hidden rows. The founding capital
  // is whole for everybody.
  const establishment = {
    infra_cost: total(visible(infrastructure), 'cost'),
    phase_cost: total(visible(phases), 'phase_cost'),
    founding_total: total(projects, 'capital'),
  }
  // Adds whatever values the object has, so a key added to `operating` joins the total and must be
  // a cost.
  const daily_total_costs = sumOf(Object.values(operating), amountOf)
  // `land_price` is kept out of `establishment` and put into the answer beside it, so it is in
  // none of the totals.
  const establishment_costs = sumOf(Object.values(establishment), amountOf)
  const grand_total_costs = roundMoney(daily_total_costs + establishment_costs)
  // The same sum with the hidden infrastructure and phases. With operating costs of 1000, visible
  // phases of 400 and a hidden one of 100, a customer's grand total is 1400 and this is 1500. For
  // staff the two are equal, and rounding both keeps the comparison below from failing on
  // fractions.
  const costsWithHidden = roundMoney(
    daily_total_costs +
      establishment.founding_total +
      total(infrastructure, 'cost') +
      total(phases, 'phase_cost'),
  )
  // Tells customers that the costs on show are incomplete, and holds back `grand_net_profit`, from
  // which the missing part could be worked out. It is false when the farm hides its costs
  // altogether.
  const omits_costs = shown.costs && (hidesCosts || costsWithHidden !== grand_total_costs)

  // `net_profit` subtracts the recorded costs alone, `grand_net_profit` also services, maintenance
  // and establishment. A hidden section empties its item list, but its amounts stay in the sums.
  return {
    total_records: total(recordSums, 'count'),
    general_entries: entries.filter(({ kind }) => (kind === 'cost' ? shown.costs : shown.revenue)),
    ...(shown.revenue && !hidesRevenue && { total_revenue }),
    ...(shown.costs && {
      ...establishment,
      land_price: total(farm, 'land_price'),
      establishment_costs,
      omits_costs,
      phase_items: itemsOf('phases', visible(phases)),
    }),
    ...(shown.costs &&
      !hidesCosts && {
        ...operating,
        daily_total_costs,
        grand_total_costs,
        ops_items: itemsOf('projects', recordSums)
          .filter(({ total_cost }) => total_cost)
          .map(({ project_name, total_cost }) => ({ project_name, total_cost })),
        service_items: services,
        maintenance_items: itemsOf('equipment', maintenance),
      }),
    ...(showsNet && {
      net_profit: roundMoney(total_revenue - operating.total_costs),
      ...(!omits_costs && { grand_net_profit: roundMoney(total_revenue - costsWithHidden) }),
    }),
  }
}
