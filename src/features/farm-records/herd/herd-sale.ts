import { type Amount, amountOf, roundMoney } from '@/lib/amount'
import { dayOf } from '@/lib/dates'
import type { UnseenWrite } from '@/lib/records/answer'
import { withChange } from '@/lib/records/own-rows'
import type { DailyRecord } from '../daily/daily-record'
import {
  type CalfRecord,
  type HerdProject,
  listIn,
  herdAfterMoves,
  type EntryTime,
  unsoldCalves,
} from './herd'
import { HERD_GROUPS, type HerdGroup, HERDS, SALE_TYPE_LABELS } from './herd-table'

/** A sale of `count` animals of one kind, or of one calf of the project's `calf_records`. */
export type LivestockSale = {
  sale_type: string
  count?: number
  newborn_id?: string
  /** For all animals together. */
  price: number | null
  /** The day of the sale. Without it, the sale counts for the day on which it is booked. */
  date?: string
  notes?: string
}

/** One sale in a project's `data.revenues`. */
export type HerdRevenue = {
  amount?: Amount
  date?: string
  category?: string
  sub_category?: string
  count?: number
  newborn_id?: string
  gender?: string
  notes?: string
  booked_at?: string
}

type SaleKind = { saleType: string; label: string; group: HerdGroup | 'ungrouped' }

export const herdRevenues = (project: HerdProject) => listIn<HerdRevenue>(project, 'revenues')

/** What a type of project sells by the head. */
export function saleKindsOf(projectType: string): SaleKind[] {
  if (projectType === 'apiary') return [{ saleType: 'hive', label: 'خلايا', group: 'ungrouped' }]
  return HERD_GROUPS.flatMap((group) => {
    const { saleType, saleLabel = '' } = HERDS[projectType]?.[group] ?? {}
    return saleType ? [{ saleType, label: saleLabel, group }] : []
  })
}

/** The stored `category` of every sale by the head: older sales would not match a new wording. */
export const HERD_SALES_CATEGORY = 'مبيعات الثروة الحيوانية'

const CATEGORY_START = 'مبيعات '

/** The stored `sub_category` of a sale. Only this text says which animals were sold. */
export const saleCategoryOf = (label: string) => CATEGORY_START + label

export const labelOfSaleCategory = (category: string) => category.replace(CATEGORY_START, '')

export const revenueOfSale = (sale: LivestockSale, at: Date): HerdRevenue => ({
  amount: roundMoney(amountOf(sale.price)),
  date: sale.date ?? dayOf(at),
  booked_at: at.toISOString(),
  category: HERD_SALES_CATEGORY,
  sub_category: saleCategoryOf(sale.newborn_id ? 'مواليد' : SALE_TYPE_LABELS[sale.sale_type]!),
  ...(sale.newborn_id ? { newborn_id: sale.newborn_id } : { count: sale.count }),
  notes: sale.notes,
})

/** The daily record of a herd sale, through which it counts in the ledgers and the farm's totals. */
export function saleRecord(
  project: { id: string; farm_id: string },
  revenue: HerdRevenue,
): Partial<DailyRecord> {
  const { count = 1, amount, date, sub_category, notes } = revenue
  return {
    farm_id: project.farm_id,
    project_id: project.id,
    project_category: 'livestock',
    record_source: 'livestock_sale',
    record_date: date,
    sale_status: 'sold',
    sale_quantity: count,
    sale_price_per_unit: roundMoney(amountOf(amount) / count),
    total_revenue: amount,
    notes: [sub_category, notes].filter(Boolean).join(': '),
  }
}

/**
 * A project's `data` and `quantity` after a sale, and the `revenue` that was added to its revenues.
 * `at` is when the sale is booked, `entryTime` when it was entered and for which day.
 */
export function herdAfterSale(
  project: HerdProject,
  sale: LivestockSale,
  at: Date,
  entryTime?: EntryTime,
) {
  const kind = saleKindsOf(project.project_type).find(({ saleType }) => saleType === sale.sale_type)
  const calf = unsoldCalves(project).find(({ id }) => id === sale.newborn_id)
  const count = calf ? 1 : sale.count
  if (!kind || !count) return null

  const revenue = { ...revenueOfSale(sale, at), ...(calf && { gender: calf.gender }) }
  const { data: moved, quantity } = herdAfterMoves(project, { [kind.group]: -count }, entryTime)
  const data: typeof moved = { ...moved, revenues: [...herdRevenues(project), revenue] }
  if (calf) {
    data.calf_records = listIn<CalfRecord>(project, 'calf_records').map((record) =>
      record === calf ? { ...record, sold: true } : record,
    )
  }
  return { data, quantity, revenue }
}

export const herdSalePath = (project: { id: string; farm_id: string }) =>
  `/farms/${project.farm_id}/projects/${project.id}/livestock-sale`

/** The project after a sale that waits on the phone, so that nobody enters it twice. */
export function withWaitingHerdSale<Project extends HerdProject & { id: string; farm_id: string }>(
  project: Project,
  write: UnseenWrite,
) {
  if (write.path !== herdSalePath(project)) return project
  const sold = herdAfterSale(project, write.body as LivestockSale, new Date(write.queuedAt))
  if (!sold) return project
  const { data, quantity } = sold
  return withChange(project, write, { data, quantity } as Partial<Project>)
}
