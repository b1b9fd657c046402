import { FARM_MANAGE_ROLES } from '../../../src/features/farm-records/farm-rights'
import { isOutsider } from '../context'
import { recordRoutes, type RoutedKind } from '../record-routes'
import { type Body, isBody } from '../records'

export const projectKind: RoutedKind = {
  table: 'farm_projects',
  under: { farm: 'farms' },
  writers: FARM_MANAGE_ROLES,
  list: 'bare',
  order: 'created_at, id',
  shown: (project, caller) => (isOutsider(caller) ? withoutHiddenFigures(project) : project),
  fields: `project_type name area quantity unit status is_completed details notes founding_capital
    start_date end_date planting_date harvest_date show_costs_to_investor show_revenue_to_investor
    show_profit_to_investor data`.split(/\s+/),
}

export const farmProjects = recordRoutes(projectKind)

const costs = ['founding_capital', 'costs', 'direct_cost', 'cost_method']
const revenue = ['revenues', 'production_entries']

function withoutHiddenFigures(project: Body): Body {
  const hidden = [
    ...(project.show_costs_to_investor === false ? costs : []),
    ...(project.show_revenue_to_investor === false ? revenue : []),
  ]
  const without = (fields: Body) =>
    Object.fromEntries(Object.entries(fields).filter(([name]) => !hidden.includes(name)))
  return { ...without(project), data: isBody(project.data) ? without(project.data) : null }
}
