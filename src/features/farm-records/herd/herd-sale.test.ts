/*
 * Checks that a write which still waits on the phone already shows in the herd. Each write goes
 * through `withWaitingTotals`, for the births in the daily totals, and through `withWaitingHerd`,
 * for the stored herd, and `readHerd` joins the two results. A write must change the herd through
 * one of them at most, or its animals would count twice.
 */
import { readHerd } from './herd'
import { withWaitingHerd } from './births-register'
import { herdSalePath, revenueOfSale } from './herd-sale'
import { withWaitingTotals } from '../daily/project-summary'

test('a sale without a day is dated on the day on which it is booked', () => {
  // Noon keeps the moment far from midnight, where the day could change with the time zone.
  const at = new Date('2026-03-09T12:00:00')
  const days = [{ date: '2026-03-02' }, {}].map(
    (day) => revenueOfSale({ sale_type: 'ewe', count: 1, price: 5, ...day }, at).date,
  )
  expect(days).toEqual(['2026-03-02', '2026-03-09'])
})

const ewes = { sheep: { ewes: 20, ewes_sold: 5, lambs: 4 } }
/**
 * The ids must match those of the project below, because a write finds its project by its path.
 */
const register = '/farms/f/projects/p'
/**
 * The young of a mixed birth grow up by turns: the first to be transferred becomes a female, and
 * the second, with one transferred before, a male.
 */
const twins = { status: 'alive', live_count: 2, gender: 'mixed' }

// prettier-ignore
test.each([
  ['lambs that only the daily records count, sold', 'sheep', { sheep: { ewes: 10 } }, 'POST', 'livestock-sale', { sale_type: 'lamb', count: 2 }, undefined, [0, 10, 1], 11],
  ['kids that only the daily records count, sold', 'goat', { does: 10 }, 'POST', 'livestock-sale', { sale_type: 'kid', count: 2 }, undefined, [0, 10, 1], 11],
  ['ewes that no group counts, sold', 'sheep', {}, 'POST', 'livestock-sale', { sale_type: 'ewe', count: 2 }, undefined, [0, 0, 3], 11],
  ['hives, some split off since the count', 'apiary', {}, 'POST', 'livestock-sale', { sale_type: 'hive', count: 11 }, undefined, [0, 0, 0], 2],
  ['a registered doe, dead or sold', 'goat', { does: 10 }, 'PATCH', 'mothers/d', { status: 'dead' }, { status: 'active' }, [0, 10, 3], 13],
  ['a new birth of two', 'goat', { does: 10 }, 'POST', 'births', twins, undefined, [0, 10, 5], 15],
  ['a birth of two, dead', 'goat', { does: 10 }, 'PATCH', 'births/b', { status: 'dead' }, twins, [0, 10, 3], 13],
  ['a birth of two that was one', 'goat', { does: 10 }, 'PATCH', 'births/b', { live_count: 1 }, twins, [0, 10, 2], 12],
  ['one of twins, dead since', 'goat', { does: 10 }, 'PATCH', 'births/b', { live_count: 1, dead_count: 1 }, twins, [0, 10, 3], 13],
  ['one who lives after all', 'goat', { does: 10 }, 'PATCH', 'births/b', { live_count: 3, dead_count: 0 }, { ...twins, dead_count: 1, died_since: 1 }, [0, 10, 3], 13],
  ['one who was entered as dead by mistake', 'goat', { does: 10 }, 'PATCH', 'births/b', { live_count: 3, dead_count: 0 }, { ...twins, dead_count: 1 }, [0, 10, 4], 14],
  ['twins, one dead since, deleted', 'goat', { does: 10 }, 'DELETE', 'births/b', {}, { ...twins, live_count: 1, dead_count: 1, died_since: 1 }, [0, 10, 2], 12],
  ['a birth, deleted', 'goat', { does: 10 }, 'DELETE', 'births/b', {}, twins, [0, 10, 1], 11],
  ['a birth that was sold, deleted', 'goat', { does: 10 }, 'DELETE', 'births/b', {}, { ...twins, status: 'sold' }, [0, 10, 3], 13],
  ['the first of mixed twins, grown', 'goat', { does: 10 }, 'POST', 'births/b/transfer', {}, twins, [0, 11, 2], 13],
  ['the second of mixed twins, grown', 'goat', { does: 10 }, 'POST', 'births/b/transfer', {}, { ...twins, transferred_to_mothers: 1 }, [1, 10, 2], 13],
  ['a weight', 'goat', { does: 10 }, 'POST', 'births/b/weights', { weight_kg: 9 }, undefined, [0, 10, 3], 13],
] as const)('%s, counts while it waits', (_, project_type, data, method, path, body, about, counts, total) => {
  // Before the write, 10 animals and 3 recorded births make 13. A new birth of two gives 15 and
  // the deletion of one 11. Twins marked dead leave 13, since only the daily record of a death
  // takes them off.
  const project = { id: 'p', farm_id: 'f', project_type, quantity: 10, data }
  // `about` is the birth as it was before the write. An edit that moves one twin from living to
  // dead keeps 2 born alive, so the herd stays at 13. Lowering the living to 1 with no dead
  // removes one, which gives 12.
  const write = { id: 1, method, path: `${register}/${path}`, body, about, queuedAt: 0 }
  const [born] = withWaitingTotals([{ project_id: 'p', total_births: 3 }], write)
  const read = readHerd(withWaitingHerd(project, write), born)
  // The values come in the order in which `readHerd` lists its groups, which must be male, female,
  // young for these rows.
  expect([Object.values(read.counts), read.total]).toEqual([counts, total])
})

test('two equal sales that wait both count', () => {
  const project = { id: 'p', farm_id: 'f', project_type: 'sheep', quantity: 24, data: ewes }
  const body = { sale_type: 'ewe', count: 2, price: 900 }
  const write = { id: 1, method: 'POST', path: herdSalePath(project), body, queuedAt: 0 } as const
  // Both sales must count though the write is the same object: 20 ewes less 5 sold before, less 2
  // and 2, are 11, and the 4 lambs make 15.
  const twice = withWaitingHerd(withWaitingHerd(project, write), write)
  expect(readHerd(twice)).toMatchObject({ counts: { female: 11 }, total: 15 })
})
