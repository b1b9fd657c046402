import { type Amount, amountOf, roundMoney, sumOf } from '@/lib/amount'
import type { FarmMoneyKey } from '@/features/farm-records'

/** A project's money as it is sent to its investor: hidden totals may be missing. */
export type ProjectMoney = {
  founding_capital?: Amount
  data?: Record<string, unknown> | null
  show_costs_to_investor?: boolean | null
  show_revenue_to_investor?: boolean | null
  show_profit_to_investor?: boolean | null
  production_summary?: {
    records_count?: number | null
    total_revenue?: Amount
    total_costs?: Amount
  } | null
}

/** What a farm shows to its investor: only `false` hides. */
export type Visibility = Record<string, boolean> | null | undefined

export const isVisible = (visibility: Visibility, key: string) => visibility?.[key] !== false

/** The sum of a count over the farms that show it; null, not 0, if all of them hide it. */
export const sumKnown = <Row>(
  farms: readonly Row[],
  count: (farm: Row) => number | null | undefined,
) => (farms.length > 0 && farms.every((farm) => count(farm) == null) ? null : sumOf(farms, count))

export const capitalOf = (project: ProjectMoney) =>
  amountOf(project.founding_capital ?? project.data?.founding_capital)

export type Sums = { revenue: number | null; costs: number | null; net: number | null }

/**
 * What a farm's projects add up to for its investor; a figure that none of them shows is null. The
 * net covers only projects that show everything, so that no costs are taken from another's revenue.
 */
export function visibleFarmMoney(projects: readonly ProjectMoney[], visibility: Visibility) {
  const showing = (among: readonly ProjectMoney[], figure: 'revenue' | 'costs' | 'profit') =>
    isVisible(visibility, `_farm_${figure}` satisfies FarmMoneyKey)
      ? among.filter((project) => project[`show_${figure}_to_investor`] !== false)
      : []
  const sum = (among: readonly ProjectMoney[], amount: (project: ProjectMoney) => number) =>
    among.length > 0 ? roundMoney(sumOf(among, amount)) : null
  const revenue = (project: ProjectMoney) => amountOf(project.production_summary?.total_revenue)
  const costs = (project: ProjectMoney) => amountOf(project.production_summary?.total_costs)
  const open = showing(showing(showing(projects, 'revenue'), 'costs'), 'profit')
  // If some projects hide their money and the open ones have none, a net of 0 would be wrong.
  const showsNet =
    open.length === projects.length || open.some((project) => revenue(project) || costs(project))
  return {
    capital: sumOf(projects, capitalOf),
    revenue: sum(showing(projects, 'revenue'), revenue),
    costs: sum(showing(projects, 'costs'), costs),
    net: showsNet ? sum(open, (project) => revenue(project) - costs(project)) : null,
  }
}
