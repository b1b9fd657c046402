/*
 * Checks the sums of a project's typed costs and revenues, and that projectSums switches from them
 * to the recorded totals once records_count is above 0. The two sources replace each other and are
 * not added up.
 */
import { projectSums, sumProjectCosts, sumProjectRevenue } from './project'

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

// With two records the typed 50 no longer counts, even though the recorded costs are 0. The '9'
// stays a string, as recorded totals are passed on unparsed.
test.each([
  [undefined, { costs: 50, revenue: 80 }],
  [
    { records_count: 0, total_costs: 0, total_revenue: 0 },
    { costs: 50, revenue: 80 },
  ],
  [
    { records_count: 2, total_costs: 0, total_revenue: '9' },
    { costs: 0, revenue: '9' },
  ],
])('typed money counts until there are records (%j)', (recorded, sums) => {
  expect(projectSums({ direct_cost: 50, revenues: [{ amount: '80' }] }, recorded)).toEqual(sums)
})
