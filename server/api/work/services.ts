/*
 * Serves agricultural services through the common record routes, with its own route for changes.
 * Planners are known by their role alone, so having created a service gives no right to plan it,
 * and its assignee may only report.
 */
import { Hono } from 'hono'
import { PLANNER_ROLES } from '../../../src/lib/roles'
import type { Env } from '../request/context'
import { recordRoutes, type RoutedKind } from '../records/record-routes'
import { withBranch } from '../records/with-branch'
import { changeWork, checkedDatedWork, withNames, type WorkKind } from './work'

/**
 * `status` stands in both lists, so it can be set when a service is planned and when it is
 * reported on. The completion fields and `images` belong to reports alone.
 */
const serviceKind: RoutedKind & WorkKind = {
  table: 'agricultural_services',
  list: 'unpaged',
  writers: PLANNER_ROLES,
  select: `${withNames('agricultural_services')},
    (select owner_name from farms where id = farm_id) as owner_name`,
  search: ['title', 'description', 'location'],
  filters: ['service_type', 'status', 'farm_id'],
  // Unlike general tasks, services go through the check for dated work before a branch is filled
  // in.
  prepare: async (body, context) => withBranch(await checkedDatedWork(body, context), context),
  fields: [
    'branch_id',
    'farm_id',
    'service_type',
    'title',
    'description',
    'location',
    'scheduled_date',
    'cost',
    'notes',
    'status',
    'assigned_to',
  ],
  links: { branch_id: 'branches', farm_id: 'farms' },
  progress: ['status', 'completion_date', 'completion_notes', 'images'],
}

export const agriculturalServices = new Hono<Env>()
  .patch('/:id', (context) =>
    changeWork(context, serviceKind, (_, isAssignee) => ({
      mayPlan: PLANNER_ROLES.includes(context.var.caller.role),
      mayReport: isAssignee,
    })),
  )
  .route('/', recordRoutes(serviceKind))
