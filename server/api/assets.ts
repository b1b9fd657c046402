/*
 * Serves assets together with their custody and maintenance logs. Managers edit through the
 * general record routes, which `assetKind` configures, while holders go through a narrower path
 * that checks who has the asset and which fields they touch. The asset row stores the present
 * holder and date, and the custody log stores the whole chain; `handOver` keeps the two in step
 * even when entries arrive out of order. Maintenance entries also renew the dates stored on the
 * asset.
 */
import { Hono } from 'hono'
import {
  EMPLOYEE_ASSET_STATUSES,
  EMPLOYEE_VIEW_ROLES,
} from '../../src/features/assets/asset-rights'
import { isFaultReport } from '../../src/features/equipment/maintenance'
import { addDays, isCalendarDate, today } from '../../src/lib/dates'
import { ADMIN_LIKE_ROLES, isAdminLike } from '../../src/lib/roles'
import { requireRole, type ApiContext, type Env, isCustomer, refuse } from './request/context'
import { recordRoutes, type RoutedKind } from './records/record-routes'
import {
  type Fields,
  bodyOf,
  changeRecord,
  createRecord,
  type Kind,
  liveRecord,
  nextCode,
  readAll,
  readRecord,
} from './records/records'
import { updateMaintenanceDates, notifyOfFault } from './maintenance'
import { requireInSight } from './work'

/**
 * The argument becomes part of the SQL text, so it must be the name of a column and never a value
 * from a request. The result is null if there is no such employee.
 */
const nameOf = (employee: string) => `(select full_name from employees where id = ${employee})`

export const assetKind: RoutedKind = {
  table: 'assets',
  list: 'unpaged',
  writers: ADMIN_LIKE_ROLES,
  select: `assets.*, name_of_assignee(assigned_to, subscription_id) as assigned_to_name,
    (select jsonb_build_object('name', name) from farms where id = farm_id) as farms`,
  // An undefined price disappears from the JSON altogether, so these callers don't even see that
  // there is one.
  redact: (asset, caller) => ({
    ...asset,
    // Once the asset is given back, the stored date is the day of its return.
    assigned_date: asset.assigned_to ? asset.assigned_date : null,
    price:
      EMPLOYEE_VIEW_ROLES.includes(caller.role) || isCustomer(caller) ? undefined : asset.price,
  }),
  search: ['name', 'asset_code'],
  filters: ['asset_type', 'status'],
  fields: [
    'branch_id',
    'farm_id',
    'asset_code',
    'name',
    'asset_type',
    'model',
    'serial_number',
    'current_location',
    'status',
    'price',
    'notes',
    'assigned_to',
    'assigned_date',
  ],
  links: { branch_id: 'branches', farm_id: 'farms', assigned_to: 'employees' },
  // Sets the date when an edit changes the holder. A body without `assigned_to` keeps the stored
  // holder, while empty text and null both mean nobody, which is why both sides are reduced to
  // null before they are compared. With Saad stored, { notes } changes nothing, '' gives the asset
  // back today, and Hassan's id starts his custody today.
  prepare: async (body, { var: { db } }, stored) => {
    const holder = body.assigned_to === undefined ? stored?.assigned_to : body.assigned_to
    const isNewHolder = (holder || null) !== (stored?.assigned_to ?? null)
    if (isNewHolder && holder) await liveRecord(db, 'employees', { id: holder })
    if (body.farm_id) await liveRecord(db, 'farms', { id: body.farm_id })
    // This overwrites an `assigned_date` in the body, so an edit can't choose the day. A chosen
    // day has to come through a hand-over.
    return { ...body, assigned_date: isNewHolder ? today() : undefined }
  },
}

/**
 * `from_employee` is not among the fields, because the giver is worked out from the chain and not
 * taken from the body. Entries of the same day are sorted by when they were stored.
 */
const custodyKind: Kind = {
  table: 'asset_custody_logs',
  select: `asset_custody_logs.*, ${nameOf('to_employee')} as to_employee_name,
    ${nameOf('from_employee')} as from_employee_name`,
  order: 'transfer_date desc, created_at desc',
  fields: ['to_employee', 'transfer_date', 'location', 'notes'],
}

const maintenanceKind: Kind = {
  table: 'asset_maintenance_logs',
  order: 'maintenance_date desc, created_at desc',
  fields: ['maintenance_date', 'maintenance_type', 'description', 'cost', 'next_maintenance'],
}

/**
 * Hono tries handlers in the order in which they are added, so the general record routes come
 * last: the PATCH here answers holders itself and passes everybody else on to them with next().
 */
export const assets = new Hono<Env>()
  .get('/equipment/next-code', async (context) =>
    context.json(await nextCode(context, 'assets', { column: 'asset_code', prefix: 'AST' })),
  )
  .get('/:id', async (context) => {
    // The asset is read first, so a caller who can't see it is refused before the logs are
    // queried.
    const id = context.req.param('id')
    return context.json({
      ...(await readRecord(context, assetKind, { id })),
      custody_logs: await readAll(context, custodyKind, { asset_id: id }),
      maintenance_logs: await readAll(context, maintenanceKind, { asset_id: id }),
    })
  })
  .patch('/:id', async (context, next) =>
    EMPLOYEE_VIEW_ROLES.includes(context.var.caller.role)
      ? context.json(await changeAsHolder(context))
      : next(),
  )
  .post('/:id/custody-logs', async (context) => context.json(await handOver(context), 201))
  .post('/:id/maintenance-logs', async (context) => {
    const { db, caller } = context.var
    const body = await bodyOf(context)
    // Custody on the day of the work is tried first, which lets a former holder log it late. If
    // Hassan handed the asset to Saad on 1 March, he may still log work of that day, as the giver
    // of that entry. For 2 March no row is found, and `assetInCare` then decides by who holds the
    // asset now.
    const { id, name, asset_code } =
      (await assetHeldOn(context, body.maintenance_date)) ?? (await assetInCare(context))
    // Without the policies, because a former holder can't read the asset any more.
    const entry = await db.withoutPolicies(async () => {
      // The entry has to be stored before the dates are worked out, or they would miss it.
      const created = await createRecord(db, maintenanceKind, body, { asset_id: id })
      await updateMaintenanceDates(db, 'assets', id)
      // A manager's own fault report notifies nobody.
      if (isFaultReport(String(body.maintenance_type)) && !isAdminLike(caller.role))
        await notifyOfFault(context, `${name} — ${asset_code}`)
      return created
    })
    return context.json(entry, 201)
  })
  .route('/', recordRoutes(assetKind))

