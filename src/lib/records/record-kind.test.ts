/*
 * Checks what a write that is still waiting does to a list of two farms under various filters.
 * Each expectation goes through `shown`, which cleans the filters, applies one write and turns
 * every row into a short text of id, name and mark.
 */
import type { UnseenWrite } from './answer'
import type { Waiting } from './own-rows'
import { activeFilters, type RecordKind, withWaitingWrite } from './record-kind'

type Farm = Waiting<Record<'id' | 'farm_code' | 'name' | 'status' | 'flow_type', string>>

/**
 * The body of a creation holds the farm as a part beside `projects`, so `row` takes it out.
 */
const kind: RecordKind<Farm> = {
  path: '/farms',
  searched: ['name', 'farm_code'],
  fallbacks: { read: '', save: '', archive: '' },
  created: { row: ({ farm }: { farm: Farm }) => farm },
}

const farm = (changes: Partial<Farm>) =>
  ({
    id: 'f1',
    farm_code: 'FM-001',
    name: 'مزرعة الوفاء',
    status: 'active',
    flow_type: 'manage',
    ...changes,
  }) as Farm

const listed = [farm({}), farm({ id: 'f2', farm_code: 'FM-002', name: 'مزرعة الأمل' })]

const shown = (write: Partial<UnseenWrite>, filters = {}) =>
  withWaitingWrite(kind, activeFilters(filters))(listed, {
    id: 7,
    method: 'POST',
    path: '/farms',
    body: undefined,
    queuedAt: 0,
    ...write,
  }).map(({ id, name, waiting }) => [id, name, waiting].filter(Boolean).join(' '))

const before = ['f1 مزرعة الوفاء', 'f2 مزرعة الأمل']

test('a farm created offline is listed first where tab, chip and search fit', () => {
  // The body's farm has the id `f1`, but the row gets `waiting-7` from the write's id until the
  // server's id is known.
  const body = { farm: farm({ farm_code: 'FM-009', name: 'مزرعة الندى' }), projects: [] }
  const with009 = ['waiting-7 مزرعة الندى creation', ...before]
  expect(shown({ body })).toEqual(with009)
  expect(shown({ body }, { flow_type: 'manage', status: 'all', search: ' الندى ' })).toEqual(
    with009,
  )
  // Digits of two Arabic scripts in the search still find the 009 in `FM-009`.
  expect(shown({ body }, { search: '٠٠۹' })).toEqual(with009)
  expect(shown({ body }, { flow_type: 'establish' })).toEqual(before)
  expect(shown({ body }, { status: 'suspended' })).toEqual(before)
  expect(shown({ body }, { search: 'الوفاء' })).toEqual(before)
})

test('a waiting change shows on its farm alone, and removes it from a list that it no longer fits', () => {
  const change = { method: 'PATCH', path: '/farms/f2', body: { status: 'suspended' } } as const
  expect(shown(change)).toEqual(['f1 مزرعة الوفاء', 'f2 مزرعة الأمل change'])
  // The farm fitted `active` before the change and doesn't after it, so it leaves the list.
  expect(shown(change, { status: 'active' })).toEqual(['f1 مزرعة الوفاء'])
  // Neither farm contains this search text, so `f2` didn't fit before the change either. It stays,
  // since the server may have matched a field that the row lacks.
  expect(shown(change, { search: 'القصيم' })).toEqual(['f1 مزرعة الوفاء', 'f2 مزرعة الأمل change'])
  expect(shown({ method: 'DELETE', path: '/farms/f1' })).toEqual(['f2 مزرعة الأمل'])
  // What follows `/farms/` is `f1/equipment/e1`, which is no listed id, so deleting a part leaves
  // its farm in place.
  expect(shown({ method: 'DELETE', path: '/farms/f1/equipment/e1' })).toEqual(before)
  expect(shown({ method: 'POST', path: '/farms/f1/phases/bulk', body: {} })).toEqual(before)
})
