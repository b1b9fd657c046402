/*
 * Serves the warehouse items of a farm through the general record routes, and adds a route that
 * takes several used quantities off the stock in one request. `itemKind` describes the table for
 * both.
 */
import { Hono } from 'hono'
import { FARM_WORK_ROLES } from '../../../src/features/farm-records/farm/farm-rights'
import { isRecord } from '../../../src/lib/json'
import { requireRole, type Env, refuse } from '../request/context'
import { liveParents, recordRoutes, type RoutedKind } from '../records/record-routes'
import { bodyOf, positiveNumber } from '../records/records'

const itemKind: RoutedKind = {
  table: 'warehouse_items',
  parentTables: { farm: 'farms' },
  writers: FARM_WORK_ROLES,
  list: 'array',
  order: 'created_at',
  fields: ['name', 'category', 'quantity', 'unit', 'price_per_unit', 'notes'],
}

export const warehouse = new Hono<Env>()
  .post('/use', async (context) => {
    requireRole(context, FARM_WORK_ROLES)
    const { farm_id } = await liveParents(context, itemKind)
    const { usages } = await bodyOf(context)
    if (!Array.isArray(usages) || !usages.every(isRecord)) refuse(400, 'محتوى الطلب غير صالح')
    // The condition on `farm_id` keeps a request from using up another farm's items: these end in
    // the 404. An item that is listed twice is reduced twice, so 10 with two usages of 3 leaves 4.
    for (const { item_id, quantity_used } of usages) {
      const used = await context.var.db.row(
        `update warehouse_items set quantity = quantity - $3
         where id = $1 and farm_id = $2 returning id`,
        [item_id, farm_id, positiveNumber(quantity_used, 'أدخل الكمية')],
      )
      if (!used) refuse(404, 'العنصر لم يعد موجوداً في المخزن')
    }
    return context.body(null, 204)
  })
  .route('/', recordRoutes(itemKind))
