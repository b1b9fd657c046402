/*
 * Tests what a phone remembers of its own writes: when they were sent and booked, what survives a
 * restart, and how refused writes are corrected. A simulated phone sends its requests to the
 * handler in `beforeEach`, which records each body in `sent` and replies with whatever `answer` is
 * at that moment. Tests therefore steer the server by setting `answer`, and let retries happen by
 * passing virtual time. The phone, `sent` and `answer` are new for each test, while the virtual
 * clock is shared by all.
 */
import { makePhone, type Phone } from '../../../testing/offline-runs/phone'
import { startVirtualTime } from '../../../testing/offline-runs/virtual-time'

let sent: unknown[]
let answer: () => Response | Promise<Response>
let phone: Phone
const time = startVirtualTime()
const DAY = 86400000

const reply = (body: object, status = 200) => new Response(JSON.stringify(body), { status })
const lost = () => Promise.reject(new TypeError('Network request failed'))
/**
 * Never settles, so the caller is still waiting when a test restarts the phone.
 */
const hangs = () => new Promise<Response>(() => {})

beforeEach(() => {
  sent = []
  answer = () => reply({ id: 7 })
  phone = makePhone('phone', async (url, { body }) => {
    // Health checks are answered without being recorded, so that the length of `sent` counts
    // writes alone.
    if (url.pathname.endsWith('/healthz')) return reply({})
    sent.push(JSON.parse(body as string))
    return answer()
  })
  phone.signIn('amal')
})
afterEach(() => phone.dispose())
afterAll(() => time.stop())

async function ownWrites() {
  // `getOwnWrites` reads memory without waiting, and after a restart that is empty until the
  // stored rows are loaded.
  await phone.core.ownWrites.loadOwnWrites()
  return phone.core.ownWrites.getOwnWrites()
}
const bodies = async () => (await ownWrites()).map(({ body }) => body)
const clock = () => phone.core.ownWrites.readWriteClock()
const refusedWrites = () => phone.core.store.readRefusedWrites()

describe('the writes in memory', () => {
  test('a write has the ticks at which it was sent and booked, even after a restart', async () => {
    phone.setConnected(false)
    await phone.core.api.apiPost('/x', { a: 1 }, { about: { farm: 3 } })
    const [entered] = await ownWrites()
    expect([entered!.sentAt, entered!.underWay]).toEqual([undefined, false])

    const beforeSending = await clock()
    answer = lost
    phone.setConnected(true)
    await time.pass(100)
    const meanwhile = await clock()
    answer = () => reply({ id: 7 })
    await time.pass(60000)
    const [booked] = await ownWrites()
    expect(booked).toMatchObject({ answer: { id: 7 }, about: { farm: 3 } })
    // The first sending was lost before `meanwhile`, and the second was answered after it.
    // `sentAt` must stay at the first, because that one may have reached the server.
    expect(booked!.sentAt).toBeGreaterThan(beforeSending)
    expect(booked!.sentAt).toBeLessThanOrEqual(meanwhile)
    expect(booked!.bookedAt).toBeGreaterThan(meanwhile)

    phone.restart()
    // `underWay` isn't stored with the row, so a loaded write lacks it; `toEqual` treats undefined
    // and missing alike.
    expect(await ownWrites()).toEqual([{ ...booked, underWay: undefined }])
  })

  test('a booked write is kept for a week and for its account; the clock never goes back', async () => {
    await phone.core.api.apiPost('/x', { a: 1 }, { queue: false })
    const then = await clock()
    await time.pass(7 * DAY)
    phone.restart()
    expect(await bodies()).toEqual([{ a: 1 }])
    // Viewing a subscription makes the current account differ from the signed-in user, so
    // `getOwnWrites` has no account to show.
    phone.core.account.setViewedSubscription('company')
    expect(await bodies()).toEqual([])
    phone.core.account.setViewedSubscription(null)
    phone.signIn('badr')
    expect(await bodies()).toEqual([])

    phone.signIn('amal')
    // This makes 9 days since the write: it was still there after 7, and must be gone now.
    await time.pass(2 * DAY)
    phone.restart()
    expect(await bodies()).toEqual([])
    expect(await clock()).toBeGreaterThan(then)
  })

  test('no secret is stored, no refused write, and no unanswered one with `queue: false`', async () => {
    const { api } = phone.core
    await api.apiPost('/users', { password: 'sesame' })
    answer = () => reply({ data: { access_token: 'sesame' } })
    await api.apiPost('/support', { a: 1 }, { queue: false })
    answer = () => reply({ error: 'x' }, 400)
    await expect(api.apiPost('/x', { a: 2 })).rejects.toThrow()
    answer = hangs
    void api.apiPost('/x', { a: 3 }, { queue: false })
    await time.pass(100)
    phone.restart()
    await time.pass(1000)
    // Of the four writes sent, the one with a password, the refused one and the unanswered one
    // leave nothing here. The support write stays, but the token in its answer must not be in the
    // row.
    expect(await bodies()).toEqual([{ a: 1 }])
    expect(sent).toHaveLength(4)
    const db = await phone.core.store.getDb()
    const rows = await db.getAllAsync('SELECT * FROM mutation_queue')
    expect(JSON.stringify(rows)).not.toContain('sesame')
  })

  test('a store that fails after the press neither hides a write nor sends it twice', async () => {
    const { api, store } = phone.core
    const db = await store.getDb()
    // Rows can still be inserted, but each later UPDATE of one fails, so the phone can't store the
    // outcome of a sending.
    await db.execAsync(
      "CREATE TRIGGER full BEFORE UPDATE ON mutation_queue BEGIN SELECT RAISE(FAIL, 'full'); END",
    )
    answer = lost
    await api.apiPost('/x', { a: 1 })
    expect(await store.getPendingMutationCount()).toBe(1)
    answer = () => reply({})
    await time.pass(DAY)
    // One lost sending and one that was answered. The row can't be marked as synced, yet a whole
    // day brings no third sending.
    expect(sent).toHaveLength(2)
    expect(await store.getPendingMutationCount()).toBe(0)
  })
})

