/*
 * Builds the summary tab from a single read of useSummaryKPIs: counts, completion rates, care
 * tasks, money, shortcuts and links to more detail. FiguresPage hands the loaded figures to the
 * sections, which are stateless and pick the fields they need. The counts and shortcuts are driven
 * by tables of tuples, so a new card is a new line there. Their press handlers come from
 * useRouteOpener, while the links at the end push their routes directly.
 */
import { router } from 'expo-router'
import { StyleSheet } from 'react-native'
import { MONEY_COLORS, netColor } from '@/features/finance'
import { cappedPercent } from '@/lib/amount'
import { useRouteOpener } from '@/shell/navigation/use-route-opener'
import { Button } from '@/ui/button'
import { Card } from '@/ui/card'
import { HUES } from '@/ui/colors'
import { FigureCard } from '@/ui/figures/figure-card'
import { FigureTiles } from '@/ui/figures/figure-tiles'
import { Heading } from '@/ui/heading'
import { Icon, type IconName } from '@/ui/icon'
import { SideBySide } from '@/ui/layout'
import { LinkRows } from '@/ui/lists/link-rows'
import { Text } from '@/ui/text'
import { TitledCard } from '@/ui/titled-card'
import { FiguresPage } from '../figures-page'
import { FinLine } from '../money/money-parts'
import { roughMoney } from '../money/short-amount'
import { completionRate, toneOf } from '../percent'
import { LabelledRate } from '../rate'
import { type SummaryKPIs, useSummaryKPIs } from '../summary-kpis'

/**
 * The order of the sections is the order on screen. Money is left out while revenue and cost are
 * both zero, so a company without bookings sees no empty block.
 */
export function SummaryTab() {
  const summary = useSummaryKPIs({ everyMinute: true })
  return (
    <FiguresPage of={summary}>
      {(kpis) => (
        <>
          <Heading title="ملخص الأداء العام" />
          <Counts {...kpis} />
          <Rates {...kpis} />
          <MonthOfCare {...kpis} />
          {kpis.total_revenue > 0 || kpis.total_cost > 0 ? <Money {...kpis} /> : null}
          <Shortcuts />
          <DetailLinks />
        </>
      )}
    </FiguresPage>
  )
}

/**
 * The last two entries are names of fields in SummaryKPIs, not values, so the compiler checks
 * them. With a projects field the card gets a note with that number; without one it has none.
 */
type Count = [
  label: string,
  icon: IconName,
  color: string,
  screen: string,
  count: keyof SummaryKPIs,
  projects?: keyof SummaryKPIs,
]

// prettier-ignore
const COUNT_LINES: Count[][] = [
  [
    ['مشاريع التأسيس', 'sunrise', HUES.blue, 'farms', 'farms_establish_count', 'projects_establish_count'],
    ['مزارع الإدارة', 'settings', HUES.green, 'farms', 'farms_manage_count', 'projects_manage_count'],
  ],
  [
    ['الخدمات العامة', 'tool', HUES.violet, 'services', 'services_count'],
    ['العملاء', 'users', HUES.amber, 'customers', 'customers_count'],
    ['الموظفين', 'user-check', HUES.sky, 'employees', 'employees_count'],
  ],
  [
    ['المستثمرون', 'briefcase', HUES.teal, 'customers', 'investors_count'],
    ['المشتركون', 'package', HUES.pink, 'subscriptions', 'subscribers_count'],
  ],
]

function Counts(kpis: SummaryKPIs) {
  const openerFor = useRouteOpener()
  // The index is a sound key here because COUNT_LINES is constant and its lines never move. Each
  // inner array becomes one row of cards, so moving a tuple between them moves its card.
  return COUNT_LINES.map((line, place) => (
    <SideBySide key={place}>
      {line.map(([label, icon, color, screen, count, projects]) => (
        <FigureCard
          key={label}
          label={label}
          icon={icon}
          color={color}
          value={kpis[count]}
          note={projects && `${kpis[projects]} مشروع`}
          onPress={openerFor(`/(app)/${screen}`)}
          style={styles.count}
        />
      ))}
    </SideBySide>
  ))
}

/**
 * The keys must cover the tones that toneOf returns, as the lookup below has no fallback.
 */
const WORK_COLORS = { success: HUES.green, warning: HUES.amber, danger: HUES.red }

