import type { FarmProject } from '@/features/farm-records'
import { PROJECT_TYPE_CATEGORIES } from '@/lib/projects/project-types'

export type ProjectGroup = {
  key: string
  label: string
  icon: string
  color: string
  background: string
}

/**
 * The groups under which a farm's projects are shown. Their keys are categories of the project
 * catalogue, all but `_other`, which gathers what is in none of them.
 */
export const PROJECT_CATEGORY_GROUPS: readonly ProjectGroup[] = [
  { key: 'trees', label: 'الأشجار', icon: '🌳', color: '#166534', background: '#f0fdf4' },
  {
    key: 'livestock',
    label: 'الثروة الحيوانية',
    icon: '🐾',
    color: '#92400e',
    background: '#fffbeb',
  },
  { key: 'crops', label: 'المحاصيل', icon: '🌾', color: '#ca8a04', background: '#fefce8' },
  { key: 'vegetables', label: 'الخضروات', icon: '🥦', color: '#15803d', background: '#f0fdf4' },
  {
    key: 'spices',
    label: 'البهارات والتوابل',
    icon: '🌿',
    color: '#6d28d9',
    background: '#f5f3ff',
  },
  { key: 'legumes', label: 'البقوليات', icon: '🫘', color: '#65a30d', background: '#f7fee7' },
  {
    key: 'food_processing',
    label: 'التصنيع الغذائي',
    icon: '🥒',
    color: '#0f766e',
    background: '#f0fdfa',
  },
  {
    key: 'medical_herbs',
    label: 'الأعشاب الطبية',
    icon: '🌿',
    color: '#7c3aed',
    background: '#f5f3ff',
  },
  { key: 'specialty', label: 'مشاريع نوعية', icon: '✨', color: '#be185d', background: '#fdf2f8' },
  {
    key: 'protected_agriculture',
    label: 'الزراعة المحمية',
    icon: '🏡',
    color: '#1e40af',
    background: '#eff6ff',
  },
  { key: '_other', label: 'مشاريع أخرى', icon: '📋', color: '#475569', background: '#f8fafc' },
]

const groupOfType = (type: string) =>
  PROJECT_CATEGORY_GROUPS.find(({ key }) => PROJECT_TYPE_CATEGORIES[key]?.includes(type))?.key ??
  '_other'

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
