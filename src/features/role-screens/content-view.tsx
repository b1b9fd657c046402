/*
 * Renders a preview, for one role, of the pages that its switched-on modules lead to, as titled
 * cards whose buttons open the editors of sections and farm tabs. The module ids are split: the
 * first farm entrance found becomes the farm groups, built from the farm page configuration, and
 * the other ids are divided by whether `MODULE_PAGE_TARGETS` gives them a page. Nothing is changed
 * here; presses go back to the parent through `onNavigate` and `onFarmConfig`.
 */
import { FARM_TAB_PAGE_TARGETS, getTabsForRole, useFarmPageConfig } from '@/features/farms'
import { labelOf } from '@/lib/labels'
import { isCustomerRole, MODULE_LABELS, type ModuleId, type Role, ROLE_LABELS } from '@/lib/roles'
import { PAGE_TARGET_LABELS } from '@/lib/sections'
import { MODULE_ICONS } from '@/shell/navigation/role-navigation'
import { Button } from '@/ui/button'
import { HUES } from '@/ui/colors'
import { EmptyState } from '@/ui/states/empty-state'
import { Heading } from '@/ui/heading'
import { Icon, type IconName } from '@/ui/icon'
import { Column, Row } from '@/ui/layout'
import { LoadingSpinner } from '@/ui/states/loading-spinner'
import { Text } from '@/ui/text'
import { TitledCard } from '@/ui/titled-card'

/** The page of content sections that a module's screen shows. For farms, see `farmEntrances`. */
const MODULE_PAGE_TARGETS: Record<string, string> = {
  dashboard: 'dashboard',
  employee_dashboard: 'home',
  services: 'services',
  reports: 'reports',
}

/** The modules that lead to a farm's page. If a role has both, the first counts. */
const farmEntrances = (forInvestor: boolean) => [
  {
    module: 'farms',
    title: `قائمة المزارع — ${forInvestor ? 'عرض العميل / المستثمر' : 'عرض الموظف'}`,
    list: { page: 'farms', label: 'قائمة المزارع', note: 'الصفحة التي تعرض كل المزارع' },
    tabs: 'التبويبات',
    color: HUES.green,
  },
  {
    module: 'investor_farms',
    title: 'مزارع العميل / المستثمر — الدخول',
    list: { page: 'investor', label: 'قائمة مزارعي', note: 'الصفحة الرئيسية للعميل / المستثمر' },
    tabs: 'تبويبات العميل / المستثمر',
    color: HUES.darkAmber,
  },
]

/** A stored list may name modules that this version does not know. */
export const moduleIcon = (id: string): IconName => MODULE_ICONS[id as ModuleId] ?? 'circle'

/**
 * `page` is what `onNavigate` receives; a row without it is greyed and has no sections button.
 * `hasFarmTabs` adds the button for `onFarmConfig`, so the farm list row has two buttons.
 */
type Page = { icon: IconName; label: string; note: string; page?: string; hasFarmTabs?: boolean }
type PageGroup = { title: string; color: string; pages: Page[] }

type ContentViewProps = {
  role: Role
  color: string
  /** The modules that are switched on, in their order. */
  modules: string[]
  /**
   * Gets a page target, not a module id: the row of `employee_dashboard` passes 'home'.
   */
  onNavigate: (page: string) => void
  onFarmConfig: () => void
}

