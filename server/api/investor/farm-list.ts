/*
 * Builds the list of the caller's farms, one flat object each, with counts of projects, tasks,
 * care and phases. readOwnFarms comes first, because the later reads take its farms and give back
 * lookups by farm; so a query runs once for the whole list instead of once per farm. For projects
 * and tasks, null stands for a hidden section and 0 for nothing to count.
 */
import type { ApiContext } from '../request/context'
import {
  readByFarm,
  readCareCounts,
  readOwnCustomer,
  readOwnFarms,
  readPhasesSummaries,
  SHOWN_TASKS,
  shows,
} from './own-farms'

/**
 * Stands in for the row that the grouped query doesn't return for a farm without tasks this year,
 * so its keys must match the aliases there. The percentage is null even for a count of 0, as there
 * is nothing to take a share of.
 */
const countsWithoutTasks = (count: 0 | null) => ({
  current_year_total: count,
  current_year_pct: null,
  tasksActive: count,
  tasksPending: count,
  tasksDone: count,
  tasksUpcoming: count,
})

/** A task belongs to the year in which it is due. A pending one is upcoming until its day. */
const THIS_YEARS_TASKS = `select farm_id, count(*)::int as current_year_total,
    round(100.0 * count(*) filter (where status = 'completed') / count(*)) as current_year_pct,
    count(*) filter (where status = 'in_progress')::int as "tasksActive",
    count(*) filter (where status = 'pending' and not is_ahead)::int as "tasksPending",
    count(*) filter (where status = 'completed')::int as "tasksDone",
    count(*) filter (where status = 'pending' and is_ahead)::int as "tasksUpcoming"
  from ${SHOWN_TASKS}, lateral (select due_date > current_date is true) due (is_ahead)
  where farm_id = any($1)
    and extract(year from coalesce(due_date, created_at::date)) = extract(year from current_date)
  group by farm_id`

export async function readFarmList(context: ApiContext) {
  const { db } = context.var
  const farms = await readOwnFarms(context)
  // Policies are lifted only for farms that readOwnFarms has already found to be the caller's.
  const tasksOf = await db.withoutPolicies(() => readByFarm<object>(db, farms, THIS_YEARS_TASKS))
  const careOf = await readCareCounts(db, farms)
  const phasesOf = await readPhasesSummaries(db, farms)
  const projectsOf = await readByFarm(
    db,
    farms,
    `select farm_id from farm_projects where farm_id = any($1) and archived_at is null`,
  )
  return {
    customer: await readOwnCustomer(context),
    farms: farms.map((farm) => {
      // Can be missing for a farm; its three fields are then null.
      const phases = phasesOf(farm)
      return {
        id: farm.id,
        name: farm.name,
        city: farm.city,
        region: farm.region,
        status: farm.status,
        flow_type: farm.flow_type,
        area_total: farm.area_total,
        currency: farm.currency,
        age_months: farm.age_months,
        management_start_date: farm.management_start_date,
        projectCount: shows(farm, 'projects') ? projectsOf(farm).length : null,
        ...(tasksOf(farm)[0] ?? countsWithoutTasks(shows(farm, 'tasks') ? 0 : null)),
        ...careOf(farm),
        phases_total: phases?.total ?? null,
        phases_completed: phases?.completed ?? null,
        phases_avg_pct: phases?.avg_pct ?? null,
      }
    }),
  }
}
