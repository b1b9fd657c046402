import { readHerd } from './herd'
import { getAvailableCount, herdSalePath, saleKindsOf, withWaitingHerdSale } from './herd-sale'

const ewes = { sheep: { ewes: 20, ewes_sold: 5, lambs: 4 } }
const hatched = { chicks: 5, chick_sold: 10, hatch_records: [{ hatched_count: '40' }] }

test.each([
  ['cows as a new project stores them', 'cows', 50, { cows: { cows: 50 } }, {}, [0, 50, 0]],
  ['cattle that no kind counts', 'cattle', 50, { cows: { cows: 45 } }, {}, [5, 45, 5]],
  ['sheep, some sold, three lambs born', 'sheep', 19, ewes, { total_births: 3 }, [3, 15, 7]],
  ['sheep of which most have died', 'sheep', 19, ewes, { total_deaths: 17 }, [0, 2, 2]],
  [
    'calves in records',
    'cows',
    9,
    { calves: 9, calf_records: [{ sold: true }, {}] },
    {},
    [0, 0, 1],
  ],
  ['hatched chicks', 'poultry', 0, hatched, {}, [0, 0, 30]],
  ['goats, whose bucks are not sold', 'goat', 9, { bucks: 1, does: 8 }, {}, [8, 0]],
  ['hives', 'apiary', 12, null, { total_deaths: 2 }, [10]],
])('what can be sold of %s', (_, project_type, quantity, data, recorded, available) => {
  const project = { project_type, quantity, data }
  expect(
    saleKindsOf(project_type).map((kind) => getAvailableCount(project, kind, recorded)),
  ).toEqual(available)
})

test('equal sales that wait both count; one that the server has booked does not count again', () => {
  const project = { id: 'p', farm_id: 'f', project_type: 'sheep', quantity: 19, data: ewes }
  const body = { sale_type: 'ewe', count: 2, price: 900 }
  const write = { path: herdSalePath(project), body, queuedAt: Date.parse('2026-03-01T10:00:00Z') }
  const twice = withWaitingHerdSale(withWaitingHerdSale(project, write), write)
  expect(readHerd(twice)).toMatchObject({ counts: { female: 11 }, total: 15 })

  const sale = { sub_category: 'مبيعات نعاج', count: 2, amount: 900 }
  const bookedAt = (booked_at: string) =>
    readHerd(
      withWaitingHerdSale(
        { ...project, data: { ...ewes, revenues: [{ ...sale, booked_at }] } },
        write,
      ),
    ).total
  expect([bookedAt('2026-03-01T10:00:01Z'), bookedAt('2026-02-01T10:00:00Z')]).toEqual([19, 17])
})
