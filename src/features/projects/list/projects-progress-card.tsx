/*
 * Sums up the progress of a list of projects as a percentage, a bar and four counters. All figures
 * are derived from the `projects` passed in, at each render.
 */
import { StyleSheet, View } from 'react-native'
import type { FarmProject } from '@/features/farm-records'
import { Card } from '@/ui/card'
import { Colors } from '@/ui/colors'
import { ProgressBar } from '@/ui/figures/progress-bar'
import { Text } from '@/ui/text'

export function ProjectsProgressCard({ projects }: { projects: FarmProject[] }) {
  // Compares the stored status itself, without the `hasEnded` check that a project's card uses.
  const count = (status: string) => projects.filter((project) => project.status === status).length
  const [producing, active, completed] = [count('producing'), count('active'), count('completed')]
  // Producing projects count as done: 1 producing and 2 completed of 4 give 75. The list must not
  // be empty, as 0 / 0 is NaN. Rounding can reach 100 early: 199 of 200 is 99.5, shown as 100 in
  // the success colour.
  const percent = Math.round(((producing + completed) / projects.length) * 100)
  // Projects with another status, such as 'paused', appear only in the total, so the first three
  // need not add up to it.
  const counters: [label: string, value: number][] = [
    ['منتج', producing],
    ['قائم', active],
    ['منتهي', completed],
    ['إجمالي', projects.length],
  ]
  return (
    <Card style={styles.card}>
      <View style={styles.row}>
        <Text weight="bold" size={15} accessibilityRole="header" style={styles.title}>
          تقدم المشاريع
        </Text>
        <Text weight="bold" size={18} color="primary">
          {percent}%
        </Text>
      </View>
      <ProgressBar
        value={percent}
        max={100}
        color={percent === 100 ? Colors.light.success : Colors.light.primary}
      />
      <View style={styles.row}>
        {counters.map(([label, value]) => (
          <View
            key={label}
            accessible
            accessibilityLabel={`${label}: ${value}`}
            style={styles.counter}
          >
            <Text weight="bold" size={16}>
              {value}
            </Text>
            <Text size={12} color="mutedForeground">
              {label}
            </Text>
          </View>
        ))}
      </View>
    </Card>
  )
}

const styles = StyleSheet.create({
  card: { gap: 10 },
  row: { flexDirection: 'row', alignItems: 'center' },
  title: { flex: 1 },
  counter: { flex: 1, alignItems: 'center' },
})
