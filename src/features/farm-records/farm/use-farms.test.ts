/*
 * Lays a waiting edit over a listed farm and checks that its three owner names agree or are
 * emptied.
 */
import { withWaitingWrite } from '@/lib/records'
import type { Farm } from './farm'
import { farmKind } from './use-farms'

const farm = {
  id: 'f1',
  investor_id: 'old',
  owner_name: 'سالم',
  investor: { id: 'old', full_name: 'سالم' },
  investor_name: 'سالم',
} as Farm

test.each([
  [{ investor_id: 'new', owner_name: 'نورة' }, 'نورة نورة نورة'],
  [{ investor_id: null, owner_name: 'سالم' }, 'سالم  '],
  [{ city: 'الرياض' }, 'سالم سالم سالم'],
])('while %j waits, the farm never shows two owners', (body, names) => {
  const write = { id: 1, method: 'PATCH', path: '/farms/f1', body, queuedAt: 0 } as const
  const [shown] = withWaitingWrite(farmKind)([farm], write)
  // `join` turns null and undefined into empty text, so a farm without an investor ends in two
  // spaces.
  expect([shown?.owner_name, shown?.investor?.full_name, shown?.investor_name].join(' ')).toBe(
    names,
  )
})
