/*
 * Serves the equipment of a farm with its maintenance log, and a list of the equipment assigned to
 * the caller. The usual requests go through recordRoutes with equipmentKind, which also holds the
 * columns and the hiding of prices that the other routes reuse. A log entry takes one of two paths
 * in addEntry: a fault report, open to more people and followed by a notice, or maintenance, which
 * also updates the equipment's dates. Where the row policies are switched off, the queries
 * themselves must limit what the caller reaches.
 */
import { Hono } from 'hono'
import { EQUIPMENT_FIELDS } from '../../../src/features/equipment/equipment-fields'
import {
  FARM_MANAGE_ROLES,
  FARM_RECORD_ROLES,
} from '../../../src/features/farm-records/farm/farm-rights'
import {
  requireRole,
  type ApiContext,
  type Env,
  refuseCustomers,
  isCustomer,
} from '../request/context'
import { liveParents, recordRoutes, type RoutedKind } from '../records/record-routes'
import {
  type Fields,
  bodyOf,
  changeRecord,
  createRecord,
  type Kind,
  liveRecord,
  readAll,
  readRecord,
} from '../records/records'
import { updateMaintenanceDates, notifyOfFault } from '../maintenance'

export const equipmentKind: RoutedKind = {
  table: 'farm_equipment',
  parentTables: { farm: 'farms' },
  list: 'unpaged',
  writers: FARM_MANAGE_ROLES,
  select: `farm_equipment.*,
    name_of_assignee(assigned_employee_id, farm_equipment.subscription_id) as assigned_employee_name`,
  // An undefined price disappears from the JSON, so customers and the recording roles don't even
  // see that the field exists. Code that reads equipment by its own query must call this itself.
  redact: (equipment, caller) =>
    isCustomer(caller) || FARM_RECORD_ROLES.includes(caller.role)
      ? { ...equipment, price: undefined }
      : equipment,
  fields: EQUIPMENT_FIELDS,
  links: { assigned_employee_id: 'employees' },
}

const logKind: Kind = {
  table: 'equipment_maintenance_logs',
  order: 'date desc, created_at desc',
  fields: ['date', 'type', 'description', 'cost', 'next_maintenance'],
}

/**
 * Both ids must match, so equipment isn't found under the address of another farm.
 */
const idsInAddress = ({ req }: ApiContext) => ({ farm_id: req.param('farm'), id: req.param('id') })

export const farmEquipment = new Hono<Env>()
  // Replaces the whole record: fields that the body lacks are emptied.
  .put('/:id', async (context) => {
    requireRole(context, FARM_MANAGE_ROLES)
    // Checks the farm in the address before anything is written.
    await liveParents(context, equipmentKind)
    const body = await bodyOf(context)
    // Goes through the known fields, not through the body: unknown names are dropped, and a
    // missing one becomes null. A body with only a name therefore empties every other field in
    // EQUIPMENT_FIELDS.
    const whole = Object.fromEntries(EQUIPMENT_FIELDS.map((name) => [name, body[name] ?? null]))
    await changeRecord(context.var.db, equipmentKind, idsInAddress(context), whole)
    return context.json(await readRecord(context, equipmentKind, idsInAddress(context)))
  })
  .get('/:id/maintenance-logs', async (context) => {
    // The equipment is looked up under its farm first, since the log is then filtered by the
    // equipment's id alone.
    const { id } = await liveRecord(context.var.db, 'farm_equipment', idsInAddress(context))
    return context.json({ data: await readAll(context, logKind, { equipment_id: id }) })
  })
  .post('/:id/maintenance-logs', async (context) => context.json(await addEntry(context), 201))
  .route('/', recordRoutes(equipmentKind))

/** The requested equipment, if the caller is one of its former holders. */
const equipmentHeldBefore = ({ req, var: { db } }: ApiContext) =>
  db.withoutPolicies(() =>
    db.row(
      `select equipment.* from farm_equipment equipment
       join former_equipment_holders on equipment_id = equipment.id
       where equipment.id = $1 and farm_id = $2
         and subscription_id is not distinct from my_subscription()
         and employee_id in (select my_assignments())`,
      [req.param('id'), req.param('farm')],
    ),
  )

/**
 * Only FARM_MANAGE_ROLES enter maintenance. All staff who see the equipment may report a fault, and
 * so may its former holders.
 */
async function addEntry(context: ApiContext) {
  const { db, caller } = context.var
  refuseCustomers(context)
  const body = await bodyOf(context)
  // Only a fault report asks for former holders. For other entries this is false, and the
  // equipment must be visible to the caller in the usual way.
  const heldBefore = body.type === 'issue_report' && (await equipmentHeldBefore(context))
  const { id, farm_id, name } =
    heldBefore || (await liveRecord<Fields>(db, 'farm_equipment', idsInAddress(context)))
  // The reporter's name comes from the profile, so a name in the body has no effect.
  const { full_name } = await db.requireRow('select full_name from profiles where id = $1', [
    caller.id,
  ])
  const own = { farm_id, equipment_id: id, reported_by_name: full_name }

  if (body.type === 'issue_report') {
    // Takes three fields and leaves out cost and next_maintenance, which logKind would otherwise
    // accept from someone who may only report.
    const { date, type, description } = body
    // A former holder may no longer have access to the farm or its log, so the rest runs without
    // the policies. The right to report was settled above, when the equipment was found.
    return db.withoutPolicies(async () => {
      const farm = await liveRecord(db, 'farms', { id: farm_id })
      await notifyOfFault(context, `${name} — ${farm.name}`)
      return createRecord(db, logKind, { date, type, description }, own)
    })
  }
  // Stands after the branch for faults, because reporters need no managing role.
  requireRole(context, FARM_MANAGE_ROLES)
  await liveParents(context, equipmentKind)
  const entry = await createRecord(db, logKind, body, own)
  // Follows the insert, so the new entry is already in the log when the dates are updated.
  await updateMaintenanceDates(db, 'farm_equipment', id)
  return entry
}

/** The equipment assigned to the caller, with its farms, even if the caller can't open these. */
export const assignedEquipment = new Hono<Env>().get('/', async (context) => {
  const { db, caller } = context.var
  // Without the policies, the conditions of the query are the whole protection: the caller's own
  // assignments, the same subscription and farms not archived. "Is not distinct from" lets a
  // caller without a subscription match farms without one, where "=" would match nothing.
  const equipment = await db.withoutPolicies(() =>
    db.rows(
      `select ${equipmentKind.select},
         jsonb_build_object('id', farms.id, 'name', farms.name, 'currency', currency) as farms
       from farm_equipment join farms on farms.id = farm_id
       where assigned_employee_id in (select ids_of_person($1))
         and farms.subscription_id is not distinct from $2 and farms.archived_at is null
       order by farms.name, farm_equipment.name, farm_equipment.id`,
      [caller.id, caller.subscriptionId],
    ),
  )
  // These rows don't pass through the record routes, so prices are hidden here by hand.
  return context.json({ data: equipment.map((item) => equipmentKind.redact!(item, caller)) })
})
