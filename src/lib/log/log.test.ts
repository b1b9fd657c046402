/*
 * Runs the whole log, from `dlog` to the stored texts and the uploaded batches, against a store in
 * memory and a table that can refuse rows. Each `startLog` acts as a new launch: the modules load
 * afresh while the stored texts remain, which shows what survives a restart. Fake timers step
 * through the delays for saving and uploading.
 */
import type { RemoteLogRow } from './remote-log'
import { storedTexts } from '../../../testing/phone/platform/key-value'

const RING = 'tarvio_diagnostic_v1'
const QUEUE = 'tarvio_remote_log_queue_v2'

const batches: RemoteLogRow[][] = []
/**
 * The number of batches accepted before the table refuses: 0 refuses the first one, 1 lets a
 * single batch through.
 */
let refusesFrom = Infinity

const logTable = {
  insert: async (rows: RemoteLogRow[]) => {
    if (batches.length >= refusesFrom) return { error: { message: 'no connection' } }
    batches.push(rows)
    return { error: null }
  },
}

/** The log of an app that has just been started. */
function startLog() {
  // Drops the modules' own state, such as the ring, the queue, the timers' variables and the
  // session id, as the end of the app would.
  jest.resetModules()
  jest.doMock('@/lib/supabase', () => ({ getSupabase: () => ({ from: () => logTable }) }))
  return jest.requireActual<typeof import('./index')>('./index')
}

const stored = (key: string) => JSON.parse(storedTexts.get(key) ?? '[]')

beforeEach(() => {
  jest.useFakeTimers()
  storedTexts.clear()
  batches.length = 0
  refusesFrom = Infinity
})

test('the phone keeps the last 200 events, over restarts too, and writes a burst once', async () => {
  const first = startLog()
  const write = jest.spyOn(storedTexts, 'set')
  for (let index = 0; index < 250; index += 1) first.dlog(`EVENT_${index}`)
  // The first event starts the timer of 600 ms and the other 249 join it, hence no text after 599
  // ms and one write at 600.
  await jest.advanceTimersByTimeAsync(599)
  expect(stored(RING)).toEqual([])
  await jest.advanceTimersByTimeAsync(1)
  expect(stored(RING)).toHaveLength(200)
  expect(write.mock.calls.filter(([key]) => key === RING)).toHaveLength(1)

  const second = startLog()
  second.dlog('NEXT_LAUNCH', { farm: 7 })
  second.dlog('NOTHING', null)
  const logs = await second.getLogs()
  expect(logs).toHaveLength(200)
  // The first launch kept events 50 to 249; two more entries push out 50 and 51.
  expect(logs[0]!.tag).toBe('EVENT_52')
  expect(logs.slice(-2)).toEqual([
    { ts: expect.stringMatching(/^\d{4}-.*\.\d{3}Z$/), tag: 'NEXT_LAUNCH', data: '{"farm":7}' },
    { ts: expect.any(String), tag: 'NOTHING', data: 'null' },
  ])
  // An event without data has no `data` field, whereas a logged null is kept as the text 'null'.
  expect(logs[0]).not.toHaveProperty('data')

  const third = startLog()
  await third.clearLogs()
  expect(await third.getLogs()).toEqual([])
  expect(storedTexts.has(RING)).toBe(false)
})

test('rows wait for a connection, 300 at most, and go up in batches of 50', async () => {
  refusesFrom = 0
  const { dlog, flushRemoteLogs, setLogContext, SESSION_ID } = startLog()
  setLogContext('user-1', 'employee', '1.5.4')
  // No version is given here, so '1.5.4' from the call before must still be in the rows.
  setLogContext('user-2', 'admin')
  for (let index = 0; index < 350; index += 1) dlog('EVENT', { index })
  await jest.advanceTimersByTimeAsync(800)
  expect(stored(QUEUE)).toHaveLength(300)

  // The first 50 rows are accepted and the second batch is refused, so 250 of the 300 must stay
  // stored for later.
  refusesFrom = 1
  await flushRemoteLogs()
  expect(batches).toHaveLength(1)
  expect(stored(QUEUE)).toHaveLength(250)
  expect(SESSION_ID).toMatch(/^([0-9a-f]{8}-){3}[0-9a-f]{8}$/)
  // Of the 350 rows the queue dropped the oldest 50, so the first to go up has index 50.
  expect(batches[0]![0]).toEqual({
    session_id: SESSION_ID,
    user_id: 'user-2',
    role: 'admin',
    platform: 'android',
    app_version: '1.5.4',
    event: 'EVENT',
    data: { index: 50 },
    created_at: expect.any(String),
  })

  refusesFrom = Infinity
  const next = startLog()
  await next.flushRemoteLogs()
  // One batch from the earlier launch and five for the 250 rows left.
  expect(batches).toHaveLength(6)
  expect(batches.flat().map(({ data }) => (data as { index: number }).index)).toEqual(
    Array.from({ length: 300 }, (_, index) => index + 50),
  )
  expect(stored(QUEUE)).toEqual([])
})

test('a value that is no JSON can be logged, and no secret is stored', async () => {
  const { dlog, getLogs } = startLog()
  // `JSON.stringify` throws on an object that contains itself; the entry must still be logged.
  const circle: { self?: unknown } = {}
  circle.self = circle
  dlog('CIRCLE', circle)
  dlog('FAILED', { msg: 'no account salem@tarvio.test', password: 'x' })
  await jest.advanceTimersByTimeAsync(800)
  expect(await getLogs()).toHaveLength(2)
  // The optional backslash lets the pattern find the value both in the uploaded rows and in the
  // queue's text, whose quotes are escaped once more here.
  expect(JSON.stringify([...storedTexts.values(), batches])).not.toMatch(/salem|"x\\?"/)
})
