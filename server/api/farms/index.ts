/*
 * Serves farms over HTTP. A farm is created in one request with its first projects and
 * infrastructure, and read with its investor's contact details and its projects; the shared record
 * routes take further requests, guided by `farmKind`. The same `listed` columns feed those routes
 * and `readFarm`, and the same `redact` blanks the land price in both. Routers for projects,
 * livestock, phases, infrastructure, staff, equipment and files hang below a farm's id and read it
 * from the `farm` parameter.
 */
import { Hono } from 'hono'
import { isRecord } from '../../../src/lib/json'
import { FARM_MANAGE_ROLES } from '../../../src/features/farm-records/farm/farm-rights'
import { FARM_MONEY_KEYS } from '../../../src/features/farm-records/farm/investor-visibility'
import { isVisible, type Visibility } from '../../../src/features/investor-portal/shown-sums'
import { requireRole, type ApiContext, type Env, isCustomer } from '../request/context'
import { livestock } from '../livestock'
import { recordRoutes, type RoutedKind } from '../records/record-routes'
import { bodyOf, createRecord, type Kind, readAll } from '../records/records'
import { farmEquipment } from './equipment'
import { farmFiles } from '../files/farm-files'
import { farmInfrastructure } from './infrastructure'
import { farmPhases } from './phases'
import { farmProjects, projectKind } from './projects'
import { farmStaff } from './staff'

/** A farm's own fields, and what its row in the list shows beside them. */
const listed = `farms.*,
  (select jsonb_build_object('full_name', full_name) from employees
    where id = assigned_engineer_id) as engineer,
  (select jsonb_build_object('id', id, 'name', name, 'code', code) from branches
    where id = farms.branch_id) as branch,
  (select jsonb_build_object('id', id, 'full_name', full_name) from customers
    where id = investor_id) as investor,
  (select count(*)::int from farm_projects where farm_id = farms.id and archived_at is null)
    as project_count,
  case when flow_type = 'establish' then (
    select coalesce(jsonb_agg(jsonb_build_object(
        'title', title, 'completion_pct', coalesce(completion_pct, 0), 'status', status)
      order by place), '[]')
    from farm_phases where farm_id = farms.id) end as phases_data,
  case when flow_type = 'establish' then (
    select coalesce(round(avg(coalesce(completion_pct, 0))), 0)::int
    from farm_phases where farm_id = farms.id) end as phases_avg_pct`

/** The price of the land is hidden together with the farm's other costs. */
const redact: NonNullable<Kind['redact']> = (farm, caller) =>
  isCustomer(caller) && !isVisible(farm.investor_visibility as Visibility, FARM_MONEY_KEYS.costs)
    ? { ...farm, land_price: null }
    : farm

/**
 * Through `listed`, a farm whose `flow_type` isn't 'establish' has null in `phases_data` and
 * `phases_avg_pct`. An 'establish' farm without phases has [] and 0, and one with phases at 100,
 * 50 and null has (100 + 50 + 0) / 3 = 50. In `filterSql` a null `flow_type` also becomes
 * 'manage', because `case` falls through to its `else`.
 */
const farmKind: RoutedKind = {
  table: 'farms',
  redact,
  writers: FARM_MANAGE_ROLES,
  code: { column: 'farm_code', prefix: 'FM' },
  select: listed,
  search: ['name', 'farm_code', 'owner_name', 'city'],
  filters: ['branch_id', 'investor_id', 'status', 'flow_type'],
  // Old records may have another `flow_type`, and count as managed.
  filterSql: { flow_type: `case flow_type when 'establish' then 'establish' else 'manage' end` },
  fields: [
    'farm_code',
    'name',
    'owner_name',
    'investor_id',
    'branch_id',
    'country',
    'city',
    'region',
    'address',
    'land_price',
    'area_total',
    'area_cultivated',
    'soil_type',
    'water_source',
    'has_electricity',
    'has_roads',
    'currency',
    'status',
    'flow_type',
    'establishment_date',
    'management_start_date',
    'management_end_date',
    'management_type',
    'assigned_engineer_id',
    'notes',
    'investor_visibility',
    'infrastructure',
  ],
  links: { branch_id: 'branches', investor_id: 'customers', assigned_engineer_id: 'employees' },
}

/**
 * Hono tries handlers in the order they are added, so the two handlers at the top answer before
 * the shared routes mounted on '/'. Moved below them, a create or a read could be answered by the
 * general route instead.
 */
export const farms = new Hono<Env>()
  .post('/', async (context) => context.json(await createFarm(context), 201))
  // Matches only ids, so that `/next-code` reaches its own route.
  .get('/:farm{[0-9a-f-]+}', async (context) => context.json(await readFarm(context)))
  .route('/', recordRoutes(farmKind))
  .route('/:farm/projects', farmProjects)
  .route('/:farm/projects/:project', livestock)
  .route('/:farm/phases', farmPhases)
  .route('/:farm/infrastructure', farmInfrastructure)
  .route('/:farm', farmStaff)
  .route('/:farm/equipment', farmEquipment)
  .route('/:farm/files', farmFiles)

/** The farm, its first projects and its infrastructure are created together or not at all. */
async function createFarm(context: ApiContext) {
  // This handler answers ahead of the shared routes, so it checks the role itself, and does so
  // before it writes: `createRecord` is handed the database, not the request.
  requireRole(context, FARM_MANAGE_ROLES)
  const { db, caller } = context.var
  // The body has three parts, and a part of the wrong shape counts as absent: a `farm` that is no
  // record becomes {}, an `infrastructure` that is a list becomes null.
  const { farm, projects, infrastructure } = await bodyOf(context)
  const created = await createRecord(db, farmKind, isRecord(farm) ? farm : {}, {
    created_by: caller.id,
    infrastructure: isRecord(infrastructure) ? infrastructure : null,
  })
  // Runs after the farm is stored, because each project needs its id. Entries that aren't records
  // are skipped without an error: [{ name: 'A' }, 7] creates one project.
  for (const project of Array.isArray(projects) ? projects.filter(isRecord) : [])
    await createRecord(db, projectKind, project, { farm_id: created.id, created_by: caller.id })
  // The answer is the farm's own record; a client that wants the new projects reads the farm
  // again.
  return created
}

async function readFarm(context: ApiContext) {
  const { db, caller } = context.var
  const id = context.req.param('farm') ?? ''
  // The left join keeps a farm that has no investor, with null contact details. Since `customers`
  // is joined here, a column that `listed` names without its table must not exist in both tables,
  // or Postgres rejects it as ambiguous. An archived farm isn't found.
  const farm = await db.requireRow(
    `select ${listed}, investor.full_name as investor_name, investor.phone as investor_phone,
       investor.email as investor_email
     from farms left join customers investor on investor.id = investor_id
     where farms.id = $1 and farms.archived_at is null`,
    [id],
  )
  // The row comes from a query of its own, so `redact` has to be called by hand here.
  return { ...redact(farm, caller), projects: await readAll(context, projectKind, { farm_id: id }) }
}
