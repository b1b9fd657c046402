/*
 * Shows what a farm has cost and earned, from a summary loaded by farm id. The heading stands
 * outside the part that loads, so it stays in place while the spinner, a note or the figures
 * change beneath it. Loading, failure and a farm without records each end the rendering early;
 * only after them are the figures worked out.
 */
import { Card } from '@/ui/card'
import { formatNumber } from '@/ui/format'
import { LoadingSpinner } from '@/ui/loading-spinner'
import { Text } from '@/ui/text'
import { GardenProgressBar } from '../garden-progress-bar'
import { useFarmSummary } from './farm-summary'
import { FigureTiles } from './figure-tiles'
import { NatureSection } from './nature-section'
import { REPORT_COLORS } from './report-colors'

type MoneyCardProps = { farmId: string; currencySymbol: string }

export function MoneyCard(props: MoneyCardProps) {
  return (
    <Card style={{ gap: 12 }}>
      <NatureSection emoji="💰" title="الحصاد المالي" color={REPORT_COLORS.harvest} />
      <Summary {...props} />
    </Card>
  )
}

/**
 * The early returns come after the only hook, which must run on every render.
 */
function Summary({ farmId, currencySymbol }: MoneyCardProps) {
  const { data: summary, loading, error } = useFarmSummary(farmId)
  if (loading) return <LoadingSpinner size="small" fullScreen={false} />
  if (error) {
    return <Note title="تعذّر تحميل البيانات المالية" text="تأكد من اتصالك بالإنترنت وحاول مجدداً" />
  }
  // An absent summary is not caught here, because `undefined` is not 0; it goes on to the zeros
  // below.
  if (summary?.records === 0) {
    return (
      <Note
        title="لا توجد سجلات يومية بعد"
        text="أضف سجلاً يومياً يتضمن تكاليف أو مبيعات لرؤية الملخص المالي"
      />
    )
  }

  const { revenue, costs, net, records } = summary ?? { revenue: 0, costs: 0, net: 0, records: 0 }
  // Tells records without any amounts from real figures: 4 records with revenue and costs of 0
  // give a grey-case text that names the 4. The zeros used for an absent summary have no records
  // and so do not count as this case.
  const hasNoAmounts = records > 0 && revenue === 0 && costs === 0
  const netColor = net >= 0 ? REPORT_COLORS.income : REPORT_COLORS.cost
  // The sign is dropped, so a net of -300 is written as 300 after the currency symbol.
  const written = (amount: number) => `${currencySymbol}${formatNumber(Math.abs(amount))}`
  return (
    <>
      <FigureTiles
        figures={[
          { label: '💧 التكاليف', value: written(costs), color: REPORT_COLORS.cost },
          { label: '🌟 الإيرادات', value: written(revenue), color: REPORT_COLORS.income },
          {
            label: '✨ الصافي',
            value: written(net),
            color: hasNoAmounts ? REPORT_COLORS.idle : netColor,
          },
        ]}
      />
      {revenue > 0 ? <GardenProgressBar value={net} max={revenue} color={netColor} /> : null}
      <Text size={12} color="mutedForeground">
        {hasNoAmounts
          ? `يوجد ${records} سجل — لا توجد قيم مالية مُدخلة حتى الآن`
          : `جميع المبالغ بـ ${currencySymbol}`}
      </Text>
    </>
  )
}

/**
 * A title with an explanation under it, used for both the failure and the empty farm.
 */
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
