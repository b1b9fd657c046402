/*
 * Builds the archive of one farm from the query string. The filters become one SQL condition,
 * shared by the page of records and by the sums, so both speak of the same selection. What
 * shownMoney allows, together with hidden amounts found among the selected records, decides which
 * sums the answer contains. Stock and the list of employees ignore the filters, and care programs
 * follow only the period.
 */
import { type ApiContext, isCustomer, refuse } from '../request/context'
import { readDailyRecords } from '../daily/daily-records'
import { readStock } from '../daily/stock'
import { wholeNumber } from '../records/records'
import { shownMoney } from './shown-money'

/**
 * The values are put into the SQL text as they stand. A request can only choose among them by key,
 * and no key at all selects the condition that is true for each record.
 */
const OPERATIONS = new Map([
  ['', 'true'],
  ['production', 'production_quantity > 0'],
  ['sale', 'greatest(sale_quantity, total_revenue) > 0'],
  ['storage', 'stored_quantity > 0'],
  ['costs', 'costs_amount > 0'],
])

type Sums = {
  total: number
  revenue: number
  net: number
  /**
   * Over an empty selection bool_or gives null, which counts as nothing hidden.
   */
  hides_revenue: boolean | null
  hides_net: boolean | null
}

/** A page of a farm's records in a year or month, the sums of all, the stock and care programs. */
export async function readArchive(context: ApiContext, farmId: string) {
  const { db, caller } = context.var
  const asked = context.req.query()
  const projectId = asked.project_id || undefined
  // A month wins over a year, and neither means the whole time. The period is compared as a
  // prefix: "2020" matches "2020-04", and an empty one matches each month.
  const period = asked.month || asked.year || ''
  if (!/^(\d{4}(-\d{2})?)?$/.test(period)) refuse(400, 'الفترة غير صالحة')
  const operation =
    OPERATIONS.get(asked.operation_type ?? '') ?? refuse(400, 'نوع العملية غير معروف')
  const shown = await shownMoney(context, farmId, projectId)

  // The numbers $1 and $2 are tied to the order of values below. The query for the sums appends
  // its own as $3 and $4, so a new filter value here would shift those.
  const where = `${operation} and starts_with(to_char(record_date, 'YYYY-MM'), $1)
    and ($2::uuid is null or entered_by = $2)`
  const values = [period, asked.employee_id || null]
  // Without policies, or projects that the caller can't read would seem to hide nothing.
  const sums = await db.withoutPolicies(() =>
    db.requireRow<Sums>(
      `select count(*)::int as total, coalesce(sum(total_revenue), 0) as revenue,
       coalesce(sum(total_revenue), 0) - coalesce(sum(costs_amount), 0) as net,
       bool_or(total_revenue > 0 and not show_revenue_to_investor) as hides_revenue,
       bool_or(costs_amount > 0 and not show_costs_to_investor or not show_profit_to_investor)
         as hides_net
     from farm_money money left join farm_projects project on project.id = project_id
     where is_record and ${where} and money.farm_id = $3 and ($4::uuid is null or project_id = $4)`,
      [...values, farmId, projectId ?? null],
    ),
  )
  // Customers get no sum with a hidden amount in it, because a filter could single that out.
  const forCustomer = isCustomer(caller)
  // One hidden amount in the selection removes the whole sum for a customer; a sum of the visible
  // rest would not match the count.
  const showsRevenue = shown.revenue && !(forCustomer && sums.hides_revenue)
  // Net needs revenue and costs to be visible too, since a net of 600 beside costs of 100 would
  // give away a revenue of 700.
  const showsNet = showsRevenue && shown.costs && shown.profit && !(forCustomer && sums.hides_net)
  // A missing limit or 0 means 20, and 5000 is cut to 500.
  const limit = Math.min(wholeNumber(asked.limit) || 20, 500)
  const offset = wholeNumber(asked.offset)

  return {
    records: await readDailyRecords(context, farmId, { projectId, where, values, limit, offset }),
    total: sums.total,
    summary: {
      total_records: sums.total,
      ...(showsRevenue && { total_revenue: sums.revenue }),
      ...(showsNet && { net_profit: sums.net }),
    },
    inventory: await readStock(db, 'stock.farm_id = $1', [farmId]),
    programs: await db.rows(
      `select program.*, counts.* from care_programs program, lateral (
         select count(*)::int as tasks_count,
           count(*) filter (where status = 'completed')::int as completed_count
         from care_program_tasks where program_id = program.id
       ) counts
       where farm_id = $1 and starts_with(year_month, $2) order by year_month desc`,
      [farmId, period],
    ),
    // Whoever sees the farm may read the names of its records' authors.
    employees: await db.withoutPolicies(() =>
      db.rows(
        `select id, full_name from profiles
         where id in (select entered_by from daily_records where farm_id = $1) order by full_name`,
        [farmId],
      ),
    ),
  }
}
