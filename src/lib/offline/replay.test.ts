/*
 * Runs the offline queue of a simulated phone against a server that is played by two variables,
 * `answer` and `health`, and checks which requests go out, in what order, and what remains waiting
 * or refused. Every request passes through the handler given to `makePhone`, which records it in
 * `calls` and then answers or throws. Tests usually queue writes through `offline`, set `answer`
 * to the server's behaviour, and let virtual time pass so that the replay runs. The order matters:
 * `answer` has to be set before time passes, because the reconnection has already asked for a
 * replay.
 */
import fs from 'node:fs'
import path from 'node:path'
import { Database } from 'node-sqlite3-wasm'
import type { Call, Reply } from '../../../testing/offline-runs/fake-server'
import { makePhone, type Phone } from '../../../testing/offline-runs/phone'
import { startVirtualTime } from '../../../testing/offline-runs/virtual-time'
import { ownNotes } from '../own-changes'

/**
 * An Error stands for a request that gets no answer: the handler throws it instead of returning a
 * response.
 */
type Answer = (Reply & { headers?: Record<string, string> }) | Error

/** The requests to the server, without those to `/healthz`. */
let calls: Call[]
/**
 * Read anew at each request, so a test can change the server's behaviour between two sendings of
 * the same write.
 */
let answer: (call: Call) => Answer
/**
 * Kept apart from `answer`, because a failing write means something else when the server is up
 * than when nothing can be reached.
 */
let health: Answer
let phone: Phone
/**
 * Shared by all tests of the file, so minutes and hours of waiting cost no real time; it is
 * stopped only after the last test.
 */
const time = startVirtualTime()
const MINUTE = 60000

beforeEach(() => {
  calls = []
  health = { status: 200, body: {} }
  answer = () => ({ status: 200, body: {} })
  phone = makePhone('phone', async (url, init) => {
    // Only the substring `/api` is cut out. The upload address `/_api/file.php` does not contain
    // it and therefore keeps its full path.
    const path = url.pathname.replace('/api', '')
    const call = { method: init.method!, path, ...init } as unknown as Call
    // Health checks are left out so that tests can compare `calls` with exact lists of writes,
    // however often the phone checks the server.
    if (path !== '/healthz') calls.push(call)
    const given = path === '/healthz' ? health : answer(call)
    if (given instanceof Error) throw given
    // A string is sent as it is, like a web page or plain text; anything else becomes JSON. This
    // is how a test chooses between an answer of the API and a page.
    const isPage = typeof given.body === 'string'
    return new Response(isPage ? String(given.body) : JSON.stringify(given.body), given)
  })
  phone.signIn('amal')
})
afterEach(() => phone.dispose())
afterAll(() => time.stop())

/**
 * Makes writes without a connection, gives them 100 ms to settle, and reconnects. The reconnection
 * triggers a replay, yet callers still set `answer` after this returns, as the replay's requests
 * go out while they let time pass.
 */
const offline = async (work: () => Promise<unknown>) => {
  phone.setConnected(false)
  await work()
  await time.pass(100)
  phone.setConnected(true)
}
/**
 * Looks up `phone` at each call, since every test gets a new one.
 */
const refusedWrites = () => phone.core.store.readRefusedWrites()

test('sends every write as it was made: its method, body and key', async () => {
  const { api, store } = phone.core
  await offline(async () => {
    await api.apiPut('/page', { a: 1 })
    await api.apiDelete('/bin/7', { table: 'farms' })
    await api.apiDelete('/farms/7')
    await store.enqueueMutation('monthly_care_tasks', 'update', '9', { status: 'completed' })
  })
  await time.pass(1000)
  // A change to a table row may be preceded by a GET that reads when the row last changed, so
  // reads are left out of the comparison.
  const writes = calls.filter(({ method }) => method !== 'GET')
  expect(writes.map(({ method, path, body }) => [method, path, body])).toEqual([
    ['PUT', '/page', '{"a":1}'],
    ['DELETE', '/bin/7', '{"table":"farms"}'],
    ['DELETE', '/farms/7', undefined],
    ['PATCH', '/care-tasks/9', '{"status":"completed"}'],
  ])
  const keys = writes.map(({ headers }) => headers['Idempotency-Key'])
  // Missing keys are filtered out before counting, so four proves both that each write has a key
  // and that no two share one.
  expect(new Set(keys.filter(Boolean)).size).toBe(4)
})

