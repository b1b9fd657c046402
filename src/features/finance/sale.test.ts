/*
 * Checks how a record's stored status and amounts decide its effective sale status and whether it
 * counts as a sale.
 */
import { type DailyRecord, toDailyRecord } from '@/features/farm-records'
import { isSale, saleStatusOf } from './sale'

// Each row holds the fields, the expected status and whether it is a sale. The nursery and general
// rows have no status at all, so they show that the two answers are independent.
test.each<[Partial<DailyRecord>, string | undefined, boolean]>([
  [{ sale_status: 'sold', costs_amount: 50 }, 'none', false],
  [{ sale_status: 'sold', sale_quantity: '3' }, 'sold', true],
  [{ sale_status: 'split', total_revenue: '0.5' }, 'split', true],
  [{ sale_status: 'split', stored_quantity: 4 }, 'stored', false],
  [{ sale_status: 'none', total_revenue: 900 }, 'none', false],
  [{ record_source: 'nursery_sale' }, undefined, true],
  [{ extra_data: { is_farm_general: true }, total_revenue: 900 }, undefined, true],
  [{ extra_data: { is_farm_general: true }, costs_amount: 900 }, undefined, false],
])('%j counts as %s; a sale: %s', (fields, status, sale) => {
  const record = toDailyRecord(fields)
  expect([saleStatusOf(record), isSale(record)]).toEqual([status, sale])
})
