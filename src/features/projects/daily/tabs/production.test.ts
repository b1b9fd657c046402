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

test('a newborn without a number counts as one birth, and harvests by their unit', () => {
  const births = [{ birth_id: 'B-7' }, { births_count: '2' }, { deaths_count: '1' }].map(
    (extra_data) => toDailyRecord({ extra_data }),
  )
  const goats = productionOf(births, 'livestock', { type: 'goat', icon: '🐐' })
  expect(goats.rows.map(goats.figureOf)).toEqual(['🐐 1 مولود', '🐐 2 مولود'])
  expect(goats.totals).toEqual([{ label: 'مولود مسجل', value: '🐐 3' }])

  const harvests = [{ production_quantity: 500 }, { production_quantity: 2, production_unit: 'طن' }]
  const wheat = { type: 'wheat', icon: '🌾' }
  expect(productionOf(harvests.map(toDailyRecord), 'plant', wheat).totals).toEqual([
    { label: 'إجمالي الإنتاج', value: '500 كجم + 2 طن' },
  ])

  const seedlings = [{ production_unit: 'شتلة' }, { production_unit: 'ورد' }].map((unit) =>
    toDailyRecord({ ...unit, production_quantity: 6, extra_data: { nursery_item_id: 'rose' } }),
  )
  expect(productionOf(seedlings, 'plant', { type: 'nursery', icon: '🌱' }).totals).toEqual([
    { label: 'إجمالي الإنتاج', value: '12 شتلة' },
  ])
})
