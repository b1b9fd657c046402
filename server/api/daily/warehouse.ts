import { Hono } from 'hono'
import { allow, type Env, refuse } from '../context'
import { liveParents, recordRoutes, type RoutedKind } from '../record-routes'
import { bodyOf, isBody, positiveNumber } from '../records'
import { RECORD_WRITERS } from './daily-records'

const itemKind: RoutedKind = {
  table: 'warehouse_items',
  under: { farm: 'farms' },
  writers: RECORD_WRITERS,
  list: 'bare',
  order: 'created_at',
  fields: ['name', 'category', 'quantity', 'unit', 'price_per_unit', 'notes'],
}

export const warehouse = new Hono<Env>()
  .post('/use', async (context) => {
    allow(context, RECORD_WRITERS)
    const { farm_id } = await liveParents(context, itemKind)
    const { usages } = await bodyOf(context)
    if (!Array.isArray(usages) || !usages.every(isBody)) refuse(400, 'محتوى الطلب غير صالح')
    const { db, caller } = context.var
    const taken = usages.map(({ item_id, quantity_used }) => ({
      item_id,
      quantity_used: positiveNumber(quantity_used, 'أدخل الكمية'),
    }))
    for (const { item_id, quantity_used } of taken) {
      const used = await db.row(
        `update warehouse_items set quantity = quantity - $3
         where id = $1 and farm_id = $2 returning id`,
        [item_id, farm_id, quantity_used],
      )
      if (!used) refuse(404, 'العنصر لم يعد موجوداً في المخزن')
    }
    // Of its author's equal records, the newest that has none yet has used them.
    await db.rows(
      `update daily_records set used_supplies = $3 where id = (
         select id from daily_records where farm_id = $1 and entered_by = $2
           and extra_data->'warehouse_usages' = $3 and used_supplies is null
         order by created_at desc limit 1)`,
      [farm_id, caller.id, JSON.stringify(taken)],
    )
    return context.body(null, 204)
  })
  .route('/', recordRoutes(itemKind))
