/*
 * Shows a tile for each group it is given, with icon, number of projects and label. Groups without
 * projects are not filtered out here, so they appear with 0.
 */
import { StyleSheet, useWindowDimensions, View } from 'react-native'
import type { FarmProject } from '@/features/farm-records'
import { Colors } from '@/ui/colors'
import { Text } from '@/ui/text'
import type { ProjectGroup } from './project-groups'

type CategoryTilesProps = { groups: (ProjectGroup & { projects: FarmProject[] })[] }

export function CategoryTiles({ groups }: CategoryTilesProps) {
  // The smallest width grows with the system's text size: 58 at scale 1, 116 at scale 2, where
  // fewer tiles fit in a row. A screen reader gets each tile as one element.
  const { fontScale } = useWindowDimensions()
  return (
    <View style={styles.tiles}>
      {groups.map(({ key, icon, label, color, background, projects }) => (
        <View
          key={key}
          accessible
          accessibilityLabel={`${label}: ${projects.length}`}
          style={[styles.tile, { backgroundColor: background, minWidth: 58 * fontScale }]}
        >
          <Text size={18}>{icon}</Text>
          <Text weight="bold" size={16} color={color}>
            {projects.length}
          </Text>
          <Text size={11} color={color} style={styles.label}>
            {label}
          </Text>
        </View>
      ))}
    </View>
  )
}

/**
 * Six tiles of 17% would need 102%, so the sixth wraps; `flexGrow` then fills the rest of the row.
 */
const styles = StyleSheet.create({
  tiles: { flexDirection: 'row', flexWrap: 'wrap', gap: 6 },
  tile: {
    flexGrow: 1,
    // Five in a row, fewer with larger text, so that they leave room for the projects.
    flexBasis: '17%',
    alignItems: 'center',
    gap: 2,
    paddingVertical: 10,
    paddingHorizontal: 2,
    borderRadius: Colors.radius,
  },
  label: { textAlign: 'center' },
})
