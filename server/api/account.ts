import { Hono, type MiddlewareHandler } from 'hono'
import { hashToken, newSupportToken } from './callers'
import { allow, type ApiContext, refuse, type Env } from './context'
import { bodyOf, isBody } from './records'

/** Leaves the request's own body for the hosted project to read. */
const peekAtBody = ({ req }: ApiContext): Promise<unknown> =>
  req.raw
    .clone()
    .json()
    .catch(() => undefined)

export const onlyAnObject: MiddlewareHandler<Env> = async (context, next) => {
  if (!isBody(await peekAtBody(context))) refuse(400, 'محتوى الطلب غير صالح')
  await next()
}

/** Records are linked to an account by its address, so its holder can't choose another. */
export const onlyThePassword: MiddlewareHandler<Env> = async (context, next) => {
  const body = await peekAtBody(context)
  if (!isBody(body) || body.email || body.phone) refuse(403, 'ليست لديك صلاحية لهذا الإجراء')
  await next()
}

export const subscriptions = new Hono<Env>()
  /** Ends sign-in for the whole subscriber company at once; its data stay until it is deleted. */
  .post('/request-deletion', async (context) => {
    allow(context, ['farm_manager'])
    const { db, caller } = context.var
    if (!caller.subscriptionId) refuse(403, 'هذا الحساب لا يتبع اشتراكًا')
    await db.trusted(async () => {
      await db.rows(`update subscriptions set deletion_requested_at = now() where id = $1`, [
        caller.subscriptionId,
      ])
      await db.rows(`update profiles set is_active = false where subscription_id = $1`, [
        caller.subscriptionId,
      ])
    })
    return context.json({})
  })
  .post('/:id/support-token', async (context) => {
    allow(context, ['super_admin'])
    const { db, caller } = context.var
    if (caller.subscriptionId) refuse(403, 'ليست لديك صلاحية لهذا الإجراء')
    const token = newSupportToken()
    const target_user = await db.trusted(async () => {
      const target = await db.row<{ id: string }>(
        `select profiles.id, full_name, role from subscriptions
         join profiles on profiles.id = linked_user_id where subscriptions.id = $1`,
        [context.req.param('id')],
      )
      if (!target) refuse(404, 'لا يوجد حساب دخول مرتبط بهذا الاشتراك')
      await db.rows(
        `insert into support_sessions (token_hash, subscription_id, operator_id, target_user_id)
         values ($1, $2, $3, $4)`,
        [hashToken(token), context.req.param('id'), caller.id, target.id],
      )
      return target
    })
    context.set('isSecret', true)
    return context.json({ token, target_user })
  })
  .post('/:id/end-support', async (context) => {
    allow(context, ['super_admin'])
    const { db, caller } = context.var
    const { target_user_id } = await bodyOf(context)
    await db.trusted(() =>
      db.rows(
        `update support_sessions set ended_at = now() where operator_id = $1
           and subscription_id = $2 and target_user_id = $3 and ended_at is null`,
        [caller.id, context.req.param('id'), target_user_id],
      ),
    )
    return context.json({})
  })
