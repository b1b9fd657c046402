/*
 * Runs the request layer on a simulated phone with a virtual clock, and checks what is sent, when,
 * and what the caller gets. A test sets `answer`, makes calls through `phone.core`, lets `outcome`
 * pass the pauses and then looks at `sent`, which lists the requests in order. The phone and the
 * list are new for each test, but `answer` stays until it is replaced, so a test that sends must
 * set it first. Reads come first, with their repeats and tokens, then writes, with their queue and
 * idempotency keys.
 */
import { makePhone, type Phone } from '../../../testing/offline-runs/phone'
import { startVirtualTime } from '../../../testing/offline-runs/virtual-time'

type Sent = { at: number; method: string; path: string; headers?: Record<string, string> }

let sent: Sent[]
let answer: (request: Sent, init: RequestInit) => Response | Promise<Response>
let phone: Phone
const time = startVirtualTime()

/**
 * `Response` throws if it is given a body with status 204 or 304, so these get `null`.
 */
const reply = (status: number, body: unknown = {}) =>
  new Response([204, 304].includes(status) ? null : JSON.stringify(body), { status })
/**
 * Called inside the phone's async handler, so the throw reaches the code as a rejected request.
 */
const lost = (): never => {
  throw new TypeError('Network request failed')
}
/**
 * Settles only when the caller aborts, so the code's own time-out has to end it.
 */
const hangs = (_: Sent, { signal }: RequestInit) =>
  new Promise<Response>((_, reject) =>
    signal!.addEventListener('abort', () => reject(new Error('Aborted'))),
  )

/** Like the phone's `fetch`: a cancelled request ends with what has arrived so far. */
const breaksOff = (_: Sent, { signal }: RequestInit) =>
  new Promise<Response>((resolve) =>
    signal!.addEventListener('abort', () => resolve(new Response('{"id":'))),
  )

/** The value or the error of a call, after all its pauses. */
async function outcome<T>(call: Promise<T>) {
  // Both endings are turned into values before the clock moves. Otherwise a call that fails during
  // the pauses would be reported as an unhandled rejection.
  const settled = call.then(
    (value) => ({ value }),
    (error: Error) => ({ error }),
  )
  // Has to outlast all repeats and time-outs of the call, or the next line would wait for
  // something that can't go on.
  await time.pass(100000)
  return settled as Promise<{ value?: T; error?: Error }>
}

beforeEach(() => {
  sent = []
  phone = makePhone('phone', async (url, init) => {
    const headers = init.headers as Record<string, string>
    // The prefix is cut off so that tests can compare with the path they passed in.
    const path = url.pathname.replace('/api', '')
    const request = { at: Date.now(), method: init.method!, path, headers }
    sent.push(request)
    return answer(request, init)
  })
  phone.signIn('amal')
})
afterEach(() => phone.dispose())
afterAll(() => time.stop())

