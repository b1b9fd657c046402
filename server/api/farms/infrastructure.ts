/*
 * Stores the checklist of a farm's infrastructure. A POST finds the section it names, then looks
 * for the farm's item of that section: an existing one absorbs the new values through
 * `mergeCreation`, otherwise an item is inserted. Other requests go to the shared routes, where
 * the hooks of `itemKind` handle the completion time and the cost.
 */
import { Hono } from 'hono'
import {
  infraScore,
  type InfrastructureItem,
} from '../../../src/features/establishment/checklist/infra-items'
import { INFRA_SECTIONS } from '../../../src/features/establishment/checklist/infra-sections'
import { withCompletionTime } from '../../../src/features/establishment/phases/phases'
import { FARM_WORK_ROLES } from '../../../src/features/farm-records/farm/farm-rights'
import { applyChanges, ownChange } from '../../../src/lib/own-changes'
import { requireRole, type Env, isCustomer, refuse } from '../request/context'
import { liveParents, recordRoutes, type RoutedKind } from '../records/record-routes'
import { type Fields, bodyOf, changeRecord, createRecord, readAll } from '../records/records'

const itemKind: RoutedKind = {
  table: 'farm_infrastructure',
  parentTables: { farm: 'farms' },
  writers: FARM_WORK_ROLES,
  list: 'array',
  order: 'created_at',
  select: 'farm_infrastructure.*, phase_hides_cost(farm_id, item_type) as hides_cost',
  // Takes the helper column `hides_cost` off for everybody; for a customer the cost becomes
  // undefined and so drops out of the JSON.
  redact: ({ hides_cost, ...item }, caller) =>
    hides_cost && isCustomer(caller) ? { ...item, cost: undefined } : item,
  prepare: (body, _, stored) => withCompletionTime(body, stored),
  fields: ['status', 'notes', 'cost', 'completed_at'],
}

/** How a section's item changes if somebody who hadn't seen it creates it again. */
function mergeCreation({ status, notes = null, cost = null }: Fields, stored: InfrastructureItem) {
  // The status can only move forward: one with an equal or lower score leaves the stored status as
  // it is.
  const goesFurther = infraScore(status as string) > infraScore(stored.status)
  // Whoever creates an item knew of no earlier value, so both changes start from null.
  const added = { notes: ownChange<unknown>(null, notes), cost: ownChange<unknown>(null, cost) }
  return withCompletionTime(
    { ...applyChanges<Fields>(added, stored), ...(goesFurther && { status }) },
    stored,
  )
}

/** The checklist of a farm's infrastructure. A section has one item. */
export const farmInfrastructure = new Hono<Env>()
  .post('/', async (context) => {
    requireRole(context, FARM_WORK_ROLES)
    const { db } = context.var
    const body = await bodyOf(context)
    const { key, label } =
      INFRA_SECTIONS.find(({ key }) => key === body.item_type) ??
      refuse(400, 'قسم البنية التحتية غير معروف')
    // One object serves as search condition, as target of the change and as fixed fields of a new
    // item, so these can't drift apart.
    const where = { ...(await liveParents(context, itemKind)), item_type: key }
    const [stored] = (await readAll(context, itemKind, where)) as unknown as InfrastructureItem[]
    if (stored)
      return context.json(await changeRecord(db, itemKind, where, mergeCreation(body, stored)))
    const item = withCompletionTime(body)
    return context.json(await createRecord(db, itemKind, item, { ...where, label }), 201)
  })
  .route('/', recordRoutes(itemKind))
