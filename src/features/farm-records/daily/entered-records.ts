import { type Amount, amountOf, roundMoney } from '@/lib/amount'
import { applyChanges, type Changes } from '@/lib/own-changes'
import type { UnseenWrite } from '@/lib/records'
import { type DailyRecord, isHerdSale, isQuantityUpdate } from './daily-record'
import { revenueOfSale, saleRecord } from '../herd/herd-sale'
import { getCategory } from './record-category'

/** The fields that a write gives a daily record. A sale from the store also names its stock row. */
export type EnteredRecord = Partial<DailyRecord> & {
  inventory_id?: string | null
}

/** The fields of a write's body: those of the record, and some that a path names differently. */
type Body = EnteredRecord & {
  quantity_sold?: Amount
  quantity_added?: Amount
  sold_at?: string
  cost_amount?: Amount
  cost_notes?: string
  operations?: string[]
  kind?: 'cost' | 'revenue'
  amount?: Amount
  note?: string
  date?: string
}
type RecordMaker = (body: Body, ids: string[], write: UnseenWrite) => EnteredRecord

const ofSeedlings = (
  nursery_item_id: string | undefined,
  { about }: UnseenWrite,
): EnteredRecord => ({
  project_category: 'nursery',
  production_unit: 'شتلة',
  extra_data: { nursery_item_id, ...(about as EnteredRecord | undefined)?.extra_data },
})

/** The daily record that the server makes from a POST, by its path. */
const RECORDS_BY_PATH: [RegExp, RecordMaker][] = [
  [/^\/daily-records$/, (body) => body],
  [
    /^\/sell-from-storage$/,
    (body, _, { about }) => ({
      ...body,
      project_category: getCategory((about as EnteredRecord | undefined)?.project?.project_type),
      record_source: 'stock_sale',
      sale_status: 'sold',
    }),
  ],
  [
    /^\/nursery\/items\/([^/]+)\/sell$/,
    ({ quantity_sold, sold_at, ...body }, [item], write) => ({
      ...body,
      ...ofSeedlings(item, write),
      record_source: 'nursery_sale',
      record_date: sold_at,
      sale_status: 'sold',
      sale_quantity: quantity_sold,
    }),
  ],
  [
    /^\/nursery\/items\/([^/]+)\/restock$/,
    ({ quantity_added, cost_amount, ...body }, [item], write) => ({
      ...body,
      ...ofSeedlings(item, write),
      record_source: 'nursery_production',
      sale_status: 'stored',
      production_quantity: quantity_added,
      stored_quantity: quantity_added,
      costs_amount: cost_amount,
    }),
  ],
  [
    /^\/nursery\/cost$/,
    ({ cost_amount, cost_notes, operations, ...body }) => ({
      ...body,
      record_source: 'nursery_operation',
      costs_amount: cost_amount,
      costs_notes: cost_notes,
      operations_performed: operations,
    }),
  ],
  [
    /^\/general-daily-entry$/,
    ({ farm_id, kind, amount, note, date }) => ({
      farm_id,
      record_date: date,
      sale_status: 'none',
      [kind === 'cost' ? 'costs_amount' : 'total_revenue']: amount,
      extra_data: { is_farm_general: true, general_note: note },
    }),
  ],
  [
    /^\/farms\/([^/]+)\/projects\/([^/]+)\/livestock-sale$/,
    (body, [farm_id = '', id = ''], { queuedAt }) =>
      saleRecord({ farm_id, id }, revenueOfSale(body as never, new Date(queuedAt))),
  ],
]

const revenueOf = (record: EnteredRecord) =>
  roundMoney(amountOf(record.sale_quantity) * amountOf(record.sale_price_per_unit)) || null

/** The record that a write adds. Fields that its body lacks come from `about`. */
export function enteredRecordOf(write: UnseenWrite): EnteredRecord | undefined {
  if (write.method !== 'POST') return undefined
  for (const [path, makeRecord] of RECORDS_BY_PATH) {
    const ids = path.exec(write.path)?.slice(1)
    if (!ids) continue
    const record = {
      ...(write.about as EnteredRecord),
      ...makeRecord(write.body as Body, ids, write),
    }
    return { total_revenue: revenueOf(record), ...record }
  }
}

/**
 * How much a record adds to the stock; negative for a sale from it. Produce that is sold at once,
 * and animals, never enter it.
 */
export function stockChangeOf(record: EnteredRecord) {
  const { record_source: source, stored_quantity, sale_quantity } = record
  if (isHerdSale(record) || isQuantityUpdate(record)) return 0
  const isFromStore = source === 'stock_sale' || source === 'nursery_sale'
  return amountOf(stored_quantity) - (isFromStore ? amountOf(sale_quantity) : 0)
}

/** How much a write to this record adds to a stock; negative if it takes something out. */
export type StockMove = { record: EnteredRecord; itemId: unknown; quantity: number }

const moveOf = (record: EnteredRecord, sign: 1 | -1): StockMove => ({
  record,
  itemId: record.extra_data?.nursery_item_id,
  quantity: sign * stockChangeOf(record),
})

const stockEffectOf = (record: EnteredRecord) =>
  [stockChangeOf(record), record.production_unit, record.extra_data?.nursery_item_id].join()

/** The record before and after a write. For a change or deletion, `about` contains the old one. */
export function recordBeforeAndAfter(write: UnseenWrite): {
  before?: EnteredRecord
  after?: EnteredRecord
} {
  const before =
    write.path.startsWith('/daily-records/') && (write.about as EnteredRecord | undefined)
  if (!before) return { after: enteredRecordOf(write) }
  if (write.method !== 'PATCH') return { before }
  const changes = applyChanges<EnteredRecord>(write.body as Changes<EnteredRecord>, before)
  return { before, after: withNewRevenue({ ...before, ...changes }, changes) }
}

/** Works out the revenue anew if the sale was changed; otherwise the typed one stays. */
export const withNewRevenue = <Row extends EnteredRecord>(record: Row, changes: object) =>
  'sale_quantity' in changes || 'sale_price_per_unit' in changes
    ? { ...record, total_revenue: revenueOf(record) }
    : record

/** The stock moves of a write. Changing or deleting a record takes back what it had stored. */
export function stockMovesOf(write: UnseenWrite) {
  const { before, after } = recordBeforeAndAfter(write)
  if (before && after && stockEffectOf(before) === stockEffectOf(after)) return []
  return [before ? moveOf(before, -1) : [], after ? moveOf(after, 1) : []]
    .flat()
    .filter(({ quantity }) => quantity !== 0)
}
