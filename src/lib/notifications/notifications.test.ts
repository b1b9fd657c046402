/*
 * Runs the started app against a local server and checks two things: that each new notification is
 * presented despite a restart or a lost connection, and that the list keeps its order, its limit
 * and its changes. The tests share one server, whose rows outlive a test, so each signs in with a
 * different role. What the phone stores is emptied before each test.
 */
import { answerInstead } from '../../../testing/phone/fake-connection'
import { startLocalServer } from '../../../testing/server/local-server'
import { storedTexts } from '../../../testing/phone/platform/key-value'
import { storedSecrets } from '../../../testing/phone/platform/secure-store'
import { signedIn } from '../../../testing/server/signed-in'
import { startApp, startSignedIn, stopApp, until } from '../../../testing/phone/started-app'
import { startTcpProxy } from '../../../testing/server/tcp-proxy'

let server: Awaited<ReturnType<typeof startLocalServer>>

beforeAll(async () => {
  server = await startLocalServer()
})
afterAll(async () => {
  stopApp()
  await server.stop()
})
beforeEach(() => {
  storedTexts.clear()
  storedSecrets.clear()
  jest.spyOn(console, 'info').mockImplementation()
})

const titles = (rows: { title: string | null }[]) => rows.map(({ title }) => title)

test('a new notification shows as it is made, and after a restart what came meanwhile', async () => {
  const app = await startSignedIn(server, 'admin')
  const user_id = app.currentUserId()!
  const send = async (title: string, data: object | null = null) => {
    const { error } = await app.client.from('notifications').insert({ user_id, title, data })
    expect(error).toBeNull()
  }
  // The channel must have joined before the first insert. The poll then presents what was unread
  // already, and emptying the array leaves only this test's notices to count.
  await until(() => app.client.getChannels().some(({ state }) => state === 'joined'))
  await app.delivery.pollAndPresentUnread()
  app.shownNotices.length = 0

  await send('الآن', { farm: 7 })
  await until(() => app.shownNotices.length)
  expect(app.shownNotices).toEqual([
    { title: 'الآن', body: '', data: { notificationId: expect.any(String), farm: 7 } },
  ])

  // From here the first app no longer listens, so the next one has to find both rows. It must
  // present exactly these two: 'الآن' was shown before the restart and may not come again.
  await app.delivery.teardownNotificationSync()
  await send('أول')
  await send('ثان')
  const next = startApp(server)
  await until(() => next.shownNotices.length === 2)
  expect(titles(next.shownNotices)).toEqual(['أول', 'ثان'])
})

test('a connection that comes and goes loses no notification, even if a newer one follows', async () => {
  const wire = await startTcpProxy(server.url)
  const app = await startSignedIn({ ...server, url: wire.url }, 'engineer')
  // This client goes straight to the server, not through the proxy, so it can still insert while
  // the app is cut off.
  const { client, userId: user_id } = await signedIn(server, 'engineer')
  const send = (title: string) => client.from('notifications').insert({ user_id, title })
  const channelIs = (wanted: string) =>
    until(() => app.client.getChannels().every(({ state }) => state === wanted))
  // `every` is true for an empty array, so `channelIs` would pass at once if no channel existed
  // yet.
  await until(() => app.client.getChannels().length)
  await channelIs('joined')
  await app.delivery.pollAndPresentUnread()
  app.shownNotices.length = 0

  // Each round sends one notification during the cut and one after the channel has joined again.
  // The later one must not make the app skip the earlier. Two rounds give 2 × 2 = 4 notices.
  for (const round of ['أ', 'ب']) {
    wire.cut()
    await channelIs('errored')
    await send(`في الانقطاع ${round}`)
    wire.mend()
    await channelIs('joined')
    await send(`بعده ${round}`)
  }
  await until(() => app.shownNotices.length === 4)
  expect(titles(app.shownNotices).sort()).toEqual([
    ...['بعده أ', 'بعده ب'],
    ...['في الانقطاع أ', 'في الانقطاع ب'],
  ])
  wire.stop()
})

test('after each change, older unread ones move up into a full list', async () => {
  const app = await startSignedIn(server, 'sales_agent')
  const user_id = app.currentUserId()!
  const row = { user_id, title: 'واحد من كثير' }
  // 103 rows are three more than the list loads. One is then marked and one deleted, which leaves
  // 98 unread in the list but 101 on the server, so the reload that follows a write fills it up to
  // 100 again.
  const { error } = await app.client.from('notifications').insert(Array(103).fill(row))
  expect(error).toBeNull()
  const list = app.notifications.createNotificationList(user_id)
  const unread = () => list.get().notifications.filter(({ read_at }) => !read_at)
  await list.refresh()
  const [first, second] = unread()
  await Promise.all([list.markRead(first!.id), list.deleteNotification(second!.id)])
  await until(() => unread().length === 100)
  // The list shows 100 of the 101, yet the update goes by `created_at` and not by the loaded ids.
  // The reload below would bring up the last one if it were still unread.
  await list.markAllRead()
  expect(unread()).toEqual([])
  await list.refresh()
  expect(unread()).toEqual([])
})

test('the list has unread ones first, then the ones read last; changes reach the server', async () => {
  const app = await startSignedIn(server, 'employee')
  const user_id = app.currentUserId()!
  const table = () => app.client.from('notifications')
  await table().delete().eq('user_id', user_id)
  const day = (number: number) => `2026-01-0${number}T08:00:00.000Z`
  const { error } = await table().insert([
    { user_id, title: 'read first', created_at: day(4), read_at: day(5) },
    { user_id, title: 'read last', created_at: day(1), read_at: day(6) },
    { user_id, title: 'old', created_at: day(2), read_at: null },
    { user_id, title: 'new', created_at: day(3), read_at: null },
  ])
  expect(error).toBeNull()

  const list = app.notifications.createNotificationList(user_id)
  const rows = () => list.get().notifications
  await list.refresh()
  // 'read first' was created after 'read last' but still comes below it, because among the read
  // ones `read_at` decides: day 6 before day 5.
  expect(titles(rows())).toEqual(['new', 'old', 'read last', 'read first'])

  const [newest, old] = rows()
  await list.markRead(newest!.id)
  await list.deleteNotification(old!.id)
  expect(titles(rows())).toEqual(['new', 'read last', 'read first'])
  await list.refresh()
  expect(titles(rows())).toEqual(['new', 'read last', 'read first'])
  expect(rows()[0]!.read_at).not.toBeNull()

  // A refused load must set the error and leave the three rows in place.
  const restore = answerInstead('/rest/v1/notifications', () =>
    Response.json({ code: '42501', message: 'لا صلاحية' }, { status: 403 }),
  )
  await list.refresh()
  expect(list.get()).toMatchObject({ error: 'لا صلاحية', isLoading: false })
  expect(rows()).toHaveLength(3)
  restore()

  await table().insert({ user_id, title: 'another' })
  await list.refresh()
  // Inserted after the load, so the list doesn't know it. `markAllRead` stops at the newest
  // `created_at` in the list, that of 'another', and this one stays unread.
  await table().insert({ user_id, title: 'came meanwhile' })
  await list.markAllRead()
  await list.refresh()
  expect(titles(rows().filter(({ read_at }) => !read_at))).toEqual(['came meanwhile'])
})
