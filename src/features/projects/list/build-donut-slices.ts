import { areaInDunums, type Land, projectTypeLabel } from '@/features/farm-records'
import { donutColor } from '@/ui/colors'

/** One slice for each type of project, as large as its area or, without one, as its number of projects. */
export function buildDonutSlices(projects: (Land & { project_type: string })[]) {
  const types = new Map<string, { count: number; area: number }>()
  for (const { project_type, ...land } of projects) {
    const sum = types.get(project_type) ?? { count: 0, area: 0 }
    types.set(project_type, { count: sum.count + 1, area: sum.area + areaInDunums(land) })
  }
  return [...types].map(([type, { count, area }], index) => ({
    label: projectTypeLabel(type),
    value: area || count,
    color: donutColor(index),
  }))
}