describe('reading', () => {
  // A row holds the status, the body, the expected outcome and the number of requests. Only 503
  // and 511 are asked three times here; 500 is final, and so is a 400 whose text speaks of a
  // time-out, since wording must not decide.
  test.each([
    [200, { id: 1 }, { value: { id: 1 } }, 1],
    [304, null, { value: [] }, 1],
    [404, { error: 'غير موجود' }, { error: { message: 'غير موجود' } }, 1],
    [400, { error: { field: 'x' } }, { error: { message: '{"field":"x"}' } }, 1],
    [403, { message: 'Forbidden' }, { error: { message: 'API error 403' } }, 1],
    [511, 'a proxy’s page', { error: { name: 'BrokenAnswerError' } }, 3],
    [400, { error: 'timeout of the network' }, { error: { message: 'timeout of the network' } }, 1],
    [500, { error: 'x' }, { error: { message: 'API error 500' } }, 1],
    [503, { error: 'x' }, { error: { message: 'API error 503' } }, 3],
  ])('%i %j', async (status, body, expected, times) => {
    answer = () => reply(status, body)
    expect(await outcome(phone.core.api.apiGet('/x'))).toMatchObject(expected)
    expect(sent).toHaveLength(times)
  })

  test('asks again after 2 and 4 seconds without an answer, but not after a time-out', async () => {
    answer = lost
    await outcome(phone.core.api.apiGet('/x'))
    // Counted from the first request: 2 seconds to the second, and 4 more to the third, which
    // makes 6000.
    expect(sent.map(({ at }) => at - sent[0]!.at)).toEqual([0, 2000, 6000])
    // An abort may show as a rejection or as half a body, and both must be told as a time-out.
    for (const neverEnds of [hangs, breaksOff]) {
      sent = []
      answer = neverEnds
      const { error } = await outcome(phone.core.api.apiGet('/x'))
      expect(error).toMatchObject({ name: 'TimeoutError', message: 'Request timed out' })
      expect(sent).toHaveLength(1)
    }
  })

  test('sends nothing without a connection', async () => {
    phone.setConnected(false)
    const { error } = await outcome(phone.core.api.apiGet('/x'))
    expect(error?.message).toBe('لا يوجد اتصال بالإنترنت')
    expect(sent).toEqual([])
  })

  test('three requests refused at once share one new token', async () => {
    const old = phone.token()
    answer = ({ headers }) => reply(headers!.Authorization === `Bearer ${old}` ? 401 : 200)
    const { apiGet } = phone.core.api
    await outcome(Promise.all([apiGet('/a'), apiGet('/b'), apiGet('/c')]))
    expect(new Set(sent.map(({ headers }) => headers!.Authorization))).toEqual(
      new Set([`Bearer ${old}`, `Bearer ${phone.token()}`]),
    )
    // Three requests refused with the old token and three repeats with the new one. The set above
    // shows that no third token was used.
    expect(sent).toHaveLength(6)
  })

  test('support mode asks with its own token, and does not renew it after a 401', async () => {
    phone.core.api.setSupportToken('support')
    answer = () => reply(401, { error: 'انتهت الجلسة' })
    await outcome(phone.core.api.apiGet('/x'))
    // For arrays `toMatchObject` also compares the length, so this proves that no second request
    // followed.
    expect(sent).toMatchObject([
      { headers: { Authorization: 'Bearer support', 'x-support-mode': 'true' } },
    ])
  })

  test('a read that began for one account is never sent for another', async () => {
    answer = lost
    const asked = phone.core.api.apiGet('/x')
    // By now the first request has failed and the repeat, due after 2 seconds, is still to come.
    // The account changes within that pause.
    await time.pass(1000)
    phone.signIn('badr')
    expect((await outcome(asked)).error?.name).toBe('AccountChangedError')
    expect(sent).toHaveLength(1)
  })
})

