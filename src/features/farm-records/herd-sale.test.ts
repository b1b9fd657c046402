/*
 * Books sales into small herds and checks what the herd reads as afterwards. The sales go either
 * straight through `bookHerdSale` or, as a write that still waits, through `withWaitingHerdSale`,
 * and the result is laid over the project before it is read.
 */
import { readHerd } from './herd'
import { bookHerdSale, herdSalePath, revenueOfSale, withWaitingHerdSale } from './herd-sale'

const ewes = { sheep: { ewes: 20, ewes_sold: 5, lambs: 4 } }

test.each([
  ['lambs of the daily records', 'sheep', { sheep: { ewes: 10 } }, 'lamb', [0, 10, 1], 11],
  ['kids of the daily records', 'goat', { does: 10 }, 'kid', [0, 10, 1], 11],
  ['calves of the daily records', 'cows', {}, 'calf', [0, 0, 1], 11],
  ['ewes that no group counts', 'sheep', {}, 'ewe', [0, 0, 11], 11],
  ['cows that no group counts', 'cows', {}, 'cow', [0, 0, 3], 11],
])(
  'two %s are sold once, by the server as on the phone',
  (_, project_type, data, sale_type, counts, total) => {
    const project = { project_type, quantity: 10, data }
    const recorded = { total_births: 3 }
    // The sale is booked once with the recorded births and once without them, and both must read
    // the same. For the lambs, 10 ewes and 3 births less 2 sold leave 1 lamb and 11 animals.
    for (const known of [recorded, undefined]) {
      const booked = bookHerdSale(project, { sale_type, count: 2, price: 0 }, new Date(), known)
      const after = readHerd({ ...project, ...booked }, 'overview', recorded)
      expect([Object.values(after.counts), after.total]).toEqual([counts, total])
    }
  },
)

// prettier-ignore
test.each([
  ['hives, some split off since the count', 'apiary', 'hive', 14, { total_births: 6 }, 2],
  ['foals of a herd in no group', 'horses', 'horse_young', 14, { total_births: 6 }, 2],
  ['foals, though no birth is recorded', 'horses', 'horse_young', 7, {}, 3],
])('a sale that waits lowers the herd: %s', (_, project_type, sale_type, count, recorded, left) => {
  // A sale may exceed the quantity, because births recorded since count too: 10 and 6 born less 14
  // sold leave 2.
  const herd = { project_type, quantity: 10, data: {} }
  const sold = bookHerdSale(herd, { sale_type, count, price: 0 }, new Date())
  expect(readHerd({ ...herd, ...sold }, 'overview', recorded).total).toBe(left)
})

test('a sale is dated on its own day, and one without a day on its arrival', () => {
  const at = new Date('2026-03-09T12:00:00')
  const days = [{ date: '2026-03-02' }, {}].map(
    (day) => revenueOfSale({ sale_type: 'ewe', count: 1, price: 5, ...day }, at).date,
  )
  expect(days).toEqual(['2026-03-02', '2026-03-09'])
})

test('equal sales that wait both count', () => {
  const project = { id: 'p', farm_id: 'f', project_type: 'sheep', quantity: 24, data: ewes }
  const body = { sale_type: 'ewe', count: 2, price: 900 }
  const write = { id: 1, method: 'POST', path: herdSalePath(project), body, queuedAt: 0 } as const
  // The same write goes in twice, so neither its id nor its equal body may make the second one
  // drop out. Of 20 ewes 5 were sold before, and 15 less 2 and 2 leaves 11, with 4 lambs 15.
  const twice = withWaitingHerdSale(withWaitingHerdSale(project, write), write)
  expect(readHerd(twice, 'overview')).toMatchObject({ counts: { female: 11 }, total: 15 })
})
