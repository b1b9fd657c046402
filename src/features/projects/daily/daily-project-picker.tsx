import { StyleSheet, View } from 'react-native'
import type { FarmProject, FarmType } from '@/features/farm-records'
import { PROJECT_TYPE_ICONS, PROJECT_TYPE_LABELS } from '@/lib/projects/project-types'
import { Card } from '@/ui/card'
import { EmptyState } from '@/ui/empty-state'
import { Icon } from '@/ui/icon'
import { PageSections } from '@/ui/sections/page-sections'
import { TabPage } from '@/ui/tab-page'
import { Text } from '@/ui/text'

type DailyProjectPickerProps = {
  projects: FarmProject[]
  farmType: FarmType
  onSelect: (project: FarmProject) => void
}

/** Chooses the project for which the day is recorded. */
export function DailyProjectPicker({ projects, farmType, onSelect }: DailyProjectPickerProps) {
  const running = projects.filter(({ status }) => status !== 'completed' && status !== 'cancelled')
  if (running.length === 0) {
    return (
      <EmptyState
        icon="clipboard"
        title="لا توجد مشاريع نشطة"
        description="أضف مشاريع للمزرعة لبدء تسجيل المصاريف التشغيلية"
      />
    )
  }
  return (
    <TabPage>
      <PageSections page="farm_daily" farmType={farmType} />
      <Text weight="bold" size={16} accessibilityRole="header">
        اختر المشروع
      </Text>
      {running.map((project) => (
        <Card
          key={project.id}
          accessibilityLabel={project.name}
          onPress={() => onSelect(project)}
          style={styles.row}
        >
          <Text size={24}>{PROJECT_TYPE_ICONS[project.project_type] ?? '🌿'}</Text>
          <View style={styles.texts}>
            <Text weight="semibold">{project.name}</Text>
            <Text size={12} color="mutedForeground">
              {PROJECT_TYPE_LABELS[project.project_type] ?? 'أخرى'}
            </Text>
          </View>
          <Icon name="chevron-left" size={18} color="mutedForeground" />
        </Card>
      ))}
    </TabPage>
  )
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  texts: { flex: 1, gap: 2 },
})
