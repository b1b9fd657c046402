/*
 * Shows a farm's projects as one scrolling tab: progress, category tiles, an optional add button,
 * entries still waiting, and then cards under a heading for each group that has projects. The
 * projects arrive through props, while their summaries are read here for the whole farm and
 * matched to a card by summaryOf. One result of groupProjects feeds both the tiles and the headed
 * lists. The `_other` group gets no tile, but its projects are still listed below.
 */
import { StyleSheet, View } from 'react-native'
import {
  type FarmProject,
  type FarmType,
  summaryOf,
  useProjectSummaries,
} from '@/features/farm-records'
import { MissingTotals } from '@/features/livestock'
import { Button } from '@/ui/button'
import { getCurrencySymbol } from '@/lib/currencies'
import { Icon } from '@/ui/icon'
import { PageSections } from '@/ui/sections/page-sections'
import { TabPage } from '@/ui/bars/tab-page'
import { Text } from '@/ui/text'
import { CategoryTiles } from './category-tiles'
import { ProjectCard } from './project-card'
import { groupProjects } from './project-groups'
import { ProjectsProgressCard } from './projects-progress-card'
import { WaitingProjects } from './waiting-projects'

type ProjectsTabProps = {
  farmId: string
  projects: FarmProject[]
  farmType: FarmType
  currency: string
  /** Only for those who may add projects. */
  onAddProject?: () => void
  onOpenProject: (project: FarmProject) => void
}

export function ProjectsTab({
  farmId,
  projects,
  farmType,
  currency,
  onAddProject,
  onOpenProject,
}: ProjectsTabProps) {
  // Groups can come back without projects, which is why the list below tests the length before it
  // writes a heading such as "(3)".
  const groups = groupProjects(projects)
  const symbol = getCurrencySymbol(currency)
  // Read once at the top, because a hook cannot be called inside the loop that draws the cards.
  const summaries = useProjectSummaries(farmId).data

  // The progress card and MissingTotals need at least one project, and the empty notice needs
  // none. WaitingProjects reads its own list from the farm, so it is drawn in both cases.
  return (
    <TabPage>
      <PageSections page="farm_projects" farmType={farmType} />
      {projects.length > 0 ? <ProjectsProgressCard projects={projects} /> : null}
      <CategoryTiles groups={groups.filter((group) => group.key !== '_other')} />
      {onAddProject ? (
        <Button
          label="إضافة مشروع جديد"
          icon={<Icon name="plus" size={18} color="primaryForeground" />}
          onPress={onAddProject}
        />
      ) : null}
      <WaitingProjects farmId={farmId} />
      {projects.length === 0 ? (
        <View style={styles.empty}>
          <Text size={40}>🌱</Text>
          <Text weight="bold" size={16} style={styles.center}>
            لا توجد مشاريع بعد
          </Text>
          <Text color="mutedForeground" style={styles.center}>
            أضف مشاريع للمزرعة لبدء متابعتها
          </Text>
        </View>
      ) : null}
      {projects.length > 0 ? <MissingTotals farmId={farmId} /> : null}
      {groups.map((group) =>
        group.projects.length > 0 ? (
          <View key={group.key} style={styles.group}>
            <Text weight="bold" size={16} color={group.color} accessibilityRole="header">
              {`${group.icon} ${group.label} (${group.projects.length})`}
            </Text>
            {group.projects.map((project) => (
              <ProjectCard
                key={project.id}
                project={project}
                summary={summaryOf(project, summaries)}
                currencySymbol={symbol}
                onPress={() => onOpenProject(project)}
              />
            ))}
          </View>
        ) : null,
      )}
    </TabPage>
  )
}

const styles = StyleSheet.create({
  group: { gap: 10, marginTop: 8 },
  empty: { alignItems: 'center', gap: 6, padding: 24 },
  center: { textAlign: 'center' },
})
