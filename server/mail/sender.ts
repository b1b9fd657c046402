import { oneAtATime } from '../../src/lib/one-at-a-time'
import type { Database } from '../open-database'
import type { Mail, Post } from './post'

export type MailSender = ReturnType<typeof startMailSender>

/**
 * Works `pending_emails` off, one at a time, and leaves the database to others while it sends. An
 * e-mail that was on its way when the server ended goes out again.
 */
export function startMailSender({ sql, exclusive }: Database, post: Post) {
  let isStopped = false

  async function takeNext() {
    if (isStopped) return undefined
    // From the end of the order in which the app reads them, so that its pages don't shift.
    const { rows } = await exclusive(() =>
      sql.query<Mail>(
        `update pending_emails set status = 'sending'
         where id = (select id from pending_emails order by created_at, id desc limit 1)
         returning id, to_email, subject, content`,
      ),
    )
    return rows[0]
  }

  const log = ({ id }: Mail, refusal: string | null) =>
    exclusive(() =>
      sql.query(
        `with tried as (delete from pending_emails where id = $1 returning *)
         insert into email_logs
           (id, to_email, subject, content, notification_type, status, error_message, sent_at)
         select id, to_email, subject, content, notification_type, $2, $3, now() from tried`,
        [id, refusal === null ? 'sent' : 'failed', refusal],
      ),
    )

  const workOff = oneAtATime(async () => {
    for (let mail = await takeNext(); mail; mail = await takeNext()) {
      const refusal = await post.deliver(mail).then(
        () => null,
        ({ response, message }: { response?: string; message: string }) => response || message,
      )
      if (!isStopped) await log(mail, refusal)
    }
  })

  const wake = () => void workOff().catch(({ message }) => console.error(`E-mails: ${message}`))
  wake()
  return { wake, stop: () => void (isStopped = true) }
}
