/*
 * Keeps a nursery's items and books their sales, restocks and costs as daily records. Handlers
 * check the role and the item or project, then pass the entry to `bookRecord`. Records point to
 * their item through `nursery_item_id` in `extra_data`, which is how later steps find its purchase
 * and its sales. The purchase is booked once, when a price is known, and `correctPurchase` adjusts
 * it after later changes to the item.
 */
import { Hono } from 'hono'
import { FARM_WORK_ROLES } from '../../../src/features/farm-records/farm/farm-rights'
import {
  nurserySaleNote,
  seedlingCostNote,
} from '../../../src/features/farm-records/daily/record-notes'
import { amountOf } from '../../../src/lib/amount'
import { dayOf } from '../../../src/lib/dates'
import { enteredAt } from '../request/entered-at'
import { requireRole, type ApiContext, type Env, refuse } from '../request/context'
import { hidingCosts } from '../finance/shown-money'
import { recordRoutes, type RoutedKind } from '../records/record-routes'
import {
  type Fields,
  bodyOf,
  createRecord,
  liveRecord,
  positiveNumber,
  readAll,
  readRecord,
} from '../records/records'
import { bookRecord } from './daily-records'

type Item = {
  id: string
  farm_id: string
  project_id: string
  name: string
  count: number
  cost_price: number | null
}

const costPrice = hidingCosts('cost_price')

const itemKind: RoutedKind = {
  table: 'nursery_items',
  writers: FARM_WORK_ROLES,
  fields: ['name', 'category', 'count', 'cost_price'],
  order: 'created_at',
  select: `nursery_items.*, name as item_name, category as item_category, count as current_count,
    ${costPrice.select}`,
  redact: costPrice.redact,
  // The phone has subtracted the lost seedlings from the stored number. If a colleague sold some
  // meanwhile, that can give less than 0: then none is left.
  prepare: (body) => (amountOf(body.count) < 0 ? { ...body, count: 0 } : body),
  // `after` is absent when the item was deleted, and `correctPurchase` tells a deletion from a
  // correction by that.
  afterWrite: (context, before, after) => correctPurchase(context, before as Item, after as Item),
}

/**
 * The handlers for `/items` stand before the general `recordRoutes`, because Hono tries handlers
 * in the order in which they were added.
 */
export const nursery = new Hono<Env>()
  .get('/items', async (context) => {
    const asked = context.req.query()
    const project_id = asked.projectId ?? asked.project_id ?? refuse(400, 'المشروع مطلوب')
    return context.json(await readAll(context, itemKind, { project_id }))
  })
  .post('/items', async (context) => {
    const { body, place } = await readNurseryWrite(context)
    const { id } = await createRecord(context.var.db, itemKind, body, place)
    // Covers the whole project, so it also books other items whose price is known but whose cost
    // isn't booked yet.
    await bookMissingCosts(context, place)
    // Reading the item again gives the answer the columns of `select` and applies `redact`, which
    // the created row hasn't been through.
    return context.json(await readRecord(context, itemKind, { id }), 201)
  })
  .post('/items/:id/sell', async (context) => {
    requireRole(context, FARM_WORK_ROLES)
    const body = await bodyOf(context)
    const record = await sellSeedlings(context, context.req.param('id'), {
      sale_quantity: positiveNumber(body.quantity_sold, 'أدخل الكمية'),
      sale_price_per_unit: body.sale_price_per_unit ?? 0,
      buyer_name: body.buyer_name,
      record_date: body.sold_at,
      notes: body.notes,
    })
    return context.json(record, 201)
  })
  .post('/items/:id/restock', async (context) => {
    requireRole(context, FARM_WORK_ROLES)
    const body = await bodyOf(context)
    const item = await itemOf(context, context.req.param('id'))
    const added = positiveNumber(body.quantity_added, 'العدد يجب أن يكون أكبر من صفر')
    // A cost given here belongs to this record, whose source isn't `purchase`, so later changes to
    // the item's price leave it alone. A cost of 0 or an empty text is stored as null.
    const record = await bookRecord(context, {
      ...recordFieldsOf(item, 'nursery_production'),
      record_date: body.record_date,
      production_quantity: added,
      stored_quantity: added,
      sale_status: 'stored',
      costs_amount: body.cost_amount || null,
      costs_notes: body.cost_amount ? `إنتاج شتلات: ${item.name}` : null,
      notes: body.notes || null,
    })
    return context.json(record, 201)
  })
  .route('/items', recordRoutes(itemKind))
  .post('/cost', async (context) => {
    const { body, place } = await readNurseryWrite(context)
    // This cost belongs to the nursery as a whole: it names no item and no quantity.
    const record = await bookRecord(context, {
      ...place,
      project_category: 'nursery',
      record_source: 'nursery_operation',
      record_date: body.record_date,
      costs_amount: positiveNumber(body.cost_amount, 'المبلغ يجب أن يكون أكبر من صفر'),
      costs_notes: body.cost_notes || null,
      operations_performed: body.operations,
    })
    return context.json(record, 201)
  })
  .post('/backfill-costs', async (context) => {
    const { place } = await readNurseryWrite(context)
    return context.json({ created: await bookMissingCosts(context, place) })
  })

