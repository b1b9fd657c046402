/*
 * Lets customers send requests and withdraw them, and staff list and delete them. The customer's
 * deletion looks the request up by its id and the caller's, while the admin routes check the role
 * and go by the id alone. Both use the shared record functions, which requestKind steers.
 */
import { Hono } from 'hono'
import {
  isOpenRequest,
  OFFERED_REQUEST_TYPES,
} from '../../../src/features/investor-portal/requests/request'
import { ADMIN_LIKE_ROLES, CUSTOMER_ROLES } from '../../../src/lib/roles'
import { enteredAt } from '../request/entered-at'
import { requireRole, type ApiContext, type Env, refuse } from '../request/context'
import { readOwnCustomer } from './own-farms'
import {
  bodyOf,
  createRecord,
  type Kind,
  liveRecord,
  readAll,
  removeRecord,
} from '../records/records'

/**
 * `fields` names what a request's body may set. A status sent by the customer isn't among them and
 * has no effect.
 */
const requestKind: Kind = {
  table: 'investor_requests',
  select: `investor_requests.*,
    (select jsonb_build_object('name', name) from farms where id = farm_id) as farms`,
  filters: ['status'],
  fields: ['request_type', 'notes', 'preferred_date', 'farm_id', 'attachment_url'],
  links: { farm_id: 'farms' },
}

async function createRequest(context: ApiContext) {
  requireRole(context, CUSTOMER_ROLES)
  const { db, caller } = context.var
  const body = await bodyOf(context)
  if (!OFFERED_REQUEST_TYPES.some((type) => type === body.request_type))
    refuse(400, 'نوع الطلب غير معروف')
  if (!String(body.notes ?? '').trim()) refuse(400, 'يرجى كتابة تفاصيل طلبك')
  // Stops before anything is written if the caller can't reach the farm.
  if (body.farm_id) await liveRecord(db, 'farms', { id: body.farm_id })
  // Set by the server, not from the body. The customer is stored beside the login, and is null if
  // the caller has none.
  const own = {
    user_id: caller.id,
    customer_id: (await readOwnCustomer(context))?.id ?? null,
    created_at: new Date(enteredAt(context)),
  }
  const request = await createRecord(db, requestKind, body, own)
  // Without policies, because the rows are for other users. `is not distinct from` also matches
  // null with null, so a caller without a subscription reaches the staff without one. The
  // notification has the first 100 characters of the notes.
  await db.withoutPolicies(() =>
    db.rows(
      `insert into notifications (user_id, type, title, body, related_id)
       select id, 'investor_request', 'طلب عميل / مستثمر جديد', left($1, 100), $2 from profiles
       where role in ('admin', 'farm_manager') and is_active
         and subscription_id is not distinct from $3`,
      [request.notes, request.id, caller.subscriptionId],
    ),
  )
  return request
}

export const investorRequests = new Hono<Env>()
  .post('/investor/requests', async (context) => context.json(await createRequest(context), 201))
  .delete('/investor-requests/:id', async (context) => {
    const { db, caller } = context.var
    // With the user's id in the condition, somebody else's request is not found, so the 409 below
    // can't reveal its status.
    const own = { id: context.req.param('id'), user_id: caller.id }
    if (!isOpenRequest(await liveRecord<{ status: string }>(db, requestKind.table, own)))
      refuse(409, 'بدأت الإدارة معالجة هذا الطلب، فلا يمكن حذفه')
    await removeRecord(db, requestKind, own)
    return context.body(null, 204)
  })
  // All at once, because the app asks only for page 0.
  .get('/admin/investor-requests', async (context) => {
    requireRole(context, ADMIN_LIKE_ROLES)
    return context.json({ requests: await readAll(context, requestKind) })
  })
  .delete('/admin/investor-requests/:id', async (context) => {
    requireRole(context, ADMIN_LIKE_ROLES)
    await removeRecord(context.var.db, requestKind, { id: context.req.param('id') })
    return context.body(null, 204)
  })
