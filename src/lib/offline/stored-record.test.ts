/*
 * Lets two phones with different accounts change one record on a small simulated server, and
 * checks how each change is merged with what is stored by then. `serve` keeps the record in
 * `stored` and fails requests by method as `trouble` says; `save` presses the button, lets virtual
 * time run and returns what the person is told. Most tests go offline or lose an answer, change
 * the record meanwhile, then reconnect and compare `stored` with the merged result. Changes are
 * written with `ownChange`, `ownStep`, `ownNotes` and `onlyWhile`, which carry what the person saw
 * besides what they entered.
 */
import { makePhone, type Phone } from '../../../testing/offline-runs/phone'
import { startVirtualTime } from '../../../testing/offline-runs/virtual-time'
import { onlyWhile, ownChange, ownNotes, ownStep } from '../own-changes'

type Task = { id: string; status: string; images: string[]; notes?: string }

const time = startVirtualTime()
const PATH = '/farms/f/phases'
const storedIn = { path: PATH, id: '7' }
let stored: Task
let phones: Record<'amal' | 'badr', Phone>
/** By method, what happens to the next requests. All others succeed. */
let trouble: Partial<Record<string, 'lost' | 'refused' | 'no such path' | 'answer lost'>>
/** The rows that the records' table returns. */
let rows: Partial<Task>[]

async function serve(url: URL, { method = 'GET', body }: RequestInit) {
  // The health check succeeds whatever `trouble` says, so a failing write is met by a server that
  // counts as up.
  if (url.pathname.endsWith('/healthz')) return new Response('{}')
  if (url.pathname.startsWith('/rest/')) return new Response(JSON.stringify(rows))
  const fault = trouble[method]
  if (fault === 'lost') throw new TypeError('Network request failed')
  if (fault === 'refused') return new Response('{"error":"غير مسموح"}', { status: 403 })
  if (fault === 'no such path') return new Response('Not found', { status: 404 })
  // The order matters: a lost request has thrown above and changed nothing, while a lost answer
  // throws only below, after the record has changed.
  if (method === 'PATCH') Object.assign(stored, JSON.parse(String(body)))
  if (fault) throw new TypeError('Network request failed')
  // A read returns a list with another record first, so the right one has to be found by its id.
  return new Response(JSON.stringify(method === 'GET' ? { data: [{ id: '6' }, stored] } : stored))
}

beforeEach(() => {
  trouble = {}
  stored = { id: '7', status: 'pending', images: ['old'] }
  phones = { amal: makePhone('amal', serve), badr: makePhone('badr', serve) }
  phones.amal.signIn('amal')
  phones.badr.signIn('badr')
})
afterEach(() => Object.values(phones).forEach((phone) => phone.dispose()))
afterAll(() => time.stop())

/** What the person is told who pressed the button. */
async function save(phone: Phone, changes: object, options = {}) {
  // Both outcomes are turned into text before time moves on, so a failure during the wait is
  // already handled.
  const saving = phone.core.api.apiPatch(`${PATH}/7`, changes, { storedIn, ...options }).then(
    (answer) => (phone.core.api.isQueued(answer) ? 'waits' : 'saved'),
    (error: Error) => error.message,
  )
  // A minute is longer than the 20 seconds allowed for one sending and the 5 seconds that a save
  // waits for the replay.
  await time.pass(60_000)
  return saving
}
/**
 * The first list is what the person saw, the second what they left. Only the difference, one added
 * address, is to be merged.
 */
const add = (address: string) => ({ images: ownChange(['old'], ['old', address]) })
/**
 * The step may start from the two listed states alone. The last argument gives the word by which
 * the person is told of a state that prevents it.
 */
const complete = () => ({
  status: ownStep(['pending', 'in_progress'], 'completed', { cancelled: 'ملغاة' }),
})

test('a photo that waited is added to those that came meanwhile, even after the app was ended', async () => {
  const { amal, badr } = phones
  amal.setConnected(false)
  expect(await save(amal, add('amal'))).toBe('waits')
  expect(await save(badr, add('badr'))).toBe('saved')
  amal.restart()
  amal.setConnected(true)
  await time.pass(1000)
  // The colleague's list was saved first, so sending the waiting list as it was entered would have
  // dropped their photo.
  expect(stored.images).toEqual(['old', 'badr', 'amal'])
})

