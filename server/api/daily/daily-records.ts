import { Hono } from 'hono'
import { isRecord } from '../../../src/lib/json'
import {
  isHerdSale,
  MAX_DAILY_RECORDS,
} from '../../../src/features/farm-records/daily/daily-record'
import { FARM_WORK_ROLES } from '../../../src/features/farm-records/farm/farm-rights'
import { FARM_MONEY_KEYS } from '../../../src/features/farm-records/farm/investor-visibility'
import { decimalsOf } from '../../../src/lib/amount'
import { enteredAt } from '../request/entered-at'
import {
  requireRole,
  type ApiContext,
  type Db,
  type Env,
  isCustomer,
  refuse,
} from '../request/context'
import { updateHerdFromRecord } from '../livestock/follow-record'
import {
  type Fields,
  bodyOf,
  changeRecord,
  createRecord,
  type Kind,
  liveRecord,
  removeRecord,
  wholeNumber,
} from '../records/records'

const fields = [
  'project_category',
  'record_date',
  'operations_performed',
  'production_quantity',
  'production_unit',
  'costs_amount',
  'costs_notes',
  'sale_status',
  'sale_quantity',
  'stored_quantity',
  'sale_price_per_unit',
  'total_revenue',
  'buyer_name',
  'extra_data',
  'notes',
]
const recordKind: Kind = { table: 'daily_records', fields }

/** A change ignores the last three. */
const sentFields = [...fields, 'farm_id', 'project_id', 'record_source']

export const dailyRecords = new Hono<Env>()
  .get('/', async (context) => {
    const { farm_id, project_id, animal_id, limit } = context.req.query()
    const records = await readDailyRecords(context, farm_id ?? refuse(400, 'المزرعة مطلوبة'), {
      projectId: project_id,
      where: `$1::text is null or record.extra_data->'treatment_animal_ids' ? $1
        or record.extra_data->'vaccine_animal_ids' ? $1`,
      values: [animal_id ?? null],
      limit: Math.min(wholeNumber(limit) || MAX_DAILY_RECORDS, MAX_DAILY_RECORDS),
    })
    return context.json({ records })
  })
  .post('/', async (context) => {
    requireRole(context, FARM_WORK_ROLES)
    const body = await bodyOf(context, sentFields)
    // Other sources, such as sales from the stock, are set only by the paths that check them.
    const record_source = isHerdSale(body) ? body.record_source : null
    return context.json(await bookRecord(context, { ...body, record_source }), 201)
  })
  .patch('/:id', async (context) => {
    const { db } = context.var
    const stored = await recordToChange(context)
    const body = await bodyOf(context, sentFields)
    const changed = await changeRecord(db, recordKind, { id: stored.id }, body)
    await updateHerdFromRecord(db, stored, changed)
    const isSaleChanged = ['sale_quantity', 'sale_price_per_unit'].some(
      (name) => changed[name] !== stored[name],
    )
    return context.json(
      isSaleChanged && body.total_revenue == null ? await withRevenue(db, changed) : changed,
    )
  })
  .delete('/:id', async (context) => {
    const stored = await recordToChange(context)
    await removeRecord(context.var.db, recordKind, { id: stored.id })
    await updateHerdFromRecord(context.var.db, stored)
    return context.body(null, 204)
  })

async function recordToChange(context: ApiContext) {
  requireRole(context, FARM_WORK_ROLES)
  const { db } = context.var
  const record = await liveRecord(db, 'daily_records', { id: context.req.param('id') })
  await liveRecord(db, 'farms', { id: record.farm_id })
  if (isHerdSale(record)) refuse(409, 'هذا سجل بيع من القطيع، ولا يمكن تعديله أو حذفه')
  return record
}

/**
 * Books a record in the caller's name: of a project, or of the whole farm without `project_id`. The
 * database updates the stock. If no revenue is given, it is quantity times price. The route has to
 * check the role.
 */
