import { shownFigures } from '@/features/farm-records'
import { amountOf, roundMoney } from '@/lib/amount'
import { HUES } from '@/ui/colors'
import type { Figure } from '@/ui/figures/figure-tiles'
import { formatMoney } from '@/ui/format'
import type { Fact } from '@/ui/record-card'
import type { Sums } from '../shown-sums'
import type { InvestorProject } from './investor-farm'

/** A project's totals; null if they are hidden from the investor. */
export function visibleProjectMoney(project: InvestorProject) {
  const { showsCosts, showsRevenue, showsProfit } = shownFigures(project, true)
  const { total_revenue, total_costs, net_profit } = project.production_summary ?? {}
  // A hidden total is missing too, and must not count as 0 in the profit.
  const amountOrNull = (amount: unknown, zeroIfMissing = false) =>
    amount == null && !zeroIfMissing ? null : amountOf(amount)
  const revenue = amountOrNull(total_revenue, showsRevenue)
  const costs = amountOrNull(total_costs, showsCosts)
  const difference = revenue === null || costs === null ? null : roundMoney(revenue - costs)
  return {
    revenue: showsRevenue ? revenue : null,
    costs: showsCosts ? costs : null,
    profit: showsProfit ? (amountOrNull(net_profit) ?? difference) : null,
  }
}

export const profitColor = (profit: number) => (profit < 0 ? HUES.red : HUES.amber)

/** A farm's sums without decimals; one that is null has no tile. */
export const sumTiles = ({ revenue, costs, net }: Sums, symbol: string): (Figure | false)[] => [
  revenue !== null && {
    label: 'الإيرادات',
    value: formatMoney(revenue, symbol, 0),
    color: HUES.green,
  },
  costs !== null && { label: 'التكاليف', value: formatMoney(costs, symbol, 0), color: HUES.red },
  net !== null && {
    label: 'صافي الربح',
    value: formatMoney(net, symbol, 0),
    color: profitColor(net),
  },
]

/** Both amounts are formatted texts, or false to leave them out. */
export const revenueAndCostFacts = (revenue: string | false, costs: string | false): Fact[] => [
  { text: revenue && `إيراد: ${revenue}`, color: HUES.green },
  { text: costs && `تكلفة: ${costs}`, color: HUES.red },
]
