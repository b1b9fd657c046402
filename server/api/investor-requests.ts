/*
 * Lists investor requests with their farm's name, newest first, once `allow` has checked the
 * caller against ADMIN_LIKE_ROLES; without a `status` in the query, no status is filtered out.
 */
import { Hono } from 'hono'
import { ADMIN_LIKE_ROLES } from '../../src/lib/roles'
import { allow, type Env } from './context'

export const investorRequests = new Hono<Env>().get('/', async (context) => {
  allow(context, ADMIN_LIKE_ROLES)
  return context.json({
    requests: await context.var.db.rows(
      `select request.*, (select jsonb_build_object('name', name) from farms where id = farm_id) as farms
       from investor_requests request where $1::text is null or status = $1
       order by created_at desc, id`,
      [context.req.query('status') ?? null],
    ),
  })
})
