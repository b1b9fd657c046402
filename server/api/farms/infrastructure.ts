import { Hono } from 'hono'
import { INFRA_SECTIONS } from '../../../src/features/establishment/infra-sections'
import { withCompletionTime } from '../../../src/features/establishment/phases'
import { allow, type Env, isOutsider, refuse } from '../context'
import { liveParents, recordRoutes, type RoutedKind } from '../record-routes'
import { bodyOf, changeRecord, createRecord, readAll } from '../records'
import { SITE_ROLES } from './phases'

const itemKind: RoutedKind = {
  table: 'farm_infrastructure',
  under: { farm: 'farms' },
  writers: SITE_ROLES,
  list: 'bare',
  order: 'created_at',
  answer: `farm_infrastructure.*, exists (
    select from farm_phases where farm_id = farm_infrastructure.farm_id
      and phase_type = phase_type_of(item_type) and not show_cost_to_investor) as is_withheld`,
  // A cost that its phase keeps from investors does not reach them this way either.
  shown: ({ is_withheld, ...item }, caller) =>
    is_withheld && isOutsider(caller) ? { ...item, cost: undefined } : item,
  prepare: (body, _, stored) => withCompletionTime(body, stored),
  fields: ['status', 'notes', 'cost', 'completed_at'],
}

/** The checklist of what a farm is equipped with. A section has one item: a second creation changes it. */
export const farmInfrastructure = new Hono<Env>()
  .post('/', async (context) => {
    allow(context, SITE_ROLES)
    const { db } = context.var
    const body = await bodyOf(context)
    const { key, label } =
      INFRA_SECTIONS.find(({ key }) => key === body.item_type) ??
      refuse(400, 'قسم البنية التحتية غير معروف')
    const where = { ...(await liveParents(context, itemKind)), item_type: key }
    const [stored] = await readAll(context, itemKind, where)
    const item = withCompletionTime(body, stored)
    return stored
      ? context.json(await changeRecord(db, itemKind, where, item))
      : context.json(await createRecord(db, itemKind, item, { ...where, label }), 201)
  })
  .route('/', recordRoutes(itemKind))
