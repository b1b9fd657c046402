/*
 * Pins down how numbers, money and dates read, mostly as tables of an input and its exact text.
 * Amounts go through the real currency table, so a change to a symbol or its decimals shows up
 * here too.
 */
import { execFileSync } from 'node:child_process'
import { leftToRight } from '@/lib/text/left-to-right'
import { getCurrencySymbol } from '@/lib/currencies'
import {
  arabicFigure,
  formatCurrency,
  formatDate,
  formatDateLong,
  formatMoney,
  formatNumber,
} from './format'

// The unit is chosen before rounding: 999,999 is below a million and reads 1,000K, and 999.5 reads
// 1,000 without a K. Negative totals are below both limits, so they are never shortened.
test.each([
  [1_000_000, '1M $'],
  [1_550_000, '1.6M $'],
  [999_999, '1,000K $'],
  [1500, '1.5K $'],
  [9999, '10K $'],
  [15000, '15K $'],
  [999.5, '1,000 $'],
  [12, '12 $'],
  [-0.3, '0 $'],
  [-5000, '-5,000 $'],
])('the total %d reads %s', (amount, text) => {
  expect(formatCurrency(amount)).toBe(text)
})

test('numbers keep at most three decimals', () => {
  expect([1500, 1000000.5, 0.12345, -2].map(formatNumber)).toEqual([
    '1,500',
    '1,000,000.5',
    '0.123',
    '-2',
  ])
})

// The three texts are for rounded, only the needed decimals, and all of them: 1250.5 reads 1,251,
// then 1,250.5, then 1,250.50.
test.each([
  ['KWD', 1250.1255, ['1,250 د.ك', '1,250.126 د.ك', '1,250.126 د.ك']],
  ['SAR', 1250.5, ['1,251 ر.س', '1,250.5 ر.س', '1,250.50 ر.س']],
  ['SAR', 100 / 3, ['33 ر.س', '33.33 ر.س', '33.33 ر.س']],
])('an amount in %s has the decimals of its currency', (currency, amount, texts) => {
  const written = ([0, undefined, 'all'] as const).map((decimals) =>
    formatMoney(amount, getCurrencySymbol(currency), decimals),
  )
  expect(written).toEqual(texts)
})

test('a negative number keeps its sign in front', () => {
  expect([-2, 1250].map(arabicFigure)).toEqual([leftToRight('-2'), '1,250'])
})

// A day that doesn't exist, such as 31 February, stays as written instead of moving into March.
test.each([
  ['2022-03-05', '05/03/2022'],
  ['2022-02-31', '2022-02-31'],
  ['2022-03-05T21:30:00', '05/03/2022'],
  [new Date(2022, 2, 5, 23), '05/03/2022'],
  [new Date(NaN), '—'],
  ['غير محدد', 'غير محدد'],
  ['5', '5'],
  ['', '—'],
  [null, '—'],
  [undefined, '—'],
])('the date %j reads %s', (value, text) => {
  expect(formatDate(value)).toBe(text)
})

test('a date keeps its day in every time zone, an instant takes the device’s', () => {
  const script = `
    const { formatDate } = require('./src/ui/format')
    console.log(formatDate('2022-03-05'), formatDate('2022-03-05T22:30:00Z'))`
  // Each zone gets a process of its own, which starts with `TZ` already set.
  const inZone = (TZ: string) =>
    execFileSync(process.execPath, ['--require', 'tsx/cjs', '-e', script], {
      env: { ...process.env, TZ },
      encoding: 'utf8',
    }).trim()
  // 22:30 UTC is 14:30 on the same day in Los Angeles, but 01:30 on the next in Riyadh.
  expect(inZone('America/Los_Angeles')).toBe('05/03/2022 05/03/2022')
  expect(inZone('Asia/Riyadh')).toBe('05/03/2022 06/03/2022')
})

test('today has its weekday in Arabic', () => {
  jest.useFakeTimers({ now: new Date(2025, 2, 4, 12) })
  expect(formatDateLong()).toBe('الثلاثاء، 04/03/2025')
  jest.useRealTimers()
})

test('a currency outside the table shows its code', () => {
  expect(['SAR', 'XYZ', '', null, undefined].map(getCurrencySymbol)).toEqual([
    'ر.س',
    'XYZ',
    '$',
    '$',
    '$',
  ])
})
