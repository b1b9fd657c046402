/*
 * Feeds readNumber a table of texts with the value or null they must give, then a table of texts
 * it must refuse.
 */
import { readNumber } from './numbers'

test.each([
  ['', null],
  ['  ', null],
  ['0', 0],
  ['1500', 1500],
  ['1,500', 1500],
  ['1,234,567.5', 1234567.5],
  ['2,5', 2.5],
  ['0,500', 0.5],
  ['12,345678', 12.345678],
  ['١٢٫٥', 12.5],
  ['١٬٥٠٠٫٢٥', 1500.25],
  ['۳۴', 34],
  ['\u200f-7.', -7],
  ['−0,5', -0.5],
  ['.25', 0.25],
])('%j reads as %j', (text, value) => {
  expect(readNumber(text)).toEqual({ ok: true, value })
})

// The 400 nines have the form of a number but overflow to Infinity, so the finite check refuses
// them.
test.each([
  'abc',
  '12 كغ',
  '1,2,3',
  '1,500,5',
  '1.500,25',
  '1.2.3',
  '--5',
  '-',
  '.',
  ',',
  '1e5',
  '9'.repeat(400),
])('%j is no number', (text) => {
  expect(readNumber(text)).toEqual({ ok: false })
})
