import { formatStock, inferStockUnit, withWaitingSale } from './stock'

test.each([
  ['  ', 'sheep', 'لتر'],
  ['—', null, 'وحدة'],
  ['صندوق', 'sheep', 'صندوق'],
  [null, 'wheat', 'كجم'],
])('the unit «%s» of %s reads %s', (unit, type, shown) => {
  expect(inferStockUnit(unit, type)).toBe(shown)
})

test('a stock is grouped, and never reads below zero', () => {
  expect([formatStock('5000.678', 1), formatStock(-3), formatStock(null)]).toEqual([
    '5,000.7',
    '0',
    '0',
  ])
})

test.each([
  [null, '/sell-from-storage', { project_id: 'project', sale_quantity: 0.1 }, 0.2],
  [null, '/sell-from-storage', { project_id: 'other', sale_quantity: 0.1 }, '0.3'],
  ['rose', '/nursery/items/rose/sell', { quantity_sold: 0.3 }, 0],
  ['rose', '/nursery/items/olive/sell', { quantity_sold: 0.3 }, '0.3'],
  ['rose', '/sell-from-storage', { project_id: 'project', sale_quantity: 0.1 }, '0.3'],
])('the stock of item %s while %s %j waits', (nursery_item_id, path, body, left) => {
  const row = {
    id: 'row',
    farm_id: 'farm',
    project_id: 'project',
    current_stock: '0.3',
    nursery_item_id,
  }
  const write = { id: 1, method: 'POST', path, body, queuedAt: 0 } as const
  expect(withWaitingSale(row, write).current_stock).toBe(left)
})
