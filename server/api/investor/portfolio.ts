/*
 * Builds an investor's summary and dashboard from the farms that `readOwnFarms` lets the caller
 * see. Both readers take the farms first, then load the projects of all of them in one statement,
 * and pass the two to `moneyOf`, so that their amounts rest on the same rows. A figure that a farm
 * hides travels as null, which keeps it apart from a real 0 until the totals are made. The summary
 * adds up in dollars, while the dashboard keeps the farms' own currency as long as they share one.
 */
import { projectTypeLabel } from '../../../src/features/farm-records/project/project-types'
import { areaInDunums } from '../../../src/features/farm-records/project/units'
import {
  type ProjectMoney,
  visibleFarmMoney,
  sumKnown,
  type Sums,
} from '../../../src/features/investor-portal/shown-sums'
import { roundMoney, sumOf } from '../../../src/lib/amount'
import { donutColor } from '../../../src/ui/colors'
import type { ApiContext, Db } from '../request/context'
import { IS_PRODUCTION } from '../daily/project-summaries'
import { inDollars } from '../dollar-rates'
import {
  type OwnFarm,
  readByFarm,
  readCareCounts,
  readOwnCustomer,
  readOwnFarms,
  shows,
} from './own-farms'

/**
 * `area` is 0 if none was entered, but `production` stays null if no money row of the project
 * counts as production.
 */
type Project = ProjectMoney & {
  id: string
  name: string
  project_type: string
  status: string
  area: number
  unit: string | null
  production: number | null
}

/** Each project with its money. */
function readProjects(db: Db, farms: OwnFarm[]) {
  // The money is grouped by project before the join. A project without money rows therefore still
  // appears, with null sums, and one with many rows appears once. The capital column is cast to
  // text because `->>` gives text and `coalesce` needs one type; the value in `data` is used only
  // if the column is null.
  return readByFarm<Project>(
    db,
    farms,
    `select farm_id, id, name, project_type, status, coalesce(area, 0) as area, unit, production,
       coalesce(founding_capital::text, data->>'founding_capital') as founding_capital,
       show_costs_to_investor, show_revenue_to_investor, show_profit_to_investor,
       json_build_object('total_revenue', revenue, 'total_costs', costs) as production_summary
     from farm_projects left join (
       select project_id as id, sum(total_revenue) as revenue, sum(costs_amount) as costs,
         sum(production_quantity) filter (where ${IS_PRODUCTION}) as production
       from farm_money where farm_id = any($1) group by project_id
     ) sums using (id)
     where farm_id = any($1) and archived_at is null order by created_at, id`,
  )
}

/** How many projects a farm has; null if it hides them. */
const countOf = (projectsOf: (farm: OwnFarm) => unknown[]) => (farm: OwnFarm) =>
  shows(farm, 'projects') ? projectsOf(farm).length : null

/**
 * A set keeps the order of insertion, so the currency of the newest farm comes first.
 */
const currenciesOf = (farms: OwnFarm[]) => [...new Set(farms.map(({ currency }) => currency))]

/**
 * The money shown on the farms' pages, added up in `currency`: the one that all of them have, or
 * dollars. Revenue, costs and net are null, not 0, if none of the farms shows them.
 */
function moneyOf(farms: OwnFarm[], projectsOf: (farm: OwnFarm) => Project[], currency: string) {
  // The sums are made per farm because visibility and currency both belong to the farm.
  const sums = farms.map((farm) => ({
    ...visibleFarmMoney(projectsOf(farm), farm.investor_visibility),
    currency: farm.currency,
  }))
  // `inDollars` gives dollars whatever `currency` is, so a currency other than USD may be passed
  // only if all farms have it. Rounding comes once, after the addition, so that the rounding
  // errors of single farms don't pile up.
  const total = (figure: 'capital' | keyof Sums) =>
    roundMoney(
      sumOf(sums, (farm) =>
        farm.currency === currency ? farm[figure] : inDollars(farm[figure], farm.currency),
      ),
      currency,
    )
  // One farm that shows the figure is enough for a total. Without farms `every` is true, so these
  // three are null, while the capital skips this test.
  const shown = (figure: keyof Sums) =>
    sums.every((farm) => farm[figure] === null) ? null : total(figure)
  return {
    capital: total('capital'),
    revenue: shown('revenue'),
    costs: shown('costs'),
    net: shown('net'),
  }
}

/**
 * Dollars are used even if all farms share another currency, so these amounts can differ from
 * those of `readDashboard` for the same farms.
 */
