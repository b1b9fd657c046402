import { type FarmProject, hasEnded } from '@/features/farm-records'
import { today } from '@/lib/dates'
import { formatProjectDuration } from '@/lib/projects/project-duration'
import { TREE_TYPE_SET } from '@/lib/projects/project-kinds'
import { PROJECT_TYPE_CATEGORIES } from '@/lib/projects/project-types'

const DAY_MS = 86_400_000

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

/** Whole days from one date to another, or to today; null when one is missing or unreadable. */
function daysBetween(from: string | null, to: string | null) {
  if (!from) return null
  const days = Math.floor((Date.parse(to || today()) - Date.parse(from)) / DAY_MS)
  return Number.isNaN(days) ? null : days
}

/** How long a project has been running, or ran: null before it begins. */
export function elapsedDays(from: string | null, to: string | null) {
  const days = daysBetween(from, to)
  return days === null || days < 0 ? null : formatProjectDuration(days)
}

export function treeAge(project: FarmProject) {
  if (!TREE_TYPE_SET.has(project.project_type)) return null
  const days = daysBetween(project.planting_date, hasEnded(project) ? project.end_date : null)
  return days !== null && days > 0 ? formatProjectDuration(days) : null
}

/** How far a project has come, in percent: a crop grows from planting to harvest; null for the rest. */
export function projectProgress(project: FarmProject) {
  if (hasEnded(project)) return 100
  const { planting_date, harvest_date, project_type, status } = project
  if (!planting_date || !harvest_date) return null
  if (status === 'harvested') return 100
  const season = daysBetween(planting_date, harvest_date)
  const grown = daysBetween(planting_date, null)
  if (!CROP_TYPES.has(project_type) || !season || season < 0 || grown === null) return null
  return Math.min(100, Math.max(0, Math.round((grown / season) * 100)))
}
