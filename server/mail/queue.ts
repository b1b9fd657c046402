import type { Database } from '../database/open-database'
import type { Mail } from './mailer'

export type MailQueue = {
  takeNext(): Promise<Mail | undefined>
  /** Without a refusal it has been sent. */
  log(mail: Mail, refusal: string | null): Promise<unknown>
}

/** The e-mails in `pending_emails`, and the log of those that were tried. */
export function openMailQueue({ sql, exclusive }: Database): MailQueue {
  const query = <Row>(statement: string, values: unknown[] = []) =>
    exclusive(() => sql.query<Row>(statement, values))
  return {
    /** One that was on its way when the server ended goes out again. */
    async takeNext() {
      // From the end of the order in which the app reads them, so that its pages don't shift.
      const { rows } = await query<Mail>(
        `update pending_emails set status = 'sending'
         where id = (select id from pending_emails order by created_at, id desc limit 1)
         returning id, to_email, subject, content`,
      )
      return rows[0]
    },
    log: ({ id }, refusal) =>
      query(
        `with tried as (delete from pending_emails where id = $1 returning *)
         insert into email_logs
           (id, to_email, subject, content, notification_type, status, error_message, sent_at)
         select id, to_email, subject, content, notification_type, $2, $3, now() from tried`,
        [id, refusal === null ? 'sent' : 'failed', refusal],
      ),
  }
}
