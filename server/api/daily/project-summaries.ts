import { isFish } from '../../../src/features/farm-records/daily/record-category'
import { type ApiContext, type Db, isCustomer } from '../request/context'
import type { Fields } from '../records/records'

/** The sum of a figure in `extra_data`, which may be a text: then the number at its beginning counts. */
const extra = (name: string, pattern = '\\d+\\.?\\d*') =>
  `coalesce(sum(substring(extra_data->>'${name}' from '^\\s*(${pattern})')::numeric), 0)`

/** Leaves out the records that `isQuantityUpdate` finds. */
export const IS_PRODUCTION = `production_quantity > 0 and record_source is distinct from 'quantity_update'`

/** How many registered animals a project has sold, by the rule of `isRegisteredAnimalSale`. */
const SOLD = `(select coalesce(sum(sale_quantity), 0) from daily_records
  where project_id = project.id and project_category = 'livestock' and record_source is null
    and coalesce(production_quantity, 0) = 0)`

type Produce = { project_id: string; unit: string; total_production: number }

/** Whether the farm hides its production from the caller. */
export const HIDES_PRODUCTION = `farm_id in (select farms_hiding('{production}')) as hides_production`

/** All totals of each project's records, even if they are hidden from the caller. */
export async function readProjectSums(db: Db, farmId: string): Promise<Fields[]> {
  const sums = await readSums(db, farmId)
  const produce = await db.rows<Produce>(
    `select project_id, counted_unit(production_unit, project_type, extra_data) as unit,
       sum(production_quantity) as total_production
     from daily_records record join farm_projects project on project.id = project_id
     where record.farm_id = $1 and ${IS_PRODUCTION}
     group by 1, 2 order by count(*) desc, unit`,
    [farmId],
  )
  return sums.map(({ project_type, ...project }) => {
    const by_unit = produce
      .filter(({ project_id }) => project_id === project.project_id)
      .map(({ unit, total_production }) => ({ unit, total_production }))
    const [mostFrequent = { unit: null, total_production: 0 }] = by_unit
    return {
      ...project,
      ...mostFrequent,
      ...(by_unit.length > 1 && { by_unit }),
      // Records of fish hold their yield in `milk_quantity`, in kilograms.
      ...(isFish(project_type) && { total_milk_liters: 0 }),
    }
  })
}

const readSums = (db: Db, farmId: string) =>
  db.rows<Fields & { project_type: string }>(
    `select project.id as project_id, project_type, show_costs_to_investor, show_revenue_to_investor,
       ${HIDES_PRODUCTION}, sums.*
     from farm_projects project, lateral (
       select count(*)::int as records_count,
         round(coalesce(sum(total_revenue), 0), 3) as total_revenue,
         round(coalesce(sum(costs_amount), 0), 3) as total_costs,
         ${extra('milk_quantity')} as total_milk_liters,
         ${extra('honey_quantity')} as total_honey_kg,
         ${extra('egg_count', '\\d+')} as total_eggs,
         (select coalesce(sum(live_count + died_since), 0) from births where project_id = project.id)
           + ${extra('hatch_count', '\\d+')} - ${extra('hatch_dead_count', '\\d+')}
           + ${extra('hive_split_count', '\\d+')} + ${extra('colony_added_count', '\\d+')}
           as total_births,
         ${extra('deaths_count', '\\d+')} as total_deaths,
         ${SOLD} as total_sold,
         max(record_date) as last_record_date
       from farm_money where is_record and project_id = project.id
     ) sums
     where project.farm_id = $1 and archived_at is null order by created_at, id`,
    [farmId],
  )

/** The totals that the caller may see: customers get those that the farm and the project show. */
export async function readProjectSummaries({ var: { db, caller } }: ApiContext, farmId: string) {
  await db.requireRow(`select id from farms where id = $1`, [farmId])
  const rows = await readProjectSums(db, farmId)
  return rows.map((row) => {
    const { show_costs_to_investor, show_revenue_to_investor, hides_production, ...summary } = row
    if (isCustomer(caller) && show_costs_to_investor === false) delete summary.total_costs
    if (isCustomer(caller) && show_revenue_to_investor === false) delete summary.total_revenue
    if (hides_production) {
      delete summary.total_production
      delete summary.by_unit
      delete summary.total_milk_liters
      delete summary.total_honey_kg
      delete summary.total_eggs
    }
    return summary
  })
}
