/*
 * Sums up a farm's projects as one count per report category and a donut chart of them all. The
 * tiles use the categories already filled by reportCategories, while the chart uses the full
 * project list.
 */
import type { FarmProject } from '@/features/farm-records'
import { buildDonutSlices } from '@/features/projects'
import { Card } from '@/ui/card'
import { DonutChart } from '@/ui/figures/donut-chart'
import { FigureTiles } from '@/ui/figures/figure-tiles'
import { Heading } from '@/ui/heading'
import { Text } from '@/ui/text'
import type { CategoryWithProjects } from './report-categories'
import { REPORT_COLORS } from './report-colors'

type ProjectsSummaryCardProps = { projects: FarmProject[]; categories: CategoryWithProjects[] }

export function ProjectsSummaryCard({ projects, categories }: ProjectsSummaryCardProps) {
  // A category without projects still has its tile, showing 0. A project outside the report
  // categories is counted in the chart's centre but in no tile, so the tiles can add up to less
  // than the centre. With no projects, a short message replaces the chart.
  return (
    <Card style={{ gap: 12 }}>
      <Heading title="🌸 ملخص المشاريع" color={REPORT_COLORS.blossom} />
      <FigureTiles
        figures={categories.map((category) => ({
          label: category.tile,
          value: category.projects.length,
        }))}
      />
      {projects.length > 0 ? (
        <DonutChart
          slices={buildDonutSlices(projects)}
          size={200}
          thickness={44}
          centerLabel={String(projects.length)}
          centerSub="مشروع"
        />
      ) : (
        <Text style={{ textAlign: 'center' }}>🌱 لم تتم إضافة مشاريع بعد</Text>
      )}
    </Card>
  )
}
