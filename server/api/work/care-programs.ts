/*
 * Serves a farm's monthly care programs and their tasks. Whoever adds a program or a task must
 * pass `farmToPlan`, and the program row is then found or made by `programOf`, so a task can be
 * posted to a month that has no program yet. Archiving marks the program, reads its recurring
 * tasks together with those of later months, lets `nextTasksOf` work out what is due, and copies
 * the old rows into the programs of those months. Reading needs no planner and creates nothing.
 */
import { Hono } from 'hono'
import type { ApiContext, Db, Env } from '../request/context'
import { bodyOf, createRecord, readAll, removeRecord } from '../records/records'
import { requirePlanner, changeCare, CARE_PLAN_FIELDS, farmToPlan } from './care-tasks'
import { type RecurringTask, nextTasksOf } from './recurrence'
import {
  checkedMonth,
  checkedWork,
  NEXT_ASSIGNEE,
  RECURRENCE,
  moveSeries,
  type WorkKind,
} from './work'

const programKind = { table: 'care_programs', order: 'year_month desc' }

const taskKind: WorkKind = {
  table: 'care_program_tasks',
  select: `care_program_tasks.*, case when assigned_to is not null then jsonb_build_object(
    'full_name', name_of_assignee(assigned_to, subscription_id)) end as assigned_employee`,
  order: 'scheduled_date, created_at',
  fields: CARE_PLAN_FIELDS,
  progress: ['status', 'completed_at', 'execution_date', 'execution_notes', 'images'],
  // The arrow reads `taskKind` only when a task is moved, by which time the constant is set.
  afterMove: (db, id) => moveSeries(db, taskKind, id),
}

export const carePrograms = new Hono<Env>()
  .patch('/tasks/:id', (context) => changeCare(context, taskKind))
  .delete('/tasks/:id', async (context) => {
    requirePlanner(context)
    await removeRecord(context.var.db, taskKind, { id: context.req.param('id') })
    return context.body(null, 204)
  })
  .get('/:farm', async (context) =>
    context.json(await readAll(context, programKind, { farm_id: context.req.param('farm') })),
  )
  .post('/:farm', async (context) => {
    const farm = await farmToPlan(context)
    const { year_month } = await bodyOf(context)
    return context.json(await programOf(context.var.db, farm, checkedMonth(year_month)), 201)
  })
  .get('/:farm/:month', async (context) => {
    const { farm: farm_id, month: year_month } = context.req.param()
    // A month without a program is no error: the answer is a null program with an empty list of
    // tasks, and no row is created.
    const [program = null] = await readAll(context, programKind, { farm_id, year_month })
    const tasks = program ? await readAll(context, taskKind, { program_id: program.id }) : []
    return context.json({ program, tasks })
  })
  .post('/:farm/:month/tasks', async (context) => {
    const { db } = context.var
    const farm_id = await farmToPlan(context)
    const program = await programOf(db, farm_id, checkedMonth(context.req.param('month')))
    const body = await checkedWork(await bodyOf(context), context)
    // Farm and program come from the path, never from the body, so a task can't be planned into
    // another farm's program.
    const own = { farm_id, program_id: program.id }
    return context.json(await createRecord(db, taskKind, body, own), 201)
  })
  .post('/:farm/:month/archive', async (context) => context.json(await archiveProgram(context)))

/** A farm's one program of a month, created if it is missing. */
const programOf = (db: Db, farm: unknown, month: string) =>
  db.requireRow(
    `insert into care_programs (farm_id, year_month, title) values ($1, $2, $3)
     on conflict (farm_id, year_month) do update set title = care_programs.title returning *`,
    [farm, month, `برنامج ${month}`],
  )

/** The program keeps its tasks. Recurring work gets new ones in the month in which it is next due. */
async function archiveProgram(context: ApiContext) {
  const { db } = context.var
  const farm = await farmToPlan(context)
  const month = checkedMonth(context.req.param('month'))
  const program = await db.requireRow(
    `select id, status from care_programs where farm_id = $1 and year_month = $2`,
    [farm, month],
  )
  // A repeated request ends here, before any task is copied, so it adds no second set.
  if (program.status === 'archived') return { archived: 0, created: 0 }
  await db.rows(`update care_programs set status = 'archived' where id = $1`, [program.id])

  // The subquery passes on only `program_id` and `year_month`. Joining `care_programs` itself
  // would make unqualified columns such as `id`, `title` and `status` ambiguous. Later months are
  // read too, because a series that already has its next task there must get no other.
  const tasks = await db.rows<RecurringTask & { month: string; is_recurring: boolean }>(
    `select year_month as month, is_recurring, ${RECURRENCE}
     from care_program_tasks join (select id as program_id, year_month from care_programs) program
       using (program_id)
     where farm_id = $1 and year_month >= $2 order by scheduled_date, created_at`,
    [farm, month],
  )
  // This counts all tasks of the month, finished or not, whereas only recurring ones are repeated.
  const ofMonth = tasks.filter((task) => task.month === month)
  const planned = tasks.filter((task) => task.is_recurring)
  const nextTasks = nextTasksOf(
    planned.filter((task) => task.month === month),
    month,
    planned,
  )
  // Months written as YYYY-MM sort by time even as text, so the first is the earliest. Archiving
  // 2031-12 with monthly and quarterly work that began on 2031-12-05 gives 2032-01 and 2032-03. If
  // nothing is due the list is empty, and `next_month` drops out of the JSON.
  const months = [...new Set(nextTasks.map((task) => task.month))].sort()
  for (const next of months) {
    const { id } = await programOf(db, farm, next)
    // That month may have been archived before this one.
    await db.rows(`update care_programs set status = 'active' where id = $1`, [id])
    // Each entry carries the id of the task it repeats. Weekly work has several entries with one
    // id, and the join makes a row for each.
    const due = nextTasks.filter((task) => task.month === next)
    await db.rows(
      `insert into care_program_tasks (program_id, farm_id, task_type, title, description,
         scheduled_date, series_id, series_day, priority, recurrence_type, assigned_to)
       select $1, farm_id, task_type, title, description, next.date,
         coalesce(series_id, id), next.series_day, priority, recurrence_type, ${NEXT_ASSIGNEE}
       from care_program_tasks
         join jsonb_to_recordset($2) next (id uuid, date date, series_day date) using (id)`,
      [id, JSON.stringify(due)],
    )
  }
  return { archived: ofMonth.length, created: nextTasks.length, next_month: months[0] }
}
