import type { BadgeVariant } from '@/ui/badge'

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

/** A status that is not here takes the muted badge. */
export const PROJECT_STATUS_BADGES: Record<string, BadgeVariant> = {
  establishing: 'accent',
  active: 'primary',
  producing: 'success',
  paused: 'warning',
  completed: 'muted',
  cancelled: 'muted',
}

/** The slices of a farm's project donuts, used in this order and then again from the start. */
export const DONUT_COLORS = [
  '#1d4ed8',
  '#16a34a',
  '#dc2626',
  '#d97706',
  '#7c3aed',
  '#0891b2',
  '#be123c',
  '#65a30d',
  '#ea580c',
  '#6d28d9',
  '#0284c7',
  '#15803d',
  '#b91c1c',
  '#a16207',
  '#9333ea',
  '#0e7490',
  '#166534',
  '#92400e',
  '#c2410c',
  '#4f46e5',
]