test('a write that is saved while copies are stored is sent once', async () => {
  const { api, store } = phone.core
  // Not awaited, so that the fifty cache writes compete with the saving of this write.
  const saving = api.apiPost('/expenses', { amount: 100 })
  for (let copy = 0; copy < 50; copy++) await store.cacheSet(`list ${copy}`, [copy])
  // Ten minutes span two of the replay's five-minute periods. A row that stayed in the queue after
  // its sending would go out again here.
  await time.pass(10 * MINUTE)
  expect(await saving).toEqual({})
  expect(calls.map(({ path }) => path)).toEqual(['/expenses'])
})

test.each<[string, Answer]>([
  ['no answer', new TypeError('Network request failed')],
  ['401', { status: 401, body: { error: 'x' } }],
  ['408', { status: 408, body: { error: 'x' } }],
  ['429', { status: 429, body: { error: 'x' } }],
  ['503', { status: 503, body: { error: 'x' } }],
])('after %s a write and all behind it go on waiting', async (_, failure) => {
  await offline(async () => {
    await phone.core.api.apiPatch('/farms/1', { name: 'a' })
    await phone.core.api.apiPatch('/farms/2', { name: 'b' })
  })
  answer = () => failure
  await time.pass(1000)
  // The second write must not overtake the first, because writes are sent in the order in which
  // they were made.
  expect(calls.every(({ path }) => path === '/farms/1')).toBe(true)
  expect(await phone.core.store.getPendingMutationCount()).toBe(2)
})

describe('two writes of one press', () => {
  const refusal = { status: 409, body: { error: 'نفقت' } }
  const setRefusedPath = (refused: string) => {
    answer = ({ path }) => (path === refused ? refusal : { status: 200, body: {} })
  }
  // Both writes start at once, without waiting for the first answer. `follows` ties the second to
  // the first by its path.
  const sell = () => [
    phone.core.api.apiPost('/animals', { tag: 7 }),
    phone.core.api.apiPost('/prices', { price: 5000 }, { follows: '/animals' }),
  ]
  const sellOffline = () => offline(() => Promise.all(sell()))
  const paths = () => calls.map(({ path }) => path)
  // The number waiting, then the number given up. A refused write and its followers count as one,
  // so a refused sale gives [0, 1].
  const counts = async () => [
    await phone.core.store.getPendingMutationCount(),
    await phone.core.store.getFailedMutationCount(),
  ]

  test('live, the second fails with the first; if the app ends meanwhile, both are sent at its next start', async () => {
    setRefusedPath('/animals')
    const [first, second] = sell()
    // The rejections are expected before time passes, so that both are handled when they occur.
    // The second write fails without being sent, and nothing is queued, since the callers have
    // learned of the failure.
    await Promise.all([
      expect(first).rejects.toThrow('نفقت'),
      expect(second).rejects.toThrow('لم يُرسل، لأن ما قبله لم يُحفظ'),
      time.pass(1000),
    ])
    expect([paths(), await counts()]).toEqual([['/animals'], [0, 0]])

    phone.setConnected(false)
    // The promises are dropped on purpose: the app ends before they settle, and only what has
    // reached the store can be sent after the restart.
    sell()
    await time.pass(0)
    phone.restart()
    setRefusedPath('')
    phone.setConnected(true)
    await time.pass(1000)
    expect(paths()).toEqual(['/animals', '/animals', '/prices'])
  })

  test('after waiting, the second is given up with the first; both are one card and are sent again together', async () => {
    setRefusedPath('/animals')
    await sellOffline()
    await time.pass(1000)
    expect([paths(), await counts()]).toEqual([['/animals'], [0, 1]])
    const [card] = await refusedWrites()
    expect(card).toMatchObject({ error: 'نفقت', followers: [{ path: '/prices' }] })

    setRefusedPath('')
    // The card's id is that of the first write; its follower goes along, again in second place.
    await phone.core.store.sendAgain(card!.id)
    await time.pass(1000)
    expect(paths()).toEqual(['/animals', '/animals', '/prices'])
    expect(await counts()).toEqual([0, 0])
  })

  // A 409 settles the matter after one sending, so the follower has lost its basis. After a lost
  // answer the first may exist on the server, so discarding it leaves the follower as a refused
  // write of its own.
  test.each([
    ['is deleted too', refusal, 1, []],
    ['stays if the first may have been booked', new TypeError('reset'), 5, ['/prices']],
  ])('when the first is discarded, the second %s', async (_, failure, sendings, left) => {
    answer = ({ path }) => (path === '/animals' ? failure : { status: 200, body: {} })
    await sellOffline()
    await time.pass(30 * MINUTE)
    expect(paths()).toEqual(Array(sendings).fill('/animals'))
    await phone.core.store.discard((await refusedWrites())[0]!.id)
    expect((await refusedWrites()).map(({ path }) => path)).toEqual(left)
  })

  test.each([false, true])(
    'the second is sent after the corrected first (the app ends: %s)',
    async (ends) => {
      setRefusedPath('/animals')
      await sellOffline()
      await time.pass(1000)
      const [card] = await refusedWrites()
      // From here on, a POST to `/animals` replaces the refused row, because method and path are
      // the same.
      phone.core.reopeners.beginCorrection(card!)
      phone.setConnected(false)
      const correcting = phone.core.api.apiPost('/animals', { tag: 8 })
      // When the app ends, the call is not awaited: the replacement and its tie to the follower
      // must already be in the store by then.
      if (ends) await time.pass(0)
      else await correcting
      if (ends) phone.restart()
      await time.pass(100)
      expect(paths()).toEqual(['/animals'])
      setRefusedPath('')
      phone.setConnected(true)
      await time.pass(1000)
      expect(paths()).toEqual(['/animals', '/animals', '/prices'])
      // The second sending carries the corrected tag 8, and the zero counts below show that no
      // card of the old version remains.
      expect(JSON.parse(calls[1]!.body!)).toEqual({ tag: 8 })
      expect(await counts()).toEqual([0, 0])
    },
  )
})

