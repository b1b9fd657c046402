import type { Database } from '../database/open-database'
import type { Mail } from './mailer'

export type MailQueue = {
  takeNext(): Promise<Mail | undefined>
  /** `refusal` is null if the e-mail was sent. */
  log(mail: Mail, refusal: string | null): Promise<unknown>
}

/** The e-mails in `pending_emails`, and the log of those that were sent or refused. */
export function openMailQueue({ sql, exclusive }: Database): MailQueue {
  const query = <Row>(statement: string, values: unknown[] = []) =>
    exclusive(() => sql.query<Row>(statement, values))
  return {
    /** An e-mail that was being sent when the server ended is sent again. */
    async takeNext() {
      // The oldest. It is the last in the app's list, so taking it shifts none of the pages being read.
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
