import {
  type FarmProject,
  foundingCapitalOf,
  projectSums,
  type ProjectSummary,
  shownFigures,
} from '@/features/farm-records'
import { amountOf, roundMoney, sumOf } from '@/lib/amount'
import type { FarmSummary } from '../farm-summary'
import { type Figure, netOf, sumOfAll } from '../figure'

export type Money = { costs: Figure; revenue: Figure; net: Figure }

/**
 * A project's money, which is the same in every view. An amount that it hides from an investor is
 * undefined, and so is the net.
 */
export function projectMoney(
  project: FarmProject,
  summary: ProjectSummary | undefined,
  isInvestor: boolean,
) {
  const { showsCosts, showsRevenue, showsProfit } = shownFigures(project, isInvestor)
  const moneyOf = (sums: { costs?: number; revenue?: number }): Money => {
    const costs = showsCosts ? (sums.costs ?? 0) : undefined
    const revenue = showsRevenue ? (sums.revenue ?? 0) : undefined
    return { costs, revenue, net: showsProfit ? netOf(revenue, costs) : undefined }
  }
  return {
    id: project.id,
    project,
    summary,
    records: summary?.records_count ?? 0,
    hasMoneyInData: hasAmounts(moneyOf(projectSums(project.data))),
    money: moneyOf(projectSums(project.data, summary)),
    capital: amountOf(foundingCapitalOf(project)),
  }
}

export type ProjectMoney = ReturnType<typeof projectMoney>

export const hasAmounts = ({ costs = 0, revenue = 0 }: Money) => costs > 0 || revenue > 0

/** A farm's figures: its own sums, or those of `projects`. An amount that is hidden is undefined. */
export function farmFigures(farm: FarmSummary, projects?: ProjectMoney[]) {
  const figure = (total: Figure, name: keyof Money) =>
    projects && total !== undefined ? sumOfAll(projects.map(({ money }) => money[name])) : total
  const { establishmentCosts } = farm
  const dailyCosts = figure(farm.dailyCosts, 'costs')
  const revenue = figure(farm.revenue, 'revenue')
  const netProfit = farm.isWhole
    ? shownNet(farm, netOf(revenue, establishmentCosts, dailyCosts))
    : undefined
  return { establishmentCosts, dailyCosts, revenue, netProfit }
}

/**
 * What a farm's operating costs are made of. Empty without projects, because the farm may hide them
 * from the reader, and the general entries alone would look like all of it.
 */
export const costLines = (farm: FarmSummary, projects: ProjectMoney[]) =>
  [
    ...projects.map(({ project, money }) => ({ label: project.name, amount: money.costs ?? 0 })),
    { label: 'قيود عامة', amount: sumOf(farm.generalEntries, (entry) => entry.costs_amount) },
  ].filter(({ amount }) => projects.length > 0 && amount > 0)

/** A farm that hides its profit from the reader shows no net at all. */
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

/** The revenues in a project's own data, added up by name; none if the project hides them. */
export function revenueGroups(
  { project: { data }, money }: Pick<ProjectMoney, 'project' | 'money'>,
  nameOf: (revenue: Revenue) => string | null | undefined,
) {
  if (money.revenue === undefined) return []
  const sums = new Map<string, number>()
  for (const revenue of Array.isArray(data?.revenues) ? (data.revenues as Revenue[]) : []) {
    const name = nameOf(revenue) || 'إيرادات'
    sums.set(name, (sums.get(name) ?? 0) + amountOf(revenue.amount))
  }
  return [...sums].map(([label, amount]) => ({ label, amount }))
}
