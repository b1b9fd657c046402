import { formatStock, inferStockUnit } from './stock'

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
