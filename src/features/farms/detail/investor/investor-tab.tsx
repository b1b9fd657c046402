/*
 * Lays out the investor's side of a farm: who is linked to it, the page's own sections, a switch
 * for each tab the investor may see, and the switches of each project. The tab switches are drawn
 * from one list of items and read and write through a single visibility hook. `canConfigure` opens
 * the management button and the project switches; the tab switches do not ask for it and are held
 * back by support mode or a running save instead.
 */
import {
  DEFAULT_INVESTOR_VISIBILITY,
  type Farm,
  type FarmProject,
  farmTypeOf,
  INVESTOR_VISIBILITY_ITEMS,
} from '@/features/farm-records'
import { useSupportMode } from '@/lib/support-mode'
import { Button } from '@/ui/button'
import { PageSections } from '@/ui/sections/page-sections'
import { TabPage } from '@/ui/tab-page'
import { Text } from '@/ui/text'
import { TitledCard } from '@/ui/titled-card'
import { ProjectVisibilities } from './project-visibility-card'
import { useFarmVisibility } from './use-investor-visibility'
import { VisibilitySwitch } from './visibility-switch'

type InvestorTabProps = {
  farm: Farm
  projects: FarmProject[]
  /** Whether the person decides about each project's figures and about the page's content. */
  canConfigure: boolean
  /**
   * Reached only through the button that `canConfigure` brings up.
   */
  onManageSections: () => void
}

/** What the farm's investor sees of it. */
export function InvestorTab({ farm, projects, canConfigure, onManageSections }: InvestorTabProps) {
  // In support mode the tab switches can be read but not moved.
  const { isSupportMode } = useSupportMode()
  const { isVisible, savingKey, setVisible } = useFarmVisibility(farm, DEFAULT_INVESTOR_VISIBILITY)
  // One save runs at a time, because the hook remembers a single flip as being saved: while
  // `tasks` is saving, its own row gets `saving` and every tab switch is disabled. A key that the
  // farm's map lacks reads as visible, since only a stored `false` hides.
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
      <ProjectVisibilities projects={projects} canChange={canConfigure} />
    </TabPage>
  )
}
