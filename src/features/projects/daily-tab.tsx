/*
 * Shows either a list of projects to choose from or the page of the chosen one, headed by its
 * name. The caller holds the choice: picking a project passes it to `onSelect`, and the back
 * button passes null. The view changes only when the caller then hands down another `project`.
 */
import { StyleSheet, View } from 'react-native'
import type { FarmProject, FarmType } from '@/features/farm-records'
import { IconButton } from '@/ui/icon-button'
import { NotBuiltYet } from '@/ui/not-built-yet'
import { Text } from '@/ui/text'
import { DailyProjectPicker } from './daily-project-picker'

type DailyTabProps = {
  projects: FarmProject[]
  farmType: FarmType
  project: FarmProject | undefined
  onSelect: (project: FarmProject | null) => void
}

export function DailyTab({ projects, farmType, project, onSelect }: DailyTabProps) {
  if (!project) {
    return <DailyProjectPicker projects={projects} farmType={farmType} onSelect={onSelect} />
  }
  return (
    <View style={styles.entry}>
      <View style={styles.head}>
        <IconButton icon="chevron-right" label="رجوع" onPress={() => onSelect(null)} />
        <Text weight="bold" size={16} accessibilityRole="header" style={styles.name}>
          {project.name}
        </Text>
      </View>
      <NotBuiltYet />
    </View>
  )
}

/**
 * `name` takes the width that the back button leaves, so a long name wraps within the row.
 */
const styles = StyleSheet.create({
  entry: { flex: 1 },
  head: { flexDirection: 'row', alignItems: 'center', gap: 12, paddingHorizontal: 16 },
  name: { flex: 1 },
})
