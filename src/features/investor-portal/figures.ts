/*
 * Writes an amount with its sign and currency, rounding first so that unit and minus fit the shown
 * figure.
 */
import { formatFigure } from '@/ui/format'

/** «-$1,500», and from a million on «$2.5م». */
export function fmtCurrency(amount: number, symbol: string) {
  const size = Math.round(Math.abs(amount))
  const figure = size >= 1_000_000 ? `${Math.round(size / 100_000) / 10}م` : formatFigure(size)
  return `${amount < 0 && size > 0 ? '-' : ''}${symbol}${figure}`
}
