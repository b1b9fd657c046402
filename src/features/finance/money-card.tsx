/*
 * Shows what a farm's daily records cost and earned, and the net of the two. `MoneyCard` draws the
 * frame and heading at once, while `Summary` loads the figures inside it, so a spinner or message
 * appears within the card. Costs and net are the ones of the daily records alone, which the note
 * under the figures points out.
 */
import type { FarmProject } from '@/features/farm-records'
import { Card } from '@/ui/card'
import { HUES } from '@/ui/colors'
import { FigureTiles } from '@/ui/figures/figure-tiles'
import { formatPrice } from '@/ui/format'
import { Heading } from '@/ui/heading'
import { LoadingSpinner } from '@/ui/states/loading-spinner'
import { ProgressBar } from '@/ui/figures/progress-bar'
import { Text } from '@/ui/text'
import { useFarmSummary } from './farm-summary'
import { MONEY_COLORS, netColor } from './money-colors'

const COLORS = { title: HUES.darkYellow, idle: HUES.slate }

/** Shown under the net of the daily records, because the farm's financial summary has a different one. */
export const NET_NOTE = 'لا يشمل الصافي تكاليف الخدمات والصيانة والتأسيس.'

type MoneyCardProps = { farmId: string; projects: FarmProject[]; currencySymbol: string }

export function MoneyCard(props: MoneyCardProps) {
  return (
    <Card style={{ gap: 12 }}>
      <Heading title="💰 الحصاد المالي" color={COLORS.title} />
      <Summary {...props} />
    </Card>
  )
}

/**
 * Goes through the states in a fixed order: loading, failed, no records, figures. The loading
 * check has to come first, or a summary that hasn't arrived yet would be reported as a failure.
 */
function Summary({ farmId, projects, currencySymbol }: MoneyCardProps) {
  const { data: summary, loading } = useFarmSummary(farmId, projects)
  if (loading) return <LoadingSpinner size="small" fullScreen={false} />
  if (!summary) {
    return <Note title="تعذّر تحميل البيانات المالية" text="تأكد من اتصالك بالإنترنت وحاول مجدداً" />
  }
  // A farm without records gets a hint on what to add. One with records but no amounts goes on to
  // the figures below.
  if (summary.records === 0) {
    return (
      <Note
        title="لا توجد سجلات يومية بعد"
        text="أضف سجلاً يومياً يتضمن تكاليف أو مبيعات لرؤية الملخص المالي"
      />
    )
  }

  // An amount that is undefined counts as zero from here on, so the comparisons and tiles need no
  // further checks.
  const { revenue = 0, recordsCosts: costs = 0, recordsNet: net = 0, records } = summary
  // Tells apart a net of zero because nothing was entered, shown in grey, from costs and revenue
  // that cancel out, shown in the colour of a profit.
  const hasNoAmounts = revenue === 0 && costs === 0
  // Drops the sign, so a loss can be told just by its colour: a net of -200 is written as 200 in
  // the colour of costs.
  const written = (amount: number) => formatPrice(Math.abs(amount), currencySymbol)
  // The bar measures the net against the revenue, for example 300 of 1000. It is left out without
  // revenue, where there would be nothing to measure against.
  return (
    <>
      <FigureTiles
        figures={[
          { label: '💧 التكاليف', value: written(costs), color: MONEY_COLORS.cost },
          { label: '🌟 الإيرادات', value: written(revenue), color: MONEY_COLORS.revenue },
          {
            label: '✨ الصافي',
            value: written(net),
            color: hasNoAmounts ? COLORS.idle : netColor(net),
          },
        ]}
      />
      {revenue > 0 ? <ProgressBar value={net} max={revenue} color={netColor(net)} /> : null}
      <Text size={12} color="mutedForeground">
        {hasNoAmounts
          ? `يوجد ${records} سجل — لا توجد قيم مالية مُدخلة حتى الآن`
          : `جميع المبالغ بـ ${currencySymbol}. ${NET_NOTE}`}
      </Text>
    </>
  )
}

function Note({ title, text }: { title: string; text: string }) {
  return (
    <>
      <Text weight="semibold">{title}</Text>
      <Text size={13} color="mutedForeground">
        {text}
      </Text>
    </>
  )
}
