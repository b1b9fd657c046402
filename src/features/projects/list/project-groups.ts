import { type FarmProject, PROJECT_TYPE_CATEGORIES, TREE_TYPE_SET } from '@/features/farm-records'
import { HUES } from '@/ui/colors'

export type ProjectGroup = {
  key: string
  label: string
  icon: string
  color: string
  background: string
}

/**
 * The groups in which a farm's projects are listed. Their keys are categories of the project
 * catalogue, except `_other` for all that is in none of these. Whatever grows on trees is in
 * `trees`.
 */
const PROJECT_CATEGORY_GROUPS: readonly ProjectGroup[] = [
  { key: 'trees', label: 'الأشجار', icon: '🌳', color: HUES.forest, background: HUES.paleGreen },
  {
    key: 'livestock',
    label: 'الثروة الحيوانية',
    icon: '🐾',
    color: HUES.brown,
    background: HUES.paleAmber,
  },
  { key: 'crops', label: 'المحاصيل', icon: '🌾', color: HUES.yellow, background: HUES.paleYellow },
  {
    key: 'vegetables',
    label: 'الخضروات',
    icon: '🥦',
    color: HUES.darkGreen,
    background: HUES.paleGreen,
  },
  {
    key: 'spices',
    label: 'البهارات والتوابل',
    icon: '🌿',
    color: HUES.darkViolet,
    background: HUES.paleViolet,
  },
  { key: 'legumes', label: 'البقوليات', icon: '🫘', color: HUES.lime, background: '#f7fee7' },
  {
    key: 'food_processing',
    label: 'التصنيع الغذائي',
    icon: '🥒',
    color: HUES.teal,
    background: '#f0fdfa',
  },
  {
    key: 'medical_herbs',
    label: 'الأعشاب الطبية',
    icon: '🌿',
    color: HUES.violet,
    background: HUES.paleViolet,
  },
  {
    key: 'specialty',
    label: 'مشاريع نوعية',
    icon: '✨',
    color: HUES.darkPink,
    background: '#fdf2f8',
  },
  {
    key: 'protected_agriculture',
    label: 'الزراعة المحمية',
    icon: '🏡',
    color: HUES.navy,
    background: '#eff6ff',
  },
  { key: '_other', label: 'مشاريع أخرى', icon: '📋', color: HUES.darkSlate, background: '#f8fafc' },
]

function groupOfType(type: string) {
  if (TREE_TYPE_SET.has(type)) return 'trees'
  const group = PROJECT_CATEGORY_GROUPS.find(({ key }) =>
    PROJECT_TYPE_CATEGORIES[key]?.includes(type),
  )
  return group?.key ?? '_other'
}

export const groupProjects = (projects: FarmProject[]) =>
  PROJECT_CATEGORY_GROUPS.map((group) => ({
    ...group,
    projects: projects.filter((project) => groupOfType(project.project_type) === group.key),
  }))

/**
 * Icon and colours of a project's card, by its type's first category. If that is no group, they are
 * those of trees: so wheat, a grain, is listed among the crops, but looks like a tree.
 */
export function lookOfType(type: string): ProjectGroup {
  const category = Object.keys(PROJECT_TYPE_CATEGORIES).find((key) =>
    PROJECT_TYPE_CATEGORIES[key]?.includes(type),
  )
  return PROJECT_CATEGORY_GROUPS.find(({ key }) => key === category) ?? PROJECT_CATEGORY_GROUPS[0]!
}
