import { type ApiContext, type Db, isOutsider } from '../context'

/** The sum of a figure in `extra_data`, which holds texts, and old ones that are no numbers. */
const extra = (name: string, pattern = '\\d+\\.?\\d*') =>
  `coalesce(sum(substring(extra_data->>'${name}' from '^\\s*(${pattern})')::numeric), 0)`

export const IS_PRODUCTION = `production_quantity > 0 and record_source is distinct from 'quantity_update'`

/** What each project's records add up to, whatever it hides. */
export const readProjectSums = (db: Db, farmId: string) =>
  db.rows(
    `select project.id as project_id, show_costs_to_investor, show_revenue_to_investor, sums.*
     from farm_projects project, lateral (
       select count(*)::int as records_count,
         coalesce(sum(total_revenue), 0) as total_revenue,
         coalesce(sum(costs_amount), 0) as total_costs,
         coalesce(sum(production_quantity) filter (where ${IS_PRODUCTION}), 0) as total_production,
         mode() within group (order by production_unit) filter (where ${IS_PRODUCTION}) as unit,
         ${extra('milk_quantity')} as total_milk_liters,
         ${extra('honey_quantity')} as total_honey_kg,
         ${extra('egg_count', '\\d+')} as total_eggs,
         ${extra('births_count', '\\d+')} as total_births,
         ${extra('deaths_count', '\\d+')} as total_deaths,
         max(record_date) as last_record_date
       from daily_records where project_id = project.id
     ) sums
     where project.farm_id = $1 and archived_at is null order by created_at, id`,
    [farmId],
  )

/** The sums as the caller may see them: an investor gets those that the project shows. */
export async function readProjectSummaries({ var: { db, caller } }: ApiContext, farmId: string) {
  await db.found(`select id from farms where id = $1`, [farmId])
  const rows = await readProjectSums(db, farmId)
  return rows.map(({ show_costs_to_investor, show_revenue_to_investor, ...summary }) => {
    if (isOutsider(caller) && show_costs_to_investor === false) delete summary.total_costs
    if (isOutsider(caller) && show_revenue_to_investor === false) delete summary.total_revenue
    return summary
  })
}