/** The pages that a role's screens show, with a button for the sections of those that have any. */
export function ContentView({ role, color, modules, onNavigate, onFarmConfig }: ContentViewProps) {
  // The hook must run before the early return. The whole preview waits for the farm configuration,
  // even for a role without a farm entrance.
  const { config, loading } = useFarmPageConfig()
  if (loading) return <LoadingSpinner />

  const forInvestor = isCustomerRole(role)
  const entrances = farmEntrances(forInvestor)
  // The search runs over the entrances, so their order decides and not that of `modules`: with
  // ['investor_farms', 'farms'] the result is still the `farms` entrance.
  const entrance = entrances.find(({ module }) => modules.includes(module))
  // Both farm modules are taken out, including one that lost above; otherwise it would turn up
  // again among the screens without sections.
  const others = modules.filter((id) => !entrances.some(({ module }) => module === id))

  // A tab without an entry in `FARM_TAB_PAGE_TARGETS` returns an empty array, which `flatMap`
  // drops, so each row made here has a page to open.
  const tabPages = (type: 'manage' | 'establish') =>
    getTabsForRole(config, type, forInvestor).flatMap(({ id, icon, label }) => {
      const page = FARM_TAB_PAGE_TARGETS[id]
      return page ? { icon, label, page, note: labelOf(PAGE_TARGET_LABELS, page) } : []
    })
  // `color` is the entrance's own colour here and hides the role's colour from the props.
  const farmGroups = ({ module, title, list, tabs, color }: (typeof entrances)[number]) => [
    { title, color, pages: [{ ...list, icon: moduleIcon(module), hasFarmTabs: true }] },
    { title: `مزرعة إدارة — ${tabs}`, color, pages: tabPages('manage') },
    { title: `مزرعة تأسيس — ${tabs}`, color: HUES.cyan, pages: tabPages('establish') },
  ]
  // The order of this array is the order on the screen, and both filters keep the order of
  // `modules`. For ['reports', 'farms', 'x'] the general card holds `reports`, the farm cards
  // follow, and `x` lands in the last card. The closing filter drops groups without pages, so an
  // empty `groups` means that there is nothing to show.
  const groups: PageGroup[] = [
    {
      title: 'الصفحات العامة',
      color,
      pages: others
        .filter((id) => MODULE_PAGE_TARGETS[id])
        .map((id) => ({
          icon: moduleIcon(id),
          page: MODULE_PAGE_TARGETS[id],
          label: labelOf(PAGE_TARGET_LABELS, MODULE_PAGE_TARGETS[id]),
          note: labelOf(MODULE_LABELS, id),
        })),
    },
    ...(entrance ? farmGroups(entrance) : []),
    {
      title: 'شاشات بدون أقسام قابلة للتخصيص',
      color: 'mutedForeground',
      pages: others
        .filter((id) => !MODULE_PAGE_TARGETS[id])
        .map((id) => ({
          icon: moduleIcon(id),
          label: labelOf(MODULE_LABELS, id),
          note: 'شاشة جاهزة — لا تحتاج تخصيص أقسام',
        })),
    },
  ].filter(({ pages }) => pages.length > 0)

  // Titles are the keys of the cards, so they must differ between groups; the two farm tab groups
  // do so by their first words. Rows are keyed by place, because nothing here guarantees that
  // their labels or pages are unique.
  return (
    <>
      <Heading title={`${ROLE_LABELS[role]} — معاينة الصفحات والأقسام`} color={color} />
      <Text size={13} color="mutedForeground">
        {`ما يلي هو المحتوى والصفحات التي سيراها مستخدم بدور «${ROLE_LABELS[role]}» — اضغط «الأقسام» لإدارة محتوى الصفحة`}
      </Text>
      {groups.length === 0 ? (
        <EmptyState icon="eye-off" title="لا توجد شاشات مفعّلة لهذا الدور" />
      ) : null}
      {groups.map(({ title, color, pages }) => (
        <TitledCard key={title} title={title}>
          {pages.map(({ icon, label, note, page, hasFarmTabs }, place) => (
            <Row key={place}>
              <Icon name={icon} color={color} />
              <Column grow gap={0}>
                <Text weight="semibold" color={page ? 'foreground' : 'mutedForeground'}>
                  {label}
                </Text>
                <Text size={12} color="mutedForeground">
                  {note}
                </Text>
              </Column>
              <Column gap={4}>
                {hasFarmTabs ? (
                  <PageButton icon="sliders" label="التبويبات" of={label} onPress={onFarmConfig} />
                ) : null}
                {page ? (
                  <PageButton
                    icon="layers"
                    label="الأقسام"
                    of={label}
                    onPress={() => onNavigate(page)}
                  />
                ) : null}
              </Column>
            </Row>
          ))}
        </TitledCard>
      ))}
    </>
  )
}

type PageButtonProps = { icon: IconName; label: string; of: string; onPress: () => void }

/**
 * The visible label is the same on many rows, so the spoken one adds the row's own label from
 * `of`.
 */
const PageButton = ({ icon, label, of, onPress }: PageButtonProps) => (
  <Button
    size="sm"
    variant="outline"
    label={label}
    accessibilityLabel={`${label}: ${of}`}
    icon={<Icon name={icon} size={14} color="primary" />}
    onPress={onPress}
  />
)
