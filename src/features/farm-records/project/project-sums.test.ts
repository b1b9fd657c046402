/*
 * Checks the sums of money typed into a project, and that projectSums adds typed costs and
 * production to the totals of the daily records. Without a total above 0, the project's own data
 * counts alone, booked revenues included.
 */
import { projectSums, type ProjectTotals, sumProjectCosts, sumProjectRevenue } from './project-sums'

// Two harvests of 1.5 × 0.333 make 0.4995 each and 0.999 together; the expected 1 comes out when
// each is rounded to 0.5 before adding.
test.each([
  [null, 0, 0],
  [{ costs: [], direct_cost: '1500' }, 0, 0],
  [{ cost_method: 'direct', costs: [{ amount: 7 }], direct_cost: '1500' }, 1500, 0],
  [{ direct_cost: '1500', revenues: [{ amount: '20.5 ر.س' }, { amount: 'كثير' }] }, 1500, 20.5],
  [{ production_entries: [], revenues: [{ amount: 9 }] }, 0, 0],
  [{ production_entries: Array(2).fill({ quantity: 1.5, price: 0.333 }) }, 0, 1],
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
const herd = { revenues: [{ amount: 900 }] }

// The crop's typed 500 and 800 join the totals: 700.125 + 500 is 1200.125, and 20 + 800 is 820.
// The herd's 900 is not added again, as its records already hold it.
test.each<[string, Record<string, unknown>, ProjectTotals | undefined, object]>([
  ['without totals', crop, undefined, { costs: 500, revenue: 800 }],
  ['without records', herd, { total_costs: 0 }, { costs: 0, revenue: 900 }],
  [
    'with records',
    crop,
    { total_costs: '700.125', total_revenue: 20 },
    { costs: 1200.125, revenue: 820 },
  ],
  [
    'whose records repeat its revenues',
    herd,
    { total_costs: 40, total_revenue: 900 },
    { costs: 40, revenue: 900 },
  ],
  [
    'that shows its investor only the amount of a harvest',
    { production_entries: [{ date: '2026-03-01', amount: 800 }] },
    { total_revenue: 10 },
    { costs: 0, revenue: 810 },
  ],
])('the money of a project %s', (_, data, totals, sums) =>
  expect(projectSums(data, totals)).toEqual(sums),
)
