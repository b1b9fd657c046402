import { router } from 'expo-router'
import { MONEY_COLORS } from '@/features/finance'
import { Button } from '@/ui/button'
import { CURRENCY_LABEL, getCurrencySymbol } from '@/lib/currencies'
import { Icon, type IconName } from '@/ui/icon'
import { TitledCard } from '@/ui/titled-card'
import { FiguresPage } from '../figures-page'
import { type FinancialSummary, useFinancialSummary } from '../money/financial-summary'
import { FinLine, NetAmount, NetCard } from '../money/money-parts'
import { finePrice } from '../money/short-amount'

export function FinancialTab() {
  const summary = useFinancialSummary()
  return (
    <FiguresPage of={summary}>
      {(money) => (
        <>
          <NetCard net={money.net_profit}>
            <NetAmount
              net={money.net_profit}
              above="صافي الربح"
              amount={finePrice(money.net_profit)}
              caption={money.net_profit < 0 ? 'خسارة' : 'تحقيق أرباح'}
            />
          </NetCard>
          <Breakdown title="الإيرادات" color={MONEY_COLORS.revenue} lines={revenueLines(money)} />
          <Breakdown title="التكاليف" color={MONEY_COLORS.cost} lines={costLines(money)} />
          <Button
            variant="outline"
            label="عرض الملخص المالي التفصيلي"
            icon={<Icon name="arrow-left" size={18} color="primary" />}
            iconPosition="right"
            onPress={() => router.push('/(app)/financial-summary')}
          />
        </>
      )}
    </FiguresPage>
  )
}

type Line = [label: string, icon: IconName, amount: number, symbol?: string]

function revenueLines(money: FinancialSummary): Line[] {
  const booked = money.contract_revenue_by_currency
  const contracts: typeof booked =
    booked.length > 0 ? booked : [[CURRENCY_LABEL, money.contract_revenue]]
  return [
    ['إجمالي الإيرادات', 'trending-up', money.total_revenue],
    ['إيرادات المزارع والمشاريع', 'sun', money.farm_project_revenue],
    ...contracts.map(([code, amount]): Line => [
      `إيرادات العقود (${code})`,
      'file-text',
      amount,
      getCurrencySymbol(code),
    ]),
    ['إيرادات الفواتير', 'credit-card', money.invoice_revenue],
  ]
}

const costLines = (money: FinancialSummary): Line[] => [
  ['إجمالي التكاليف', 'trending-down', money.total_costs],
  ['تكاليف المزارع والمشاريع', 'layers', money.farm_project_costs],
  ['تكاليف الخدمات', 'tool', money.services_cost],
  ['تكاليف الصيانة', 'settings', money.maintenance_cost],
  ['تكاليف البنية التحتية', 'grid', money.infra_cost],
  ['تكاليف المراحل', 'list', money.phase_cost],
]

/** The first line is the total; of its parts only those with an amount show. */
const Breakdown = ({ title, color, lines }: { title: string; color: string; lines: Line[] }) => (
  <TitledCard title={title}>
    {lines
      .filter(([, , amount], place) => place === 0 || amount > 0)
      .map(([label, icon, amount, symbol]) => (
        <FinLine
          key={label}
          label={label}
          icon={icon}
          color={color}
          amount={finePrice(amount, symbol)}
        />
      ))}
  </TitledCard>
)
