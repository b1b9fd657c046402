import { Hono } from 'hono'
import { addMonths } from '../../../src/lib/dates'
import type { ApiContext, Db, Env } from '../context'
import { bodyOf, createRecord, readAll, removeRecord } from '../records'
import { allowPlanning, changeCare, plannedFarm } from './care-tasks'
import { checkedMonth, checkedWork, type WorkKind } from './work'

const programKind = { table: 'care_programs', order: 'year_month desc' }

const taskKind: WorkKind = {
  table: 'care_program_tasks',
  answer: `care_program_tasks.*, case when assigned_to is not null then jsonb_build_object(
    'full_name', name_of_assignee(assigned_to, subscription_id)) end as assigned_employee`,
  order: 'scheduled_date, created_at',
  fields: [
    'task_type',
    'title',
    'description',
    'scheduled_date',
    'priority',
    'is_recurring',
    'recurrence_type',
  ],
  progress: ['status', 'completed_at', 'execution_date', 'execution_notes', 'images'],
}

export const carePrograms = new Hono<Env>()
  .patch('/tasks/:id', (context) => changeCare(context, taskKind))
  .delete('/tasks/:id', async (context) => {
    allowPlanning(context)
    await removeRecord(context.var.db, taskKind, { id: context.req.param('id') })
    return context.body(null, 204)
  })
  .get('/:farm', async (context) =>
    context.json(await readAll(context, programKind, { farm_id: context.req.param('farm') })),
  )
  .post('/:farm', async (context) => {
    const farm = await plannedFarm(context)
    const { year_month } = await bodyOf(context)
    return context.json(await programOf(context.var.db, farm, checkedMonth(year_month)), 201)
  })
  .get('/:farm/:month', async (context) => {
    const { farm: farm_id, month: year_month } = context.req.param()
    const [program = null] = await readAll(context, programKind, { farm_id, year_month })
    const tasks = program ? await readAll(context, taskKind, { program_id: program.id }) : []
    return context.json({ program, tasks })
  })
  .post('/:farm/:month/tasks', async (context) => {
    const { db } = context.var
    const farm_id = await plannedFarm(context)
    const program = await programOf(db, farm_id, checkedMonth(context.req.param('month')))
    const body = await checkedWork(await bodyOf(context), context)
    const own = { farm_id, program_id: program.id }
    return context.json(await createRecord(db, taskKind, body, own), 201)
  })
  .post('/:farm/:month/archive', async (context) => context.json(await archiveProgram(context)))

/** A farm's one program of a month, made when it is missing. */
const programOf = (db: Db, farm: unknown, month: string) =>
  db.found(
    `insert into care_programs (farm_id, year_month, title) values ($1, $2, $3)
     on conflict (farm_id, year_month) do update set title = care_programs.title returning *`,
    [farm, month, `برنامج ${month}`],
  )

/** The program keeps its tasks; the recurring ones are opened again in the next month's. */
async function archiveProgram(context: ApiContext) {
  const { db } = context.var
  const farm = await plannedFarm(context)
  const month = checkedMonth(context.req.param('month'))
  const program = await db.found(
    `select id, status from care_programs where farm_id = $1 and year_month = $2`,
    [farm, month],
  )
  if (program.status === 'archived') return { archived: 0, created: 0 }
  await db.rows(`update care_programs set status = 'archived' where id = $1`, [program.id])
  const tasks = await readAll(context, taskKind, { program_id: program.id })
  const archived = tasks.length
  if (!tasks.some((task) => task.is_recurring)) return { archived, created: 0 }

  const next_month = addMonths(month, 1)
  const next = await programOf(db, farm, next_month)
  const created = await db.rows(
    `insert into care_program_tasks (program_id, farm_id, task_type, title, description,
       scheduled_date, priority, recurrence_type, assigned_to)
     select $2, farm_id, task_type, title, description,
       scheduled_date + interval '1 month', priority, recurrence_type, assigned_to
     from care_program_tasks task where program_id = $1 and is_recurring and not exists (
       select from care_program_tasks planned where program_id = $2 and title = task.title
         and scheduled_date = task.scheduled_date + interval '1 month')
     returning id`,
    [program.id, next.id],
  )
  return { archived, created: created.length, next_month }
}