export async function readSummary(context: ApiContext) {
  const farms = await readOwnFarms(context)
  const projectsOf = await readProjects(context.var.db, farms)
  const money = moneyOf(farms, projectsOf, 'USD')
  const currencies = currenciesOf(farms)
  return {
    fx_is_live: false,
    fx_last_update: 'fallback',
    has_multiple_currencies: currencies.length > 1,
    currencies,
    total_revenue: money.revenue,
    total_costs: money.costs,
    net_profit: money.net,
    farm_count: farms.length,
    project_count: sumKnown(farms, countOf(projectsOf)),
  }
}

/** The kinds of project, the most frequent first. */
function typesOf(projects: Project[]) {
  const types = [...new Set(projects.map(({ project_type }) => project_type))]
  // The sort has to come before the colours, which go by position. Of two types with 3 projects
  // each, one with 40 dunums goes before one with 25.
  return types
    .map((type) => {
      const ofType = projects.filter(({ project_type }) => project_type === type)
      // Projects have their own units, so their areas are converted before they are added.
      return { type, count: ofType.length, area: sumOf(ofType, areaInDunums) }
    })
    .sort((one, other) => other.count - one.count || other.area - one.area)
    .map((share, index) => ({
      ...share,
      label: projectTypeLabel(share.type),
      color: donutColor(index),
    }))
}

/**
 * A status other than these two counts as active, and so would a new one.
 */
const isActive = ({ status }: Project) => status !== 'completed' && status !== 'cancelled'

export async function readDashboard(context: ApiContext) {
  const { db, caller } = context.var
  const farms = await readOwnFarms(context)
  const projectsOf = await readProjects(db, farms)
  const careOf = await readCareCounts(db, farms)
  const requests = await db.requireRow<{ pending: number }>(
    `select count(*)::int as pending from investor_requests
     where user_id = $1 and status in ('new', 'pending')`,
    [caller.id],
  )

  const activeProjectsOf = (farm: OwnFarm) => projectsOf(farm).filter(isActive)
  const projects = farms.flatMap(projectsOf)
  const types = typesOf(projects)
  // Gives a project in the farm list the colour that its type has in the distribution.
  const colors = new Map(types.map(({ type, color }) => [type, color]))
  // Without farms the currency is USD. A single currency is kept, and a second one switches all
  // the money to dollars.
  const [first = 'USD', second] = currenciesOf(farms)
  const currency = second ? 'USD' : first
  const money = moneyOf(farms, projectsOf, currency)
  // The farms of any other flow type count as managed, so the two numbers add up to `totalFarms`.
  const establishFarms = farms.filter(({ flow_type }) => flow_type === 'establish').length

  return {
    customer: await readOwnCustomer(context),
    totalFarms: farms.length,
    establishFarms,
    manageFarms: farms.length - establishFarms,
    totalAreaHa: sumOf(farms, (farm) => farm.area_total),
    cultivatedAreaHa: sumOf(farms, (farm) => farm.area_cultivated),
    totalProjects: sumKnown(farms, countOf(projectsOf)),
    projectTypeDistribution: types,
    farms: farms.map((farm) => ({
      id: farm.id,
      name: farm.name,
      city: farm.city,
      region: farm.region,
      status: farm.status,
      flow_type: farm.flow_type,
      area_total: farm.area_total ?? 0,
      area_cultivated: farm.area_cultivated ?? 0,
      projectCount: countOf(projectsOf)(farm),
      activeProjects: countOf(activeProjectsOf)(farm),
      carePending: careOf(farm).carePendingCount,
      projects: projectsOf(farm).map(({ id, name, project_type, status, ...land }) => ({
        id,
        name,
        color: colors.get(project_type),
        typeLabel: projectTypeLabel(project_type),
        area: areaInDunums(land),
        status,
      })),
    })),
    pendingRequests: requests.pending,
    totalRevenue: money.revenue,
    totalCosts: money.costs,
    totalFoundingCapital: money.capital,
    netProfit: money.net,
    totalProduction: sumKnown(farms, (farm) =>
      shows(farm, 'projects') && shows(farm, 'production')
        ? sumOf(projectsOf(farm), ({ production }) => production)
        : null,
    ),
    careCompleted: sumKnown(farms, (farm) => careOf(farm).careDoneCount),
    careInProgress: sumKnown(farms, (farm) => careOf(farm).careInProgressCount),
    carePendingTotal: sumKnown(farms, (farm) => careOf(farm).carePendingCount),
    primary_currency: currency,
  }
}