describe('writing', () => {
  // What a caller gets in place of an answer when the write has been stored for later.
  const queued = { value: { _offlineQueued: true } }
  // Requests without the header drop out, so the list holds only the keys of writes, in the order
  // sent.
  const keys = () => sent.flatMap(({ headers }) => headers?.['Idempotency-Key'] ?? [])
  const waiting = () => phone.core.store.getPendingMutationCount()

  test('a write without an answer waits, and is sent again under the same key', async () => {
    // Without the automatic sending, the only repeat is the one asked for below.
    phone.core.replay.stopOfflineSync()
    answer = hangs
    expect(await outcome(phone.core.api.apiPost('/x', { a: 1 }))).toEqual(queued)
    answer = () => reply(200)
    await phone.core.replay.replayMutations()
    expect(keys()).toEqual([keys()[0], keys()[0]])
  })

  test('half an answer is none: the write is sent again until there is a whole one', async () => {
    // The request is already in `sent` when this runs, so the first two get half an answer and the
    // third a whole one.
    answer = () => (sent.length < 3 ? new Response('{"id":') : reply(200))
    expect(await outcome(phone.core.api.apiPost('/x', { a: 1 }))).toEqual(queued)
    expect(new Set(keys()).size).toBe(1)
    expect(await waiting()).toBe(0)
  })

  test('a write waits when there is no new token for it', async () => {
    const old = phone.token()
    answer = ({ headers }) => reply(headers?.Authorization === `Bearer ${old}` ? 401 : 200)
    phone.canRenew = false
    expect(await outcome(phone.core.api.apiPost('/x', { a: 1 }))).toEqual(queued)
    expect(await waiting()).toBe(1)
    phone.canRenew = true
    await phone.core.replay.replayMutations()
    expect(await waiting()).toBe(0)
  })

  test('a write under way doesn’t count as waiting, but is stored, and sent after a restart', async () => {
    answer = hangs
    void phone.core.api.apiPost('/x', { a: 1 })
    void phone.core.api.apiPost('/x', { a: 2 })
    await time.pass(1000)
    await phone.core.replay.replayMutations()
    // The second write waits for the first, and the replay must not send again what is still under
    // way.
    expect(sent).toHaveLength(1)
    expect(await waiting()).toBe(0)
    expect(phone.core.ownWrites.getOwnWrites().map((write) => write.underWay)).toEqual([true, true])

    answer = () => reply(200)
    phone.restart()
    await time.pass(1000)
    // The first key was sent before the restart. After it come the same key again and then the
    // second write's, and nothing beyond that.
    const [first, repeated, second, ...more] = keys()
    expect([repeated, more]).toEqual([first, []])
    expect(second).toEqual(expect.not.stringMatching(first!))
  })

  test('equal writes side by side are one press, unless the caller tells them apart', async () => {
    const add = (entry?: number) => phone.core.api.apiPost('/x', { a: 1 }, { entry })
    answer = () => reply(200)
    await outcome(Promise.all([add(), add()]))
    // Two calls but one key: the second joined the first and sent nothing itself.
    expect(keys()).toHaveLength(1)

    sent = []
    answer = () => reply(500, { error: 'خطأ' })
    await outcome(Promise.allSettled([0, 1, 2].map(add)))
    answer = () => reply(200)
    await outcome(Promise.all([0, 1, 2].map(add)))
    expect(new Set(keys()).size).toBe(3)
    // The 500 left open whether the writes were booked, so each entry must return with the key it
    // had. Six requests thus carry three keys, in the same order.
    expect(keys().slice(3)).toEqual(keys().slice(0, 3))
  })

  test('a refusal is final, even if its text names the network', async () => {
    answer = () => reply(400, { error: 'The operation timed out: network error' })
    const { error } = await outcome(phone.core.api.apiPost('/x', { a: 1 }))
    expect(error).toMatchObject({ name: 'ApiError', status: 400 })
    expect(await waiting()).toBe(0)
  })

  test('a write with `queue: false`, or with a password, never waits', async () => {
    const { apiPost } = phone.core.api
    answer = lost
    // A request that fails and a connection known to be missing are both tried, as either could
    // lead to the queue.
    for (const isConnected of [true, false]) {
      phone.setConnected(isConnected)
      expect(await outcome(apiPost('/x', { a: 1 }, { queue: false }))).toHaveProperty('error')
      expect(await outcome(apiPost('/users', { password: 'sesame' }))).toHaveProperty('error')
    }
    expect(await waiting()).toBe(0)
  })

  test('pressing again repeats the key until there was a clear answer', async () => {
    const press = (a: number) => outcome(phone.core.api.apiPost('/x', { a }, { queue: false }))
    answer = lost
    await press(1)
    answer = () => reply(502)
    await press(1)
    answer = () => reply(200)
    await press(1)
    await press(1)
    const [first, second, third, fourth] = keys()
    // Neither a lost request nor a 502 tells what became of the write, so the key is repeated. The
    // 200 settles it, and the fourth press counts as new.
    expect([second, third]).toEqual([first, first])
    expect(fourth).not.toBe(first)
  })

  test('after the refusal of a repeat the key stays: the first press may have been booked', async () => {
    const press = () => outcome(phone.core.api.apiPost('/x', { a: 1 }, { queue: false }))
    for (const next of [lost, () => reply(409), () => reply(200)]) {
      answer = next
      await press()
    }
    expect(new Set(keys()).size).toBe(1)
  })

  test('without an answer people read that a change may have been made; a question to the assistant is repeated under the same key', async () => {
    answer = lost
    const { error } = await outcome(phone.core.api.apiPost('/x', {}, { queue: false }))
    expect(error).toMatchObject({ explanation: expect.stringContaining('وربما نُفّذ الطلب') })
    sent = []
    // The history differs between the two calls and the key does not, so only the question itself
    // may decide whether it is a repeat.
    for (const history of [[], [{ role: 'user', content: 'كم مزرعة؟' }]])
      await outcome(phone.core.api.apiPostAI('/ai', { message: 'كم مزرعة؟', history }))
    expect(new Set(keys()).size).toBe(1)
  })

  test('going back to an earlier value is a new write', async () => {
    const { apiPatch } = phone.core.api
    answer = () => reply(200)
    // The first and third are equal, but the one between must keep them apart. Taken as one press,
    // they would leave the value at 0.
    await outcome(
      Promise.all([
        apiPatch('/x', { on: 1 }),
        apiPatch('/x', { on: 0 }),
        apiPatch('/x', { on: 1 }),
      ]),
    )
    expect(new Set(keys()).size).toBe(3)
  })

  test('a write never overtakes an older one, and still gets its own answer or refusal', async () => {
    const { api, replay } = phone.core
    replay.stopOfflineSync()
    answer = lost
    expect(await outcome(api.apiPatch('/a', {}))).toEqual(queued)
    expect(await outcome(api.apiPatch('/b', {}))).toEqual(queued)
    // It may not wait and may not overtake the two before it, so it can only fail.
    expect(await outcome(api.apiPatch('/never', {}, { queue: false }))).toHaveProperty('error')
    // `/b` and `/never` must be missing here: while `/a` is unanswered, nothing behind it goes
    // out.
    expect(sent.filter(({ path }) => !['/a', '/healthz'].includes(path))).toEqual([])

    sent = []
    answer = ({ path }) => (path === '/d' ? reply(422, { error: 'مرفوض' }) : reply(200, { path }))
    // The refusal is turned into its message, since `Promise.all` would otherwise reject and hide
    // the other two answers.
    const outcomes = await Promise.all(
      [
        api.apiPatch('/c', {}),
        api.apiPatch('/d', {}),
        api.apiPatch('/e', {}, { queue: false }),
      ].map((call) => call.catch((error: Error) => error.message)),
    )
    expect(outcomes).toEqual([{ path: '/c' }, 'مرفوض', { path: '/e' }])
    expect(sent.map(({ path }) => path)).toEqual(['/a', '/b', '/c', '/d', '/e'])
    expect(await waiting()).toBe(0)
    // The caller was told of the refusal, so it must not be listed a second time among the refused
    // writes.
    expect(await phone.core.store.readRefusedWrites()).toEqual([])
  })

  test('a write that has no room on the phone says why it failed', async () => {
    phone.setConnected(false)
    const db = await phone.core.store.getDb()
    // With its table renamed the queue can't store the write, which has the effect of a full
    // phone.
    await db.execAsync('ALTER TABLE mutation_queue RENAME TO gone')
    const { error } = await outcome(phone.core.api.apiPost('/x', { a: 1 }))
    expect(error?.message).toMatch('ولا تتسع ذاكرة الهاتف')
  })

  test('support mode changes nothing', async () => {
    const { api, store } = phone.core
    api.setSupportToken('support')
    // Kept as functions so that each starts only in its turn. The last one goes straight to the
    // store, which must refuse by itself.
    for (const write of [
      () => api.apiPost('/x', {}),
      () => api.apiDelete('/x'),
      () => store.enqueueMutation('farms', 'update', '1', {}),
    ]) {
      expect((await outcome(write())).error?.message).toBe('وضع الدعم للقراءة فقط')
    }
    expect(sent).toEqual([])
  })

  test('a deletion answered with nothing gives an empty object', async () => {
    answer = () => reply(204)
    expect(await outcome(phone.core.api.apiDelete('/x'))).toEqual({ value: {} })
  })
})
