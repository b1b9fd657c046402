import type { MiddlewareHandler } from 'hono'
import { isRecord } from '../../../src/lib/json'
import { isAdminRole } from '../../../src/lib/roles'
import { type ApiContext, type Caller, type Env, refuse } from './context'
import { type Fields } from '../records/records'

export const isOperatorsAdmin = ({ role, subscriptionId }: Caller) =>
  !subscriptionId && isAdminRole(role)

/** For the rest of the request, one of the operator's administrators acts within a subscriber company. */
export async function actFor(context: ApiContext, subscription: unknown) {
  const { db, caller } = context.var
  if (caller.subscriptionId === subscription) return
  if (!isOperatorsAdmin(caller)) refuse(403, 'ليست لديك صلاحية على هذا الاشتراك')
  const { id } = await db.withoutPolicies(() =>
    db.requireRow<{ id: string }>(
      `select set_config('tarvio.subscription', id::text, true) as id
       from subscriptions where id = $1`,
      [subscription],
    ),
  )
  context.set('caller', { ...caller, subscriptionId: id })
}

/** An invalid body counts as empty here: the route refuses it. */
async function parametersOf({ req }: ApiContext): Promise<Fields> {
  const body: unknown = req.method === 'GET' ? req.query() : await req.json().catch(() => null)
  return isRecord(body) ? body : {}
}

/** With `for_subscription_id`, an administrator of the operator adds people to that company. */
export const forNamedSubscriber: MiddlewareHandler<Env> = async (context, next) => {
  const { for_subscription_id } = await parametersOf(context)
  if (for_subscription_id) await actFor(context, for_subscription_id)
  await next()
}

/** On these paths, an administrator of the operator works on subscribers' farms and content sections. */
export const SUBSCRIBERS_RECORD_PATHS = [
  '/api/farms/*',
  '/api/farm-history/*',
  '/api/farm-archive/*',
  '/api/general-daily-entry',
  '/api/daily-records/*',
  '/api/nursery/*',
  '/api/project-inventory/*',
  '/api/sell-from-storage',
  '/api/care-programs/*',
  '/api/care-tasks/*',
  '/api/task-logs',
  '/api/task-assignment-notify',
  '/api/upload/farm-image/*',
  '/api/sections/*',
  '/_api/file.php',
]

const NAMED_TABLES = [
  'farms',
  'farm_projects',
  'daily_records',
  'nursery_items',
  'care_program_tasks',
  'monthly_care_tasks',
  'content_sections',
]

const COMPANY_OF_RECORD = NAMED_TABLES.map(
  (table) => `select subscription_id from ${table} where id = $1`,
).join(' union all ')

const UUID = /[0-9a-f]{8}(-[0-9a-f]{4}){3}-[0-9a-f]{12}/

/** The id of the first record that a request names, in its address or else in its body. */
async function namedRecord(context: ApiContext) {
  const inAddress = UUID.exec(context.req.url)
  if (inAddress) return inAddress[0]
  const { farm_id, project_id, task_id, storagePath, path, page_target, items } =
    await parametersOf(context)
  const names = [farm_id, project_id, task_id, storagePath, path, page_target, items]
  return UUID.exec(JSON.stringify(names))?.[0]
}

/** An administrator of the operator who names a subscriber's record acts for that company. */
export const forOwnerOfRecord: MiddlewareHandler<Env> = async (context, next) => {
  const { db, caller } = context.var
  const id = isOperatorsAdmin(caller) && (await namedRecord(context))
  const record = id && (await db.withoutPolicies(() => db.row(COMPANY_OF_RECORD, [id])))
  if (record && record.subscription_id) await actFor(context, record.subscription_id)
  await next()
}
