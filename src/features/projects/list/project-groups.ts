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
 * The groups under which a farm's projects are shown. Their keys are categories of the project
 * catalogue, all but `_other`, which gathers what is in none of them. Whatever grows on trees is
 * among these.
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
 * The look of a project's card goes by its first category, which may be finer than the group it is
 * shown in: what has no look of its own looks like trees.
 */
export function lookOfType(type: string): ProjectGroup {
  const category = Object.keys(PROJECT_TYPE_CATEGORIES).find((key) =>
    PROJECT_TYPE_CATEGORIES[key]?.includes(type),
  )
  return PROJECT_CATEGORY_GROUPS.find(({ key }) => key === category) ?? PROJECT_CATEGORY_GROUPS[0]!
}
