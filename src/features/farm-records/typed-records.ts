import { amountOf, roundMoney } from '@/lib/amount'
import { isCalendarDate } from '@/lib/dates'
import type { Waiting } from '@/lib/records'
import { type DailyRecord, newestFirst } from './daily-record'
import { type FarmProject, shownFigures } from './project'
import { costEntries, productionEntries } from './project-sums'
import { getCategory } from './record-category'

export type TypedProject = Pick<FarmProject, 'id' | 'farm_id' | 'name' | 'project_type'> &
  Partial<FarmProject>

/**
 * The money that was typed into a project itself, as records of its days or else of the first. An
 * investor gets none that the project hides.
 */
function typedRecords(project: TypedProject, isOutsider: boolean): DailyRecord[] {
  const { id, farm_id, name, project_type, data, start_date, created_at } = project
  const { showsCosts, showsRevenue } = shownFigures(project, isOutsider)
  const record = (date: unknown, money: Partial<DailyRecord>) => ({
    farm_id,
    project_id: id,
    project: { name, project_type },
    project_category: getCategory(project_type),
    record_date:
      typeof date === 'string' && isCalendarDate(date)
        ? date
        : (start_date ?? created_at?.slice(0, 10) ?? ''),
    operations_performed: [],
    extra_data: {},
    costs_amount: 0,
    total_revenue: 0,
    ...money,
  })
  const costs = costEntries(data).map(({ date, amount, category = 'تكلفة مباشرة' }) =>
    record(date, { costs_amount: amountOf(amount), costs_notes: category, notes: category }),
  )
  const production = productionEntries(data).map(({ date, amount, quantity, price, unit }) =>
    record(date, {
      total_revenue: roundMoney(amountOf(amount)),
      notes: 'من تفاصيل المحصول',
      sale_status: 'sold',
      sale_quantity: amountOf(quantity),
      sale_price_per_unit: amountOf(price),
      production_unit: unit,
    }),
  )
  return [...(showsCosts ? costs : []), ...(showsRevenue ? production : [])]
    .map((entry, place) => ({ ...entry, id: `${id} ${place}` }))
    .filter((entry) => entry.costs_amount || entry.total_revenue)
}

/** A server's records and totals lack what was typed into the projects; here it stands beside them. */
export const withTypedRecords = (
  rows: readonly Waiting<DailyRecord>[],
  projects: readonly TypedProject[],
  isOutsider: boolean,
) => newestFirst([...rows, ...projects.flatMap((project) => typedRecords(project, isOutsider))])
