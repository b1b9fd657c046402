/*
 * Lists a farm's running projects as cards and passes the one that is pressed to `onSelect`. It
 * keeps no choice of its own, so what follows is up to the caller. Without a running project it
 * shows a hint to add one.
 */
import {
  type FarmProject,
  type FarmType,
  PROJECT_TYPE_ICONS,
  projectTypeLabel,
} from '@/features/farm-records'
import { Card } from '@/ui/card'
import { EmptyState } from '@/ui/states/empty-state'
import { Icon } from '@/ui/icon'
import { Column, Row } from '@/ui/layout'
import { PageSections } from '@/ui/sections/page-sections'
import { TabPage } from '@/ui/bars/tab-page'
import { Text } from '@/ui/text'

type DailyProjectPickerProps = {
  projects: FarmProject[]
  farmType: FarmType
  onSelect: (project: FarmProject) => void
}

/** Chooses the project for which the day is recorded. */
export function DailyProjectPicker({ projects, farmType, onSelect }: DailyProjectPickerProps) {
  // Excludes the two finished states instead of asking for `active`, so a project with any other
  // status can still be chosen.
  const running = projects.filter(({ status }) => status !== 'completed' && status !== 'cancelled')
  // Returns before the page is built, so the page sections are missing too when no project is
  // running.
  if (running.length === 0) {
    return (
      <EmptyState
        icon="clipboard"
        title="لا توجد مشاريع نشطة"
        description="أضف مشاريع للمزرعة لبدء تسجيل المصاريف التشغيلية"
      />
    )
  }
  // A project type without an icon of its own gets the plant, so the cards stay aligned.
  return (
    <TabPage>
      <PageSections page="farm_daily" farmType={farmType} />
      <Text weight="bold" size={16} accessibilityRole="header">
        اختر المشروع
      </Text>
      {running.map((project) => (
        <Card key={project.id} accessibilityLabel={project.name} onPress={() => onSelect(project)}>
          <Row gap={12}>
            <Text size={24}>{PROJECT_TYPE_ICONS[project.project_type] ?? '🌿'}</Text>
            <Column grow gap={2}>
              <Text weight="semibold">{project.name}</Text>
              <Text size={12} color="mutedForeground">
                {projectTypeLabel(project.project_type)}
              </Text>
            </Column>
            <Icon name="chevron-left" size={18} color="mutedForeground" />
          </Row>
        </Card>
      ))}
    </TabPage>
  )
}
