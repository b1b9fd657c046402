/*
 * Sorts a farm's projects into the fixed categories of the report. CATEGORIES holds the look of
 * each category and what its card may show; reportCategories adds the matching projects to a copy
 * of each. The summary tiles and the category cards both draw on that result.
 */
import { type FarmProject, PROJECT_TYPE_CATEGORIES, TREE_TYPE_SET } from '@/features/farm-records'
import { REPORT_COLORS } from './report-colors'

type ReportCategory = {
  key: string
  tile: string
  emoji: string
  title: string
  color: string
  /** For a kind of project without an icon of its own. */
  icon: string
  /**
   * A missing flag counts as false: livestock shows costs but no area, and infrastructure shows
   * neither.
   */
  hasArea?: boolean
  hasCosts?: boolean
}

/**
 * The order here is the order of tiles and cards. Except for `trees`, each key must also be a key
 * of PROJECT_TYPE_CATEGORIES, or its category stays empty.
 */
const CATEGORIES: ReportCategory[] = [
  {
    key: 'trees',
    tile: '🌳 أشجار',
    emoji: '🌳',
    title: 'الأشجار المثمرة',
    color: REPORT_COLORS.leaf,
    icon: '🌿',
    hasArea: true,
    hasCosts: true,
  },
  {
    key: 'crops',
    tile: '🌾 محاصيل',
    emoji: '🌾',
    title: 'المحاصيل الحقلية',
    color: REPORT_COLORS.harvest,
    icon: '🌾',
    hasArea: true,
    hasCosts: true,
  },
  {
    key: 'vegetables',
    tile: '🥬 خضروات',
    emoji: '🥬',
    title: 'الخضروات',
    color: REPORT_COLORS.leaf,
    icon: '🥬',
    hasArea: true,
    hasCosts: true,
  },
  {
    key: 'livestock',
    tile: '🐾 حيواني',
    emoji: '🐾',
    title: 'المشاريع الحيوانية',
    color: REPORT_COLORS.soil,
    icon: '🐑',
    hasCosts: true,
  },
  {
    key: 'infrastructure',
    tile: '🏗️ بنية',
    emoji: '🏗️',
    title: 'البنية التحتية والمنشآت',
    color: REPORT_COLORS.stone,
    icon: '🏚️',
  },
]

/**
 * Trees have a set of their own; the others are looked up by key. An unknown key gives undefined,
 * which `filter` treats as no match.
 */
const isIn = (category: string, type: string) =>
  category === 'trees' ? TREE_TYPE_SET.has(type) : PROJECT_TYPE_CATEGORIES[category]?.includes(type)

/** A project of any other category appears only in the donut chart. */
export const reportCategories = (projects: FarmProject[]) =>
  CATEGORIES.map((category) => ({
    ...category,
    projects: projects.filter(({ project_type }) => isIn(category.key, project_type)),
  }))

/**
 * Derived from the function, so a field added to ReportCategory reaches the cards' props without a
 * second declaration.
 */
export type CategoryWithProjects = ReturnType<typeof reportCategories>[number]
