/*
 * Shows who the farm's investor is and what that person can see: tabs, farm totals and the figures
 * of each project. One `useFarmVisibility` instance drives both the tab switches and the money
 * card, as they write to the same map on the farm. Project figures are saved separately, by the
 * cards of `ProjectVisibilities`.
 */
import {
  DEFAULT_INVESTOR_VISIBILITY,
  type Farm,
  FARM_MONEY_KEYS,
  type FarmProject,
  type FarmRights,
  farmTypeOf,
  INVESTOR_VISIBILITY_ITEMS,
} from '@/features/farm-records'
import { useSupportMode } from '@/lib/support-mode'
import { Button } from '@/ui/button'
import { PageSections } from '@/ui/sections/page-sections'
import { TabPage } from '@/ui/bars/tab-page'
import { Text } from '@/ui/text'
import { TitledCard } from '@/ui/titled-card'
import { FarmMoneyCard } from './farm-money-card'
import { ProjectVisibilities } from './project-visibility-card'
import { useFarmVisibility } from './use-investor-visibility'
import { VisibilitySwitch } from './visibility-switch'

type InvestorTabProps = {
  farm: Farm
  projects: FarmProject[]
  /** `canConfigure` lets people choose which figures the investor sees, and edit the page's content. */
  rights: FarmRights
  /**
   * Passed in for every user, but reachable only through the button, which needs `canConfigure`.
   */
  onManageSections: () => void
}

/** What the farm's investor sees of it. */
export function InvestorTab({ farm, projects, rights, onManageSections }: InvestorTabProps) {
  const { canConfigure } = rights
  const { isSupportMode } = useSupportMode()
  // Call this once per page. A second instance would have its own `savingKey`, and two saves could
  // then overlap and overwrite each other's map.
  const switches = useFarmVisibility(farm, DEFAULT_INVESTOR_VISIBILITY)
  const { isVisible, savingKey, setVisible } = switches
  // If totals were hidden while the farm was being established, they can be shown again here.
  const hasSwitchedTotals = Object.values(FARM_MONEY_KEYS).some(
    (key) => key in (farm.investor_visibility ?? {}),
  )
  // The money card depends on a money key being present in the farm's map, whether true or false;
  // a null map counts as having none. Among the tab switches, the one being saved shows a spinner
  // and the others are disabled until it is done. Support mode disables these switches as well.
  return (
    <TabPage>
      <TitledCard icon="user" title="العميل / المستثمر المرتبط بالمزرعة">
        <Text>{farm.investor_name || 'لا يوجد عميل / مستثمر مرتبط'}</Text>
      </TitledCard>
      <PageSections page="farm_investor" farmId={farm.id} farmType={farmTypeOf(farm.flow_type)} />
      {canConfigure ? (
        <Button
          variant="outline"
          label="إدارة محتوى العميل / المستثمر لهذه المزرعة"
          onPress={onManageSections}
        />
      ) : null}
      <TitledCard icon="eye" title="التبويبات المرئية للعميل / المستثمر">
        <Text size={13} color="mutedForeground">
          حدد التبويبات التي يراها العميل / المستثمر عند دخوله لحسابه. الإيقاف يخفي التبويب نهائياً.
        </Text>
        {INVESTOR_VISIBILITY_ITEMS.map(({ key, label, icon }) => (
          <VisibilitySwitch
            key={key}
            icon={icon}
            label={label}
            value={isVisible(key)}
            saving={savingKey === key}
            disabled={isSupportMode || savingKey !== null}
            onChange={(value) => setVisible(key, value)}
          />
        ))}
      </TitledCard>
      {hasSwitchedTotals ? (
        <FarmMoneyCard farm={farm} projects={projects} rights={rights} switches={switches} />
      ) : null}
      <ProjectVisibilities projects={projects} canChange={canConfigure} />
    </TabPage>
  )
}
