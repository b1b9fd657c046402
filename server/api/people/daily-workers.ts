/*
 * Serves day labourers through generic record routes, and logs the days they worked through a
 * separate POST route. That route checks the caller's role, then the worker, then whether the day
 * is taken, and inserts last.
 */
import { Hono } from 'hono'
import { ADMIN_LIKE_ROLES } from '../../../src/lib/roles'
import { requireRole, type Env, refuse } from '../request/context'
import { recordRoutes } from '../records/record-routes'
import { bodyOf, createRecord, type Kind, liveRecord } from '../records/records'

export const dailyWorkers = recordRoutes({
  table: 'workers',
  view: 'daily_workers',
  fields: ['full_name', 'national_id', 'phone', 'branch_id', 'daily_rate', 'status', 'notes'],
  links: { branch_id: 'branches' },
  writers: ADMIN_LIKE_ROLES,
})

const workLogKind: Kind = {
  table: 'daily_work_logs',
  fields: ['daily_worker_id', 'work_date', 'hours_worked', 'task_description', 'farm_name'],
}

export const workLogs = new Hono<Env>().post('/', async (context) => {
  requireRole(context, ADMIN_LIKE_ROLES)
  const { db, caller } = context.var
  const body = await bodyOf(context)
  // Comes before the lookup below, so a worker of another company answers 404, whatever has been
  // logged.
  await liveRecord(db, 'workers', { id: body.daily_worker_id })
  // Comparing the date as text means a malformed one matches nothing here instead of failing this
  // query.
  const isLogged = await db.row(
    `select from daily_work_logs where daily_worker_id = $1 and work_date::text = $2`,
    [body.daily_worker_id, body.work_date],
  )
  if (isLogged) refuse(409, 'دوام هذا العامل مسجّل لهذا اليوم من قبل')
  return context.json(await createRecord(db, workLogKind, body, { created_by: caller.id }), 201)
})
