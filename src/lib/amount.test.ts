/*
 * Checks rounding by currency and sums over mixed values.
 */
import { roundMoney, sumOf } from './amount'

// `toBe` tells 0 from -0, so the row with -0.001 guards the `+ 0` in `rounded`.
test.each([
  [1.005, 'USD', 1.01],
  [-1.005, 'SAR', -1.01],
  [3 * 1.1, 'USD', 3.3],
  [-0.001, 'USD', 0],
  [123456789.125, 'EUR', 123456789.13],
  [1.0005, 'KWD', 1.001],
  [120.125 + 30 + 12.375, undefined, 162.5],
  [120.125 + 0.1, undefined, 120.225],
])('%d %s is rounded to %d', (amount, currency, booked) =>
  expect(roundMoney(amount, currency)).toBe(booked),
)

test('a sum reads numbers and texts, and has no errors of binary fractions', () => {
  expect(sumOf([0.1, '0.2', null, 'كثير'], (value) => value)).toBe(0.3)
})
