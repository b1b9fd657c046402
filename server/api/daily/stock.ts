/*
 * Lists the stock rows that the caller may see and sells from them. A sale reads its row with
 * `readStock` too, so it can't touch stock that a list would withhold from the same caller.
 * Seedlings are sold by `sellSeedlings`; everything else becomes a daily record through
 * `bookRecord`, and no stock row is changed directly here.
 */
import { Hono } from 'hono'
import { getCategory } from '../../../src/features/farm-records/daily/record-category'
import { FARM_WORK_ROLES } from '../../../src/features/farm-records/farm/farm-rights'
import { requireRole, type Db, type Env, refuse } from '../request/context'
import { bodyOf, positiveNumber } from '../records/records'
import { bookRecord } from './daily-records'
import { sellSeedlings } from './nursery'

/**
 * Only the columns that this code reads. The query returns more of them, such as `project_name`
 * and `is_stale`, and the lists pass these on. `project_type` is null for stock without a project,
 * because of the left join.
 */
type StockRow = {
  id: string
  project_type: string | null
  nursery_item_id: string | null
  current_stock: number
  stock_unit: string | null
}

/** The stock that the caller may see. `where` is a condition on `stock`, never text from a request. */
export const readStock = (db: Db, where: string, values: unknown[] = []) =>
  db.rows<StockRow>(
    `select stock.*, project.name as project_name, project.project_type, farms.name as farm_name,
       farms.currency,
       item.name as item_name, item.category as item_category,
       project.id is null or project.archived_at is not null as is_stale
     from project_inventory stock
     join farms on farms.id = stock.farm_id and farms.archived_at is null
     left join farm_projects project on project.id = stock.project_id
     left join nursery_items item on item.id = stock.nursery_item_id
     where ${where}
     order by farms.name, is_stale, project.created_at, project.id, item.created_at nulls first,
       stock.created_at, stock.id`,
    values,
  )

export const stock = new Hono<Env>()
  .get('/all-inventory', async (context) => context.json(await readStock(context.var.db, 'true')))
  .get('/farm-history/:farm/inventory', async (context) => {
    const { db } = context.var
    // Without this lookup, an unknown farm would look just like a farm with an empty store.
    const { id } = await db.requireRow(`select id from farms where id = $1`, [
      context.req.param('farm'),
    ])
    return context.json({ items: await readStock(db, 'stock.farm_id = $1', [id]) })
  })
  .get('/project-inventory/:project', async (context) => {
    const project = context.req.param('project')
    const rows = await readStock(context.var.db, 'stock.project_id = $1', [project])
    // Takes the first row that isn't zero, even a negative one: of 0, -2 and 5 it answers -2. If
    // all are zero the first row is given, and without rows an empty object.
    return context.json(rows.find((row) => row.current_stock !== 0) ?? rows[0] ?? {})
  })
  .post('/sell-from-storage', async (context) => {
    requireRole(context, FARM_WORK_ROLES)
    const body = await bodyOf(context)
    const { farm_id, project_id, inventory_id, buyer_name, record_date } = body
    const sale = {
      sale_quantity: positiveNumber(body.sale_quantity, 'أدخل الكمية'),
      sale_price_per_unit: positiveNumber(body.sale_price_per_unit, 'أدخل السعر للوحدة'),
      buyer_name,
      record_date,
    }
    const rows = await readStock(context.var.db, 'stock.project_id = $1', [project_id])
    // A given id is searched among the project's own rows only, so the id of another project's
    // stock ends in the 404.
    const row =
      (inventory_id
        ? rows.find(({ id }) => id === inventory_id)
        : (rows.find(({ current_stock }) => current_stock !== 0) ?? rows[0])) ??
      refuse(404, 'لا يوجد مخزون لهذا المشروع')
    if (row.nursery_item_id)
      return context.json(await sellSeedlings(context, row.nursery_item_id, sale), 201)

    // A negative stock means that more was sold than entered, so its number sets no limit.
    if (row.current_stock >= 0 && sale.sale_quantity > row.current_stock)
      refuse(400, `الكمية (${sale.sale_quantity}) أكبر من المخزون المتاح (${row.current_stock})`)
    // With 5 in stock a sale of 6 is refused, and with 0 every sale is, but with -2 any quantity
    // passes.
    const record = await bookRecord(context, {
      ...sale,
      farm_id,
      project_id,
      project_category: getCategory(row.project_type),
      record_source: 'stock_sale',
      sale_status: 'sold',
      production_unit: row.stock_unit,
    })
    return context.json(record, 201)
  })
