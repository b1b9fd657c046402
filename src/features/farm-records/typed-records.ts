import { amountOf, roundMoney } from '@/lib/amount'
import { compareDates, isCalendarDate } from '@/lib/dates'
import type { Waiting } from '@/lib/records'
import type { DailyRecord } from './daily-record'
import type { FarmProject } from './project'
import { costEntries, productionEntries } from './project-sums'
import { getCategory } from './record-category'

export type TypedProject = Pick<FarmProject, 'id' | 'farm_id' | 'name' | 'project_type'> &
  Partial<FarmProject>

/** The money that was typed into a project itself, as records of its days or else of the first. */
function typedRecords(project: TypedProject): DailyRecord[] {
  const { id, farm_id, name, project_type, data, start_date, created_at } = project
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
  return [
    ...costEntries(data).map(({ date, amount, category = 'تكلفة مباشرة' }) =>
      record(date, { costs_amount: amountOf(amount), costs_notes: category, notes: category }),
    ),
    ...productionEntries(data).map(({ date, amount, quantity, price, unit }) =>
      record(date, {
        total_revenue: roundMoney(amountOf(amount)),
        notes: 'من تفاصيل المحصول',
        sale_status: 'sold',
        sale_quantity: amountOf(quantity),
        sale_price_per_unit: amountOf(price),
        production_unit: unit,
      }),
    ),
  ]
    .map((entry, place) => ({ ...entry, id: `${id} ${place}` }))
    .filter((entry) => entry.costs_amount || entry.total_revenue)
}

/** For the lists whose totals are those of the projects: what makes them up stands there whole. */
export const withTypedRecords = (
  rows: readonly Waiting<DailyRecord>[],
  ...projects: readonly TypedProject[]
): Waiting<DailyRecord>[] =>
  [...rows, ...projects.flatMap(typedRecords)].sort((one, other) =>
    compareDates(other.record_date, one.record_date),
  )
