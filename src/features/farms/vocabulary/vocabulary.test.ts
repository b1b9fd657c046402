/*
 * Tests three helpers for farm data: the sums of a project's money, the text of a phase's cost,
 * and the recognition of pictures by file name.
 */
import { formatPhaseCost } from './establishment-phases'
import { isImageFile } from './image-files'
import { sumProjectCosts, sumProjectRevenue } from './project-money'

// A list that is present wins even when empty: `costs: []` gives 0 despite a direct cost of 1500.
// In the last row the blank quantity adds 0, so the revenue is 10 × 2.5 = 25.
test.each([
  [null, 0, 0],
  [{ costs: [], direct_cost: '1500' }, 0, 0],
  [{ direct_cost: '1500', revenues: [{ amount: '20.5 ر.س' }, { amount: 'كثير' }] }, 1500, 20.5],
  [{ production_entries: [], revenues: [{ amount: 9 }] }, 0, 0],
  [
    {
      costs: [{ amount: '10' }, { amount: 5 }, {}],
      production_entries: [
        { quantity: '10', price: 2.5 },
        { quantity: '', price: 4 },
      ],
    },
    15,
    25,
  ],
])('the money of %j', (data, costs, revenue) => {
  expect(sumProjectCosts(data)).toBe(costs)
  expect(sumProjectRevenue(data)).toBe(revenue)
})

test('a phase without a cost is not a phase that cost nothing', () => {
  expect([null, undefined, '', 'لاحقاً'].map(formatPhaseCost)).toEqual([null, null, null, null])
  expect(formatPhaseCost(0)).toBe('٠')
  expect(formatPhaseCost('1500.257')).toBe('١٬٥٠٠٫٢٦')
})

// Only the last extension counts, in upper or lower case.
test.each([
  ['Photo.JPG', true],
  ['scan.heic', true],
  ['archive.tar.png', true],
  ['report.pdf', false],
  ['jpg.pdf', false],
])('%s is a picture: %s', (name, expected) => {
  expect(isImageFile(name)).toBe(expected)
})