type Stored = {
  id: string
  name: string
  asset_code: string
  assigned_to: string | null
  assigned_date: string | null
}

/** The requested asset. Refused to all but managers and its holder. */
async function assetInCare(context: ApiContext) {
  const { db, caller } = context.var
  const id = context.req.param('id')
  // This comes before the lookup so that somebody who has lost the asset is told just that.
  await requireInSight(context, 'assets', id, 'لم يعد هذا الأصل في عهدتك')
  const asset = await liveRecord<Stored>(db, 'assets', { id })
  // Selects no columns, so the mere presence of a row is the answer. An asset without a holder
  // compares as null and gives no row, which leaves it to managers.
  const holds = await db.row('select where $1 in (select my_assignments())', [asset.assigned_to])
  if (!holds && !isAdminLike(caller.role)) refuse(403, 'هذا الأصل غير مسند إليك')
  return asset
}

/**
 * The requested asset, if it changed hands on that day or since, and by its log the caller had it when
 * the day began or ended.
 */
const assetHeldOn = ({ req, var: { db } }: ApiContext, day: unknown) =>
  db.withoutPolicies(() =>
    db.row<Stored>(
      `select * from assets
       where id = $1 and subscription_id is not distinct from my_subscription()
         and archived_at is null and $2 <= assigned_date
         and array[
           (select to_employee from asset_custody_logs where asset_id = $1 and transfer_date <= $2
             order by transfer_date desc, created_at desc limit 1),
           (select from_employee from asset_custody_logs where asset_id = $1 and transfer_date >= $2
             order by transfer_date, created_at limit 1)
         ] && array(select my_assignments())`,
      [req.param('id'), isCalendarDate(String(day)) ? day : null],
    ),
  )

/**
 * Judges one name and value pair of the body; a field that isn't named here is refused.
 */
const holderMayChange = ([name, value]: [string, unknown]) =>
  name === 'status'
    ? EMPLOYEE_ASSET_STATUSES.includes(String(value))
    : name === 'current_location' || name === 'notes'

async function changeAsHolder(context: ApiContext) {
  // Custody is checked before the body is looked at, and one forbidden field refuses the whole
  // edit, so nothing is saved in part.
  const { id } = await assetInCare(context)
  const body = await bodyOf(context)
  if (!Object.entries(body).every(holderMayChange)) refuse(403, 'ليست لديك صلاحية لهذا التعديل')
  await changeRecord(context.var.db, assetKind, { id }, body)
  // Read again, so that the answer has the joined names and lacks the price.
  return readRecord(context, assetKind, { id })
}

/** A hand-over that arrives after a later one only changes the log, and not who holds the asset now. */
async function handOver(context: ApiContext) {
  requireRole(context, ADMIN_LIKE_ROLES)
  const { db } = context.var
  const { id, assigned_to, assigned_date } = await assetInCare(context)
  // Dates written as year, month and day sort as text just as they do in time. A missing date
  // turns into the word 'undefined', which sorts after any digit and is refused as well.
  const body = await bodyOf(context)
  // A phone's date may be a day ahead of the server's.
  if (String(body.transfer_date) > addDays(today(), 1)) refuse(400, 'يوم التسليم لم يأتِ بعد')
  // No receiver means that the asset is given back, so there is nobody to look up.
  if (body.to_employee) await liveRecord(db, 'employees', { id: body.to_employee })
  const entry = await createRecord<Fields & { transfer_date: string }>(db, custodyKind, body, {
    asset_id: id,
  })
  const setGiver = (log: Fields, giver: unknown) =>
    db.requireRow('update asset_custody_logs set from_employee = $2 where id = $1 returning *', [
      log.id,
      giver,
    ])

  // The newest hand-over moves the asset, and its giver is the holder read above, before the
  // change. On equal dates the one that arrives later wins. A return keeps its date with an empty
  // holder, so that older entries still count as older.
  if (!assigned_date || entry.transfer_date >= assigned_date) {
    const held = { assigned_to: entry.to_employee, assigned_date: entry.transfer_date }
    await changeRecord(db, assetKind, { id }, held)
    return setGiver(entry, assigned_to)
  }
  // Finds the entry that the late one must be placed before. With Hassan on 1 January and Saad on
  // 1 March stored, Layla on 1 February finds Saad's: his giver becomes Layla, and hers becomes
  // Hassan.
  const following = await db.row(
    `select * from asset_custody_logs where asset_id = $1 and transfer_date > $2
     order by transfer_date, created_at limit 1`,
    [id, entry.transfer_date],
  )
  // The stored date can come from an edit, which writes no log entry. Then there is nothing to
  // relink, and the giver stays unset.
  if (!following) return entry
  await setGiver(following, entry.to_employee)
  // `following` was read before the update, so it still has the old giver.
  return setGiver(entry, following.from_employee)
}
