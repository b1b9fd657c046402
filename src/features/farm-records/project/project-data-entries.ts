import { amountOf } from '@/lib/amount'
import { isCalendarDate } from '@/lib/dates'
import type { Waiting } from '@/lib/records'
import { type DailyRecord, newestFirst } from '../daily/daily-record'
import { type FarmProject, shownFigures } from './project'
import { costEntries, productionEntries } from './project-sums'
import { getCategory } from '../daily/record-category'

export type ProjectWithEntries = Pick<FarmProject, 'id' | 'farm_id' | 'name' | 'project_type'> &
  Partial<FarmProject>

/**
 * The costs and harvests typed into a project, as daily records. Those without a date count for its
 * first day. A customer gets no money that the project hides.
 */
function entriesAsRecords(project: ProjectWithEntries, isCustomer: boolean): DailyRecord[] {
  const { id, farm_id, name, project_type, data, start_date, created_at } = project
  const { showsCosts, showsRevenue } = shownFigures(project, isCustomer)
  const record = (date: unknown, fields: Partial<DailyRecord>) => ({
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
    ...fields,
  })
  const costs = costEntries(data).map(({ date, amount, category = 'تكلفة مباشرة' }) =>
    record(date, { costs_amount: amountOf(amount), costs_notes: category, notes: category }),
  )
  const production = productionEntries(data).map(({ date, amount, quantity, price, unit }) => {
    const total_revenue = showsRevenue ? amountOf(amount) : 0
    return record(date, {
      operations_performed: ['harvesting'],
      notes: 'من تفاصيل المحصول',
      production_unit: unit,
      // A quantity that is hidden from a customer is missing, not 0.
      production_quantity: quantity == null ? undefined : amountOf(quantity),
      ...(total_revenue > 0 && {
        total_revenue,
        sale_status: 'sold',
        sale_quantity: amountOf(quantity),
        sale_price_per_unit: amountOf(price),
      }),
    })
  })
  return [...(showsCosts ? costs : []), ...production]
    .map((entry, index) => ({ ...entry, id: `${id} ${index}` }))
    .filter((entry) => entry.costs_amount || entry.total_revenue || entry.production_quantity)
}

/** Daily records together with the projects' entries, which the server's records and totals lack. */
export const withProjectEntries = (
  rows: readonly Waiting<DailyRecord>[],
  projects: readonly ProjectWithEntries[],
  isCustomer: boolean,
) => newestFirst([...rows, ...projects.flatMap((project) => entriesAsRecords(project, isCustomer))])
