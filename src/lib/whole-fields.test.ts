/*
 * Checks that saving a field which the server replaces whole keeps what others entered meanwhile.
 * The tests of bodyOver lay a change over a stored row directly; those of patchChanges go through
 * reading, waiting own writes and patching. The server is the single row in `mockPhone`, reset
 * before each test together with the list of own writes.
 */
import { enterWrite, setOwnWrites } from '../../testing/own-writes'
import { bodyOver, ownChange } from './own-changes'
import { patchChanges } from './whole-fields'

type Row = { status?: string; images?: string[] | null; extra_data?: Record<string, unknown> }

const mockPhone = { stored: {} as Row }

jest.mock('./api', () => ({
  // Like the server, this replaces a field whole: whatever the body's `images` lacks is lost from
  // the stored row.
  apiPatch: async (_: string, body: Row) => Object.assign(mockPhone.stored, body),
}))
jest.mock('./api/connection', () => ({ deviceIsOffline: async () => false }))
jest.mock('./offline/own-writes', () => jest.requireActual('../../testing/own-writes'))

beforeEach(() => {
  setOwnWrites([])
  mockPhone.stored = { images: ['old', 'theirs'] }
})

const read = async () => ({ ...mockPhone.stored })
/**
 * The form saw only «old», while the row also holds «theirs». A save that sent its own list as it
 * is would drop the colleague's photo.
 */
const adding = (address: string) => ({ images: ownChange(['old'], ['old', address]) })
const fail = () => Promise.reject(new Error('no answer'))

// The columns are the name, the list before the change, the list after it, what the server has by
// then, and the merged result.
test.each<[string, string[], string[], string[] | null, string[]]>([
  ['an addition joins a colleague’s', ['a'], ['a', 'own'], ['a', 'b'], ['a', 'b', 'own']],
  ['a removal takes nothing else along', ['a', 'b'], ['b'], ['a', 'b', 'c'], ['b', 'c']],
  ['what a colleague removed stays away', ['a'], ['a', 'own'], null, ['own']],
  ['what has arrived before stands once', [], ['own'], ['own'], ['own']],
])('%s', (_, from, to, stored, images) => {
  expect(bodyOver<Row>({ images: ownChange(from, to) }, { images: stored })).toEqual({ images })
})

test('of a record only the changed keys are laid over the stored one', () => {
  const extra_data = ownChange<Record<string, unknown>>(
    { eggs: 100, feed: 'تبن', young: [{ id: 1 }], note: 'x' },
    { eggs: 100, feed: 'شعير', young: [{ id: 1 }] },
  )
  // Only `feed` was changed and `note` removed. `eggs` and `young` are equal before and after, so
  // the stored 90 and the empty list stay, and so does the unknown `deaths`.
  const stored = { extra_data: { eggs: 90, feed: 'تبن', young: [], note: 'x', deaths: 2 } }
  expect(bodyOver<Row>({ status: 'sold', extra_data }, stored)).toEqual({
    status: 'sold',
    extra_data: { eggs: 90, feed: 'شعير', young: [], deaths: 2 },
  })
})

test('two saves side by side keep each other’s photo and the colleague’s', async () => {
  // Both start together but take turns on one path, so the second reads the row with «a» already
  // in it.
  await Promise.all(['a', 'b'].map((own) => patchChanges<Row>('/tasks/1', adding(own), read)))
  expect(mockPhone.stored.images).toEqual(['old', 'theirs', 'a', 'b'])
})

test('an own photo that still waits is kept, though the answer lacks it', async () => {
  // A write that isn't booked is laid over the row that was read, so its whole list replaces the
  // one with «theirs». The write to the other path must have no effect.
  enterWrite('PATCH', '/tasks/1', { images: ['old', 'waiting'] })
  enterWrite('PATCH', '/tasks/2', { images: [] })
  await patchChanges<Row>('/tasks/1', adding('own'), read)
  expect(mockPhone.stored.images).toEqual(['old', 'waiting', 'own'])
})

test('an own photo that was booked long ago does not push a colleague’s aside', async () => {
  // Booked before the save begins, so the fresh read already covers it and its older list is not
  // laid over the row.
  enterWrite('PATCH', '/tasks/1', { images: ['old'] }).book()
  await patchChanges<Row>('/tasks/1', adding('own'), read)
  expect(mockPhone.stored.images).toEqual(['old', 'theirs', 'own'])
})

test('an own photo that is booked after the press is kept, also when the read fails', async () => {
  const earlier = enterWrite('PATCH', '/tasks/1', { images: ['old', 'first'] })
  const saving = patchChanges<Row>('/tasks/1', adding('second'), fail)
  // The clock was read when patchChanges was called, so this booking counts as later. With no row
  // read, that write alone supplies the list to build on.
  earlier.book()
  await saving
  expect(mockPhone.stored.images).toEqual(['old', 'first', 'second'])
})

test('without an answer it builds on what is shown, unless the write may not wait', async () => {
  const live = patchChanges<Row>('/tasks/1', adding('own'), fail, { queue: false })
  await expect(live).rejects.toThrow('no answer')
  expect(mockPhone.stored.images).toEqual(['old', 'theirs'])

  // The read fails and no own write waits, so there is no stored list. The addition then builds on
  // the third argument, the list that is shown.
  await patchChanges<Row>('/tasks/1', { images: ownChange([], ['own'], ['shown']) }, fail)
  expect(mockPhone.stored.images).toEqual(['shown', 'own'])
})
