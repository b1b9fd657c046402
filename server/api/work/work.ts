import { isOpen } from '../../../src/features/work/work'
import { type ApiContext, type Db, refuse, refuseForbidden } from '../request/context'
import { type Fields, bodyOf, changeRecord, type Kind, liveRecord } from '../records/records'

/** A kind of work. Those who plan it set its `fields`, those who do it only its `progress`. */
export type WorkKind = Kind & {
  fields: readonly string[]
  progress: readonly string[]
  /** The condition for the caller's own work, if it isn't `IS_MINE`. */
  isMine?: string
  /** The status with which the assignee may reopen closed work, such as after a wrong press. */
  reopenedAs?: string
  /** Runs when a row got a new date. */
  afterMove?: (db: Db, id: unknown) => Promise<unknown>
}

/** A row with the names of its farm and its assignee. */
export const withNames = (table: string) => `${table}.*,
  name_of_farm(farm_id, subscription_id) as farm_name,
  name_of_assignee(assigned_to, subscription_id) as assigned_name`

export const IS_MINE = '(assigned_to in (select my_assignments()))'

/** A general task without an assignee is open to all field staff. */
export const IS_MY_TASK = `(${IS_MINE} or assigned_to is null and (select is_field_staff()))`

export const IS_OPEN = `status not in ('completed', 'cancelled')`

/** Care tasks that count: live ones, and finished ones that were archived with their month. */
export const COUNTED_CARE = `(archived_at is null or not ${IS_OPEN})`

/** The columns of a `RecurringTask`. */
export const RECURRENCE = `id, coalesce(series_id, id) as series_id, title, recurrence_type,
  scheduled_date::text, coalesce(series_day, scheduled_date)::text as series_day`

/** Lets a series go on from the task's new date, unless it has several tasks in a month. */
export const moveSeries = (db: Db, { table }: Kind, id: unknown) =>
  db.rows(
    `update ${table} set series_day = null where id = $1 and recurrence_type not like '%weekly'`,
    [id],
  )

/**
 * The assignee of the next task in a series: nobody, if the employee has been archived. `assigned_to`
 * is the id of an employee or of a login, and a login stays if another employee has it now.
 */
export const NEXT_ASSIGNEE = `case when (assigned_to in (
    select unnest(array[id, user_id]) from employees where archived_at is not null
    except select unnest(array[id, user_id]) from employees where archived_at is null
  )) is not true then assigned_to end`

const STATUSES = ['pending', 'scheduled', 'in_progress', 'completed', 'cancelled']

/** Refuses an empty title, an unknown status, and a farm or an assignee of another company. */
export async function checkedWork(body: Fields, { var: { db, caller } }: ApiContext) {
  const { title, status, farm_id, assigned_to } = body
  if (title !== undefined && !String(title ?? '').trim()) refuse(400, 'العنوان مطلوب')
  if (status !== undefined && !STATUSES.includes(String(status))) refuse(400, 'الحالة غير معروفة')
  if (farm_id) await liveRecord(db, 'farms', { id: farm_id })
  if (assigned_to) {
    const { name } = await db.requireRow(`select name_of_assignee($1, $2) as name`, [
      assigned_to,
      caller.subscriptionId,
    ])
    if (name === null) refuse(400, 'الموظف غير موجود')
  }
  return body
}

export async function checkedDatedWork(body: Fields, context: ApiContext) {
  if (!body.scheduled_date) refuse(400, 'التاريخ مطلوب')
  return checkedWork(body, context)
}

/** Sets the time of completion for a completed status, and clears it for any other. */
function withCompletion(body: Fields, stored: Fields, { var: { caller } }: ApiContext): Fields {
  if (body.status === undefined) return body
  if (body.status !== 'completed')
    return { ...body, completed_at: null, completed_by: null, completion_date: null }
  const completed_at = body.completed_at ?? stored.completed_at ?? new Date().toISOString()
  return { ...body, completed_at, completed_by: caller.id }
}

/** Refuses work that the caller can't see, and says so if it is now assigned to somebody else. */
export async function requireInSight(
  { var: { db, caller } }: ApiContext,
  table: string,
  id: unknown,
  refusal = 'لم يعد هذا العمل مسندًا إليك',
) {
  if (await db.row(`select from ${table} where id = $1`, [id])) return
  await db.withoutPolicies(() =>
    db.requireRow(
      `select from ${table} where id = $1 and subscription_id is not distinct from $2`,
      [id, caller.subscriptionId],
    ),
  )
  refuse(403, refusal)
}

type Rights = { mayPlan: boolean; mayReport: boolean }

/** Changes the work that the address names, if the caller has the rights for it. */
export async function changeWork(
  context: ApiContext,
  kind: WorkKind,
  rightsTo: (stored: Fields, isAssignee: boolean) => Rights,
) {
  const { db } = context.var
  const where = { id: context.req.param('id') }
  await requireInSight(context, kind.table, where.id)
  const stored = await liveRecord(db, kind.table, where)
  const isAssignee = !!(await db.row(
    `select from (select $1::uuid as assigned_to) work where ${kind.isMine ?? IS_MINE}`,
    [stored.assigned_to],
  ))
  const { mayPlan, mayReport } = rightsTo(stored, isAssignee)
  const changeable = { ...kind, fields: [...new Set([...kind.fields, ...kind.progress])] }
  const body = await checkedWork(await bodyOf(context, changeable.fields), context)
  const isPlanning = kind.fields.some((name) => name in body && !kind.progress.includes(name))
  if (!mayPlan && (isPlanning || !mayReport)) refuseForbidden()
  const wasOpen = isOpen({ status: String(stored.status) })
  const isReopening = !wasOpen && isOpen({ status: String(body.status ?? stored.status) })
  const mayReopen = mayPlan || body.status === kind.reopenedAs
  if (isReopening && !mayReopen) refuse(409, 'أُغلق هذا العمل، ولا يعيد فتحه إلا من يخطط له')

  // Without policies, because whoever assigns work to somebody else may no longer see it.
  const changed = await db.withoutPolicies(async () => {
    const row = await changeRecord(db, changeable, where, withCompletion(body, stored, context))
    if (row.scheduled_date !== stored.scheduled_date) await kind.afterMove?.(db, row.id)
    return row
  })
  return context.json(changed)
}

export const checkedMonth = (month: unknown) =>
  typeof month === 'string' && /^\d{4}-(0[1-9]|1[0-2])$/.test(month)
    ? month
    : refuse(400, 'الشهر غير صالح')
