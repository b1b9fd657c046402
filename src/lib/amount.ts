import { currencyWithCode } from './currencies'

/** Decimal fields travel as typed text and may come back as numbers. */
export type Amount = number | string | null

/**
 * An amount or quantity as records hold it: a number or decimal text, perhaps with a unit behind
 * it. What is missing or unreadable counts as 0.
 */
export function amountOf(value: unknown) {
  const amount = typeof value === 'number' ? value : parseFloat(String(value ?? ''))
  return Number.isFinite(amount) ? amount : 0
}

/** Goes through 15 digits, so that 1.005 rounds as written, not as the 1.00499… that is stored. */
function rounded(value: number, decimals: number) {
  const scale = 10 ** decimals
  const size = Math.round(Number((Math.abs(value) * scale).toPrecision(15))) / scale
  return value < 0 ? -size + 0 : size
}

/** The decimals of a currency's amounts. Without a currency three, which are enough for all. */
export const decimalsOf = (currency?: string | null) =>
  currency ? (currencyWithCode(currency)?.decimals ?? 2) : 3

/** Rounds an amount to its currency's decimals. A sum of rounded amounts needs no currency. */
export const roundMoney = (amount: number, currency?: string | null) =>
  rounded(amount, decimalsOf(currency))

/** Removes the tiny errors of binary fractions, so that 0.3 less 0.1 is 0.2. */
export const roundQuantity = (quantity: number) => rounded(quantity, 6)

/** Adds up one amount or quantity of all rows. */
export const sumOf = <Row>(rows: readonly Row[], value: (row: Row) => unknown) =>
  roundQuantity(rows.reduce((sum, row) => sum + amountOf(value(row)), 0))

/** In whole percent; 0 when the whole is 0. */
export const wholePercent = (part: number, whole: number) =>
  whole > 0 ? Math.round((100 * part) / whole) : 0

/** The same, but at most 100. */
export const cappedPercent = (part: number, whole: number) =>
  Math.min(100, wholePercent(part, whole))
