/*
 * Checks how amounts of money are rounded, shortened and signed.
 */
import { fineMoney, finePrice, roughMoney, signedMoney } from './short-amount'

/**
 * Removes invisible direction marks, which would make texts that look the same unequal.
 */
const visible = (text: string) => text.replace(/[\u200e\u202a-\u202e\u2066-\u2069]/g, '')

// The unit is chosen before rounding, so 999_600 reads as 1000 thousands, not as 1.0 million.
test.each([
  [roughMoney, 1_260_000, '1.3م $'],
  [roughMoney, 2e9, '2000.0م $'],
  [roughMoney, 999_600, '1000ألف $'],
  [roughMoney, -1500, '2ألف $'],
  [roughMoney, 999.6, '1000 $'],
  [fineMoney, 1_500_000, '1.50 م $'],
  [fineMoney, 1000, '1.0 ألف $'],
  [fineMoney, 999.5, '999.50 $'],
  [finePrice, 2000, '$ 2.0 ألف'],
  [finePrice, -1500.5, '$ -1500.50'],
  [signedMoney, -2500, '-2.5 ألف $'],
  [signedMoney, 0, '+0.00 $'],
])('%p of %d reads %s', (write, amount, text) => expect(visible(write(amount))).toBe(text))
