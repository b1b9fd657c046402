import { PROJECT_TYPE_CATEGORIES } from '@/lib/projects/project-types'
import type { FarmProject } from '../../records/farm'
import { PROJECT_CATEGORY_GROUPS, type ProjectGroup } from '../../vocabulary/project-groups'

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
