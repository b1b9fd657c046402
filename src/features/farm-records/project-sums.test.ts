/*
 * Checks how money typed into a project is summed, and how it joins a server's totals. The first
 * table gives raw data to the two sums; the second gives projectSums a crop or herd with various
 * totals, which may or may not hold the typed money already.
 */
import { projectSums, type ProjectTotals, sumProjectCosts, sumProjectRevenue } from './project-sums'

// An empty costs list still wins over direct_cost, and an empty production_entries list over
// revenues, so both give 0. Unreadable text and missing amounts count as 0: 10 + 5 + 0 is 15.
test.each([
  [null, 0, 0],
  [{ costs: [], direct_cost: '1500' }, 0, 0],
  [{ cost_method: 'direct', costs: [{ amount: 7 }], direct_cost: '1500' }, 1500, 0],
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

const crop = { direct_cost: '500', production_entries: [{ quantity: 100, price: '8' }] }
/**
 * Beside totals above 0 this 900 is not added, because typedSums takes its revenue from production
 * alone.
 */
const herd = { revenues: [{ amount: 900 }] }

// Unless counts_typed decides, one total below 99% of its typed sum means that both get the typed
// money: revenue 0 is under 792, so 700.125 gains 500 too. With typed_costs 100, the comparison is
// 300 - 100 against 99% of 400, and 300 + 400 gives 700.
test.each<[string, Record<string, unknown>, ProjectTotals | undefined, object]>([
  ['without totals', crop, undefined, { costs: 500, revenue: 800 }],
  ['without records', herd, { records_count: 0, total_costs: 0 }, { costs: 0, revenue: 900 }],
  [
    'whose totals are too small to hold it',
    crop,
    { records_count: 9, total_costs: '700.125', total_revenue: 0 },
    { costs: 1200.125, revenue: 800 },
  ],
  [
    'whose totals may hold it',
    crop,
    { records_count: 9, total_costs: 1200, total_revenue: 800 },
    { costs: 1200, revenue: 800 },
  ],
  [
    'whose totals are known to be of its records',
    crop,
    { records_count: 9, total_costs: 1200, total_revenue: 800, counts_typed: false },
    { costs: 1700, revenue: 1600 },
  ],
  [
    'whose last 100 wait on the phone, and count in its totals',
    crop,
    { records_count: 9, total_costs: 300, total_revenue: 0, typed_costs: 100 },
    { costs: 700, revenue: 800 },
  ],
  [
    'whose totals are known to hold it, and older than what was typed last',
    crop,
    { records_count: 9, total_costs: 400, total_revenue: 800, counts_typed: true },
    { costs: 400, revenue: 800 },
  ],
  [
    'whose records repeat its revenues',
    herd,
    { records_count: 1, total_costs: 40, total_revenue: 900 },
    { costs: 40, revenue: 900 },
  ],
  [
    'that hides its costs from its investor',
    { production_entries: crop.production_entries },
    { records_count: 1, total_revenue: 10 },
    { costs: undefined, revenue: 810 },
  ],
  [
    'that tells its investor what a harvest has brought in, and not what it was',
    { production_entries: [{ date: '2026-03-01', amount: 800 }] },
    { records_count: 1, total_revenue: 10 },
    { costs: undefined, revenue: 810 },
  ],
])('the money of a project %s', (_, data, totals, sums) =>
  expect(projectSums(data, totals)).toEqual(sums),
)
