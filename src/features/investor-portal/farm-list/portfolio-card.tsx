/*
 * Sums up the whole portfolio in dollars: revenue, costs and net profit, with the farm and project
 * counts and the state of the exchange rates. The amounts arrive ready in the summary and are only
 * formatted here, not converted or added up. Each of the three may be null, and then its tile is
 * left out.
 */
import { leftToRight } from '@/lib/text/left-to-right'
import { Badge } from '@/ui/badge'
import { HUES } from '@/ui/colors'
import { FigureTiles } from '@/ui/figures/figure-tiles'
import { formatPrice, signFirst } from '@/ui/format'
import { Facts } from '@/ui/record-card'
import { TitledCard } from '@/ui/titled-card'
import { NetNote } from '../parts/net-note'
import { Notice } from '../parts/notice'
import type { InvestorPortfolioSummary } from './investor-farms'

/**
 * The symbol can be fixed because the summary's amounts are already in dollars.
 */
const dollars = (amount: number) => formatPrice(amount, '$', 0)

export function PortfolioCard({ summary }: { summary: InvestorPortfolioSummary }) {
  const { total_revenue: revenue, total_costs: costs, net_profit: net } = summary
  // Compared with null rather than tested for truth, so a portfolio whose three amounts are all 0
  // still gets its card.
  if ([revenue, costs, net].every((amount) => amount == null)) return null
  // Decides the conversion notice and the time of the rates. The badge depends on fx_is_live
  // alone.
  const isConverted = summary.has_multiple_currencies
  // Rates have a time worth showing only if something was converted and the field is not the word
  // "fallback". A trailing " +0000" is cut, so "10:00:00 +0000" reads "10:00:00"; any other ending
  // stays.
  const ratesTime =
    isConverted &&
    summary.fx_last_update !== 'fallback' &&
    summary.fx_last_update?.replace(/ \+0000$/, '')
  return (
    <TitledCard
      icon="bar-chart-2"
      title="ملخص المحفظة المالية"
      action={
        summary.fx_is_live ? (
          <Badge size="sm" variant="success" label="● أسعار حية" />
        ) : (
          <Badge size="sm" color={HUES.darkYellow} label="أسعار تقريبية" />
        )
      }
    >
      {isConverted ? (
        <Notice
          icon="refresh-cw"
          color={HUES.azure}
          text={`تم تحويل جميع العملات (${summary.currencies?.join('، ') ?? ''}) إلى الدولار الأمريكي`}
        />
      ) : null}
      <FigureTiles
        figures={[
          revenue != null && {
            label: 'إجمالي الإيرادات',
            value: dollars(revenue),
            color: HUES.green,
          },
          costs != null && { label: 'إجمالي التكاليف', value: dollars(costs), color: HUES.red },
          net != null && {
            label: 'صافي الربح',
            value: signFirst(`${net > 0 ? '+' : ''}${dollars(Math.abs(net))}`),
            color: net < 0 ? HUES.red : HUES.green,
          },
        ]}
      />
      <NetNote isNetFromServer revenue={revenue} costs={costs} net={net} />
      <Facts
        facts={[
          { icon: 'map', text: `${summary.farm_count} مزرعة` },
          {
            icon: 'folder',
            text: summary.project_count != null && `${summary.project_count} مشروع`,
            color: HUES.green,
          },
          { text: ratesTime && `آخر تحديث لأسعار الصرف: ${leftToRight(ratesTime)}` },
        ]}
      />
    </TitledCard>
  )
}