test('gives up what the server refuses, lists it with the reason, and sends the next write', async () => {
  const { api, replay, store } = phone.core
  await offline(async () => {
    // Neither the path nor the body contains a name, so `about` supplies the one that the list
    // shows.
    await api.apiPost('/expenses', { amount: -1 }, { about: { full_name: 'سالم' } })
    await api.apiPost('/notes', { text: 'a' })
  })
  answer = ({ path }) =>
    path === '/expenses'
      ? { status: 422, body: { error: 'المبلغ غير صالح' } }
      : { status: 200, body: {} }
  await time.pass(1000)
  const [refused] = await refusedWrites()
  expect(refused).toMatchObject({
    path: '/expenses',
    body: { amount: -1 },
    recordName: 'سالم',
    error: 'المبلغ غير صالح',
  })
  expect(await store.getPendingMutationCount()).toBe(0)

  answer = () => ({ status: 200, body: {} })
  calls = []
  // A replay leaves refused writes alone; only `sendAgain` puts one back into the queue.
  await replay.replayMutations()
  expect(calls).toEqual([])
  await replay.sendAgain(refused!.id)
  await time.pass(1000)
  expect(calls.map(({ path }) => path)).toEqual(['/expenses'])
  expect(await refusedWrites()).toEqual([])
})

test('refused writes to records of the same name can be told apart', async () => {
  const { api, store } = phone.core
  // Path parts with a digit are looked up here. For the birth, `farm-1` gives the farm's name,
  // `herd-1` its own name and the farm's again, which is dropped as a duplicate, and `birth-1` its
  // mother's tag.
  await store.cacheSet('copies', [
    { id: 'farm-1', name: 'الوفاء' },
    { id: 'herd-1', name: 'غنم', farm_name: 'الوفاء' },
    { id: 'birth-1', mother: { tag: 'E9' } },
    { id: 'task-1', title: 'ري', farm_name: 'الوفاء' },
  ])
  await offline(async () => {
    await api.apiPatch('/care-tasks/task-1', { notes: 'تم' })
    await api.apiPatch('/farms/farm-1/projects/herd-1/births/birth-1', { status: 'sold' })
  })
  answer = () => ({ status: 422, body: { error: 'مرفوض' } })
  await time.pass(1000)
  const names = (await refusedWrites()).map(({ recordName }) => recordName)
  expect(names).toEqual(['ري — الوفاء', 'الوفاء — غنم — E9'])
})

test.each([200, 403, 404, 511])('a hotspot’s login page (%i) is no answer', async (status) => {
  health = { status, body: '<html>' }
  // The health check gets the same page as the write, which shows that the page does not come from
  // the server. The write is therefore queued, even at status 200.
  answer = () => health
  expect(await phone.core.api.apiPost('/farms', { name: 'a' })).toEqual({ _offlineQueued: true })
  await time.pass(60 * MINUTE)
  expect(await phone.core.store.getPendingMutationCount()).toBe(1)
})

