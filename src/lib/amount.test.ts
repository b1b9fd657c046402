import { roundMoney, sumOf } from './amount'

test.each([
  [1.005, 1.01],
  [-1.005, -1.01],
  [3 * 1.1, 3.3],
  [-0.001, 0],
  [123456789.125, 123456789.13],
])('%d is booked as %d', (amount, booked) => expect(roundMoney(amount)).toBe(booked))

test('a sum reads numbers and texts, and keeps no dust', () => {
  expect(sumOf([0.1, '0.2', null, 'كثير'], (value) => value)).toBe(0.3)
})
