/*
 * Lists a user's own notifications and sends messages to many people, in the app or by e-mail. A
 * broadcast writes one notification row per account within the request. E-mails are only put in a
 * queue table here, and the sender passed in by the caller is woken after the commit. Both ways
 * choose accounts through accountsOf, which runs without row policies, so its own conditions keep
 * a message inside the sender's company.
 */
import { Hono } from 'hono'
import { broadcastRoles, isValidEmail } from '../../src/features/messaging/recipients'
import { ADMIN_ROLES } from '../../src/lib/roles'
import { requireRole, type ApiContext, type Env, refuse } from './request/context'
import { type Fields, bodyOf, wholeNumber } from './records/records'
import { mayUseModule } from './settings'

/**
 * Anything but a string counts as empty. Empty text is refused only if whenMissing is given;
 * otherwise it comes back as an empty string. The length is measured after trimming, so with a
 * limit of 500, 500 characters pass and 501 are refused.
 */
function textOf(value: unknown, longest: number, whenMissing?: string) {
  const text = typeof value === 'string' ? value.trim() : ''
  if (!text && whenMissing) refuse(400, whenMissing)
  return text.length > longest ? refuse(400, `النص أطول من ${longest} حرف`) : text
}

/**
 * Accepts one value or a list: 'a' gives ['a'], ['a', 5] gives ['a'], and undefined gives an empty
 * list.
 */
const textsOf = (value: unknown) => [value].flat().filter((one) => typeof one === 'string')

/** The active accounts of the caller's company that a message is meant for. */
async function accountsOf({ var: { db, caller } }: ApiContext, body: Fields) {
  const { target, role, user_id, user_ids } = body
  // The SQL below treats any target other than role and user as everybody, so an unknown one has
  // to be stopped here.
  if (target !== 'all' && target !== 'role' && target !== 'user') refuse(400, 'يجب تحديد المستلمين')
  const offered = broadcastRoles(caller.role, caller.subscriptionId)
  if (target === 'role' && !offered.some(({ value }) => value === role))
    refuse(400, 'لا يمكن الإرسال إلى هذه الفئة')
  // A plain = would match nobody for a sender without a subscription, since null equals nothing in
  // SQL. Ids are compared as text, so a malformed one finds no account instead of failing the
  // query.
  return db.withoutPolicies(() =>
    db.rows<{ id: string; email: string }>(
      `select id, email from profiles
       where is_active and subscription_id is not distinct from $1
         and case $2 when 'role' then role = any($3) when 'user' then id::text = any($4) else true end`,
      [caller.subscriptionId, target, textsOf(role), textsOf(user_ids ?? user_id)],
    ),
  )
}

async function addressesOf(context: ApiContext, body: Fields) {
  const addresses =
    body.target === 'email'
      ? textsOf(body.emails).map((address) => address.trim())
      : (await accountsOf(context, body)).map(({ email }) => email)
  const unique = new Map(addresses.filter(isValidEmail).map((one) => [one.toLowerCase(), one]))
  return [...unique.values()]
}

/** Only the operator sends e-mails: there is one queue and one log, which are the operator's. */
const requireMailingRight = (context: ApiContext) =>
  requireRole(context, context.var.caller.subscriptionId ? [] : ['super_admin'])

export function notificationRoutes(wakeSender: () => void) {
  /** Runs a statement that queues e-mails. The answer doesn't wait until they are sent. */
  async function fillQueue(context: ApiContext, statement: string, values: unknown[]) {
    const { db, afterCommit } = context.var
    // The statement must be an insert without a returning clause of its own, because one is added
    // here to count the rows.
    const queued = await db.withoutPolicies(() => db.rows(`${statement} returning id`, values))
    // Woken before the commit, the sender could look at the queue while the new rows are still
    // invisible to it.
    afterCommit.push(async () => wakeSender())
    return context.json({ queued: queued.length })
  }

  return new Hono<Env>()
    .get('/', async (context) => {
      // A limit of 0 becomes 20, and 500 is cut to 100.
      const limit = Math.min(wholeNumber(context.req.query('limit')) || 20, 100)
      return context.json({
        notifications: await context.var.db.rows(
          `select * from notifications where user_id = $1 and (read_at is null or not $2)
           order by created_at desc, id desc limit $3`,
          [context.var.caller.id, context.req.query('unread') === 'true', limit],
        ),
      })
    })
    .post('/broadcast', async (context) => {
      // Either right is enough: the roles are checked only when the module isn't open to the
      // caller.
      if (!(await mayUseModule(context, 'send_notification'))) requireRole(context, ADMIN_ROLES)
      const { db } = context.var
      const body = await bodyOf(context)
      // The order is that of $2 and $3 in the insert. The title is required, the body may be
      // empty.
      const words = [textOf(body.title, 120, 'عنوان الإشعار مطلوب'), textOf(body.body, 500)]
      const accounts = await accountsOf(context, body)
      // The rows belong to other users, so they are written without policies. An empty list of
      // accounts inserts nothing and answers 0.
      const sent = await db.withoutPolicies(() =>
        db.rows(
          `insert into notifications (user_id, type, title, body)
           select unnest($1::uuid[]), 'info', $2, $3 returning id`,
          [accounts.map(({ id }) => id), ...words],
        ),
      )
      return context.json({ sent: sent.length })
    })
    .post('/email-broadcast', async (context) => {
      requireMailingRight(context)
      const body = await bodyOf(context)
      const subject = textOf(body.subject, 200, 'عنوان البريد مطلوب')
      const content = textOf(body.content, 2000, 'محتوى البريد مطلوب')
      return fillQueue(
        context,
        `insert into pending_emails (to_email, subject, content, notification_type)
         select unnest($1::text[]), $2, $3, 'bulk_email'`,
        [await addressesOf(context, body), subject, content],
      )
    })
    .post('/email-broadcast/retry', async (context) => {
      requireMailingRight(context)
      // The subject and the UTC hour of ref_date pick the failures: 10:05 and 10:55 match each
      // other, 11:00 doesn't. Deleting and queuing are one statement, so a failure can't lose
      // e-mails between the two. An address that failed twice with the same content is queued
      // once, under one of its old ids.
      const { subject, ref_date } = await bodyOf(context)
      // Failed e-mails leave the log when they are sent again, or each would count twice.
      return fillQueue(
        context,
        `with failed as (
           delete from email_logs
           where notification_type = 'bulk_email' and status <> 'sent' and subject = $1
             and date_trunc('hour', sent_at, 'UTC') = date_trunc('hour', $2::timestamptz, 'UTC')
           returning *)
         insert into pending_emails (id, to_email, subject, content, notification_type)
         select distinct on (lower(to_email), content)
           id, to_email, subject, content, notification_type
         from failed`,
        [textOf(subject, 200, 'عنوان البريد مطلوب'), textOf(ref_date, 40, 'التاريخ غير صالح')],
      )
    })
}
