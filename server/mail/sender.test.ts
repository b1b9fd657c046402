/*
 * Drives the mail sender against a test mail server and a queue in memory. The tests tell failures
 * of the connection, after which an e-mail stays queued and is tried again, from refusals, which
 * are logged and end it. They also check that a repeated e-mail keeps its message id and what
 * stopping waits for.
 */
import { setTimeout as pause } from 'node:timers/promises'
import { startMailServer } from '../../testing/mail-server'
import { type Mail, openPost, type Post } from './post'
import { startMailSender } from './sender'

function queueFor(...addresses: string[]) {
  const waiting = addresses.map((to_email) => ({
    id: to_email.split('@')[0]!,
    to_email,
    subject: '',
    content: '',
  }))
  const logged: [address: string, refusal: string | null][] = []
  return {
    logged,
    // Only looks at the first e-mail. It leaves the queue in `log`, so one that isn't logged is
    // offered again.
    takeNext: async (): Promise<Mail | undefined> => waiting[0],
    putBack: async () => {},
    async log({ to_email }: Mail, refusal: string | null) {
      waiting.shift()
      logged.push([to_email, refusal])
    },
  }
}

async function until(holds: () => boolean) {
  while (!holds()) await pause(10)
}

beforeEach(() => void jest.spyOn(console, 'error').mockImplementation())

test('a mail server that stalls, hangs up or is away fails no e-mail; what it refuses is logged', async () => {
  const mailbox = await startMailServer()
  mailbox.full.add('full@farm.test')
  let letGo = () => {}
  mailbox.held = new Promise((resolve) => (letGo = resolve))
  const queue = queueFor('a@farm.test', 'full@farm.test', 'b@farm.test')
  // The greeting may take 100 ms, so a server that stalls soon counts as a failure.
  const post = openPost(
    { SMTP_URL: `${mailbox.url}?greetingTimeout=100`, MAIL_FROM: 'office@farm.test' },
    '',
  )
  const failures: number[] = []
  const sender = startMailSender(queue, {
    ...post,
    // Notes the time of each failure and throws it on, so that the sender still sees it.
    deliver: (mail) =>
      post.deliver(mail).catch((failure) => {
        failures.push(Date.now())
        throw failure
      }),
  })
  await until(() => failures.length === 1)
  letGo()
  mailbox.hangsUpAt = 'RCPT'
  await until(() => failures.length === 2)
  mailbox.goAway()
  await until(() => failures.length === 3)
  // Three failed attempts so far, and none may have cost an e-mail its place in the queue.
  expect(queue.logged).toEqual([])
  // The pauses must grow: if the second failure came 200 ms after the first, the third has to take
  // more than 300 ms.
  expect(failures[2]! - failures[1]!).toBeGreaterThan(1.5 * (failures[1]! - failures[0]!))

  mailbox.hangsUpAt = ''
  await mailbox.comeBack()
  await until(() => queue.logged.length === 3)
  expect(queue.logged).toEqual([
    ['a@farm.test', null],
    ['full@farm.test', '552 Mailbox full'],
    ['b@farm.test', null],
  ])
  expect(mailbox.taken).toEqual(['a@farm.test', 'b@farm.test'])
  await sender.stop()
  mailbox.goAway()
})

test('an e-mail whose confirmation is lost goes out again as the same message', async () => {
  const mailbox = await startMailServer()
  mailbox.hangsUpAt = '.'
  const queue = queueFor('a@farm.test', 'b@farm.test')
  const post = openPost({ SMTP_URL: mailbox.url, MAIL_FROM: 'Office <office@farm.test>' }, '')
  const sender = startMailSender(queue, post)
  await until(() => mailbox.messageIds.length === 1)
  mailbox.hangsUpAt = ''
  await until(() => queue.logged.length === 2)
  // Three messages for two e-mails: the first went out twice, so its id comes twice, and the last
  // belongs to the other.
  const [first, second, other] = mailbox.messageIds
  expect(first).toMatch(/^<[^<>\s]+@farm.test>$/)
  expect(second).toBe(first)
  expect(other).not.toBe(first)
  await sender.stop()
  mailbox.goAway()
})

test('the end of the server waits for the e-mail in hand and its row, and for no pause', async () => {
  const slow: Post = { destination: '', deliver: () => pause(200) }
  const queue = queueFor('a@farm.test', 'b@farm.test')
  // Stopped at once, while the first delivery still takes its 200 ms. That one must be finished
  // and logged, and the second not begun.
  await startMailSender(queue, slow).stop()
  expect(queue.logged).toEqual([['a@farm.test', null]])

  const away = Object.assign(new Error('away'), { code: 'ECONNECTION' })
  const deliver = jest.fn().mockRejectedValue(away)
  const sender = startMailSender(queue, { destination: '', deliver })
  await until(() => deliver.mock.calls.length === 1)
  const began = Date.now()
  // The failed attempt has left the sender waiting before its next try, and stopping has to cut
  // that short.
  await sender.stop()
  expect(Date.now() - began).toBeLessThan(500)
  expect(queue.logged).toHaveLength(1)
})
