/*
 * Checks which quantities and money a customer sees of a harvest that was typed into a project and
 * turned into a daily record.
 */
import { withProjectEntries } from './project-data-entries'

const harvest = { quantity: '200', price: '3', unit: 'كجم' }
const hidesRevenue = { show_revenue_to_investor: false }

// A sale needs revenue above 0: 200 × 3 gives 600, while no price or a hidden revenue leaves
// sale_quantity undefined.
test.each<[string, object, object, [made?: number, sold?: number, revenue?: number]]>([
  ['is produced and sold', harvest, {}, [200, 200, 600]],
  ['is not sold without a price', { ...harvest, price: '' }, {}, [200, undefined, 0]],
  ['is shown even if its revenue is hidden', harvest, hidesRevenue, [200, undefined, 0]],
  ['has no quantity if that is hidden, instead of 0', { amount: 600 }, {}, [undefined, 0, 600]],
])('a harvest that was typed into its project %s', (_, entry, hidden, figures) => {
  const place = { id: 'house', farm_id: 'farm', name: 'بيت', project_type: 'greenhouse' }
  const project = { ...place, ...hidden, data: { production_entries: [entry] } }
  // The first record is the harvest, because the project has no costs and an entry of 0 is
  // filtered out.
  const [record] = withProjectEntries([], [project], true)
  const { production_quantity, sale_quantity, total_revenue } = record!
  expect([production_quantity, sale_quantity, total_revenue]).toEqual(figures)
})
