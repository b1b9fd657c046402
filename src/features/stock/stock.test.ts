import { formatStock } from './stock'
import { type WarehouseItem, warehouseKind } from './warehouse'

test('a stock is grouped, and never reads below zero', () => {
  expect([formatStock('5000.678'), formatStock(-3), formatStock(null)]).toEqual([
    '5,000.678',
    '0',
    '0',
  ])
})

test('supplies come back as soon as the record that used them is deleted', () => {
  const feed = { id: 'feed', quantity: 7 } as WarehouseItem
  const used = { used_supplies: [{ item_id: 'feed', quantity_used: 3 }] }
  const write = { id: 1, queuedAt: 0, method: 'DELETE', path: '/daily-records/day', about: used }
  const items = warehouseKind('farm').waiting!({})([feed], write as never)
  expect(items).toMatchObject([{ quantity: 10 }])
})
