import { formatStock } from './stock'

test('a stock is grouped, and never reads below zero', () => {
  expect([formatStock('5000.678'), formatStock(-3), formatStock(null)]).toEqual([
    '5,000.678',
    '0',
    '0',
  ])
})
