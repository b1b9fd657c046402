import type { FarmProject } from '@/features/farm-records'
import { NOT_NARROWED, withTypedMoney } from './farm-archive'

const crop = {
  id: 'house',
  farm_id: 'farm',
  start_date: '2025-02-01',
  data: {
    costs: [{ amount: '500' }, { date: '2026-03-01', amount: 40 }],
    production_entries: [{ date: '2026-04-01', quantity: 10, price: 8 }],
  },
} as unknown as FarmProject

const sums = { total_records: 3, total_revenue: 100, net_profit: 30 }
const filters = { ...NOT_NARROWED, year: '2026', month: '' }

test.each<[string, object, object, object]>([
  ['of a year', {}, sums, { total_revenue: 180, net_profit: 70 }],
  ['of a month', { month: '2026-03' }, sums, { total_revenue: 100, net_profit: -10 }],
  ['of sales', { operation_type: 'sale' }, sums, { total_revenue: 180, net_profit: 110 }],
  ['of another project', { project_id: 'other' }, sums, sums],
  ['of what somebody entered', { employee_id: 'person' }, sums, sums],
  ['that hide the money', {}, { total_records: 3 }, { total_revenue: undefined }],
])('what was typed into a crop counts in the archive’s sums %s', (_, narrowed, told, shown) => {
  const summary = told as typeof sums
  expect(withTypedMoney(summary, [crop], { ...filters, ...narrowed })).toMatchObject(shown)
})