test('gives up a write on which the server keeps failing, but not after short trouble', async () => {
  const { api } = phone.core
  await offline(() => api.apiPost('/expenses', { amount: 0 }))
  answer = () => ({ status: 500, body: { error: 'خطأ في الخادم' } })
  // Nine further writes fail within nine minutes, which still counts as short trouble. After
  // fifteen minutes more, the oldest alone is given up; the array match allows no second entry.
  for (let amount = 1; amount < 10; amount++) {
    await api.apiPost('/expenses', { amount })
    await time.pass(MINUTE)
  }
  expect(await refusedWrites()).toEqual([])
  await time.pass(15 * MINUTE)
  expect(await refusedWrites()).toMatchObject([{ body: { amount: 0 }, error: 'خطأ في الخادم' }])
})

test.each<[string, Answer]>([
  ['JSON without an `error`', { status: 422, body: { message: 'Invalid' } }],
  ['a page of a server that is up', { status: 413, body: '<html>' }],
])('%s is a refusal, live and in the replay', async (_, refusal) => {
  const { api } = phone.core
  // The health check succeeds, so even an HTML page counts as the server's own refusal, unlike a
  // hotspot's page.
  health = { status: 200, body: 'ok' }
  answer = () => refusal
  await offline(() => api.apiPost('/waits', {}))
  await expect(api.apiPost('/live', {})).rejects.toThrow(/^API error 4/)
  // Only the write that had waited is listed; the caller of the live one has received the error
  // itself.
  expect(await refusedWrites()).toMatchObject([{ path: '/waits', mayBeBooked: false }])
})

const reset = new TypeError('Network request failed')

// Only a creation whose outcome is unknown may be booked: after a lost answer or a 500, but not
// after a 429. Repeating a PATCH creates nothing, so it is never marked here.
test.each<['apiPost' | 'apiPatch', string, Answer, boolean]>([
  ['apiPost', 'reset', reset, true],
  ['apiPost', 'failed', { status: 500, body: { error: 'x' } }, true],
  ['apiPost', 'throttled', { status: 429, body: {} }, false],
  ['apiPatch', 'reset', reset, false],
  ['apiPatch', 'unauthorised', { status: 401, body: {} }, false],
])('%s that is always %s does not block the queue', async (method, _, failure, mayBeBooked) => {
  health = { status: 200, body: 'ok' }
  answer = ({ path }) => (path === '/stuck' ? failure : { status: 200, body: {} })
  await offline(async () => {
    await phone.core.api[method]('/stuck', {})
    await phone.core.api.apiPost('/next', {})
  })
  await time.pass(MINUTE)
  // The restart comes between the tries, so the count of tries has to survive it. Otherwise
  // `/stuck` would be sent more than five times; the sixth call is `/next`.
  phone.restart()
  await time.pass(30 * MINUTE)
  expect(calls.at(-1)!.path).toBe('/next')
  expect(await refusedWrites()).toMatchObject([{ path: '/stuck', mayBeBooked }])
  if (mayBeBooked) expect(calls).toHaveLength(5 + 1)
})

test('a creation waits while there is no connection; if it is refused later, it is listed as perhaps booked', async () => {
  health = reset
  answer = () => reset
  await phone.core.api.apiPost('/farms', { code: 'F-1' })
  await time.pass(600 * MINUTE)
  // The one call is the first, live try. While the health check fails too, the creation is neither
  // repeated nor given up.
  expect(calls).toHaveLength(1)
  health = { status: 200, body: {} }
  answer = () => ({ status: 409, body: { error: 'الرمز مستخدم' } })
  await time.pass(5 * MINUTE)
  // The first sending may have reached the server and taken the code itself, so this 409 does not
  // prove that nothing was booked.
  expect(await refusedWrites()).toMatchObject([{ error: 'الرمز مستخدم', mayBeBooked: true }])
})

