/*
 * Lays out one financial summary as a card with the net, a list of revenues, a list of costs and a
 * closing net line. `FiguresPage` gets the record from `useFinancialSummary` and passes it to the
 * render function, which spreads it into the sections. The totals and the net are shown as the
 * record holds them: nothing here adds up the lines, so a new line doesn't change a total.
 */
import { MONEY_COLORS, netColor } from '@/features/finance'
import { Screen } from '@/ui/layout'
import { TitleBar } from '@/ui/bars/title-bar'
import { TitledCard } from '@/ui/titled-card'
import { FiguresPage } from '../figures-page'
import { ForManagers } from '../for-managers'
import { Stats } from '../stats'
import { type FinancialSummary, useFinancialSummary } from './financial-summary'
import { Divider, FinLine, NetAmount, NetCard } from './money-parts'
import { fineMoney, signedMoney } from './short-amount'

const TITLE = 'الملخص المالي التفصيلي'

export const FinancialSummaryScreen = () => (
  <ForManagers title={TITLE}>
    <CompanyMoney />
  </ForManagers>
)

/**
 * A component of its own, so that the hook runs only when `ForManagers` renders its children.
 */
function CompanyMoney() {
  const summary = useFinancialSummary()
  return (
    <Screen>
      <TitleBar title={TITLE} />
      <FiguresPage of={summary} loadingMessage="جاري تحميل البيانات المالية...">
        {(money) => (
          <>
            <Totals {...money} />
            <Revenue {...money} />
            <Costs {...money} />
            <NetLine net={money.net_profit} />
          </>
        )}
      </FiguresPage>
    </Screen>
  )
}

/**
 * The amount is written without its sign, so a loss shows only in the caption and the colours:
 * -2500 reads «2.5 ألف $» with the caption for a loss. `Math.abs` also lets it be shortened,
 * because `fineMoney` writes negative amounts in full.
 */
const Totals = ({ net_profit: net, total_revenue, total_costs }: FinancialSummary) => (
  <NetCard net={net}>
    <NetAmount
      net={net}
      amount={fineMoney(Math.abs(net))}
      caption={net < 0 ? 'صافي الربح (خسارة)' : 'صافي الربح'}
    />
    <Divider />
    <Stats
      stats={[
        ['إجمالي الإيرادات', fineMoney(total_revenue), MONEY_COLORS.revenue],
        ['إجمالي التكاليف', fineMoney(total_costs), MONEY_COLORS.cost],
      ]}
    />
  </NetCard>
)

/**
 * Props to spread into a `FinLine`. Without `mark`, `fineMoney` puts its default dollar label
 * behind the amount.
 */
const revenue = (amount: number, mark?: string) => ({
  amount: fineMoney(amount, mark),
  color: MONEY_COLORS.revenue,
})

/**
 * With amounts by currency, each currency has its own line and `contract_revenue` isn't shown. If
 * the list is empty, that single figure takes their place.
 */
const Revenue = (money: FinancialSummary) => (
  <TitledCard title="تفاصيل الإيرادات">
    <FinLine
      icon="activity"
      label="إيرادات المشاريع والمزارع"
      {...revenue(money.farm_project_revenue)}
    />
    {money.contract_revenue_by_currency.map(([code, amount]) => {
      // The amounts aren't converted, so each needs its own mark, or it would read as dollars:
      // 1500 under `SAR` becomes «1.5 ألف ر.س».
      const mark = code === 'SAR' ? 'ر.س' : code
      return (
        <FinLine
          key={code}
          icon="file-text"
          label={`أقساط العقود (${mark})`}
          {...revenue(amount, mark)}
        />
      )
    })}
    {money.contract_revenue_by_currency.length === 0 ? (
      <FinLine
        icon="file-text"
        label="أقساط العقود المستلمة"
        {...revenue(money.contract_revenue)}
      />
    ) : null}
    <FinLine icon="credit-card" label="الفواتير المدفوعة" {...revenue(money.invoice_revenue)} />
    <FinLine closing label="المجموع" {...revenue(money.total_revenue)} />
  </TitledCard>
)

const cost = (amount: number) => ({ amount: fineMoney(amount), color: MONEY_COLORS.cost })

const Costs = (money: FinancialSummary) => (
  <TitledCard title="تفاصيل التكاليف">
    <FinLine icon="layers" label="تكاليف المشاريع اليومية" {...cost(money.farm_project_costs)} />
    <FinLine icon="tool" label="تكاليف الخدمات الزراعية" {...cost(money.services_cost)} />
    <FinLine icon="settings" label="صيانة المعدات" {...cost(money.maintenance_cost)} />
    <FinLine icon="home" label="تكاليف البنية التحتية" {...cost(money.infra_cost)} />
    <FinLine icon="git-branch" label="تكاليف مراحل التأسيس" {...cost(money.phase_cost)} />
    <FinLine closing label="المجموع" {...cost(money.total_costs)} />
  </TitledCard>
)

/**
 * Unlike the card at the top, this one writes the sign: -2500 reads «-2.5 ألف $», and 0 gets a
 * plus.
 */
const NetLine = ({ net }: { net: number }) => (
  <NetCard net={net}>
    <FinLine label="صافي الربح الإجمالي" amount={signedMoney(net)} color={netColor(net)} />
  </NetCard>
)
