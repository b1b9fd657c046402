/*
 * Checks how a list read from the server is combined with this phone's writes. Each case in the
 * table applies one write to an answer read at tick 10; the ticks of sending and booking decide
 * whether the answer lacks it, contains it or leaves it in doubt. The last test does this across
 * two pages read at different ticks.
 */
import type { OwnWrite } from '../offline/own-writes'
import { type ApplyWrite, withOwnWrites } from './answer'
import { type Waiting, withChange } from './own-rows'
import { applyToPage, rowsOfPages } from './pages'
import { withWaitingWrite } from './record-kind'

type Item = Waiting<{ id: string; name: string; bags: number }>

/**
 * `withWaitingWrite` finds no row with the id `a/use`, so a use takes effect only here. It
 * subtracts, so applying it twice differs from applying it once.
 */
const apply: ApplyWrite<Item[]> = (items, write) =>
  withWaitingWrite<Item>({ path: '/items', fallbacks: {} })(items, write).map((item) =>
    write.path === `/items/${item.id}/use`
      ? withChange(item, write, { bags: item.bags - 1 })
      : item,
  )

const feed = { id: 'a', name: 'feed', bags: 20 }
const shownIn = (items: Item[]) =>
  items.map((item) => [item.id, item.bags, item.waiting ?? []].flat())
const makeWrite = (write: Partial<OwnWrite>) =>
  ({ id: 7, method: 'POST', path: '/items', queuedAt: 0, ...write }) as OwnWrite

/**
 * The text '20' equals the listed number 20 after conversion, so while in doubt this creation
 * counts as row `a`.
 */
const again = { body: { name: 'feed', bags: '20' } }
const use = { path: '/items/a/use' }
/**
 * Sent at 5, before the read at 10, and not booked: the answer may contain it.
 */
const lost = { sentAt: 5 }
const since = { sentAt: 11, bookedAt: 12 }

// prettier-ignore
test.each<[string, Partial<OwnWrite>, unknown[]]>([
  ['an equal creation that was never sent', again, [['waiting-7', '20', 'creation'], ['a', 20]]],
  ['a creation booked since', { ...again, ...since, answer: { id: 'b' } }, [['b', '20'], ['a', 20]]],
  ['a creation booked since, without an id', { ...again, ...since }, [['waiting-7', '20', 'creation'], ['a', 20]]],
  ['a creation booked before', { ...again, sentAt: 9, bookedAt: 10, answer: { id: 'b' } }, [['a', 20]]],
  ['a creation whose caller still waits', { ...again, underWay: true }, [['a', 20]]],
  ['a creation booked for a subscriber', { body: { for_subscription_id: 's' }, ...since, answer: { id: 'b' } }, [['a', 20]]],
  ['a use booked since', { ...use, ...since }, [['a', 19]]],
  ['an unanswered creation that is listed', { ...again, ...lost }, [['a', 20]]],
  ['an unanswered creation that is not', { body: { bags: 3 }, ...lost }, [['waiting-7', 3, 'creation'], ['a', 20]]],
  ['an unanswered use', { ...use, ...lost }, [['a', 20]]],
  ['an unanswered change', { method: 'PATCH', path: '/items/a', body: { bags: 3 }, ...lost }, [['a', 3, 'change']]],
])('the list made from an answer and %s', (_, write, shown) => {
  // In doubt, a use would give 19 and then 18, so the list keeps 20. A change to 3 bags gives 3
  // both times, so it shows.
  expect(shownIn(withOwnWrites({ value: [feed], began: 10, ended: 10 }, [makeWrite(write)], apply))).toEqual(shown)
})

test('a later page gets the writes that it lacks, and no row shows twice', () => {
  const page = (began: number, ...rows: Item[]) => ({
    value: { rows, hasMore: true },
    began,
    ended: began,
  })
  const writes = [
    makeWrite({ path: '/items/a/use', sentAt: 1, bookedAt: 2 }),
    makeWrite({ path: '/items/b/use', sentAt: 3, bookedAt: 4 }),
    makeWrite({ body: { bags: 5 }, sentAt: 5, bookedAt: 6, answer: { id: 'c' } }),
    makeWrite({ path: '/items/b/use' }),
    makeWrite({ body: { bags: 1 } }),
  ]
  const second = page(6, { ...feed, id: 'b', bags: 19 }, { ...feed, id: 'c', bags: 5 })
  // The first page, read at 0, lacks the booked use of `a`: 20 - 1 = 19. The second, read at 6,
  // contains the booked use of `b`, so only the waiting one counts: 19 - 1 = 18.
  expect(shownIn(rowsOfPages([page(0, feed), second], writes, applyToPage(apply)))).toEqual([
    ['waiting-7', 1, 'creation'],
    ['c', 5],
    ['a', 19],
    ['b', 18, 'change'],
  ])
})