test('writes that need a read before they are sent again go on waiting when the session has ended', async () => {
  const { api, store } = phone.core
  answer = () => reset
  // `storedIn` says where to look for the write before it is repeated: here by its key in a field,
  // below by the id of the record.
  const keyed = { path: '/daily-records', keyIn: 'extra_data' }
  void api.apiPost('/daily-records', {}, { storedIn: keyed })
  const notes = ownNotes('', 'a')
  void api.apiPatch('/tasks/7', { notes }, { storedIn: { path: '/tasks', id: '7' } })
  await time.pass(MINUTE)
  // A 401 counts against a write while the session goes on, as in the table of stuck writes above.
  // After the session's end it must not, even when it answers the read.
  phone.hasSessionEnded = true
  answer = () => ({ status: 401, body: { error: 'x' } })
  await time.pass(600 * MINUTE)
  expect(await store.getPendingMutationCount()).toBe(2)
})

test('a change that is sent again overwrites no newer value', async () => {
  const { api, replay } = phone.core
  await offline(async () => {
    await api.apiPatch('/farms/1', { name: 'old', city: 'old', notes: 'old' })
    await api.apiPut('/page', { config: 'old', more: 'old' })
  })
  answer = () => ({ status: 403, body: { error: 'ممنوع' } })
  await time.pass(1000)
  answer = () => ({ status: 200, body: {} })
  // Newer values for `name` and `config` reach the server while the old writes lie refused.
  await api.apiPatch('/farms/1', { name: 'sent' })
  await api.apiPut('/page', { config: 'sent' }, { queue: false })
  calls = []
  await offline(async () => {
    await api.apiPatch('/farms/1', { city: 'waiting' })
    for (const { id } of await refusedWrites()) await replay.sendAgain(id)
  })
  await time.pass(1000)
  // `name` is left out, as a newer one was sent. The old `city` may still go, because it keeps its
  // place before the waiting change, which then overwrites it.
  expect(calls.map(({ body }) => JSON.parse(body!))).toEqual([
    { city: 'old', notes: 'old' },
    { city: 'waiting' },
  ])
  // A PUT is not sent in part, so one newer field is enough to keep the whole write from being
  // sent again.
  expect(await refusedWrites()).toMatchObject([{ path: '/page', canSendAgain: false }])
})

test('a write waits for the account that made it, and for the end of support mode', async () => {
  const { api, replay } = phone.core
  await offline(() => api.apiPost('/notes', { text: 'a' }))
  phone.signIn('badr')
  await time.pass(1000)
  expect(phone.core.ownWrites.getOwnWrites()).toEqual([])
  phone.signIn('amal')
  api.setSupportToken('support')
  await time.pass(1000)
  // Covers both waits: under the other account, and under the right one during support mode.
  expect(calls).toEqual([])
  api.setSupportToken(null)
  await replay.replayMutations()
  expect(calls).toHaveLength(1)
})

