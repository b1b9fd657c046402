/*
 * Checks how writes waiting on the phone change the listed stock, the records and the nursery
 * items, and how stock is counted when the server has no row. Small helpers build the writes, and
 * the tests fold them over a starting list in the order they were made.
 */
import {
  type DailyRecord,
  nurseryItemKind,
  toDailyRecord,
  withWaitingRecord,
} from '@/features/farm-records'
import type { UnseenWrite } from '@/lib/records'
import { sellTargetOf } from './stock'
import { stockFromRecords, type ProjectInventory, withWaitingStock } from './stock-rows'

const place = { farm_id: 'farm', project_id: 'project' }
/**
 * The id is 1 unless overridden; the seedling test numbers its other writes 2 and 3.
 */
const write = (method: UnseenWrite['method'], path: string, body: object, about?: object) => ({
  id: 1,
  queuedAt: 0,
  method,
  path,
  body,
  about,
})
const record = (fields: object) => write('POST', '/daily-records', { ...place, ...fields })
const sale = (fields: object) => write('POST', '/sell-from-storage', { ...place, ...fields })
/**
 * Folds from left to right, so a later write sees rows that an earlier one changed or added.
 */
const apply = (rows: ProjectInventory[], ...writes: UnseenWrite[]) =>
  writes.reduce(withWaitingStock({ farm_id: 'farm' }), rows)

/**
 * One stock is text, to cover amounts that arrive that way. The roses carry a `nursery_item_id`,
 * which keeps the project's produce from being booked to their row.
 */
const rows = [
  { ...place, project_type: 'wheat', id: 'kilos', current_stock: '0.3', stock_unit: 'كغ' },
  { ...place, project_type: 'wheat', id: 'tons', current_stock: 2, stock_unit: 'طن' },
  {
    ...place,
    project_type: 'wheat',
    id: 'roses',
    current_stock: 10,
    stock_unit: 'شتلة',
    nursery_item_id: 'rose',
  },
]
/**
 * Used both as the fields of a new record and as `about`, the record before it was corrected or
 * deleted.
 */
const tons = { ...place, stored_quantity: '2', production_unit: 'طن' }
const roses = { stored_quantity: '5', extra_data: { nursery_item_id: 'rose' } }

// The expected figures follow the order of `rows`. A missing unit counts as kilos here, and 0.3 −
// 0.1 has to be rounded to give exactly 0.2. Storing 6 and selling 4 in the same record adds the
// full 6, as that sale isn't taken from stock. A unit no row has gets a fourth row. Correcting 2
// tonnes to 3 adds only the difference of 1, and deleting that record takes the 2 away again.
test.each([
  [sale({ sale_quantity: 0.1 }), [0.2, 2, 10]],
  [sale({ sale_quantity: 1, inventory_id: 'tons' }), [0.3, 1, 10]],
  [record({ stored_quantity: '6', sale_quantity: '4', production_unit: 'كجم' }), [6.3, 2, 10]],
  [record({ stored_quantity: '6', production_unit: 'صندوق' }), [0.3, 2, 10, 6]],
  [record({ stored_quantity: '6' }), [6.3, 2, 10]],
  [record({ ...tons, farm_id: 'other', project_id: 'other' }), [0.3, 2, 10]],
  [record(roses), [0.3, 2, 15]],
  [write('POST', '/nursery/items/rose/sell', { quantity_sold: 3 }), [0.3, 2, 7]],
  [write('POST', '/nursery/items/olive/restock', { quantity_added: 3 }), [0.3, 2, 10]],
  [write('PATCH', '/nursery/items/rose', { count: 4 }), [0.3, 2, 4]],
  [write('DELETE', '/nursery/items/rose', {}), [0.3, 2]],
  [write('PATCH', '/daily-records/a', { stored_quantity: '3' }, tons), [0.3, 3, 10]],
  [write('DELETE', '/daily-records/a', {}, tons), [0.3, 0, 10]],
])('the stock while %j waits', (waiting, stock) => {
  // Untouched rows keep their text, such as '0.3', so `Number` is needed to compare them.
  expect(apply(rows, waiting).map((row) => Number(row.current_stock))).toEqual(stock)
})

// The tonnes come to 2 + 2 − 1 = 3. The sale names neither row nor unit and there is no row in
// kilos, so it falls to the project's first row.
test('what was stored offline has a row for each unit, of which only the first can be sold yet', () => {
  const crates = record({ stored_quantity: '5', production_unit: 'صندوق' })
  const left = apply([], record(tons), crates, record(tons), sale({ sale_quantity: 1 }))
  expect(left.map(sellTargetOf)).toMatchObject([
    { inventoryId: null, currentStock: 3, stockUnit: 'طن', isUnsellable: false },
    { currentStock: 5, stockUnit: 'صندوق', isUnsellable: true },
  ])
})

// The records are given newest first and counted from the last one. Its 10 without a unit are
// kilos, less 2 sold makes 8, and the tonnes follow as a second row that can't be sold yet.
test('without a row from the server, the stock is counted from the records, unit by unit', () => {
  const records = [
    { stored_quantity: 4, production_unit: 'طن' },
    { record_source: 'stock_sale', sale_quantity: 2, production_unit: 'كغ' },
    { stored_quantity: 10 },
  ].map((record) => toDailyRecord(record as Partial<DailyRecord>))
  const project = { id: 'project', farm_id: 'farm', project_type: 'wheat' }
  expect(stockFromRecords(project, records).map(sellTargetOf)).toMatchObject([
    { currentStock: 8, stockUnit: 'كجم', isUnsellable: false },
    { currentStock: 4, stockUnit: 'طن', isUnsellable: true },
  ])
})

// The correction takes 0.3 out in the old unit, which empties the row, then adds 0.3 in the new
// one. An empty row takes any unit, so no second row appears.
test('a corrected unit takes the stock out of its row, which then gets the new unit', () => {
  const [kilos, , roses] = rows
  const corrected = write(
    'PATCH',
    '/daily-records/a',
    { production_unit: 'صندوق' },
    { ...place, stored_quantity: '0.3', production_unit: 'كجم' },
  )
  expect(apply([kilos!, roses!], corrected)).toMatchObject([
    { id: 'kilos', current_stock: 0.3, stock_unit: 'صندوق' },
    { id: 'roses' },
  ])
})

// The same three writes are folded twice. As records, the last write comes first, and 3 sold at 2
// each bring 6. As changes to the item, 10 − 3 + 20 + 5 gives 32.
test('sold and grown seedlings show among the records and in the count of their item', () => {
  const day = '2026-03-01'
  const sold = { quantity_sold: 3, sale_price_per_unit: 2, sold_at: day }
  const grown = { quantity_added: 20, cost_amount: 30, record_date: day }
  const writes = [
    write('POST', '/nursery/items/rose/sell', sold, place),
    { ...write('POST', '/nursery/items/rose/restock', grown, place), id: 2 },
    { ...record({ ...roses, record_date: day }), id: 3 },
  ]
  expect(writes.reduce(withWaitingRecord(place), [])).toMatchObject([
    { stored_quantity: '5' },
    { record_source: 'nursery_production', production_quantity: 20, costs_amount: 30 },
    { record_source: 'nursery_sale', record_date: day, total_revenue: 6 },
  ])
  const item = {
    ...place,
    project_type: 'wheat',
    id: 'rose',
    name: 'ورد',
    category: 'tree',
    count: 10,
  }
  expect(writes.reduce(nurseryItemKind.applyWriteFor!(place), [item])).toMatchObject([
    { count: 32 },
  ])
})