/**
 * `bought` is the number the cost was worked out from. It is stored with the record, because the
 * item's count changes with sales and restocks.
 */
type Purchase = {
  id: string
  costs_amount: number | null
  costs_notes: string | null
  bought: number
  is_sold: boolean
}

/** The body of a write, and the nursery that it names. */
async function readNurseryWrite(context: ApiContext) {
  requireRole(context, FARM_WORK_ROLES)
  const body = await bodyOf(context)
  const { farm_id, project_id } = body
  await liveRecord(context.var.db, 'farms', { id: farm_id })
  // Looking up the project together with the farm refuses a project that belongs to another farm.
  await liveRecord(context.var.db, 'farm_projects', { id: project_id, farm_id })
  return { body, place: { farm_id, project_id } }
}

const itemOf = (context: ApiContext, id: string) =>
  liveRecord<Item>(context.var.db, 'nursery_items', { id })

/**
 * The unit is the same for all items, so their quantities can be added up. The name is kept as it
 * was at the time of booking.
 */
const recordFieldsOf = ({ id, name, farm_id, project_id }: Item, record_source: string) => ({
  farm_id,
  project_id,
  project_category: 'nursery',
  record_source,
  production_unit: 'شتلة',
  extra_data: { nursery_item_id: id, nursery_item_name: name },
})

/**
 * The caller has to check the role, as for `bookRecord`. The item's count isn't changed here; it
 * follows from the booked record.
 */
export async function sellSeedlings(
  context: ApiContext,
  itemId: string,
  sale: Fields & { sale_quantity: number },
) {
  const item = await itemOf(context, itemId)
  const { sale_quantity, buyer_name, notes } = sale
  // Selling exactly what is left is allowed.
  if (sale_quantity > item.count)
    refuse(400, `الكمية (${sale_quantity}) أكبر من المتوفر (${item.count})`)
  const words = [
    nurserySaleNote(item.name, sale_quantity),
    buyer_name && `المشتري: ${buyer_name}`,
    notes,
  ]
  // The item's fields come after the sale's, so a sale can't replace the farm, the project or the
  // source.
  return bookRecord(context, {
    ...sale,
    ...recordFieldsOf(item, 'nursery_sale'),
    sale_status: 'sold',
    buyer_name: buyer_name || null,
    notes: words.filter(Boolean).join(' — '),
  })
}

/**
 * Books once, as soon as an item's price is known, what its seedlings have cost: also those sold by now,
 * but not those that were grown here.
 */