export async function bookRecord(context: ApiContext, entry: Fields) {
  const { db, caller } = context.var
  const { farm_id, project_id = null, record_source = null } = entry
  if (!entry.record_date) refuse(400, 'التاريخ مطلوب')
  await liveRecord(db, 'farms', { id: farm_id })
  if (project_id) await liveRecord(db, 'farm_projects', { id: project_id, farm_id })
  const item = isRecord(entry.extra_data) && entry.extra_data.nursery_item_id
  if (item) await liveRecord(db, 'nursery_items', { id: item, project_id })

  const created_at = new Date(enteredAt(context)).toISOString()
  const own = { farm_id, project_id, record_source, entered_by: caller.id, created_at }
  const record = await createRecord(db, recordKind, entry, own)
  await updateHerdFromRecord(db, undefined, record)
  return record.total_revenue === null ? withRevenue(db, record) : record
}

async function withRevenue(db: Db, { id, farm_id }: Fields) {
  const { currency } = await db.requireRow<{ currency: string }>(
    `select currency from farms where id = $1`,
    [farm_id],
  )
  return db.requireRow(
    `update daily_records set total_revenue = round(sale_quantity * sale_price_per_unit, $2)
     where id = $1 returning *`,
    [id, decimalsOf(currency)],
  )
}

type Wanted = {
  projectId?: string
  /** Another condition on `record`, in SQL; never text from a request. `values` are its $1, $2 and so on. */
  where?: string
  values?: unknown[]
  limit: number
  offset?: number
}

/** What animals yield is stored in `extra_data`. */
const YIELDS = ['milk_quantity', 'honey_quantity', 'egg_count']

/**
 * A farm's records, the newest first. Customers don't get the money that a project hides, nor, in a
 * list of the whole farm, the money that the farm hides. If the farm hides its projects or its
 * production, they don't get these either.
 */
export async function readDailyRecords(context: ApiContext, farmId: string, wanted: Wanted) {
  const { db, caller } = context.var
  const farm = await db.requireRow<{ shown: Record<string, boolean> | null }>(
    `select investor_visibility as shown from farms where id = $1`,
    [farmId],
  )
  const hides = (section: string) => isCustomer(caller) && farm.shown?.[section] === false
  if (wanted.projectId && hides('projects')) return []
  const values = [...(wanted.values ?? [])]
  const value = (given: unknown) => `$${values.push(given)}`
  // Whoever sees the farm may read the names of its records' authors, but not their profiles.
  const rows = await db.withoutPolicies(() =>
    db.rows(
      `select record.*, show_costs_to_investor, show_revenue_to_investor,
         case when project.id is not null then
           jsonb_build_object('name', project.name, 'project_type', project.project_type) end
           as project,
         (select jsonb_build_object('full_name', full_name) from profiles where id = entered_by)
           as entered_by_profile
       from daily_records record left join farm_projects project on project.id = project_id
       where (${wanted.where ?? 'true'}) and project.archived_at is null and record.farm_id = ${value(farmId)}
         ${wanted.projectId ? `and project_id = ${value(wanted.projectId)}` : ''}
       order by record_date desc, record.created_at desc, record.id desc
       limit ${value(wanted.limit)} offset ${value(wanted.offset ?? 0)}`,
      values,
    ),
  )
  const shown = wanted.projectId ? null : farm.shown
  return rows.map(({ show_costs_to_investor, show_revenue_to_investor, ...record }) => {
    if (!isCustomer(caller)) return record
    if (show_costs_to_investor === false || shown?.[FARM_MONEY_KEYS.costs] === false) {
      delete record.costs_amount
      delete record.costs_notes
    }
    if (show_revenue_to_investor === false || shown?.[FARM_MONEY_KEYS.revenue] === false) {
      delete record.total_revenue
      delete record.sale_price_per_unit
      if (isRecord(record.extra_data)) delete record.extra_data.birth_sale_price
    }
    if (hides('projects')) record.project = null
    if (hides('production')) {
      delete record.production_quantity
      delete record.stored_quantity
      if (isRecord(record.extra_data)) for (const name of YIELDS) delete record.extra_data[name]
    }
    return record
  })
}
