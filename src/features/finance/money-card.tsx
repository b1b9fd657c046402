import { Card } from '@/ui/card'
import { FigureTiles } from '@/ui/figure-tiles'
import { formatNumber } from '@/ui/format'
import { Heading } from '@/ui/heading'
import { LoadingSpinner } from '@/ui/loading-spinner'
import { ProgressBar } from '@/ui/progress-bar'
import { Text } from '@/ui/text'
import { useFarmSummary } from './farm-summary'

const COLORS = { title: '#a16207', income: '#16a34a', cost: '#dc2626', idle: '#64748b' }

type MoneyCardProps = { farmId: string; currencySymbol: string }

export function MoneyCard(props: MoneyCardProps) {
  return (
    <Card style={{ gap: 12 }}>
      <Heading title="💰 الحصاد المالي" color={COLORS.title} />
      <Summary {...props} />
    </Card>
  )
}

function Summary({ farmId, currencySymbol }: MoneyCardProps) {
  const { data: summary, loading, error } = useFarmSummary(farmId)
  if (loading) return <LoadingSpinner size="small" fullScreen={false} />
  if (error) {
    return <Note title="تعذّر تحميل البيانات المالية" text="تأكد من اتصالك بالإنترنت وحاول مجدداً" />
  }
  if (summary?.records === 0) {
    return (
      <Note
        title="لا توجد سجلات يومية بعد"
        text="أضف سجلاً يومياً يتضمن تكاليف أو مبيعات لرؤية الملخص المالي"
      />
    )
  }

  const { revenue, costs, net, records } = summary ?? { revenue: 0, costs: 0, net: 0, records: 0 }
  const hasNoAmounts = records > 0 && revenue === 0 && costs === 0
  const netColor = net >= 0 ? COLORS.income : COLORS.cost
  const written = (amount: number) => `${currencySymbol}${formatNumber(Math.abs(amount))}`
  return (
    <>
      <FigureTiles
        figures={[
          { label: '💧 التكاليف', value: written(costs), color: COLORS.cost },
          { label: '🌟 الإيرادات', value: written(revenue), color: COLORS.income },
          {
            label: '✨ الصافي',
            value: written(net),
            color: hasNoAmounts ? COLORS.idle : netColor,
          },
        ]}
      />
      {revenue > 0 ? <ProgressBar value={net} max={revenue} color={netColor} /> : null}
      <Text size={12} color="mutedForeground">
        {hasNoAmounts
          ? `يوجد ${records} سجل — لا توجد قيم مالية مُدخلة حتى الآن`
          : `جميع المبالغ بـ ${currencySymbol}`}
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
