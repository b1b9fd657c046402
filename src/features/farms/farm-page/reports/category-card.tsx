/*
 * Lists the projects of one report category, each with its icon, name, kind and, where they apply,
 * area and costs. The category's hasArea and hasCosts flags decide which figures are worked out at
 * all. Costs combine a project's own data with its summary, which is looked up in the summaries
 * loaded for the farm.
 */
import { StyleSheet, View } from 'react-native'
import {
  areaInDunums,
  type FarmProject,
  PROJECT_TYPE_ICONS,
  projectTypeLabel,
  projectSums,
  summaryOf,
  useProjectSummaries,
} from '@/features/farm-records'
import { Card } from '@/ui/card'
import { formatNumber, formatQuantity } from '@/ui/format'
import { Heading } from '@/ui/heading'
import { Text } from '@/ui/text'
import type { CategoryWithProjects } from './report-categories'

type CategoryCardProps = { farmId: string; category: CategoryWithProjects; currencySymbol: string }

export function CategoryCard({ farmId, category, currencySymbol }: CategoryCardProps) {
  // `data` may still be undefined on the first draws; it is passed on as it is, and the rows don't
  // wait for it.
  const summaries = useProjectSummaries(farmId).data
  // A project of 2 dunums reads as its kind, a dot and the area. With an area of 0, or in a
  // category without hasArea, only the kind remains.
  const describe = (project: FarmProject) => {
    const label = projectTypeLabel(project.project_type)
    const area = category.hasArea ? areaInDunums(project) : 0
    return area > 0 ? `${label} · ${formatQuantity(area, 'دونم')}` : label
  }
  return (
    <Card style={styles.card}>
      <Heading title={`${category.emoji} ${category.title}`} color={category.color} />
      {category.projects.map((project) => {
        // Without hasCosts the sums aren't computed, and the 0 hides the amount below, just as a
        // real total of 0 does.
        const costs = category.hasCosts
          ? projectSums(project.data, summaryOf(project, summaries)).costs
          : 0
        // The icon of the project's own type comes first; the category's icon is used only if the
        // type has none.
        return (
          <View key={project.id} style={styles.row}>
            <Text size={20}>{PROJECT_TYPE_ICONS[project.project_type] ?? category.icon}</Text>
            <View style={styles.texts}>
              <Text weight="semibold">{project.name}</Text>
              <Text size={12} color="mutedForeground">
                {describe(project)}
              </Text>
            </View>
            {costs > 0 ? (
              <Text weight="semibold" color="danger">
                {`${currencySymbol}${formatNumber(costs)}`}
              </Text>
            ) : null}
          </View>
        )
      })}
    </Card>
  )
}

const styles = StyleSheet.create({
  card: { gap: 10 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  texts: { flex: 1, gap: 2 },
})
