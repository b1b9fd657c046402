import { setTimeout as pause } from 'node:timers/promises'
import { oneAtATime } from '../../src/lib/one-at-a-time'
import { isOutOfReach, type Post } from './post'
import type { MailQueue } from './queue'

export type MailSender = ReturnType<typeof startMailSender>

const FIRST_PAUSE_MS = 1000
const LONGEST_PAUSE_MS = 300_000
/** How long the end of the server waits for the e-mail in hand, which would go out twice without its row in the log. */
const LAST_MAIL_MS = 5000

/** Works the queue off, one e-mail at a time, and leaves the database to others while it sends. */
export function startMailSender(queue: MailQueue, post: Post) {
  const stopping = new AbortController()
  const { signal } = stopping

  const workOff = oneAtATime(async () => {
    let wait = FIRST_PAUSE_MS
    while (!signal.aborted) {
      const mail = await queue.takeNext()
      if (!mail) return
      const failure = await post.deliver(mail).then(
        () => null,
        (error) => error,
      )
      if (isOutOfReach(failure)) {
        await queue.putBack(mail)
        console.error(`E-mails wait for ${wait / 1000} s: ${failure.message}`)
        await pause(wait, null, { signal }).catch(() => {})
        wait = Math.min(2 * wait, LONGEST_PAUSE_MS)
      } else {
        await queue.log(mail, failure && (failure.response || failure.message))
        wait = FIRST_PAUSE_MS
      }
    }
  })

  const work = () => workOff().catch(({ message }) => console.error(`E-mails: ${message}`))
  void work()
  return {
    wake: () => void work(),
    async stop() {
      stopping.abort()
      await Promise.race([work(), pause(LAST_MAIL_MS, null, { ref: false })])
    },
  }
}
