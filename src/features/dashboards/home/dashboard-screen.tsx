/*
 * Draws the home dashboard of the signed-in user as one list: the header holds the greeting,
 * failures and figure cards, the rows are farm cards, and the footer holds charts, links and
 * actions. Figures come from two hooks, one for the role and one for the investor portfolio, and
 * are merged into one set of kpi slots before anything is drawn. Content sections from
 * useAppSections are sorted into three places by their type. The state kept here is whether the
 * forms for a new farm are open, which the quick actions set and AddFarm clears.
 */
import { useEffect, useEffectEvent, useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { AddFarm } from '@/features/farms'
import {
  FarmProgressCard,
  INVESTOR_DASHBOARD_EMPTY,
  InvestorDashboardWidgets,
  useInvestorDashboard,
} from '@/features/investor-portal'
import { dlog } from '@/lib/log'
import { isAdminLike, isCustomerRole, type StoredRole } from '@/lib/roles'
import { type ContentSection, useAppSections } from '@/lib/sections'
import { useAuth } from '@/lib/session'
import { useRouteOpener } from '@/shell/navigation/use-route-opener'
import { FailureLine } from '@/ui/states/failure-line'
import { Screen } from '@/ui/layout'
import { LinkRows } from '@/ui/lists/link-rows'
import { NotAllowed } from '@/ui/states/not-allowed'
import { NotInSupportMode } from '@/ui/states/not-in-support-mode'
import { RecordList } from '@/ui/lists/record-list'
import { BLOCK_SPACE, ListBlock } from '@/ui/sections/block-parts'
import { SectionRenderer } from '@/ui/sections/section-renderer'
import { DonutSection, MetricsGrid, ProgressBarsSection } from './figure-sections'
import type { DashboardMetric } from './figures'
import { portfolioFigures } from './investor-figures'
import { QuickActions } from './quick-actions'
import { useRoleDashboardKPIs } from './use-role-dashboard-kpis'
import { WelcomeBanner } from './welcome-banner'

const TITLES: Record<string, string> = {
  field_supervisor: 'مهامي الميدانية',
  engineer: 'ملخص العمل',
  investor: 'محفظتي الاستثمارية',
  client: 'محفظتي الاستثمارية',
}

/**
 * The admin check comes first, so an admin-like role gets its title without an entry in TITLES. A
 * null role is looked up as an empty key and ends at the general title.
 */
const titleOf = (role: StoredRole) =>
  isAdminLike(role) ? 'ملخص الأداء العام' : (TITLES[role ?? ''] ?? 'ملخص الأداء')

/** The types of content sections, by their place on the screen. */
const TOP = ['announcement', 'notice', 'promo_banner']
const MIDDLE = ['kpi_cards', 'stats_row', 'info_block', 'rich_text']
const BOTTOM = ['team_card', 'farm_showcase', 'faq', 'gallery', 'company_info', 'contact_info']

/**
 * Drops undefined and false and keeps the order, so callers can write a condition such as `manages
 * && kpi5` in place. A slot that a role doesn't fill leaves no gap.
 */
const onlyKnown = (...figures: (DashboardMetric | undefined | false)[]) =>
  figures.filter((figure) => !!figure)

/** The list's rows are an investor's farms, which may be hundreds. All else is around them. */
export function DashboardScreen() {
  const { role } = useAuth()
  const own = useRoleDashboardKPIs()
  const portfolio = useInvestorDashboard()
  const { sections } = useAppSections('dashboard')
  // Undefined until somebody adds a farm: only then are the forms drawn.
  const [adding, setAdding] = useState<boolean>()

  // The effect has no dependencies, so this logs on mount with the role known at that moment. A
  // role that arrives or changes later is not logged again.
  const logRender = useEffectEvent(() => dlog('DASHBOARD_RENDER', { role }))
  useEffect(() => logRender(), [])

  const isCustomer = isCustomerRole(role)
  const manages = isAdminLike(role)
  // Waits for both sources, because the cards mix their slots. Otherwise an investor's cards would
  // appear in two steps.
  const isLoading = own.isLoading || portfolio.isLoading
  // The portfolio is spread last, so its kpi1, kpi3 and kpi4 win over the role's own, while an
  // investor's kpi2 comes from fetchInvestorKPIs. The comparison is by identity: as long as the
  // data is the shared empty object nothing is spread, so its placeholder counts don't pass for
  // real figures.
  const { kpi1, kpi2, kpi3, kpi4, kpi5, donut, progressBars } = {
    ...own.kpis,
    ...(portfolio.data !== INVESTOR_DASHBOARD_EMPTY && portfolioFigures(portfolio.data)),
  }

  // Keeps the order of `sections`, not the order of the types passed in, and drops hidden
  // sections.
  const ofTypes = (types: string[]) =>
    sections.filter(({ is_visible, type }) => is_visible && types.includes(type))
  // Takes the first visible section of this type. If there is one, it replaces the built-in
  // QuickActions in the footer.
  const [placedActions] = ofTypes(['quick_actions'])

  // Equal errors are shown once, and two nulls are equal as well, so nothing is drawn when neither
  // source failed. Managers get kpi5 in the titled grid. For other roles it stands in a second
  // grid, which gets no loading flag and so draws nothing while it has no item.
  const header = (
    <View style={portfolio.data.farms.length > 0 && styles.aboveFarms}>
      <WelcomeBanner headlines={isLoading ? [] : onlyKnown(kpi1, kpi2, kpi3)} />
      <Failure {...own} />
      {portfolio.error === own.error ? null : <Failure {...portfolio} />}
      <Sections sections={ofTypes(TOP)} />
      <MetricsGrid
        title={titleOf(role)}
        items={onlyKnown(kpi1, kpi2, kpi3, kpi4, manages && kpi5)}
        isLoading={isLoading}
      />
      <MetricsGrid items={onlyKnown(!manages && kpi5)} />
      {own.hasFigures ? null : <NotAllowed />}
      {own.notInSupportMode ? <NotInSupportMode /> : null}
      {isCustomer ? <InvestorDashboardWidgets {...portfolio} /> : null}
    </View>
  )

  const footer = (
    <View style={isCustomer && styles.underFarms}>
      <Sections sections={ofTypes(MIDDLE)} />
      {donut ? <DonutSection {...donut} /> : null}
      {progressBars ? <ProgressBarsSection {...progressBars} /> : null}
      {manages ? <KeyFiguresLink /> : null}
      {placedActions ? (
        <SectionRenderer section={placedActions} />
      ) : (
        <QuickActions onAddFarm={() => setAdding(true)} />
      )}
      <Sections sections={ofTypes(BOTTOM)} />
    </View>
  )

  // There is no text for an empty list, because header and footer make up the screen when there
  // are no farms. Closing the forms sets `adding` to false and not back to undefined, so AddFarm
  // stays mounted and is told to hide.
  return (
    <Screen>
      <RecordList
        header={header}
        footer={footer}
        list={{ rows: portfolio.data.farms }}
        empty={null}
        card={(farm) => <FarmProgressCard farm={farm} />}
      />
      {adding === undefined ? null : <AddFarm visible={adding} onClose={() => setAdding(false)} />}
    </Screen>
  )
}

/**
 * Takes a hook's whole result by spread, so the retry refreshes the same source that the error
 * came from.
 */
const Failure = ({ error, refresh }: { error: string | null; refresh: () => unknown }) =>
  error ? (
    <ListBlock title="">
      <FailureLine text={error} hint="اضغط للإعادة" onRetry={refresh} />
    </ListBlock>
  ) : null

const Sections = ({ sections }: { sections: ContentSection[] }) =>
  sections.map((section) => <SectionRenderer key={section.id} section={section} />)

/**
 * Without an opener for the route the whole block is left out, so nobody sees a row that does
 * nothing.
 */
function KeyFiguresLink() {
  const onPress = useRouteOpener()('/(app)/admin-kpi')
  if (!onPress) return null
  const label = 'الملخص المالي الشامل'
  return (
    <ListBlock title="">
      <LinkRows rows={[{ icon: 'bar-chart-2', label, note: 'اضغط للعرض التفصيلي', onPress }]} />
    </ListBlock>
  )
}

const styles = StyleSheet.create({
  aboveFarms: { marginBottom: 12 },
  underFarms: { marginTop: BLOCK_SPACE },
})
