import { Hono } from 'hono'
import { farmRights } from '../../../src/features/farm-records/farm/farm-rights'
import { MONTH_WITHOUT_DATE } from '../../../src/features/work/work'
import { monthOf } from '../../../src/lib/dates'
import {
  type ApiContext,
  type Db,
  type Env,
  refuse,
  refuseCustomers,
  refuseForbidden,
} from '../request/context'
import { archiveRecord, bodyOf, createRecord, liveRecord } from '../records/records'
import { type RecurringTask, nextTasksOf, tasksIn, withMonth } from './recurrence'
import {
  changeWork,
  checkedDatedWork,
  checkedMonth,
  COUNTED_CARE,
  IS_MINE,
  IS_OPEN,
  NEXT_ASSIGNEE,
  RECURRENCE,
  requireInSight,
  moveSeries,
  withNames,
  type WorkKind,
} from './work'

/** The fields that plan a care task, both in a farm's own list and in a program. */
export const CARE_PLAN_FIELDS = [
  'task_type',
  'title',
  'description',
  'scheduled_date',
  'priority',
  'is_recurring',
  'recurrence_type',
]

const careTaskKind: WorkKind = {
  table: 'monthly_care_tasks',
  fields: [...CARE_PLAN_FIELDS, 'assigned_to'],
  progress: ['status', 'completed_at', 'completed_by', 'notes', 'images'],
  afterMove: async (db, id) => {
    await moveSeries(db, careTaskKind, id)
    await addRestOfMonth(db, id)
  },
}

const MONTH_OF_CARE = `coalesce(to_char(scheduled_date, 'YYYY-MM'), '${MONTH_WITHOUT_DATE}')`

export function requirePlanner({ var: { caller } }: ApiContext) {
  if (!farmRights(caller.role).canEditCare) refuseForbidden()
}

/** The id of the requested farm, if the caller may plan its care. */
export async function farmToPlan(context: ApiContext) {
  requirePlanner(context)
  const farm = await liveRecord(context.var.db, 'farms', { id: context.req.param('farm') })
  return farm.id
}

/** Whoever works on farms reports on all care there, others only on what is assigned to them. */
export const changeCare = (context: ApiContext, kind: WorkKind) =>
  changeWork(context, kind, (_, isAssignee) => {
    const { canEditCare, canEdit } = farmRights(context.var.caller.role)
    return { mayPlan: canEditCare, mayReport: canEdit || isAssignee }
  })

/** Open tasks come first. An archived farm has no name here, so its tasks are left out. */
const readCareTasks = (context: ApiContext, condition: string) =>
  context.var.db.rows(
    // Without `offset 0`, PostgreSQL would look up each farm's name twice.
    `select * from (
       select ${withNames('task')} from monthly_care_tasks task
       where archived_at is null and (${condition}) offset 0
     ) task where farm_name is not null order by ${IS_OPEN} desc, scheduled_date, id`,
  )

