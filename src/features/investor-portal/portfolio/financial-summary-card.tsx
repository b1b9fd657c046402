/*
 * Draws the money card at the top of a portfolio: revenue, costs and net as tiles, founding
 * capital as a row, then the counts of farms, projects and care. All amounts go through one
 * formatter bound to the portfolio's currency. The net is taken from the data as it comes and is
 * not worked out from revenue and costs. A null figure is one the farms hide, so its tile is left
 * out instead of showing zero.
 */
import { Badge } from '@/ui/badge'
import { HUES } from '@/ui/colors'
import { currencyWithCode, DEFAULT_CURRENCY, getCurrencySymbol } from '@/lib/currencies'
import { DetailRow } from '@/ui/detail-row'
import { FigureTiles } from '@/ui/figures/figure-tiles'
import { signFirst } from '@/ui/format'
import { TitledCard } from '@/ui/titled-card'
import { fmtCurrency } from '../figures'
import { openFarms } from '../links'
import { NetNote } from '../parts/net-note'
import type { InvestorDashboard } from './investor-dashboard'

export function FinancialSummaryCard({ data }: { data: InvestorDashboard }) {
  const code = data.primary_currency || DEFAULT_CURRENCY
  const symbol = getCurrencySymbol(code)
  // A currency missing from the list is still named, by its code in capitals.
  const name = currencyWithCode(code)?.name ?? code.toUpperCase()
  const money = (amount: number) => fmtCurrency(amount, symbol)
  const { totalRevenue: revenue, totalCosts: costs, netProfit: net } = data
  // Zero counts as a figure here, so a new portfolio with no money yet still gets its card; only
  // null or undefined in all five hides it. Farms and founding capital are not asked, because
  // their types are never null.
  const shown = [revenue, costs, net, data.totalProjects, data.careCompleted]
  if (shown.every((figure) => figure == null)) return null
  // A net of 300 gets a plus here, while -1500 brings its minus from the formatter. Zero has no
  // plus and stays green.
  return (
    <TitledCard
      icon="trending-up"
      title="ملخص المحفظة المالية"
      action={<Badge size="sm" variant="primary" label={`${symbol} ${name}`} />}
    >
      <FigureTiles
        figures={[
          revenue != null && {
            label: 'إجمالي الإيرادات',
            value: money(revenue),
            color: HUES.green,
          },
          costs != null && { label: 'إجمالي التكاليف', value: money(costs), color: HUES.orange },
          net != null && {
            label: 'صافي الربح',
            value: signFirst(`${net > 0 ? '+' : ''}${money(net)}`),
            color: net < 0 ? HUES.red : HUES.green,
          },
        ]}
      />
      <NetNote isNetFromServer revenue={revenue} costs={costs} net={net} />
      <DetailRow
        icon="briefcase"
        label="رأس المال التأسيسي"
        value={data.totalFoundingCapital > 0 && money(data.totalFoundingCapital)}
        color={HUES.azure}
      />
      <FigureTiles
        narrow
        onPress={openFarms}
        figures={[
          { label: 'مزرعة', value: data.totalFarms, icon: 'map' },
          data.totalProjects != null && {
            label: 'مشروع',
            value: data.totalProjects,
            icon: 'layers',
          },
          data.careInProgress != null && {
            label: 'رعاية جارية',
            value: data.careInProgress,
            icon: 'activity',
            color: HUES.sky,
          },
          data.careCompleted != null && {
            label: 'رعاية مكتملة',
            value: data.careCompleted,
            icon: 'check-circle',
            color: HUES.green,
          },
        ]}
      />
    </TitledCard>
  )
}
