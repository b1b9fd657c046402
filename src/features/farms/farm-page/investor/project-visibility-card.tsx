/*
 * Shows, for each project, which of its costs, revenue and profit the investor sees.
 * `ProjectVisibilities` draws the heading and a card per project, or a hint if there are none.
 * Each card has its own visibility hook, so saving in one project leaves the switches of the
 * others usable. Depending on `canChange`, the same flags appear as switches or as plain
 * sentences.
 */
import { ActivityIndicator, StyleSheet, View } from 'react-native'
import { type FarmProject, projectTypeLabel } from '@/features/farm-records'
import { Badge } from '@/ui/badge'
import { Card } from '@/ui/card'
import { Colors } from '@/ui/colors'
import { EmptyState } from '@/ui/states/empty-state'
import type { IconName } from '@/ui/icon'
import { Text } from '@/ui/text'
import { TitledCard } from '@/ui/titled-card'
import { type ProjectFlag, useProjectVisibility } from './use-investor-visibility'
import { VisibilitySwitch } from './visibility-switch'

/**
 * `label` names the switch, and `shown` is the full sentence for people who can't change it.
 * `flag` is the project's own field, which is also what a save sends.
 */
const FLAGS: { flag: ProjectFlag; icon: IconName; label: string; shown: string }[] = [
  {
    flag: 'show_costs_to_investor',
    icon: 'trending-down',
    label: 'تكاليف التشغيل',
    shown: 'التكاليف مرئية للعميل / المستثمر',
  },
  {
    flag: 'show_revenue_to_investor',
    icon: 'trending-up',
    label: 'الإيرادات',
    shown: 'الإيرادات مرئية للعميل / المستثمر',
  },
  {
    flag: 'show_profit_to_investor',
    icon: 'dollar-sign',
    label: 'صافي الربح',
    shown: 'الربح مرئي للعميل / المستثمر',
  },
]

type ProjectVisibilityCardProps = {
  project: FarmProject
  canChange: boolean
}

/** Which figures of each project the investor sees. */
export const ProjectVisibilities = ({
  projects,
  canChange,
}: Omit<ProjectVisibilityCardProps, 'project'> & { projects: FarmProject[] }) => (
  <>
    <TitledCard icon="dollar-sign" title="البيانات المالية لكل مشروع">
      <Text size={13} color="mutedForeground">
        تحكم في البيانات المالية المرئية للعميل / المستثمر لكل مشروع على حدة.
      </Text>
    </TitledCard>
    {projects.length === 0 ? (
      <EmptyState
        icon="layers"
        title="لا توجد مشاريع"
        description="أضف مشاريع للمزرعة أولاً لإدارة رؤية العميل / المستثمر"
      />
    ) : null}
    {projects.map((project) => (
      <ProjectVisibilityCard key={project.id} project={project} canChange={canChange} />
    ))}
  </>
)

function ProjectVisibilityCard({ project, canChange }: ProjectVisibilityCardProps) {
  const { isVisible, savingKey, setVisible } = useProjectVisibility(project)
  // Any save under way in this card disables all its switches, so its flags are saved one after
  // another.
  const saving = savingKey !== null
  // A flag that isn't set counts as visible, since only a stored `false` hides a figure. A project
  // with costs set to false and the other two unset yields revenue and profit.
  const shown = FLAGS.filter(({ flag }) => isVisible(flag))
  // Without `canChange`, hidden figures are left out rather than marked as hidden, and a sentence
  // takes their place if all three are hidden. With it, all three switches stay, whatever their
  // values.
  return (
    <Card style={styles.card}>
      <View style={styles.head}>
        <Badge size="sm" variant="primary" label={projectTypeLabel(project.project_type)} />
        <Text weight="semibold" style={styles.name}>
          {project.name}
        </Text>
        {saving ? <ActivityIndicator size="small" color={Colors.light.primary} /> : null}
      </View>
      {canChange
        ? FLAGS.map(({ flag, icon, label }) => (
            <VisibilitySwitch
              key={flag}
              icon={icon}
              label={label}
              value={isVisible(flag)}
              disabled={saving}
              onChange={(value) => setVisible(flag, value)}
            />
          ))
        : shown.map(({ flag, shown: text }) => <Text key={flag}>{text}</Text>)}
      {!canChange && shown.length === 0 ? (
        <Text color="mutedForeground">لا توجد بيانات مالية مرئية للعميل / المستثمر</Text>
      ) : null}
    </Card>
  )
}

/**
 * The name takes the room left by the badge and spinner, so a long one wraps instead of pushing
 * them out.
 */
const styles = StyleSheet.create({
  card: { gap: 6 },
  head: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  name: { flex: 1 },
})
