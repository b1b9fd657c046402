/*
 * Checks in-app notifications and bulk e-mail end to end, against one local server and one mail
 * server started for the whole run. Requests go either through the API with ask or straight to the
 * tables with an account's own client, which shows what that account may see. The database and
 * mailbox are shared by the tests and not reset between them, so checks filter by title, subject
 * or contract, or compare with an earlier count.
 */
import { setTimeout as pause } from 'node:timers/promises'
import { addDays, today } from '../../src/lib/dates'
import { startLocalServer } from '../../testing/server/local-server'
import { startMailServer } from '../../testing/server/mail-server'
import { signedIn } from '../../testing/server/signed-in'

/**
 * These are filled in beforeAll, so read them only inside tests and helpers, not while the module
 * loads.
 */
let mailbox: Awaited<ReturnType<typeof startMailServer>>
let server: Awaited<ReturnType<typeof startLocalServer>>
let top: Awaited<ReturnType<typeof signedIn>>

// The order matters: the server needs the mailbox's address to start, and signing in needs the
// running server.
beforeAll(async () => {
  mailbox = await startMailServer()
  server = await startLocalServer({
    SMTP_URL: mailbox.url,
    MAIL_FROM: 'office@tarvio.test',
  })
  top = await signedIn(server, 'super_admin')
})
// The server stops first, so it never runs without its mail server.
afterAll(async () => {
  await server.stop()
  mailbox.stop()
})

const BROADCAST = '/api/notifications/broadcast'
const MAILING = '/api/notifications/email-broadcast'

/**
 * The query names no user, so the result depends on what the signed-in account is allowed to read.
 */
const titlesOf = async ({ client }: typeof top) =>
  (await client.from('notifications').select('title')).data!.map(({ title }) => title)

test('a broadcast reaches only active accounts of its own company, and its sender needs the screen for it', async () => {
  const subscriber = await signedIn(server, 'subscriber')
  const employee = await signedIn(server, 'employee')
  const send = (from: typeof top, title: string, to: object) =>
    from.ask('POST', BROADCAST, { title, body: '', type: 'info', ...to })
  const accounts: { id: string; is_active: boolean }[] = (await top.ask('GET', '/api/users')).body
    .data
  // The data must hold at least one inactive account, or former.id below throws.
  const former = accounts.find(({ is_active }) => !is_active)!

  // The expected number comes from the list of accounts, so adding accounts to the test data
  // doesn't break it.
  expect((await send(top, 'للجميع', { target: 'all' })).body).toEqual({
    sent: accounts.filter(({ is_active }) => is_active).length,
  })
  expect(await titlesOf(subscriber)).not.toContain('للجميع')
  // An inactive account, one of another company and an id that isn't even a UUID all give 0 rather
  // than an error, so the sender can't tell them apart.
  for (const user_id of [former.id, subscriber.userId, 'nobody'])
    expect((await send(top, 'لك', { target: 'user', user_id })).body).toEqual({ sent: 0 })
  // A title of spaces is empty once trimmed, and a missing target must not be taken for everybody.
  expect((await send(top, ' ', { target: 'all' })).status).toBe(400)
  expect((await send(top, 'بلا مستلم', {})).status).toBe(400)

  for (const stranger of [employee, subscriber])
    expect((await send(stranger, 'ممنوع', { target: 'all' })).status).toBe(403)
  // The subscriber was refused just above, so this setting alone is what makes the next broadcast
  // pass.
  const config = { farm_manager: [{ id: 'send_notification', visible: true }] }
  await subscriber.ask('PUT', '/api/page-config/user_nav', { config })
  expect((await send(subscriber, 'لشركتي', { target: 'all' })).body.sent).toBeGreaterThan(0)
  // The subscriber may send by now, so the 400 is about the role, which isn't offered to them, and
  // not about the right to send.
  expect((await send(subscriber, 'للمديرين', { target: 'role', role: 'admin' })).status).toBe(400)
  expect(await titlesOf(employee)).not.toContain('لشركتي')
})

test('a type of notification that somebody has switched off reaches everybody but them', async () => {
  const people = [await signedIn(server, 'engineer'), await signedIn(server, 'employee')]
  // Only the first of the two switches the type off; the second shows that others still get it.
  await people[0]!.client
    .from('notification_preferences')
    .insert({ notification_type: 'new_offer', push_enabled: false })
  for (const { userId: user_id } of people)
    for (const type of ['new_offer', 'new_invoice'])
      await top.client.from('notifications').insert({ user_id, type, title: type })

  // Each title equals its type, and the prefix leaves out notifications that other tests or the
  // test data created.
  const got = await Promise.all(people.map(titlesOf))
  expect(got.map((titles) => titles.filter((title) => title.startsWith('new_')).sort())).toEqual([
    ['new_invoice'],
    ['new_invoice', 'new_offer'],
  ])
})

