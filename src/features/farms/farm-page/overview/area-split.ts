/*
 * Adds up the projects' areas in three kinds of use and turns the sums into labelled, coloured
 * parts for a chart. Each project goes through bucketOf to find its sum, and areaInDunums brings
 * its area to one unit first. Uses without area are left out of the parts.
 */
import { areaInDunums, type Land, PROJECT_TYPE_CATEGORIES } from '@/features/farm-records'
import { HUES } from '@/ui/colors'

const inCategory = (type: string, ...categories: string[]) =>
  categories.some((category) => PROJECT_TYPE_CATEGORIES[category]?.includes(type))

const BUCKETS = [
  { key: 'plant', label: 'نباتي', color: '#2d7a3a' },
  { key: 'livestock', label: 'حيواني', color: HUES.amber },
  { key: 'infrastructure', label: 'بنية تحتية', color: HUES.azure },
] as const

/**
 * The order decides: a type listed under livestock stays there even if another category has it
 * too. A type found in none of the categories tested here counts as plant, so no project is
 * dropped.
 */
function bucketOf(type: string) {
  if (inCategory(type, 'livestock')) return 'livestock'
  return inCategory(type, 'infrastructure', 'food_processing', 'protected_agriculture')
    ? 'infrastructure'
    : 'plant'
}

/** Splits the projects' area by use, in percent of `whole`; if `whole` is 0, of their sum. */
export function splitArea(projects: (Land & { project_type: string })[], whole = 0) {
  const areas = { plant: 0, livestock: 0, infrastructure: 0 }
  for (const project of projects) areas[bucketOf(project.project_type)] += areaInDunums(project)
  const total = areas.plant + areas.livestock + areas.infrastructure
  // Follows the order of BUCKETS, not of size. Each percent is rounded by itself, so three equal
  // areas give 33 each, 99 together. With areas of 10 and 30 and a `whole` of 80, the percents are
  // 13 and 38, while `total` stays 40.
  const parts = BUCKETS.flatMap(({ key, label, color }) =>
    areas[key] > 0
      ? [
          {
            label,
            color,
            area: areas[key],
            percent: Math.round((areas[key] / (whole > 0 ? whole : total)) * 100),
          },
        ]
      : [],
  )
  return { total, parts }
}
