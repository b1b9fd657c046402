import { type FarmProject, projectTypeLabel } from '@/features/farm-records'
import { amountOf } from '@/lib/amount'
import { HUES } from '@/ui/colors'

/** The slices of a farm's project donuts, used in this order and then again from the start. */
const DONUT_COLORS = [
  HUES.blue,
  HUES.green,
  HUES.red,
  HUES.amber,
  HUES.violet,
  HUES.cyan,
  HUES.rose,
  HUES.lime,
  HUES.orange,
  HUES.darkViolet,
  HUES.sky,
  HUES.darkGreen,
  HUES.darkRed,
  HUES.darkYellow,
  HUES.purple,
  HUES.darkCyan,
  HUES.forest,
  HUES.brown,
  HUES.darkOrange,
  '#4f46e5',
]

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
    color: DONUT_COLORS[index % DONUT_COLORS.length]!,
  }))
}
