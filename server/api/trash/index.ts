/*
 * Lists, restores and finally deletes archived records of the kinds in `TRASH_KINDS`. Routes for a
 * single item first resolve the body to a kind and an archived row through `namedItem`, and the
 * deleting routes share `purge`, which differs by kinds and condition.
 */
import { Hono } from 'hono'
import { ADMIN_LIKE_ROLES, ADMIN_ROLES } from '../../../src/lib/roles'
import { requireRole, type ApiContext, type Env, refuse } from '../request/context'
import { bodyOf } from '../records/records'
import { TRASH_KINDS, type TrashKind } from './kinds'

const KEPT_DAYS = 10

/**
 * One query covers all kinds, so each part must give the same columns in the same order. A record
 * archived 3 days ago has 10 - 3 = 7 days left; after 12 days `greatest` keeps the number at 0.
 */
const LISTED = TRASH_KINDS.map(
  ({ type, table, label, name }) =>
    `select '${type}' as type, id, ${name} as name, '${label}' as "typeLabel",
       greatest(0, ${KEPT_DAYS} - (current_date - archived_at::date)) as "daysLeft",
       archived_at as "archivedAt"
     from ${table} where archived_at is not null`,
).join(' union all ')

const HIDDEN_WITH_FARM: Record<string, string> = {
  farm_projects: 'هذا المشروع',
  agricultural_services: 'هذه الخدمة',
}

/** The archived record that the body names. */
async function namedItem(context: ApiContext) {
  const { type, id } = await bodyOf(context)
  // Table names go into the SQL as text, so they come from the fixed list and never from the body.
  const kind =
    TRASH_KINDS.find((other) => other.type === type) ?? refuse(400, 'نوع السجل غير معروف')
  const record =
    (await context.var.db.row(
      `select * from ${kind.table} where id = $1 and archived_at is not null`,
      [id],
    )) ?? refuse(404, 'لم يعد هذا العنصر في سلة المحذوفات')
  return { kind, record }
}

async function restore(context: ApiContext) {
  const { db } = context.var
  const { kind, record } = await namedItem(context)
  const { table } = kind
  // `where` becomes part of the SQL and must be fixed text, such as `farms where id`; the value is
  // passed apart.
  const isLive = (where: string, value: unknown) =>
    db.row(`select from ${where} = $1 and archived_at is null`, [value])

  const hidden = HIDDEN_WITH_FARM[table]
  if (hidden && record.farm_id && !(await isLive('farms where id', record.farm_id)))
    refuse(409, `مزرعة ${hidden} مؤرشفة. استعد المزرعة أولاً.`)
  // If somebody else has the login by now, they keep it.
  const losesAccount = record.user_id && (await isLive(`${table} where user_id`, record.user_id))
  await db.rows(
    `update ${table} set archived_at = null${losesAccount ? ', user_id = null' : ''} where id = $1`,
    [record.id],
  )
}

/**
 * Deletes for good the archived records of these kinds that meet the condition and aren't protected,
 * with all that belongs to them. Returns their number.
 */
const purge = (
  { var: { db } }: ApiContext,
  kinds: TrashKind[],
  condition = 'true',
  values: unknown[] = [],
) =>
  db.withoutPolicies(async () => {
    let deleted = 0
    // The order of `kinds` matters: an archived farm has to go before the customer whom it
    // protects.
    for (const { table, protection } of kinds) {
      // A null among the ids makes `id in (...)` null instead of false for a free record. `is not
      // true` accepts both, where `not in` would delete nothing.
      const isFree = protection ? `(id in (${protection.ids})) is not true` : 'true'
      // Policies are off here, so the query itself must keep to the caller's company. `is not
      // distinct from` also matches null with null, which `=` would not.
      const deletedRows = await db.rows(
        `delete from ${table}
         where archived_at is not null and ${condition} and ${isFree}
           and subscription_id is not distinct from (select my_subscription()) returning id`,
        values,
      )
      deleted += deletedRows.length
    }
    return deleted
  })

export const trash = new Hono<Env>()
  .use((context, next) => {
    requireRole(context, ADMIN_LIKE_ROLES)
    return next()
  })
  .get('/', async (context) =>
    context.json(await context.var.db.rows(`${LISTED} order by "archivedAt" desc, id`)),
  )
  .post('/restore', async (context) => {
    await restore(context)
    return context.json({})
  })
  .delete('/purge', async (context) => {
    const { kind, record } = await namedItem(context)
    // `namedItem` has already found the record archived, so a count of 0 is put down to its
    // protection.
    const deleted = await purge(context, [kind], 'id = $1', [record.id])
    return deleted ? context.json({}) : refuse(409, kind.protection!.reason)
  })
  .delete('/purge-expired', async (context) => {
    requireRole(context, ADMIN_ROLES)
    const isExpired = `archived_at < now() - interval '${KEPT_DAYS} days'`
    return context.json({ totalDeleted: await purge(context, TRASH_KINDS, isExpired) })
  })
  .delete('/purge-all', async (context) =>
    context.json({ totalDeleted: await purge(context, TRASH_KINDS) }),
  )