test.each([
  ['lacks the list', [{ id: '7', status: 'pending' }]],
  ['hides the row', []],
])('a list is merged even where its table %s', async (_, shown) => {
  rows = shown
  stored.images = ['old', 'theirs']
  // The table is named besides the path. When its row is missing or has no list, the list must
  // come from the path, or 'theirs' would be lost.
  const tableAndPath = { table: 'phases', id: '7', path: PATH }
  expect(await save(phones.amal, add('amal'), { storedIn: tableAndPath })).toBe('saved')
  expect(stored.images).toEqual(['old', 'theirs', 'amal'])
})

test('after a lost answer nothing is doubled, and nothing removed comes back', async () => {
  const { amal, badr } = phones
  trouble.PATCH = 'answer lost'
  expect(await save(amal, add('amal'))).toBe('waits')
  trouble = {}
  // The first sending did arrive, so the list is now 'old' and 'amal'. Removing 'old' leaves
  // 'amal'; the colleague's save, entered when 'old' was still shown, must add only its own photo.
  stored.images = stored.images.filter((image) => image !== 'old')
  expect(await save(badr, add('badr'))).toBe('saved')
  // Ten minutes leave time for the repeat of the unanswered write, which must not add its photo a
  // second time.
  await time.pass(600_000)
  expect(stored.images).toEqual(['amal', 'badr'])
})

test('a change waits while the stored record can’t be read; if reading is refused, the shown one counts', async () => {
  const { amal } = phones
  stored.images = ['old', 'theirs']
  trouble.GET = 'lost'
  expect(await save(amal, add('first'))).toBe('waits')
  // This save may not wait and an older one has no outcome yet, so it fails without being sent.
  // Its photo is therefore missing from the list below.
  expect(await save(amal, add('live'), { queue: false })).toMatch(/لم يصل تغيير سابق/)
  trouble = {}
  await time.pass(600_000)
  expect(stored.images).toEqual(['old', 'theirs', 'first'])
  for (const fault of ['refused', 'no such path'] as const) {
    trouble.GET = fault
    // With reading refused, the list that the person saw stands in for the stored one: 'shown'
    // plus the new entry replaces all that was there.
    expect(await save(amal, { images: ownChange(['shown'], ['shown', fault]) })).toBe('saved')
    expect(stored.images).toEqual(['shown', fault])
  }
})

test('a step from a state that has passed is refused, live and after waiting', async () => {
  const { amal } = phones
  stored.status = 'cancelled'
  expect(await save(amal, complete())).toMatch(/«ملغاة»/)
  amal.setConnected(false)
  expect(await save(amal, complete())).toBe('waits')
  amal.setConnected(true)
  await time.pass(1000)
  expect(stored.status).toBe('cancelled')
  // Exactly one write is listed, the one that had waited. The live one was refused to the person's
  // face and leaves no row.
  expect(await amal.core.store.readRefusedWrites()).toMatchObject([
    { body: { status: 'completed' }, error: expect.stringContaining('«ملغاة»') },
  ])
})

// Each row is wrapped once more, because `test.each` spreads a row into arguments and the test
// takes the order as one list.
test.each([[[0, 1]], [[1, 0]]])(
  'notes of refused steps are added to a colleague’s notes, sent in the order %j',
  async (order) => {
    const { amal } = phones
    const report = (from: string | null, to: string) => ({
      notes: ownNotes(from, to),
      status: ownStep(['pending'], 'in_progress', {}, { lasting: ['notes'] }),
    })
    amal.setConnected(false)
    // The second report was entered on top of the first, so it holds 'dry' too. Whichever is sent
    // first, 'dry' may appear only once.
    await save(amal, report(null, 'dry'))
    await save(amal, report('dry', 'dry\nwatered'))
    Object.assign(stored, { status: 'cancelled', notes: 'rain' })
    amal.setConnected(true)
    await time.pass(1000)
    const refused = await amal.core.store.readRefusedWrites()
    for (const index of order) {
      await amal.core.store.sendWithoutStep(refused[index]!.id)
      await time.pass(1000)
    }
    // Sorted, because the order of the lines may depend on which report was sent first.
    expect(stored.notes?.split('\n').sort()).toEqual(['dry', 'rain', 'watered'])
    expect(stored.status).toBe('cancelled')
  },
)

