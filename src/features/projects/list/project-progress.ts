import {
  type FarmProject,
  hasEnded,
  PROJECT_TYPE_CATEGORIES,
  TREE_TYPE_SET,
} from '@/features/farm-records'
import { daysBetween, today } from '@/lib/dates'
import { computeAgeFromDate } from '../project-duration'

const CROP_TYPES = new Set(
  [
    'crops',
    'vegetables',
    'grains',
    'legumes',
    'spices',
    'oil_crops',
    'fiber_crops',
    'sugar_crops',
    'medical_herbs',
    'fodder',
  ].flatMap((category) => PROJECT_TYPE_CATEGORIES[category] ?? []),
)

export function treeAge(project: FarmProject) {
  if (!TREE_TYPE_SET.has(project.project_type)) return null
  const until = (hasEnded(project) && project.end_date) || today()
  return project.planting_date === until ? null : computeAgeFromDate(project.planting_date, until)
}

/**
 * Progress in percent: 100 for an ended project. With a planting and a harvest date, it is also 100 for
 * a harvested one, and for a growing crop the part of its season that is over. Otherwise it is null.
 */
export function projectProgress(project: FarmProject) {
  if (hasEnded(project)) return 100
  const { planting_date, harvest_date, project_type, status } = project
  if (!planting_date || !harvest_date) return null
  if (status === 'harvested') return 100
  const season = daysBetween(planting_date, harvest_date)
  const grown = daysBetween(planting_date, today())
  if (!CROP_TYPES.has(project_type) || !(season > 0)) return null
  return Math.min(100, Math.max(0, Math.round((grown / season) * 100)))
}
