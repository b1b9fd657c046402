/*
 * Checks how a person's change is merged into a record that others may have changed since. Lists,
 * records and notes are merged twice, the second time into their own result, because a write is
 * repeated when its answer was lost. Stock amounts depend on whether the write was sent before,
 * and the last tables check when a step or a condition on a field refuses the write.
 */
import {
  applyChanges,
  findStaleStep,
  onlyWhile,
  ownAmount,
  ownChange,
  ownNotes,
  ownStep,
  type OnlyChanges,
  type WholeForm,
} from './own-changes'

type Entry = { id: string; name?: string; hidden?: boolean }
const entry = (id: string, more: Partial<Entry> = {}): Entry => ({ id, ...more })
const [a, b, c, d] = ['a', 'b', 'c', 'd'].map((id) => entry(id)) as [Entry, Entry, Entry, Entry]

// prettier-ignore
test.each<[string, unknown, unknown, unknown, unknown]>([
  ['an addition joins a colleague’s', ['a'], ['a', 'own'], ['a', 'b'], ['a', 'b', 'own']],
  ['a removal removes nothing else', ['a', 'b'], ['b'], ['a', 'b', 'c'], ['b', 'c']],
  ['an entry that a colleague removed does not come back', ['a'], ['a', 'own'], null, ['own']],
  ['an entry that has arrived before is not doubled', [], ['own'], ['own'], ['own']],
  ['a second equal entry is one more', ['x'], ['x', 'x'], ['x', 'b'], ['x', 'b', 'x']],
  ['one entry changes, a colleague’s other one stays', [a, b], [a, entry('b', { hidden: true })],
    [entry('a', { name: 'theirs' }), entry('b', { name: 'theirs' })],
    [entry('a', { name: 'theirs' }), entry('b', { name: 'theirs', hidden: true })]],
  ['one entry is moved among a colleague’s moves', [a, b, c, d], [d, a, b, c], [b, a, c, d], [d, a, b, c]],
  ['one entry is put between others', [a, c], [a, b, c], [a, c, d], [a, b, c, d]],
  ['a moved entry that a colleague removed does not come back', [a, b, c], [c, a, b], [a, b], [a, b]],
  ['entries are recognised whatever the order of their keys', [{ x: 1, y: 2 }], [], [{ y: 2, x: 1 }], []],
  ['only the changed keys of a record change', { eggs: 100, feed: 'تبن', note: 'x' }, { eggs: 100, feed: 'شعير' },
    { eggs: 90, feed: 'تبن', note: 'x', deaths: 2 }, { eggs: 90, feed: 'شعير', deaths: 2 }],
  ['a record that is stored as JSON text is merged too', { eggs: 1 }, { eggs: 2 }, '{"eggs":1,"deaths":2}', { eggs: 2, deaths: 2 }],
  ['a record that is sent as JSON text is merged and stays text', '{"gates":1}', '{"gates":2}', '{"gates":1,"length":9}', '{"gates":2,"length":9}'],
  ['a first entry joins a colleague’s', null, '{"gates":2}', '{"length":9}', '{"length":9,"gates":2}'],
  ['an unchanged value is sent as it is stored', 'old', 'old', 'theirs', 'theirs'],
  ['a changed value is sent as it was entered', 'old', 'own', 'theirs', 'own'],
])('%s', (_, from, to, stored, merged) => {
  // A stored null is not replaced by the start value, as undefined would be. It is merged as an
  // empty list, so `a` stays away and only `own` is added.
  const body = { value: ownChange(from, to) }
  // Equal entries are told apart by a running number. The person's list has a first and a second
  // `x`, the stored one only a first, so the second is added after `b`.
  expect(applyChanges(body, { value: stored })).toEqual({ value: merged })
  // A second sending, after the answer was lost, changes nothing more.
  expect(applyChanges(body, { value: merged })).toEqual({ value: merged })
})

test.each([
  ['the first notes', null, 'own', null, 'own'],
  ['notes beside a colleague’s', null, 'own', 'theirs', 'theirs\nown'],
  ['a corrected line', 'own', 'own, corrected', 'theirs\nown', 'theirs\nown, corrected'],
  ['a further line', 'own', 'own\nmore', 'own\ntheirs', 'own\ntheirs\nmore'],
  ['notes that were cleared', 'own', null, 'own', null],
  ['a line that a colleague has written too', null, 'ten bags', 'ten bags', 'ten bags\nten bags'],
  [
    'a report that shares a line with another',
    '',
    'field 3\ninfected\nfield 4\nsound',
    'field 1\nsound\nfield 2\ninfected',
    'field 1\nsound\nfield 2\ninfected\nfield 3\ninfected\nfield 4\nsound',
  ],
])('%s', (_, from, to, stored, merged) => {
  const body = { notes: ownNotes(from, to) }
  expect(applyChanges<object>(body, { notes: stored }, false)).toEqual({ notes: merged })
  // Here `wasSent` is true by default. Both `ten bags` lines stay as they are, because a merge
  // that skips lines already present leaves the text unchanged, which shows that the note has
  // arrived.
  expect(applyChanges<object>(body, { notes: merged })).toEqual({ notes: merged })
})

test.each([
  ['beside what was used', 8, false, 23],
  ['beside an equal one', 25, false, 40],
  ['that has arrived', 25, true, 25],
  ['that was sent and never arrived', '9.5', true, 24.5],
])('a delivery of 15 to a stock of 10, %s', (_, stored, wasSent, merged) => {
  // The change adds 25 - 10 = 15, so 8 becomes 23 and the text `9.5` becomes 24.5. A stored 25
  // equals the person's result, but counts as arrived only if the write was sent before; otherwise
  // it becomes 40.
  const delivery = { quantity: ownAmount(10, 25) }
  expect(applyChanges<object>(delivery, { quantity: stored }, wasSent)).toEqual({
    quantity: merged,
  })
})

test('the compiler refuses an edit that sends a whole form', () => {
  const edit = (changes: OnlyChanges<{ name?: string }>) => changes
  const values: WholeForm<{ name: string }> = { name: 'own' }
  // @ts-expect-error It would undo what others have changed.
  expect(edit({ ...values })).toEqual(values)
})

test.each([
  ['in_progress', undefined],
  ['completed', undefined],
  ['cancelled', expect.stringContaining('«ملغاة»')],
  [undefined, undefined],
])('a step to completion from a record that is %s by now', (status, objection) => {
  // `completed` is not an expected start, but it is the step's own goal, which passes without
  // `once`. An empty record has no status to judge, so it passes too.
  const step = { status: ownStep(['pending', 'in_progress'], 'completed', { cancelled: 'ملغاة' }) }
  expect(findStaleStep(step, status ? { status } : {})).toEqual(objection)
})

test.each([
  [{ terms: 'old', signed_at: null }, undefined],
  [{ terms: 'old', signed_at: '2026-01-01' }, 'signed'],
  [{ terms: 'new', signed_at: '2026-01-01' }, undefined],
])('new terms, refused once the contract is signed, for %j', (stored, objection) => {
  const edit = { terms: 'new', signed_at: onlyWhile([null], 'signed') }
  // In the last row the terms are `new` already, so the edit counts as stored and the signature no
  // longer refuses it.
  expect(findStaleStep(edit, stored)).toBe(objection)
  // `signed_at` only guards the write and must not be sent, or it would overwrite the signature.
  expect(applyChanges<object>(edit, stored)).toEqual({ terms: 'new' })
})
