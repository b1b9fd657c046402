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

/** By way of 15 digits, so that 1.005 counts as written and not as the 1.00499… that is stored. */
function rounded(value: number, decimals: number) {
  const scale = 10 ** decimals
  const size = Math.round(Number((Math.abs(value) * scale).toPrecision(15))) / scale
  return value < 0 ? -size + 0 : size
}

/** With how many decimals amounts are booked; three are enough for every currency. */
export const decimalsOf = (currency?: string | null) =>
  currency ? (currencyWithCode(currency)?.decimals ?? 2) : 3

/** An amount as it is booked. A sum needs no currency: it has the decimals of its parts. */
export const roundMoney = (amount: number, currency?: string | null) =>
  rounded(amount, decimalsOf(currency))

/** A computed quantity without the dust of binary fractions: 0.3 less 0.1 is 0.2. */
export const roundQuantity = (quantity: number) => rounded(quantity, 6)

/** What the rows add up to in one of their amounts or quantities. */
export const sumOf = <Row>(rows: readonly Row[], value: (row: Row) => unknown) =>
  roundQuantity(rows.reduce((sum, row) => sum + amountOf(value(row)), 0))

/** In whole percent; of nothing it is 0. */
export const wholePercent = (part: number, whole: number) =>
  whole > 0 ? Math.round((100 * part) / whole) : 0

/** For what is never more than full: 100 at most. */
export const cappedPercent = (part: number, whole: number) =>
  Math.min(100, wholePercent(part, whole))
