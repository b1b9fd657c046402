import { sumOf } from '@/lib/amount'
import type { DonutSlice } from '@/ui/figures/donut-arcs'
import { formatCurrency, formatNumber } from '@/ui/format'
import type { IconName } from '@/ui/icon'

export type DashboardMetric = {
  label: string
  value: number
  icon: IconName
  color: string
  route?: string
  /** Shows in red. */
  alert?: boolean
  isCurrency?: boolean
}

export const valueText = ({ value, isCurrency }: DashboardMetric) =>
  isCurrency ? formatCurrency(value) : formatNumber(value)

export type Donut = { title: string; slices: DonutSlice[]; centerLabel: string; centerSub: string }

export type ProgressItem = { label: string; value: number; total: number; color: string }
export type ProgressBars = { title: string; items: ProgressItem[] }

/** A role's figures at home. An unknown one is left out, because 0 would be wrong. */
export type RoleDashboardKPIs = {
  [Slot in `kpi${1 | 2 | 3 | 4 | 5}`]?: DashboardMetric
} & { donut?: Donut; progressBars?: ProgressBars }

export const metric = (
  label: string,
  icon: IconName,
  color: string,
  value: number,
  screen?: string,
): DashboardMetric => ({ label, icon, color, value, route: screen && `/(app)/${screen}` })

/** Shows the figure in red once it is above 0. */
export const alerting = (figure: DashboardMetric) => ({ ...figure, alert: figure.value > 0 })

type Share = [label: string, color: string, value: number]

/** Slices must not overlap, because the centre shows their sum. */
export const donut = (title: string, centerSub: string, shares: Share[]): Donut => ({
  title,
  centerSub,
  centerLabel: `${sumOf(shares, ([, , value]) => value)}`,
  slices: shares.map(([label, color, value]) => ({ label, color, value })),
})

export const barsOf = (total: number, shares: Share[]): ProgressItem[] =>
  shares.map(([label, color, value]) => ({ label, color, value, total: Math.max(1, total) }))
