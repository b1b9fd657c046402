import { leftToRight } from '@/lib/left-to-right'
import { formatFigure } from '@/ui/format'

/** «-$1,500», and from a million on «$2.5م». */
export function fmtCurrency(amount: number, symbol: string) {
  const size = Math.round(Math.abs(amount))
  const figure = size >= 1_000_000 ? `${Math.round(size / 100_000) / 10}م` : formatFigure(size)
  return `${amount < 0 && size > 0 ? '-' : ''}${symbol}${figure}`
}

/** Beside a Latin symbol, a sign amid Arabic would stand behind the digits. */
export const inOrder = (amount: string) =>
  /^[+-][^\u0600-\u06ff]/.test(amount) ? leftToRight(amount) : amount
