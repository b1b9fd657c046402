import { Hono } from 'hono'
import { FARM_MANAGE_ROLES } from '../../../src/features/farm-records/farm-rights'
import { allow, type Env } from '../context'
import { bodyOf, changeRecord, type Kind } from '../records'

const itemKind: Kind = {
  table: 'farm_infrastructure',
  fields: ['status', 'notes', 'cost', 'completed_at'],
}

/** The checklist of what a farm is equipped with. */
export const farmInfrastructure = new Hono<Env>().patch('/:item', async (context) => {
  allow(context, FARM_MANAGE_ROLES)
  const where = { id: context.req.param('item'), farm_id: context.req.param('farm') }
  return context.json(await changeRecord(context.var.db, itemKind, where, await bodyOf(context)))
})
