/*
 * Breaks the company's summary figures down into farms, monthly care, tasks and money. `Detail`
 * loads one set of figures and passes it whole to the four sections, which fetch nothing
 * themselves. The sections share a few small building blocks for headings, rates and counted rows.
 * Refreshing hides the old figures until the new read has ended.
 */
import { type ReactNode, useState } from 'react'
import { useRouteOpener } from '@/shell/navigation/use-route-opener'
import { Card } from '@/ui/card'
import { Heading } from '@/ui/heading'
import { Icon, type IconName } from '@/ui/icon'
import { IconButton } from '@/ui/icon-button'
import { IconTile } from '@/ui/icon-tile'
import { Column, Row, Screen } from '@/ui/layout'
import { Text } from '@/ui/text'
import { TitleBar } from '@/ui/bars/title-bar'
import { FiguresPage } from './figures-page'
import { ForManagers } from './for-managers'
import { Divider, FinLine } from './money/money-parts'
import { roughMoney } from './money/short-amount'
import { completionRate } from './percent'
import { LabelledRate } from './rate'
import { ifAny, type Stat, Stats } from './stats'
import { type SummaryKPIs, useSummaryKPIs } from './summary-kpis'

const TITLE = 'تحليل مفصّل'

/**
 * The figures are read by a hook inside `Detail`, which `ForManagers` renders for admin-like roles
 * only. Calling that hook here instead would start the read for everybody.
 */
export const DashboardDetailScreen = () => (
  <ForManagers title={TITLE}>
    <Detail />
  </ForManagers>
)

function Detail() {
  const summary = useSummaryKPIs()
  const [reloading, setReloading] = useState(false)
  // While the flag is set, the page is given no data, so it can't show old figures as if they were
  // new, and the button is disabled against a second press. The await keeps the flag up until the
  // refresh has settled.
  const reload = async () => {
    setReloading(true)
    await summary.refresh()
    setReloading(false)
  }
  return (
    <Screen>
      <TitleBar title={TITLE}>
        <IconButton
          icon="refresh-cw"
          label="تحديث"
          color="primaryForeground"
          disabled={reloading}
          onPress={reload}
        />
      </TitleBar>
      <FiguresPage of={reloading ? { ...summary, data: undefined } : summary}>
        {(kpis) => (
          <>
            <Farms {...kpis} />
            <Care {...kpis} />
            <Tasks {...kpis} />
            <Money {...kpis} />
          </>
        )}
      </FiguresPage>
    </Screen>
  )
}

/**
 * Both sections reuse the same two row descriptions and differ in count and colour. Farm rows open
 * the farms screen; project rows have no press handler.
 */
function Farms(kpis: SummaryKPIs) {
  const toFarms = useRouteOpener()('/(app)/farms')
  const farms = { icon: 'map-pin', label: 'عدد المزارع', onPress: toFarms } as const
  const projects = { icon: 'layers', label: 'المشاريع' } as const
  return (
    <>
      <Section icon="sunrise" title="مزارع التأسيس">
        <CountRow {...farms} count={kpis.farms_establish_count} color="primary" />
        <CountRow {...projects} count={kpis.projects_establish_count} color="info" />
      </Section>
      <Section icon="settings" title="مزارع الإدارة">
        <CountRow {...farms} count={kpis.farms_manage_count} color="success" />
        <CountRow {...projects} count={kpis.projects_manage_count} color="success" />
      </Section>
    </>
  )
}

/**
 * The rate covers this month only, whereas the completed and pending rows below it show overall
 * totals. The two sets of numbers therefore needn't agree.
 */
