import { type DailyRecord, isGeneral } from '@/features/farm-records'
import { amountOf } from '@/lib/amount'

export const isNurserySale = (record: DailyRecord) => record.record_source === 'nursery_sale'

/** The daily form also stores `sold` for a record that only notes work or costs. */
export function saleStatusOf(record: DailyRecord) {
  const { sale_status: status, sale_quantity, total_revenue, stored_quantity } = record
  if (status !== 'sold' && status !== 'split') return status
  if (amountOf(sale_quantity) > 0 || amountOf(total_revenue) > 0) return status
  return amountOf(stored_quantity) > 0 ? 'stored' : 'none'
}

/** A general revenue, such as a rent, is a sale too, although it isn't marked as sold. */
export const isSale = (record: DailyRecord) =>
  isNurserySale(record) ||
  ['sold', 'split'].includes(saleStatusOf(record) ?? '') ||
  (isGeneral(record) && amountOf(record.total_revenue) > 0)
