/*
 * Defines how a farm's projects are stored, checked and shown. Writes pass through
 * `checkedProject`, which decides by field whether an employee's role is enough, and a customer's
 * reads pass through `withoutHiddenFigures`. The activity and sync routes both load the project
 * with `readProject` first, so they answer just for a project the caller can read. `projectKind`
 * is exported because creating and reading a farm handle its projects too.
 */
import { Hono } from 'hono'
import { isRecord } from '../../../src/lib/json'
import {
  FARM_MANAGE_ROLES,
  FARM_WORK_ROLES,
} from '../../../src/features/farm-records/farm/farm-rights'
import { productionEntries } from '../../../src/features/farm-records/project/project-sums'
import { PROJECT_TYPE_CATEGORIES } from '../../../src/features/farm-records/project/project-types'
import { requireRole, type ApiContext, type Env, isCustomer, refuse } from '../request/context'
import { HIDES_PRODUCTION } from '../daily/project-summaries'
import { recordRoutes, type RoutedKind } from '../records/record-routes'
import { type Fields, nextCode, readRecord } from '../records/records'

export const projectKind: RoutedKind = {
  table: 'farm_projects',
  select: `farm_projects.*, ${HIDES_PRODUCTION}`,
  parentTables: { farm: 'farms' },
  writers: FARM_WORK_ROLES,
  prepare: checkedProject,
  list: 'none',
  order: 'created_at, id',
  // `hides_production` comes from the select and serves this decision alone; it is removed for
  // staff as well.
  redact: ({ hides_production, ...project }, caller) =>
    isCustomer(caller) ? withoutHiddenFigures(project, !!hides_production) : project,
  fields: [
    'project_type',
    'name',
    'area',
    'quantity',
    'unit',
    'status',
    'is_completed',
    'details',
    'notes',
    'founding_capital',
    'start_date',
    'end_date',
    'planting_date',
    'harvest_date',
    'show_costs_to_investor',
    'show_revenue_to_investor',
    'show_profit_to_investor',
    'data',
  ],
}

export const farmProjects = new Hono<Env>()
  .get('/:id/activity', async (context) => {
    // Has to come before the log is read: that query runs without the database's policies, so this
    // read is what turns away a caller who can't see the project.
    const { id } = await readProject(context)
    const { db } = context.var
    // Whoever sees a project may see who changed it, but only managers read the whole log.
    const activities = await db.withoutPolicies(() =>
      db.rows(
        `select id, action, user_name, created_at from audit_logs
         where entity_id = $1 order by created_at desc limit 20`,
        [id],
      ),
    )
    return context.json({ activities })
  })
  // Nothing is left to sync, because every change of a herd's numbers is stored at once.
  .get('/:id/sync-livestock', async (context) => {
    const { data, quantity } = await readProject(context)
    return context.json({ data, quantity })
  })
  .delete('/:id', (context, next) => {
    // Adds a stricter role check and then hands over to the shared delete route, which must
    // therefore be mounted after it.
    requireRole(context, FARM_MANAGE_ROLES)
    return next()
  })
  .route('/', recordRoutes(projectKind))

/**
 * The code sits inside the JSON of `data`, so an SQL expression takes the place of a column name.
 * After LVS-140 as the highest comes LVS-141.
 */
export const livestockCodes = new Hono<Env>().get('/next-code', async (context) =>
  context.json(
    await nextCode(context, 'farm_projects', { column: `data->>'livestock_code'`, prefix: 'LVS' }),
  ),
)

const readProject = (context: ApiContext) =>
  readRecord(context, projectKind, {
    farm_id: context.req.param('farm'),
    id: context.req.param('id'),
  })

/** Employees may change a project's `data`; of a herd, all but its type and its visibility. */
function checkedProject(body: Fields, context: ApiContext, stored?: Fields) {
  const isHerd = PROJECT_TYPE_CATEGORIES.livestock!.includes(String(stored?.project_type))
  const isOpenToEmployees = (field: string) =>
    field === 'data' || (isHerd && field !== 'project_type' && !field.endsWith('_to_investor'))
  // Without `stored` the project is being created, which takes a managing role. On a herd { name,
  // quantity } is open to employees, { show_costs_to_investor } isn't.
  if (!stored || !Object.keys(body).every(isOpenToEmployees))
    requireRole(context, FARM_MANAGE_ROLES)
  // A null or absent `data` passes, a list such as [] is refused.
  if (body.data != null && !isRecord(body.data)) refuse(400, 'بيانات المشروع غير صالحة')
  // A change may leave the name out, but can't blank it: '  ' is refused.
  if (typeof body.name === 'string' && !body.name.trim()) refuse(400, 'اسم المشروع مطلوب')
  return body
}

const costs = ['costs', 'direct_cost', 'direct_cost_date', 'cost_method']

/** For customers: never the notes, always the founding capital, which is the investor's own money. */
export function withoutHiddenFigures(project: Fields, hidesProduction: boolean): Fields {
  // Only an explicit false hides; null or an absent flag leaves the figures visible.
  const hidesRevenue = project.show_revenue_to_investor === false
  const hidden = [
    ...(project.show_costs_to_investor === false ? costs : []),
    ...(hidesRevenue ? ['revenues'] : []),
    ...(hidesRevenue && hidesProduction ? ['production_entries'] : []),
  ]
  // Builds a new object, so replacing `production_entries` below leaves the project that was
  // passed in unchanged. For an entry of quantity 4 and price 7, hidden revenue keeps the quantity
  // with a null price, hidden production keeps the amount 28, and both together have already
  // removed the list here.
  const data = isRecord(project.data)
    ? Object.fromEntries(Object.entries(project.data).filter(([name]) => !hidden.includes(name)))
    : null
  // Hidden revenue removes a harvest's price; hidden production leaves its date and the money earned.
  if (hidesRevenue && Array.isArray(data?.production_entries))
    data.production_entries = data.production_entries.map((entry) => ({ ...entry, price: null }))
  else if (hidesProduction && data?.production_entries)
    data.production_entries = productionEntries(data).map(({ date, amount }) => ({ date, amount }))
  return { ...project, notes: undefined, data }
}