function Rates(kpis: SummaryKPIs) {
  // The higher of the two rates is shown, not their average: 40% for this month's care and 70% for
  // the other tasks give a bar of 70%. The colour follows from the same number.
  const workRate = Math.max(
    completionRate(kpis.care_completed_this_month, kpis.care_pending_this_month),
    completionRate(kpis.completed_tasks, kpis.open_tasks),
  )
  // The two project bars compare projects with farms of the same kind, so they are ratios of two
  // counts rather than progress of tasks: 3 projects for 4 farms give 75%.
  return (
    <TitledCard title="أشرطة الأداء">
      <LabelledRate
        label="إنجاز المهام العامة"
        rate={workRate}
        color={WORK_COLORS[toneOf(workRate)]}
      />
      <LabelledRate
        label="مشاريع التأسيس / مزارع"
        rate={cappedPercent(kpis.projects_establish_count, kpis.farms_establish_count)}
        color={HUES.blue}
      />
      <LabelledRate
        label="مشاريع الإدارة / مزارع"
        rate={cappedPercent(kpis.projects_manage_count, kpis.farms_manage_count)}
        color={HUES.green}
      />
      <LabelledRate
        label="إنجاز الخدمات"
        rate={cappedPercent(kpis.services_completed_count, kpis.services_count)}
        color={HUES.violet}
      />
    </TitledCard>
  )
}

function MonthOfCare(kpis: SummaryKPIs) {
  // Completed and pending are the same monthly counts that feed the care rate above; the overdue
  // number is a separate field and is not derived from them.
  const { care_completed_this_month: done, care_pending_this_month: open } = kpis
  const late = kpis.care_overdue_count
  return (
    <FigureTiles
      figures={[
        { label: 'مهام مكتملة', value: done, icon: 'check-circle', color: HUES.green },
        { label: 'معلقة هذا الشهر', value: open, icon: 'clock', color: HUES.amber },
        { label: 'مهام متأخرة', value: late, icon: 'alert-triangle', color: HUES.red },
      ]}
    />
  )
}

/**
 * The amounts are formatted by roughMoney, whereas the financial tab uses finePrice. The net is
 * taken as delivered, not recomputed from the two lines above it, and its colour depends on its
 * value.
 */
const Money = ({ total_revenue, total_cost, net }: SummaryKPIs) => (
  <TitledCard title="الملخص المالي" icon="dollar-sign">
    <FinLine
      label="إجمالي الإيرادات"
      amount={roughMoney(total_revenue)}
      color={MONEY_COLORS.revenue}
    />
    <FinLine label="إجمالي التكاليف" amount={roughMoney(total_cost)} color={MONEY_COLORS.cost} />
    <FinLine closing label="صافي الربح" amount={roughMoney(net)} color={netColor(net)} />
  </TitledCard>
)

/**
 * The last entry is completed to a route under /(app)/. The shortcuts open the screen itself and
 * pass no parameter along.
 */
const SHORTCUTS: [icon: IconName, label: string, screen: string][] = [
  ['plus-circle', 'إضافة مشروع', 'farms'],
  ['tool', 'إضافة خدمة', 'services'],
  ['user-plus', 'إضافة موظف', 'employees'],
  ['bar-chart-2', 'التقارير', 'reports'],
]

function Shortcuts() {
  const openerFor = useRouteOpener()
  // flatMap maps and filters in one step: an empty array adds no card, while an element is kept as
  // it is.
  const cards = SHORTCUTS.flatMap(([icon, label, screen]) => {
    const onPress = openerFor(`/(app)/${screen}`)
    // openerFor can return no handler for a route. Such a shortcut is dropped, since a card that
    // does nothing when pressed would mislead.
    if (!onPress) return []
    return (
      <Card
        key={label}
        accessibilityRole="link"
        accessibilityLabel={label}
        padding={8}
        onPress={onPress}
        style={styles.shortcut}
      >
        <Icon name={icon} size={22} color="primary" />
        <Text weight="semibold" size={12} style={styles.center}>
          {label}
        </Text>
      </Card>
    )
  })
  // Without this, the heading would stand above an empty row when no shortcut is left.
  if (cards.length === 0) return null
  return (
    <>
      <Heading title="إجراءات سريعة" />
      <SideBySide>{cards}</SideBySide>
    </>
  )
}

/**
 * Unlike the shortcuts, these two are rendered unconditionally, as they don't ask useRouteOpener
 * for a handler.
 */
const DetailLinks = () => (
  <>
    <Button
      label="عرض التفاصيل الكاملة"
      icon={<Icon name="arrow-left" size={18} color="primaryForeground" />}
      iconPosition="right"
      onPress={() => router.push('/(app)/dashboard-detail')}
    />
    <LinkRows
      rows={[
        {
          icon: 'bar-chart-2',
          label: 'الملخص المالي التفصيلي',
          onPress: () => router.push('/(app)/financial-summary'),
        },
      ]}
    />
  </>
)

/**
 * flexGrow lets the cards of a row share its spare width, so rows of two and of three cards are
 * both filled.
 */
const styles = StyleSheet.create({
  count: { flexGrow: 1 },
  shortcut: { flexGrow: 1, alignItems: 'center', gap: 4, paddingVertical: 12 },
  center: { textAlign: 'center' },
})