const Care = (kpis: SummaryKPIs) => (
  <Section icon="calendar" title="برامج الرعاية الشهرية">
    <RateCard
      label="إنجاز هذا الشهر"
      rate={completionRate(kpis.care_completed_this_month, kpis.care_pending_this_month)}
      stats={[
        ['مكتملة', kpis.care_completed_this_month, 'success'],
        ['معلقة', kpis.care_pending_this_month, 'warning'],
      ]}
    />
    <CountRow
      icon="check-circle"
      label="إجمالي المكتملة"
      count={kpis.care_completed_count}
      color="success"
    />
    <CountRow
      icon="clock"
      label="إجمالي المعلقة"
      count={kpis.care_pending_count}
      color={ifAny(kpis.care_pending_count, 'warning')}
    />
    <CountRow
      icon="alert-triangle"
      label="متأخرة"
      count={kpis.care_overdue_count}
      color={ifAny(kpis.care_overdue_count, 'danger')}
    />
  </Section>
)

/**
 * Overdue tasks are listed but take no part in the rate, which rests on completed and open tasks.
 */
const Tasks = ({ completed_tasks, open_tasks, overdue_tasks }: SummaryKPIs) => (
  <Section icon="list" title="المهام العامة">
    <RateCard
      label="معدل الإنجاز"
      rate={completionRate(completed_tasks, open_tasks)}
      stats={[
        ['مكتملة', completed_tasks, 'success'],
        ['مفتوحة', open_tasks, 'warning'],
        ['متأخرة', overdue_tasks, ifAny(overdue_tasks, 'danger')],
      ]}
    />
  </Section>
)

/**
 * The minus goes after the amount: -5 gives the text of `roughMoney(-5)` followed by ' -'. Zero
 * and positive amounts get no mark.
 */
const withSign = (amount: number) => roughMoney(amount) + (amount < 0 ? ' -' : '')

/**
 * `net` is taken as delivered, not computed from the two lines above it. A net of exactly 0 is
 * drawn in the success colour.
 */
const Money = ({ total_revenue, total_cost, net }: SummaryKPIs) => (
  <Section icon="dollar-sign" title="الملخص المالي">
    <Card style={{ gap: 12 }}>
      <FinLine label="إجمالي الإيرادات" amount={withSign(total_revenue)} color="success" />
      <Divider />
      <FinLine label="إجمالي التكاليف" amount={withSign(total_cost)} color="danger" />
      <FinLine
        closing
        label="الصافي"
        amount={withSign(net)}
        color={net < 0 ? 'danger' : 'success'}
      />
    </Card>
  </Section>
)

type SectionProps = { icon: IconName; title: string; children: ReactNode }

/**
 * The group role with the title as its label lets a screen reader announce which section the cards
 * belong to.
 */
const Section = ({ icon, title, children }: SectionProps) => (
  <Column role="group" aria-label={title} style={{ marginBottom: 8 }}>
    <Row>
      <IconTile icon={icon} />
      <Heading title={title} />
    </Row>
    {children}
  </Column>
)

/**
 * With `stats` taken out, `rate` is an object holding both the label and the number, and is spread
 * as such.
 */
const RateCard = ({ stats, ...rate }: { label: string; rate: number; stats: Stat[] }) => (
  <Card style={{ gap: 12 }}>
    <LabelledRate {...rate} />
    <Stats stats={stats} />
  </Card>
)

type CountRowProps = {
  icon: IconName
  label: string
  count: number
  color: string
  /**
   * Left out for a row that leads nowhere, which then has no chevron.
   */
  onPress?: () => void
}

/**
 * `accessible` joins the card into one element, so a screen reader says "label: count" once and
 * doesn't stop at the icon, text and number separately.
 */
const CountRow = ({ icon, label, count, color, onPress }: CountRowProps) => (
  <Card accessible accessibilityLabel={`${label}: ${count}`} padding={12} onPress={onPress}>
    <Row>
      <Icon name={icon} size={18} color={color} />
      <Text style={{ flex: 1 }}>{label}</Text>
      <Text weight="bold" size={16} color={color}>
        {count}
      </Text>
      {onPress ? <Icon name="chevron-left" size={18} color="mutedForeground" /> : null}
    </Row>
  </Card>
)
