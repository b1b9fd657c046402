import { type Amount, amountOf, roundMoney, sumOf } from '@/lib/amount'

/** An amount; undefined, and not 0, if it is hidden from the reader. */
export type Figure = number | undefined

export const figureOf = (amount: Amount | undefined): Figure =>
  amount === undefined ? undefined : amountOf(amount)

/** The sum, or undefined if any of the parts is hidden. */
export const sumOfAll = (parts: Figure[]): Figure =>
  parts.includes(undefined) ? undefined : sumOf(parts, amountOf)

export function netOf(revenue: Figure, ...costs: Figure[]): Figure {
  const spent = sumOfAll(costs)
  return revenue === undefined || spent === undefined ? undefined : roundMoney(revenue - spent)
}

/** A hidden figure stays hidden, and null stays null if nothing is added. */
export const plus = <Stored extends Amount | undefined>(figure: Stored, added: number) =>
  figure === undefined || added === 0 ? figure : roundMoney(amountOf(figure) + added)
