import { toDailyRecord } from '@/features/farm-records'
import { productionOf } from './production'

test('a quantity stands beside a hatch, and once beside the eggs that it repeats', () => {
  const records = [{ hatch_count: '40' }, { egg_count: '1000' }].map((extra_data) =>
    toDailyRecord({ production_quantity: '1000', production_unit: 'بيضة', extra_data }),
  )
  const { rows, totals, figureOf } = productionOf(records, 'poultry', {
    type: 'chicken',
    icon: '🐔',
  })
  expect(rows.map(figureOf)).toEqual(['🐣 40 فرخ   🌾 1,000 بيضة', '🥚 1,000 بيضة'])
  expect(totals.map(({ value }) => value)).toEqual(['🥚 1,000', '🐣 40', '1,000 بيضة'])
})
