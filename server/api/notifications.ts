import { Hono } from 'hono'
import type { Env } from './context'
import { wholeNumber } from './records'

export const notifications = new Hono<Env>().get('/', async (context) => {
  const limit = Math.min(wholeNumber(context.req.query('limit')) || 20, 100)
  return context.json({
    notifications: await context.var.db.rows(
      `select * from notifications where user_id = $1 and (read_at is null or not $2)
       order by created_at desc, id desc limit $3`,
      [context.var.caller.id, context.req.query('unread') === 'true', limit],
    ),
  })
})
