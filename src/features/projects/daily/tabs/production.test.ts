/*
 * Runs `productionOf` on raw records passed through `toDailyRecord`, and compares its rows, the
 * text of each row and its totals with exact strings, so icons, separators and digit grouping are
 * fixed here too.
 */
import { toDailyRecord } from '@/features/farm-records'
import { productionOf } from './production'

test('eggs count once, whichever field they were entered in, and are not added to kilograms', () => {
  // The first record has eggs in the quantity alone, so that is read; the second has `egg_count`
  // as well, and its 1000 must not be counted twice.
  const eggs = { production_quantity: '1000', production_unit: 'بيضة' }
  const records = [
    { ...eggs, extra_data: { hatch_count: '40' } },
    { ...eggs, extra_data: { egg_count: '1000' } },
    { production_quantity: 5, production_unit: 'كغ' },
  ].map(toDailyRecord)
  const { rows, totals, figureOf } = productionOf(records, 'poultry', {
    type: 'chicken',
    icon: '🐔',
  })
  expect(rows.map(figureOf)).toEqual(['🥚 1,000 بيضة   🐣 40 فرخ', '🥚 1,000 بيضة', '🌾 5 كغ'])
  // 1000 + 1000 eggs make 2,000, while the 5 kilograms keep a sum of their own.
  expect(totals.map(({ value }) => value)).toEqual(['🥚 2,000', '🐣 40', '5 كغ'])
})

test('a newborn with only an id counts as one birth, and each unit has its own sum', () => {
  // Births are 1 for the bare `birth_id` plus 2, so 3; the day with only a death gives no row.
  const days = [
    { extra_data: { birth_id: 'B-7' } },
    { extra_data: { births_count: '2' } },
    { extra_data: { deaths_count: '1' } },
    { production_quantity: 8, production_unit: 'لتر' },
  ].map(toDailyRecord)
  const goats = productionOf(days, 'livestock', { type: 'goat', icon: '🐐' })
  expect(goats.rows.map(goats.figureOf)).toEqual(['🐐 1 مولود', '🐐 2 مولود', '🥛 8 لتر'])
  expect(goats.totals).toEqual([
    { label: 'لتر/كغ حليب', value: '🥛 8' },
    { label: 'مولود مسجل', value: '🐐 3' },
  ])

  // Units aren't converted: 500 without a unit and 2 tonnes stay separate terms.
  const harvests = [{ production_quantity: 500 }, { production_quantity: 2, production_unit: 'طن' }]
  const wheat = { type: 'wheat', icon: '🌾' }
  expect(productionOf(harvests.map(toDailyRecord), 'plant', wheat).totals).toEqual([
    { label: 'إجمالي الإنتاج', value: '500 كجم + 2 طن' },
  ])

  const rose = { nursery_item_id: 'rose' }
  // One unit is the general word, the other the item's name, yet 6 + 6 is one sum of 12.
  const seedlings = [
    { production_unit: 'شتلة', extra_data: { ...rose, nursery_item_name: 'ورد' } },
    { production_unit: 'ورد', extra_data: rose },
  ].map((grown) => toDailyRecord({ ...grown, production_quantity: 6 }))
  const nursery = productionOf(seedlings, 'plant', { type: 'nursery', icon: '🌱' })
  expect(nursery.rows.map(nursery.figureOf)).toEqual(['🌾 6 ورد', '🌾 6 ورد'])
  expect(nursery.totals).toEqual([{ label: 'إجمالي الإنتاج', value: '12 شتلة' }])
})
