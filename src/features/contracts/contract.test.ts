/*
 * Checks the arithmetic behind contracts and installments: sums for each currency, balances,
 * states that depend on a due date, and days left. Dates are counted from `today()`, so the cases
 * don't expire.
 */
import { addDays, today } from '@/lib/dates'
import { timeLeft, valueTexts } from './contract'
import { contractBalance, stateOf } from './installment'

test('values are added up once for each currency, and one without a currency is in dollars', () => {
  const contracts = [
    { value: 1000, currency: 'USD' },
    { value: '500000.10', currency: 'SAR' },
    { value: '500', currency: null },
    { value: 0.2, currency: 'SAR' },
    { value: 12.345, currency: 'KWD' },
    { value: null, currency: 'JOD' },
  ]
  // SAR is 500000.10 + 0.2, and dollars are 1000 + 500; JOD adds up to 0 and is left out. The
  // order follows the bare numbers, without any exchange rate.
  expect(valueTexts(contracts)).toEqual(['500,000.3 ر.س', '1,500 $', '12.345 د.ك'])
  expect(valueTexts([])).toEqual(['0 $'])
})

test.each([
  [1000, { total: 1000, paid: 300, remaining: 700 }],
  ['300.125', { total: 300.125, paid: 300, remaining: 0.125 }],
  ['250.00', { total: 250, paid: 300, remaining: -50 }],
  [0, { total: 500.5, paid: 300, remaining: 200.5 }],
  [null, { total: 500.5, paid: 300, remaining: 200.5 }],
])('with the value %p, a cancelled installment is neither owed nor paid', (value, balance) => {
  // A value of 0 or null makes the installments the total: 300 + 200.5 = 500.5, without the
  // cancelled 4000. A value of 250 against 300 paid stays negative, at -50.
  const installments = [
    { amount: '300.00', status: 'paid' },
    { amount: 200.5, status: 'overdue' },
    { amount: 4000, status: 'cancelled' },
  ]
  expect(contractBalance({ value }, installments)).toEqual(balance)
})

// The due date overrules a stored 'pending' or 'overdue', and an installment due today isn't
// overdue yet.
test.each([
  ['pending', -1, 'overdue'],
  ['overdue', 0, 'pending'],
  ['paid', -1, 'paid'],
  ['cancelled', -1, 'cancelled'],
])('an installment stored as %s and due in %i days is %s', (status, days, state) => {
  expect(stateOf({ status, due_date: addDays(today(), days) })).toBe(state)
})

test('only an active contract shows its days left, and fewer than 30 are marked as short', () => {
  const left = (days: number, status = 'active') =>
    timeLeft({ status, end_date: addDays(today(), days) })
  expect([left(30), left(29), left(29, 'draft')]).toEqual([
    { days: 30, isShort: false },
    { days: 29, isShort: true },
    undefined,
  ])
})