test('the end of a contract is announced once, and again when its date has changed', async () => {
  const contracts: { id: string; status: string }[] = (await top.ask('GET', '/api/contracts')).body
    .data
  const { id } = contracts.find(({ status }) => status === 'active')!
  // Moves the end date, runs the scheduled job by hand and counts the contract's notifications so
  // far.
  const announcedAfter = async (end_date: string) => {
    const { status } = await top.ask('PATCH', `/api/contracts/${id}`, { end_date })
    expect(status).toBe(200)
    const { error } = await top.client.rpc('persist_scheduled_notifications')
    expect(error).toBeNull()
    const ofContract = top.client.from('notifications').select('id').eq('related_id', id)
    return (await ofContract).data!.length
  }
  // A date 90 days away gives the starting count, so earlier announcements don't matter. Then 10
  // days adds one, the same date again adds none, and 12 days adds a second.
  const before = await announcedAfter(addDays(today(), 90))
  expect(await announcedAfter(addDays(today(), 10))).toBe(before + 1)
  expect(await announcedAfter(addDays(today(), 10))).toBe(before + 1)
  expect(await announcedAfter(addDays(today(), 12))).toBe(before + 2)
})

test('only a super admin can send e-mails', async () => {
  const admin = await signedIn(server, 'admin')
  // The body is complete, so a 403 can only come from the missing right and not from a missing
  // field.
  const body = { subject: 'س', content: 'ن', target: 'all', ref_date: new Date().toISOString() }
  for (const path of [MAILING, `${MAILING}/retry`])
    expect((await admin.ask('POST', path, body)).status).toBe(403)
  expect((await admin.client.from('email_logs').select()).data).toEqual([])
})

test('each address gets one e-mail, a refusal is logged in its words, and a retry sends only that one', async () => {
  const subject = 'موعد الحصاد'
  // Sorting by address puts full@ before one@, which the checks by position below rely on.
  const rowsOf = async (table: string) =>
    (await top.client.from(table).select().eq('subject', subject).order('to_email')).data!
  // Sending goes on after the answer, so this waits until the queue holds no row of this subject
  // before it reads the log.
  async function logged() {
    while ((await rowsOf('pending_emails')).length > 0) await pause(20)
    return rowsOf('email_logs')
  }
  let letGo = () => {}
  // A promise runs its function at once, so letGo is already the real resolve when the next line
  // starts. Until it is called, the mail server holds back its answers.
  mailbox.answersAfter = new Promise((resolve) => (letGo = resolve))
  mailbox.full.add('full@farm.test')

  // Four entries make two e-mails: the first two differ only in case, and the last isn't an
  // address.
  const emails = ['One@farm.test', 'one@farm.test', 'full@farm.test', 'no address']
  const answer = await top.ask('POST', MAILING, {
    subject,
    content: 'غداً',
    target: 'email',
    emails,
  })
  expect(answer.body).toEqual({ queued: 2 })
  // The mail server hasn't answered yet, and the database answers all the same.
  expect(await rowsOf('pending_emails')).toHaveLength(2)
  letGo()
  const first = await logged()
  expect(first).toMatchObject([
    { to_email: 'full@farm.test', status: 'failed', error_message: '552 Mailbox full' },
    { to_email: 'one@farm.test', status: 'sent', error_message: null },
  ])

  // The mailbox must have room again, or the retry would fail like the first attempt.
  mailbox.full.clear()
  const retry = async (time: number) =>
    (await top.ask('POST', `${MAILING}/retry`, { subject, ref_date: new Date(time) })).body
  const failedAt = Date.parse(first[0].sent_at)
  // The retry looks for failures within one clock hour, so a time 3,600,000 ms earlier falls in
  // the hour before and finds none.
  expect(await retry(failedAt - 3_600_000)).toEqual({ queued: 0 })
  expect(await retry(failedAt)).toEqual({ queued: 1 })
  // The id stays the same: if the first one did arrive, the mailbox shows the message once.
  expect(await logged()).toMatchObject([{ id: first[0].id, status: 'sent' }, { status: 'sent' }])
  // The address that succeeded at first appears once, so the retry left it alone. The list covers
  // the whole run: another test that sends mail would change it.
  expect(mailbox.accepted).toEqual(['one@farm.test', 'full@farm.test'])
})
