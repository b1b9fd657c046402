/*
 * Shows who invests in a farm that is being established, how far the work has come, and the
 * controls for what the investor may see. Phases and checklist items are loaded here by farm id
 * and reduced to two percentages, while the farm, its projects and the rights come from the page.
 * The farm's visibility switches are created once and handed to the money card; the projects'
 * visibility is handled by its own component, which gets only the right to configure.
 */
import {
  establishmentProgress,
  infraProgress,
  useChecklist,
  useFarmPhases,
} from '@/features/establishment'
import type { Farm, FarmProject, FarmRights } from '@/features/farm-records'
import { leftToRight } from '@/lib/text/left-to-right'
import { Card } from '@/ui/card'
import { Colors, HUES } from '@/ui/colors'
import { Row } from '@/ui/layout'
import { ProgressBar } from '@/ui/figures/progress-bar'
import { Facts } from '@/ui/record-card'
import { TabPage } from '@/ui/bars/tab-page'
import { Text } from '@/ui/text'
import { TitledCard } from '@/ui/titled-card'
import { FarmMoneyCard } from '../farm-page/investor/farm-money-card'
import { ProjectVisibilities } from '../farm-page/investor/project-visibility-card'
import { useFarmVisibility } from '../farm-page/investor/use-investor-visibility'

type EstablishInvestorTabProps = {
  farm: Farm
  projects: FarmProject[]
  rights: FarmRights
}

/** The farm's investor, the farm's progress, and which of its figures the investor sees. */
export function EstablishInvestorTab({ farm, projects, rights }: EstablishInvestorTabProps) {
  // The data is undefined until it has loaded, and that undefined is passed on as the percentage.
  // An empty list is truthy, so it still goes through the progress function and does not count as
  // missing.
  const { data: phases } = useFarmPhases(farm.id)
  const { data: items } = useChecklist(farm.id)
  const switches = useFarmVisibility(farm)
  return (
    <TabPage>
      <TitledCard icon="user" title="العميل / المستثمر المرتبط بالمزرعة">
        <Text weight="semibold">{farm.investor_name || 'لا يوجد عميل / مستثمر مرتبط'}</Text>
        <Facts
          facts={[
            { icon: 'phone', text: farm.investor_phone && leftToRight(farm.investor_phone) },
            { icon: 'mail', text: farm.investor_email },
          ]}
        />
      </TitledCard>
      <Row gap={12}>
        <Progress
          label="مراحل التأسيس"
          percent={phases && establishmentProgress(phases)}
          color={Colors.light.primary}
        />
        <Progress
          label="البنية التحتية"
          percent={items && infraProgress(items)}
          color={HUES.amber}
        />
      </Row>
      <FarmMoneyCard farm={farm} projects={projects} rights={rights} switches={switches} />
      <ProjectVisibilities projects={projects} canChange={rights.canConfigure} />
    </TabPage>
  )
}

type ProgressProps = { label: string; percent: number | undefined; color: string }

function Progress({ label, percent, color }: ProgressProps) {
  // Keeps unknown apart from zero: undefined gives a dash and 0 gives "0%", though the bar is
  // empty for both. The same text goes into the accessibility label, so a screen reader hears the
  // label and figure together.
  const figure = percent === undefined ? '—' : `${percent}%`
  return (
    <Card accessible accessibilityLabel={`${label}: ${figure}`} style={{ flex: 1, gap: 4 }}>
      <Text weight="bold" size={22} color={color}>
        {figure}
      </Text>
      <Text size={13} color="mutedForeground">
        {label}
      </Text>
      <ProgressBar value={percent ?? 0} max={100} color={color} />
    </Card>
  )
}
