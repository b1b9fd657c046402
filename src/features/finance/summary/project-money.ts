import {
  type FarmProject,
  projectSums,
  type ProjectSummary,
  shownFigures,
  sumProjectCosts,
  sumProjectRevenue,
} from '@/features/farm-records'
import { type Amount, amountOf, roundMoney } from '@/lib/amount'
import { type FarmSummary, type Figure, netOf, sumOfAll } from '../farm-summary'

export type Money = { costs: Figure; revenue: Figure; net: Figure }

/**
 * A project's money by its daily records, and by its own data where those say nothing. What it
 * hides from an investor is missing, and with it the net.
 */
export function projectMoney(
  project: FarmProject,
  summary: ProjectSummary | undefined,
  isInvestor: boolean,
) {
  const { showsCosts, showsRevenue, showsProfit } = shownFigures(project, isInvestor)
  const moneyOf = (spent?: Amount, earned?: Amount): Money => {
    const costs = showsCosts ? amountOf(spent) : undefined
    const revenue = showsRevenue ? amountOf(earned) : undefined
    return { costs, revenue, net: showsProfit ? netOf(revenue, costs) : undefined }
  }
  const own = moneyOf(sumProjectCosts(project.data), sumProjectRevenue(project.data))
  const recorded = moneyOf(summary?.total_costs, summary?.total_revenue)
  const { costs, revenue } = projectSums(project.data, summary)
  const records = summary?.records_count ?? 0
  return {
    id: project.id,
    project,
    summary,
    records,
    own,
    /** Sums without a record behind them count here, and not in `settled`. */
    entered: records > 0 || hasAmounts(recorded) ? recorded : own,
    settled: moneyOf(costs, revenue),
    capital: amountOf(project.founding_capital ?? project.data?.founding_capital),
  }
}

export type ProjectMoney = ReturnType<typeof projectMoney>

export const hasAmounts = ({ costs = 0, revenue = 0 }: Money) => costs > 0 || revenue > 0

/** The four figures of a farm, from its own sums or those of its projects, as far as it shows them. */
export function farmFigures(farm: FarmSummary, projects?: ProjectMoney[]) {
  const figure = (total: Figure, name: keyof Money) =>
    projects && total !== undefined ? sumOfAll(projects.map(({ entered }) => entered[name])) : total
  const { establishmentCosts } = farm
  const dailyCosts = figure(farm.dailyCosts, 'costs')
  const revenue = figure(farm.revenue, 'revenue')
  const netProfit = farm.isWhole
    ? shownNet(farm, netOf(revenue, establishmentCosts, dailyCosts))
    : undefined
  return { establishmentCosts, dailyCosts, revenue, netProfit }
}

/** A farm that keeps its profit from the reader shows no net of any kind. */
export const shownNet = (farm: FarmSummary, net: Figure) =>
  farm.recordsNet === undefined ? undefined : net

/** How far a project's net has paid back its founding capital. */
export function coverageOf(capital: number, net: number) {
  const covered = Math.min(Math.max(net, 0), capital)
  return {
    covered,
    remaining: roundMoney(capital - covered),
    profit: roundMoney(Math.max(net - capital, 0)),
    loss: Math.max(-net, 0),
  }
}

type Revenue = { amount?: unknown; category?: string | null; sub_category?: string | null }

/** The revenues in a project's own data, summed under their names in the order of first appearance. */
export function revenueGroups(
  { data }: FarmProject,
  nameOf: (revenue: Revenue) => string | null | undefined,
) {
  const sums = new Map<string, number>()
  for (const revenue of Array.isArray(data?.revenues) ? (data.revenues as Revenue[]) : []) {
    const name = nameOf(revenue) || 'إيرادات'
    sums.set(name, (sums.get(name) ?? 0) + amountOf(revenue.amount))
  }
  return [...sums].map(([label, amount]) => ({ label, amount }))
}
