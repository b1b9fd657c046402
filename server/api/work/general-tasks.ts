/*
 * Serves general tasks, with `recordRoutes` doing the common work from `taskKind` and two routes
 * of its own for changing and deleting. Those two also let the author of a task plan it, which
 * needs the stored row and not just the caller's role. An assignee may only report.
 */
import { Hono } from 'hono'
import { isAdminLike, PLANNER_ROLES } from '../../../src/lib/roles'
import { type ApiContext, type Env, refuseForbidden } from '../request/context'
import { recordRoutes, type RoutedKind } from '../records/record-routes'
import { archiveRecord, type Fields, liveRecord } from '../records/records'
import { withBranch } from '../records/with-branch'
import { changeWork, checkedWork, IS_MY_TASK, withNames, type WorkKind } from './work'

const taskKind: RoutedKind & WorkKind = {
  table: 'general_tasks',
  list: 'unpaged',
  writers: PLANNER_ROLES,
  select: withNames('general_tasks'),
  filters: ['task_type', 'status', 'priority'],
  isMine: IS_MY_TASK,
  reopenedAs: 'pending',
  // The work is checked first, and `withBranch` gets the result of that check.
  prepare: async (body, context) => withBranch(await checkedWork(body, context), context),
  fields: [
    'branch_id',
    'task_type',
    'title',
    'description',
    'priority',
    'due_date',
    'notes',
    'assigned_to',
    'images',
  ],
  links: { branch_id: 'branches' },
  progress: ['status', 'completed_at', 'notes', 'images'],
}

const mayPlan = ({ var: { caller } }: ApiContext, task: Fields) =>
  isAdminLike(caller.role) || task.created_by === caller.id

/**
 * Hono tries routes in the order in which they are added, so these two must stay ahead of
 * `recordRoutes`.
 */
export const generalTasks = new Hono<Env>()
  .patch('/:id', (context) =>
    changeWork(context, taskKind, (task, isAssignee) => ({
      mayPlan: mayPlan(context, task),
      mayReport: isAssignee,
    })),
  )
  .delete('/:id', async (context) => {
    const { db } = context.var
    const where = { id: context.req.param('id') }
    // The row is read first because `created_by` decides who may delete it.
    if (!mayPlan(context, await liveRecord(db, taskKind.table, where))) refuseForbidden()
    await archiveRecord(db, taskKind, where)
    return context.body(null, 204)
  })
  .route('/', recordRoutes(taskKind))
