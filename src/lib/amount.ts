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