export const careTasks = new Hono<Env>()
  .get('/my-tasks', async (context) =>
    context.json(await readCareTasks(context, `${IS_MINE} or farm_id in (select my_farms())`)),
  )
  .get('/care-tasks/pending', async (context) =>
    context.json({ data: await readCareTasks(context, IS_OPEN) }),
  )
  .patch('/care-tasks/:id', (context) => changeCare(context, careTaskKind))
  .delete('/care-tasks/:id', async (context) => {
    requirePlanner(context)
    await archiveRecord(context.var.db, careTaskKind, { id: context.req.param('id') })
    return context.body(null, 204)
  })
  .post('/farms/:farm/care-tasks', async (context) => {
    const own = { farm_id: await farmToPlan(context), created_by: context.var.caller.id }
    const body = await checkedDatedWork(await bodyOf(context), context)
    const task = await createRecord(context.var.db, careTaskKind, body, own)
    await addRestOfMonth(context.var.db, task.id)
    return context.json(task, 201)
  })
  .post('/farms/:farm/care-tasks/archive-month', async (context) =>
    context.json(await archiveMonth(context)),
  )
  .post('/task-logs', async (context) => {
    const { db, caller } = context.var
    refuseCustomers(context)
    const body = await bodyOf(context)
    await requireInSight(context, 'monthly_care_tasks', body.task_id)
    const logKind = { table: 'task_logs', fields: ['task_id', 'status', 'notes'] }
    return context.json(await createRecord(db, logKind, body, { employee_id: caller.id }), 201)
  })
  .post('/task-assignment-notify', async (context) => {
    requirePlanner(context)
    const { db, caller } = context.var
    const { assignee_id, task_title, farm_name, task_id = null } = await bodyOf(context)
    const text = [task_title, farm_name].filter(Boolean).join(' — ')
    // An employee without a login gets no notification.
    await db.withoutPolicies(() =>
      db.rows(
        `insert into notifications (user_id, type, title, body, related_id, data)
         select id, 'task_assigned', 'مهمة جديدة مسندة إليك', $3, $4::uuid,
           jsonb_build_object('related_id', $4::uuid)
         from profiles where id = $1 and subscription_id is not distinct from $2`,
        [assignee_id, caller.subscriptionId, text, task_id],
      ),
    )
    return context.body(null, 204)
  })

/**
 * Adds the later tasks that weekly care has in the month of its first one. If there are none, and
 * the first is moved, they are worked out again from its new date.
 */
async function addRestOfMonth(db: Db, id: unknown) {
  const task = await db.row<RecurringTask>(
    `select ${RECURRENCE} from monthly_care_tasks
     where id = $1 and is_recurring and series_day is null`,
    [id],
  )
  const first = task?.scheduled_date
  if (!first) return
  const rest = tasksIn(monthOf(first), task).filter(({ date }) => date! > first)
  if (rest.length === 0) return
  // With a `series_day`, moving this task adds no others again.
  await db.rows(`update monthly_care_tasks set series_day = scheduled_date where id = $1`, [id])
  await addTasks(db, rest)
}

const addTasks = (db: Db, tasks: ReturnType<typeof tasksIn>) =>
  db.rows(
    `insert into monthly_care_tasks (farm_id, task_type, title, description, scheduled_date,
       series_id, series_day, priority, is_recurring, recurrence_type, assigned_to, created_by)
     select farm_id, task_type, title, description, next.date,
       coalesce(series_id, id), next.series_day, priority, is_recurring, recurrence_type,
       ${NEXT_ASSIGNEE}, created_by
     from monthly_care_tasks
       join jsonb_to_recordset($1) next (id uuid, date date, series_day date) using (id)`,
    [JSON.stringify(tasks)],
  )

/** Archives a month's finished tasks, and adds new ones where recurring care is next due. */
async function archiveMonth(context: ApiContext) {
  const { db } = context.var
  const farm = await farmToPlan(context)
  const month = checkedMonth((await bodyOf(context)).yearMonth)
  const ofMonth = `farm_id = $1 and archived_at is null and ${MONTH_OF_CARE} = $2`
  const unfinished = `select from monthly_care_tasks where ${ofMonth} and is_recurring and ${IS_OPEN}`
  if (await db.row(unfinished, [farm, month])) refuse(409, 'في هذا الشهر مهام متكررة لم تُنجز بعد')

  const planned = await db.rows<RecurringTask>(
    `select ${RECURRENCE} from monthly_care_tasks
     where farm_id = $1 and is_recurring and ${COUNTED_CARE}`,
    [farm],
  )
  const archived = await db.rows<RecurringTask & { is_recurring: boolean }>(
    `update monthly_care_tasks set archived_at = now()
     where ${ofMonth} and not ${IS_OPEN}
     returning is_recurring, ${RECURRENCE}`,
    [farm, month],
  )
  const nextTasks = nextTasksOf(
    archived.filter((task) => task.is_recurring),
    month,
    planned.map(withMonth),
  )
  await addTasks(db, nextTasks)
  return { archived: archived.length, created: nextTasks.length }
}
