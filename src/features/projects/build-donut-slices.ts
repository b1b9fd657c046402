import { type FarmProject, projectTypeLabel } from '@/features/farm-records'
import { amountOf } from '@/lib/amount'
import { donutColor } from '@/ui/colors'

/**
 * One slice for each kind of project, as large as its area. A kind without an area counts its
 * projects, and so do all where no project has one.
 */
export function buildDonutSlices(projects: Pick<FarmProject, 'project_type' | 'area'>[]) {
  const types = new Map<string, { count: number; area: number }>()
  for (const { project_type, area } of projects) {
    const sum = types.get(project_type) ?? { count: 0, area: 0 }
    types.set(project_type, { count: sum.count + 1, area: sum.area + amountOf(area) })
  }
  return [...types].map(([type, { count, area }], index) => ({
    label: projectTypeLabel(type),
    value: area || count,
    color: donutColor(index),
  }))
}
