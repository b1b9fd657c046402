/*
 * Tests how notifications from the poll and from the realtime channel become notices, with the
 * server's answers, the channel and the support token all held in `mockServer`. A test sets the
 * next answer, polls or inserts a row, and reads the titles shown. The module under test is loaded
 * once, so its set of announced ids lasts through all tests; that is why later tests use ids not
 * shown before.
 */
import { storedTexts } from '../../../testing/phone/platform/key-value'
import { shownNotices } from '../../../testing/phone/platform/notifications'
import { setCurrentUser } from '../account'
import { hasActiveSync, initNotificationSync, pollAndPresentUnread } from './delivery'

type Row = { id: string; title?: string; created_at?: string; read_at?: string }
type OnInsert = (change: { new: Partial<Row> }) => void

/**
 * Jest lifts `jest.mock` above the imports and lets its factories use outer variables only if
 * their names begin with `mock`.
 */
const mockServer = {
  answer: (): { notifications?: Row[] } | Promise<{ notifications?: Row[] }> => ({}),
  paths: [] as string[],
  supportToken: null as string | null,
  insert: undefined as OnInsert | undefined,
  join: () => {},
}

jest.mock('@/lib/api', () => ({
  getSupportToken: () => mockServer.supportToken,
  apiGet: async (path: string) => {
    mockServer.paths.push(path)
    return mockServer.answer()
  },
}))
jest.mock('@/lib/supabase', () => {
  const channel = {
    on(_: string, __: object, onInsert: OnInsert) {
      mockServer.insert = onInsert
      return channel
    },
    subscribe(tell: (status: string) => void) {
      // Joining is held back until a test calls `join`, so that subscribing alone sets off no
      // poll.
      mockServer.join = () => tell('SUBSCRIBED')
    },
  }
  return { getSupabase: () => ({ channel: () => channel, removeChannel: async () => 'ok' }) }
})

/**
 * The minute gives both id and time, so a higher number is a later row. Answers list the newest
 * first, as the poll expects.
 */
const row = (minute: number, more: Partial<Row> = {}): Row => ({
  id: `n${minute}`,
  title: `at ${minute}`,
  created_at: new Date(Date.UTC(2026, 0, 1, 8, minute)).toISOString(),
  ...more,
})
const answerWith = (...notifications: Row[]) => {
  mockServer.answer = () => ({ notifications })
}
/**
 * Empties the list as it reads it, so each check sees only the notices since the last one.
 */
const shown = () => shownNotices.splice(0).map(({ title }) => title)
const insert = async (inserted: Partial<Row>) => {
  mockServer.insert!({ new: inserted })
  await settled()
}
/**
 * A timer runs after the pending promise callbacks, so the notice and the poll that follows an
 * insert are done by then.
 */
const settled = () => new Promise((resolve) => setTimeout(resolve, 0))

beforeEach(() => {
  storedTexts.clear()
  shownNotices.length = 0
  mockServer.paths.length = 0
  mockServer.supportToken = null
  setCurrentUser('amal')
})

test('a poll shows what is unread and new, oldest first, and remembers the newest for the account', async () => {
  // Row 2 is read and therefore skipped. The row without a time always counts as new, and without
  // a title it gets the default one.
  answerWith(row(3), row(2, { read_at: '2026-01-01' }), row(1), { id: 'timeless' })
  expect(await pollAndPresentUnread()).toBe(3)
  expect(shown()).toEqual(['إشعار جديد', 'at 1', 'at 3'])

  // Row 4 is read and not shown, but as the newest it still moves the last seen time to minute 4.
  // So in the next poll only row 5 is later.
  answerWith(row(4, { read_at: '2026-01-01' }), row(3))
  expect(await pollAndPresentUnread()).toBe(0)
  answerWith(row(5), row(4))
  expect(await pollAndPresentUnread()).toBe(1)
  expect(shown()).toEqual(['at 5'])

  // The last seen time belongs to the account: minutes 1 and 2 are new for this one, although the
  // other has reached 5.
  setCurrentUser('badr')
  answerWith(row(2, { id: 'b2' }), row(1, { id: 'b1' }))
  expect(await pollAndPresentUnread()).toBe(2)
  expect(mockServer.paths[0]).toBe('/notifications?unread=true&limit=20')
})

test('a poll without an answer fails, and is not taken for "nothing new"', async () => {
  mockServer.answer = () => ({})
  expect(await pollAndPresentUnread()).toBe(0)
  expect(storedTexts.size).toBe(0)
  mockServer.answer = () => {
    throw new Error('لا يوجد اتصال بالإنترنت')
  }
  await expect(pollAndPresentUnread()).rejects.toThrow('لا يوجد اتصال بالإنترنت')
  // Here the same failure is swallowed, and the channel stays open to catch up later.
  await initNotificationSync('amal')
  expect(hasActiveSync()).toBe(true)
})

test('in support mode, or when nobody is signed in, no request is sent', async () => {
  answerWith(row(1))
  mockServer.supportToken = 'support'
  expect(await pollAndPresentUnread()).toBe(0)
  mockServer.supportToken = null
  setCurrentUser(null)
  expect(await pollAndPresentUnread()).toBe(0)
  expect(mockServer.paths).toEqual([])
})

test('a new row is shown once, by the channel or by the poll', async () => {
  answerWith()
  await initNotificationSync('amal')
  await insert(row(11))
  // The same id again shows nothing, and neither does a row without an id.
  await insert(row(11))
  await insert({ title: 'no id' })
  await insert({ id: 'timeless too' })
  expect(shownNotices[0]).toEqual({ title: 'at 11', body: '', data: { notificationId: 'n11' } })
  expect(shown()).toEqual(['at 11', 'إشعار جديد'])

  // No poll has noted a last seen time yet, so it is the set of announced ids alone that keeps row
  // 11 from showing twice.
  answerWith(row(12), row(11))
  expect(await pollAndPresentUnread()).toBe(1)
})

test('what came without a connection is shown, however many newer ones come before the poll succeeds', async () => {
  answerWith()
  await initNotificationSync('amal')
  await insert(row(21))

  mockServer.answer = () => {
    throw new Error('API error 503')
  }
  mockServer.join()
  // The channel shows row 23 while the polls fail. If that also noted it as last seen, row 22
  // would count as old and never show.
  await insert(row(23))
  answerWith(row(23), row(22), row(21))
  expect(await pollAndPresentUnread()).toBe(1)
  expect(shown()).toEqual(['at 21', 'at 23', 'at 22'])
})