async function bookMissingCosts(context: ApiContext, { project_id }: Fields) {
  // The number bought is the present count without what the records have changed. With 10 bought,
  // 100 and 50 restocked and 30 sold, the count is 130 and the changes are 120, which leaves 10.
  // Finding and marking the items in one statement keeps a second run from booking them again. An
  // item without a price fails the last condition and stays open for later.
  const items = await context.var.db.rows<Item & { bought: number }>(
    `with seedlings as (
       select item.id, item.count - coalesce(sum(stock_change(record)), 0) as bought
       from nursery_items item left join daily_records record
         on record.project_id = item.project_id and extra_data->>'nursery_item_id' = item.id::text
       where item.project_id = $1 and not is_cost_booked group by item.id
     )
     update nursery_items set is_cost_booked = true from seedlings
     where nursery_items.id = seedlings.id and bought * cost_price > 0
     returning nursery_items.*, bought`,
    [project_id],
  )
  // `purchaseOf` has to come second, because its `extra_data` adds `bought` and replaces the plain
  // one. No quantity is given, since the item's count already includes these seedlings.
  for (const item of items)
    await bookRecord(context, {
      ...recordFieldsOf(item, 'purchase'),
      ...purchaseOf(item, item.bought),
      record_date: dayOf(new Date(enteredAt(context))),
    })
  return items.length
}

/**
 * Used both to write a purchase and to recognise an unedited one, so the amount and the note must
 * depend on nothing but the item and the number. 100 seedlings at 50 give 5000.
 */
const purchaseOf = (item: Item, bought: number) => ({
  costs_amount: bought * amountOf(item.cost_price),
  costs_notes: seedlingCostNote(item.name, bought),
  extra_data: { ...recordFieldsOf(item, 'purchase').extra_data, bought },
})

/**
 * Corrects the booked purchase when an item's price changes, or its number before the first sale. An
 * item that is deleted unsold was a mistake, so its purchase is deleted too. A purchase that somebody
 * has edited stays.
 */
async function correctPurchase(context: ApiContext, before: Item, after?: Item) {
  const { db } = context.var
  const purchase = await db.row<Purchase>(
    `select id, costs_amount, costs_notes, (extra_data->>'bought')::numeric as bought, exists (
         select from daily_records where project_id = $1 and sale_quantity > 0
           and extra_data->>'nursery_item_id' = $2
       ) as is_sold
     from daily_records where project_id = $1 and record_source = 'purchase'
       and extra_data->>'nursery_item_id' = $2`,
    [before.project_id, before.id],
  )
  // Without a purchase the price may have been missing until now, so booking is tried again; items
  // already marked as booked are passed over. After a deletion there is nothing to do.
  if (!purchase) return after && bookMissingCosts(context, after)
  const { id, bought, is_sold } = purchase
  // Works out what was booked from the item as it was before the change. If the note differs, or
  // the cost by 0.01 or more, somebody has edited the record.
  const booked = purchaseOf(before, bought)
  const isUnedited =
    purchase.costs_notes === booked.costs_notes &&
    Math.abs(amountOf(purchase.costs_amount) - booked.costs_amount) < 0.01
  if (!isUnedited) return
  if (!after) {
    if (!is_sold) await db.rows(`delete from daily_records where id = $1`, [id])
    return
  }
  // The difference in count is applied, not the new count itself, because that may include grown
  // seedlings: with 10 bought and 5 grown, a correction from 15 to 13 gives 8. Once some are sold,
  // the number stays.
  const number = is_sold ? bought : Math.max(0, bought + after.count - before.count)
  const { costs_amount, costs_notes, extra_data } = purchaseOf(after, number)
  // The note and `bought` are rewritten along with the cost; otherwise the next correction would
  // take the purchase for one edited by hand.
  await db.rows(
    `update daily_records set costs_amount = $2, costs_notes = $3, extra_data = $4 where id = $1`,
    [id, costs_amount, costs_notes, extra_data],
  )
}
