/*
 * Shows how a farm's projects are distributed, as a donut chart with their number in the title and
 * in the centre.
 */
import type { FarmProject } from '@/features/farm-records'
import { buildDonutSlices } from '@/features/projects'
import { DonutChart } from '@/ui/figures/donut-chart'
import { TitledCard } from '@/ui/titled-card'

export function ProjectDonutCard({ projects }: { projects: FarmProject[] }) {
  // Without projects the whole card goes, title included, so no empty ring is drawn.
  if (projects.length === 0) return null
  return (
    <TitledCard title={`توزيع المشاريع (${projects.length})`}>
      <DonutChart
        slices={buildDonutSlices(projects)}
        size={200}
        thickness={42}
        centerLabel={String(projects.length)}
        centerSub="مشروع"
      />
    </TitledCard>
  )
}
