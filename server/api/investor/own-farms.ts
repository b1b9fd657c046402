import {
  establishmentProgress,
  type FarmPhase,
} from '../../../src/features/establishment/phases/phases'
import { isVisible, type Visibility } from '../../../src/features/investor-portal/shown-sums'
import { CUSTOMER_ROLES } from '../../../src/lib/roles'
import { requireRole, type ApiContext, type Db } from '../request/context'
import { COUNTED_CARE } from '../work/work'

/** The whole months since a day; null without a day, and before it. */
export const monthsSince = (day: string) =>
  `case when ${day} <= current_date then
     (extract(year from age(${day})) * 12 + extract(month from age(${day})))::int end`

/**
 * The general tasks that a farm shows to its investor. Investors can't read `general_tasks`, so
 * this needs `withoutPolicies`.
 */
export const SHOWN_TASKS = `(select task.* from general_tasks task join farms on farms.id = farm_id
  where task.archived_at is null and task.status <> 'cancelled'
    and task.subscription_id is not distinct from farms.subscription_id
    and farm_id not in (select farms_hiding('{tasks}'))) task`

export type OwnFarm = {
  id: string
  name: string
  city: string | null
  region: string | null
  status: string
  flow_type: string
  currency: string
  area_total: number | null
  area_cultivated: number | null
  management_start_date: string | null
  age_months: number | null
  investor_visibility: Visibility
}

/** The caller's farms, or the one of them with this id. Everything else is read for these alone. */
export function readOwnFarms(context: ApiContext, farmId?: string) {
  requireRole(context, CUSTOMER_ROLES)
  return context.var.db.rows<OwnFarm>(
    `select id, name, city, region, status, flow_type, currency, owner_name, area_total,
       area_cultivated, soil_type, water_source, establishment_date, management_start_date,
       management_end_date, notes, investor_visibility,
       ${monthsSince('coalesce(establishment_date, management_start_date)')} as age_months
     from farms
     where investor_id in (select my_customers()) and archived_at is null
       and ($1::uuid is null or id = $1)
     order by created_at desc, id desc`,
    [farmId ?? null],
  )
}

/** Whether the farm shows a section to its investor. The figures of a hidden one are null. */
export const shows = (farm: OwnFarm, section: string) =>
  isVisible(farm.investor_visibility, section)

/** The rows of one statement over all these farms (`$1`), by their farm. */
export async function readByFarm<Row>(db: Db, farms: OwnFarm[], sql: string) {
  const rows = await db.rows<Row & { farm_id: string }>(sql, [farms.map(({ id }) => id)])
  const byFarm = new Map(farms.map(({ id }) => [id, [] as Row[]]))
  for (const { farm_id, ...row } of rows) byFarm.get(farm_id)!.push(row as Row)
  return (farm: OwnFarm) => byFarm.get(farm.id)!
}

type CareCounts = Record<
  'carePendingCount' | 'careInProgressCount' | 'careDoneCount',
  number | null
>

const countsWithoutCare = (count: 0 | null): CareCounts => ({
  carePendingCount: count,
  careInProgressCount: count,
  careDoneCount: count,
})

export async function readCareCounts(db: Db, farms: OwnFarm[]) {
  const countsOf = await readByFarm<CareCounts>(
    db,
    farms,
    `select farm_id, count(*) filter (where status = 'pending')::int as "carePendingCount",
       count(*) filter (where status = 'in_progress')::int as "careInProgressCount",
       count(*) filter (where status = 'completed')::int as "careDoneCount"
     from monthly_care_tasks where farm_id = any($1) and ${COUNTED_CARE} group by farm_id`,
  )
  return (farm: OwnFarm) =>
    countsOf(farm)[0] ?? countsWithoutCare(shows(farm, 'care_plan') ? 0 : null)
}

type PhasesSummary = { total: number; completed: number; avg_pct: number }

/** How far each farm's establishment has come, worked out as for the staff; null without phases. */
export async function readPhasesSummaries(db: Db, farms: OwnFarm[]) {
  const phasesOf = await readByFarm<FarmPhase>(
    db,
    farms,
    `select farm_id, status, completion_pct from farm_phases where farm_id = any($1)`,
  )
  return (farm: OwnFarm): PhasesSummary | null => {
    const phases = phasesOf(farm)
    if (phases.length === 0) return null
    const completed = phases.filter(({ status }) => status === 'completed').length
    return { total: phases.length, completed, avg_pct: establishmentProgress(phases) }
  }
}

export async function readOwnCustomer({ var: { db } }: ApiContext) {
  const customer = await db.withoutPolicies(() =>
    db.row(
      `select id, full_name from customers where id in (select my_customers())
       order by archived_at desc nulls first, created_at limit 1`,
    ),
  )
  return customer ?? null
}
