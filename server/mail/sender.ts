import { oneAtATime } from '../../src/lib/async/one-at-a-time'
import type { Mailer } from './mailer'
import type { MailQueue } from './queue'

/**
 * Sends the queue, one e-mail at a time, without holding the database meanwhile. Returns a function
 * to call when there are new ones.
 */
export function startMailSender(queue: MailQueue, mailer: Mailer) {
  const sendAll = oneAtATime(async () => {
    for (let mail = await queue.takeNext(); mail; mail = await queue.takeNext()) {
      const refusal = await mailer.deliver(mail).then(
        () => null,
        (failure) => failure.response || failure.message,
      )
      await queue.log(mail, refusal)
    }
  })

  const wake = () => void sendAll().catch(({ message }) => console.error(`E-mails: ${message}`))
  wake()
  return wake
}