test('a step that has arrived, but whose answer was lost, is not refused at the repeat', async () => {
  const { amal } = phones
  trouble.PATCH = 'answer lost'
  expect(await save(amal, complete(), { queue: false })).toMatch(/Unanswered/)
  trouble = {}
  // The record is already 'completed', which is not among the states the step may start from, yet
  // the repeat must count as saved.
  expect(await save(amal, complete(), { queue: false })).toBe('saved')
  expect(stored.status).toBe('completed')
})

test('a creation of what a colleague has created meanwhile changes theirs, and adds no second', async () => {
  const { amal } = phones
  amal.setConnected(false)
  const sameRecord = { path: PATH, like: { id: '7' } }
  // The status is the same before and after, so it is no change and leaves the colleague's
  // 'completed' alone. The photo is added to their list.
  const body = { id: '7', status: ownChange('pending', 'pending'), images: ownChange([], ['own']) }
  const creation = amal.core.api.apiPost(PATH, body, { storedIn: sameRecord })
  const second = amal.core.api.apiPost(PATH, { id: '7', notes: 'deep' }, { storedIn: sameRecord })
  await time.pass(1000)
  expect([await creation, await second].every(amal.core.api.isQueued)).toBe(true)
  stored.status = 'completed'
  // A creation would now be refused, so the result below can only come from changes to the
  // existing record.
  trouble.POST = 'refused'
  amal.setConnected(true)
  await time.pass(1000)
  expect(stored).toEqual({ id: '7', status: 'completed', images: ['old', 'own'], notes: 'deep' })
})

test('a step that one person alone may take is refused after a colleague’s, not after its own lost answer', async () => {
  const { amal, badr } = phones
  const claim = () => ({
    status: ownStep(['pending'], 'taken', { taken: 'مأخوذة' }, { once: true }),
  })
  trouble.PATCH = 'answer lost'
  expect(await save(amal, claim(), { queue: false })).toMatch(/Unanswered/)
  trouble = {}
  // The record is 'taken' for both saves that follow. Only the phone whose own sending made it so
  // is told that it succeeded.
  expect(await save(amal, claim(), { queue: false })).toBe('saved')
  expect(await save(badr, claim())).toBe('سبقك زميل إلى ذلك، والسجل الآن «مأخوذة»، فلم يُنفّذ طلبك.')
})

test('a write that needs an open record is refused once that is closed, live and after waiting', async () => {
  const { amal, badr } = phones
  const edit = (note: string) => ({ note, status: onlyWhile(['pending'], 'أُغلق السجل') })
  expect(await save(amal, edit('first'))).toBe('saved')
  amal.setConnected(false)
  expect(await save(amal, edit('second'))).toBe('waits')
  expect(await save(badr, complete())).toBe('saved')
  amal.setConnected(true)
  await time.pass(1000)
  expect(await save(amal, edit('third'))).toBe('أُغلق السجل')
  // The condition on the status is checked but changes nothing: the status is the colleague's, and
  // of the three notes only the first was written.
  expect(stored).toEqual({ id: '7', status: 'completed', images: ['old'], note: 'first' })
  expect(await amal.core.store.readRefusedWrites()).toMatchObject([
    { body: { note: 'second' }, error: 'أُغلق السجل', canSendAgain: true },
  ])
  expect(await save(amal, { note: 'fourth' })).toBe('saved')
  // The fourth note has no condition and is saved. The refused second note is older than it, so it
  // can no longer be sent again.
  expect(await amal.core.store.readRefusedWrites()).toMatchObject([{ canSendAgain: false }])
})
