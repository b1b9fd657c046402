/*
 * Checks which unit a quantity is shown with, and that quantities are added up only under units
 * that mean the same.
 */
import { inferStockUnit, sumsByUnit } from './units'

test.each([
  ['  ', 'sheep', 'لتر'],
  ['—', null, 'وحدة'],
  ['صندوق', 'sheep', 'صندوق'],
  [null, 'wheat', 'كجم'],
])('the unit «%s» of %s is shown as %s', (unit, type, shown) => {
  expect(inferStockUnit(unit, type)).toBe(shown)
})

type Quantities = [quantity: unknown, unit?: string | null][]

test.each<[string, Quantities, string]>([
  ['wheat', [[500], [2, 'طن']], '500 كجم + 2 طن'],
  [
    'chicken',
    [
      [300, ''],
      [12, 'كغ'],
      ['50', 'بيضة'],
    ],
    '350 بيضة + 12 كغ',
  ],
  [
    'tomato',
    [
      [0.1, 'كغ'],
      [0.2, ' كجم'],
      [1, '—'],
      [3, 'كيلو'],
    ],
    '4.3 كغ',
  ],
])('quantities of %s add up under their units', (type, quantities, sums) => {
  const read = quantities.map(([quantity, unit]) => ({ quantity, unit, type }))
  expect(
    sumsByUnit(read, (one) => one)
      .map(({ unit, sum }) => `${sum} ${unit}`)
      .join(' + '),
  ).toBe(sums)
})
