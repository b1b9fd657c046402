/*
 * Checks `formatStock` with text, a negative number and null.
 */
import { formatStock } from './stock'

test('a stock has thousands separators, and never shows below 0', () => {
  expect([formatStock('5000.678'), formatStock(-3), formatStock(null)]).toEqual([
    '5,000.678',
    '0',
    '0',
  ])
})
