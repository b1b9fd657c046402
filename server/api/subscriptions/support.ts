/*
 * Opens and closes a support session for the company in the path. Opening finds the company's
 * linked login, stores a row in `support_sessions` that ties the token to company, operator and
 * target, and returns the token with the target. Closing stamps `ended_at` on the rows that match
 * all three.
 */
import { Hono } from 'hono'
import { hashToken, newSupportToken } from '../request/callers'
import { requireRole, type Env, refuse } from '../request/context'
import { bodyOf } from '../records/records'

/** Starts and ends support mode, in which a super admin sees the app as a subscriber does. */
export const support = new Hono<Env>()
  .post('/:id/support-token', async (context) => {
    requireRole(context, ['super_admin'])
    const { db, caller } = context.var
    // The token leaves the server in this answer alone, because the table keeps just its hash.
    const token = newSupportToken()
    const target_user = await db.withoutPolicies(async () => {
      const target = await db.row(
        `select profiles.id, full_name, role, is_active from subscriptions
         join profiles on profiles.id = linked_user_id where subscriptions.id = $1`,
        [context.req.param('id')],
      )
      if (!target) refuse(404, 'لا يوجد حساب دخول مرتبط بهذا الاشتراك')
      // `is_active` is needed for the check below but is not part of the answer.
      const { is_active, ...viewed } = target
      // A deactivated login sees nothing: its company would look empty.
      if (!is_active) refuse(409, 'حساب المشترك موقوف، ولا يمكن تصفحه قبل إعادة تفعيله')
      await db.rows(
        `insert into support_sessions (token_hash, subscription_id, operator_id, target_user_id)
         values ($1, $2, $3, $4)`,
        [hashToken(token), context.req.param('id'), caller.id, target.id],
      )
      return viewed
    })
    context.set('isSecret', true)
    return context.json({ token, target_user })
  })
  .post('/:id/end-support', async (context) => {
    requireRole(context, ['super_admin'])
    const { db, caller } = context.var
    const { target_user_id } = await bodyOf(context)
    // Sessions that have already ended keep their time, and a call that matches none still
    // succeeds.
    await db.withoutPolicies(() =>
      db.rows(
        `update support_sessions set ended_at = now() where operator_id = $1
           and subscription_id = $2 and target_user_id = $3 and ended_at is null`,
        [caller.id, context.req.param('id'), target_user_id],
      ),
    )
    return context.json({})
  })