test('while the queue can’t be read, a write waits in it, and one with `queue: false` fails', async () => {
  const { api, store } = phone.core
  const db = await store.getDb()
  const read = db.getFirstAsync
  // `isAnyWaiting` reads through this method, so the phone can't tell whether older writes wait
  // that must go first.
  db.getFirstAsync = () => Promise.reject(new Error('disk I/O error'))
  const writes = [api.apiPost('/x', { a: 1 }), api.apiPost('/x', { a: 2 }, { queue: false })]
  // The outcomes are watched before time passes, so that the rejection of the second write is
  // never unhandled.
  const outcomes = Promise.allSettled(writes)
  await time.pass(60_000)
  expect(await outcomes).toMatchObject([
    { value: { _offlineQueued: true } },
    { reason: { message: expect.stringContaining('تعذّرت قراءة ما ينتظر') } },
  ])
  expect(sent).toEqual([])
  db.getFirstAsync = read
  await time.pass(300_000)
  expect(sent).toEqual([{ a: 1 }])
})

test('a correction replaces the refused write in one step, unless it is refused too', async () => {
  const reopenRefused = async (code: number) => {
    phone.setConnected(false)
    await phone.core.api.apiPost('/farms', { code })
    answer = () => reply({ error: 'الرمز مستخدم' }, 409)
    phone.setConnected(true)
    await time.pass(1000)
    phone.core.reopeners.beginCorrection((await refusedWrites())[0]!)
  }
  await reopenRefused(1)
  const refuse = answer
  // `sent` holds the body before `answer` is called: code 1 was the first, so the correction with
  // code 2 is the second and is refused. Code 9 is the third and is accepted.
  answer = () => (sent.length === 2 ? refuse() : reply({}))
  const correcting = expect(phone.core.api.apiPost('/farms', { code: 2 })).rejects.toThrow()
  await phone.core.api.apiPost('/farms', { code: 9 })
  await correcting
  expect(await refusedWrites()).toMatchObject([{ body: { code: 1 } }])

  answer = hangs
  void phone.core.api.apiPost('/farms', { code: 3 })
  await time.pass(100)
  answer = () => reply({})
  // The restart drops the waiting caller. The correction must already be stored in place of the
  // refused write, so that it is sent again; it is listed after code 9, which was booked earlier.
  phone.restart()
  await time.pass(1000)
  expect(await refusedWrites()).toEqual([])
  expect(await bodies()).toEqual([{ code: 9 }, { code: 3 }])

  await reopenRefused(4)
  answer = () => reply({})
  await phone.core.api.apiPost('/farms', { code: 5 }, { queue: false })
  expect(await refusedWrites()).toEqual([])

  await reopenRefused(6)
  // The phone restarts and reopens the refused write while the disk is full. Once there is space
  // again, the correction must still remove that write.
  phone.core.database.setDiskFull(true)
  phone.restart()
  phone.core.reopeners.beginCorrection((await refusedWrites())[0]!)
  phone.core.database.setDiskFull(false)
  answer = () => reply({})
  await phone.core.api.apiPost('/farms', { code: 7 })
  expect(await refusedWrites()).toEqual([])
})

test('the writes of one press are stored in the order of their calls', async () => {
  phone.restart()
  const { api } = phone.core
  // Not awaited, so the next call starts before this one has an answer, although it names this
  // path in `follows`.
  void api.apiPost('/sections', { a: 1 })
  await api.apiPost('/phases', { a: 2 }, { follows: '/sections' })
  expect(sent).toEqual([{ a: 1 }, { a: 2 }])
  expect(await bodies()).toEqual(sent)
})