describe('writes to tables', () => {
  const HOUR = 3600000
  const conflicts = () => phone.core.store.getSyncConflictCount()
  const completeTask = () =>
    phone.core.store.enqueueMutation('monthly_care_tasks', 'update', '9', { status: 'completed' })
  let changedAt: string
  /** How far the phone's clock is behind. */
  let slow: number
  const serverTime = () => new Date(Date.now() + slow)

  // Runs after the outer `beforeEach` and so replaces its `answer`.
  beforeEach(() => {
    answer = ({ method, path }) => {
      // The `Date` header is how the phone can learn the server's time and allow for its own slow
      // clock.
      const headers = { Date: serverTime().toUTCString() }
      if (method === 'GET') return { status: 200, body: [{ updated_at: changedAt }], headers }
      // The phone's own change also renews the row's time. The second of two queued changes thus
      // finds a row newer than itself and must recognise the cause.
      if (path === '/care-tasks/9') changedAt = serverTime().toISOString()
      return { status: 200, body: {}, headers }
    }
  })

  test.each([
    ['', 0],
    [' on a phone whose clock is slow', 2 * HOUR],
  ])('somebody else’s newer change is a conflict, the phone’s own is none%s', async (_, by) => {
    slow = by
    await phone.core.api.apiGet('/farms')
    changedAt = serverTime().toISOString()
    await offline(async () => {
      await completeTask()
      await completeTask()
      await time.pass(HOUR)
    })
    await time.pass(1000)
    expect(await conflicts()).toBe(0)

    await offline(async () => {
      await completeTask()
      await time.pass(HOUR)
      // Somebody else changes the row after the write was entered but before it is sent, which
      // makes a conflict.
      changedAt = serverTime().toISOString()
    })
    await time.pass(1000)
    expect(await conflicts()).toBe(1)
    expect(await phone.core.store.getPendingMutationCount()).toBe(0)

    // The key tells the server when the write was entered: an hour ago.
    const { headers } = calls.findLast(({ method }) => method === 'PATCH')!
    // Removing the first dash joins the leading 8 and 4 hex digits, and `parseInt` stops at the
    // next dash. These 48 bits are a time in milliseconds.
    const entered = parseInt(headers['Idempotency-Key']!.replace('-', ''), 16)
    // With an uncorrected clock, two hours slow, the hour of waiting would appear as three.
    expect(serverTime().getTime() - entered).toBeLessThan(2 * HOUR)
  })

  test.each([
    ['monthly_care_tasks', 0],
    ['monthly_care_tasks', 1],
    ['notes', 0],
    ['notes', 1],
  ])('after lost answers to changes of %s, %i conflicts are counted', async (table, real) => {
    changedAt = new Date(Date.now()).toISOString()
    await offline(async () => {
      await phone.core.store.enqueueMutation(table, 'update', '9', { status: 'started' })
      await phone.core.store.enqueueMutation(table, 'update', '9', { status: 'completed' })
      await time.pass(HOUR)
      if (real) changedAt = new Date(Date.now()).toISOString()
    })
    // The first six changes are applied, but their answers are lost, so each retry finds a row
    // that the phone itself has renewed.
    let lostAnswers = 6
    answer = ({ method }) => {
      if (method === 'GET') return { status: 200, body: [{ updated_at: changedAt }] }
      changedAt = new Date(Date.now()).toISOString()
      return lostAnswers-- > 0 ? new TypeError('Network request failed') : { status: 200, body: {} }
    }
    await time.pass(HOUR)
    expect(await phone.core.store.getPendingMutationCount()).toBe(0)
    // A real conflict is counted once, however many tries the write takes.
    expect(await conflicts()).toBe(real)
  })

  test('a write without a REST path is sent to its table, with its key as the id', async () => {
    await offline(() => phone.core.store.enqueueMutation('notes', 'insert', '', { text: 'a' }))
    await time.pass(1000)
    const [call] = calls
    expect(call).toMatchObject({ method: 'POST', path: '/rest/v1/notes' })
    // The id is fixed when the write is queued, so a repeated sending names the same row.
    expect(JSON.parse(call!.body!)).toEqual({
      id: expect.stringMatching(/^[\da-f-]{36}$/),
      text: 'a',
    })
  })
})

test('uploads waiting files and adds them to their farm', async () => {
  const photo = path.join(phone.folder, 'my photo (1).jpg')
  fs.writeFileSync(photo, 'hello')
  answer = ({ path: called }) => ({
    status: 200,
    body: called === '/_api/file.php' ? { publicUrl: 'http://files/1.jpg' } : {},
  })
  await phone.core.store.enqueueFileUpload(photo, 'farm', '7', 'my photo (1).jpg')
  await phone.core.replay.replayMutations()
  await time.pass(1000)
  const [upload, registration] = calls.map(({ path: called, body }) => [called, JSON.parse(body!)])
  // Each space and bracket becomes an underscore in the storage path, while the registration below
  // keeps the original name. The size 5 is the length of `hello`.
  expect(upload![1].storagePath).toMatch(/^media\/7\/\d+_my_photo__1_\.jpg$/)
  expect(registration).toEqual([
    '/farms/7/files',
    {
      file_name: 'my photo (1).jpg',
      file_type: 'image/jpeg',
      file_url: 'http://files/1.jpg',
      file_size: 5,
    },
  ])
  expect(await phone.core.store.getPendingFileUploads()).toEqual([])
})

test('waiting writes are sent as soon as a store opens that was locked at the start', async () => {
  phone.setConnected(false)
  await phone.core.api.apiPost('/notes', { text: 'a' })
  // The phone has to let go of its database before another connection can lock it.
  phone.stop()
  const other = new Database(path.join(phone.folder, 'tarvio_offline.db'))
  other.exec('PRAGMA locking_mode = EXCLUSIVE; BEGIN EXCLUSIVE')
  phone.setConnected(true)
  phone.restart()
  await time.pass(1000)
  expect(calls).toEqual([])

  other.close()
  // This access opens the store now that the lock is gone. Two seconds after the restart, neither
  // the five-second retry nor the five-minute period can account for the sending.
  await phone.core.store.cacheGet('farms')
  await time.pass(1000)
  expect(calls).toMatchObject([{ path: '/notes' }])
})
