import { amountOf, decimalsOf, roundMoney } from '@/lib/amount'
import { dayOf, isCalendarDate, today, WEEKDAY_NAMES, weekdayOf } from '@/lib/dates'
import { leftToRight } from '@/lib/text/left-to-right'
import { currencyOf } from '@/lib/currencies'

const enUS = new Intl.NumberFormat('en-US')

export const formatNumber = (n: number) => enUS.format(n)

/** Keeps a sign in front: within Arabic, «-5 $» would otherwise show as «$ 5-». */
export const signFirst = (amount: string) =>
  /^[+-][^\u0600-\u06ff]/.test(amount) ? leftToRight(amount) : amount

let arabic: Intl.NumberFormat | undefined

/** A number as the phone writes it in Arabic, without marks that could start its line at the left. */
export const arabicFigure = (n: number) =>
  signFirst((arabic ??= new Intl.NumberFormat('ar')).format(n).replace(/[\u061c\u200e]/g, ''))

const fixedFormats: Intl.NumberFormat[] = []

/** A stored number with grouped digits, and with `decimals` decimals or as many as it needs. */
export function formatFigure(value: unknown, decimals?: number) {
  const format =
    decimals === undefined
      ? enUS
      : (fixedFormats[decimals] ??= new Intl.NumberFormat('en-US', {
          minimumFractionDigits: decimals,
          maximumFractionDigits: decimals,
        }))
  return signFirst(format.format(amountOf(value)).replace(/^-(?=[0.]+$)/, ''))
}

/** «1,250.5 كغ», or the figure alone where there is no unit. */
export const formatQuantity = (quantity: unknown, unit?: string | null) =>
  unit ? `${formatFigure(quantity)} ${unit}` : formatFigure(quantity)

/** 0: rounded. 'all': all decimals of the currency. Undefined: only those that the amount needs. */
type Decimals = 0 | 'all'

/** «1,250.5»: an amount without its `symbol`, which only says how many decimals its currency has. */
export function formatAmount(amount: unknown, symbol: string, decimals?: Decimals) {
  const currency = currencyOf(symbol)
  const exact = decimals === 'all' ? decimalsOf(currency) : decimals
  return formatFigure(roundMoney(amountOf(amount), currency), exact)
}

/** «1,250.5 ر.س» */
export const formatMoney = (amount: unknown, symbol: string, decimals?: Decimals) =>
  `${formatAmount(amount, symbol, decimals)} ${symbol}`

/** «$1,250.5»: the symbol directly before the figure. */
export const formatPrice = (amount: unknown, symbol: string, decimals?: Decimals) =>
  `${symbol}${formatAmount(amount, symbol, decimals)}`

/** Adding 0 keeps a rounded -0.3 from reading «-0». */
const formatWhole = (amount: number) => enUS.format(Math.round(amount) + 0)

/** A short text in dollars, for the dashboards' totals. For a record's amount, use `formatMoney`. */
export function formatCurrency(amount: number) {
  if (amount >= 1_000_000) return `${enUS.format(Math.round(amount / 100_000) / 10)}M $`
  if (amount >= 1000) return `${enUS.format(Math.round(amount / 100) / 10)}K $`
  return `${formatWhole(amount)} $`
}

const isoDateTime = /^\d{4}-\d{2}-\d{2}T\d{2}:\d{2}/

const dayMonthYear = (day: string) => day.split('-').reverse().join('/')

/** A date without a time is only rearranged as a text, so that no time zone can change its day. */
export function formatDate(value: string | Date | null | undefined) {
  if (!value) return '—'
  if (typeof value === 'string') {
    if (isCalendarDate(value)) return dayMonthYear(value)
    if (!isoDateTime.test(value)) return value
  }
  const instant = new Date(value)
  if (!Number.isNaN(instant.getTime())) return dayMonthYear(dayOf(instant))
  return typeof value === 'string' ? value : '—'
}

export const formatDateLong = () => `${WEEKDAY_NAMES[weekdayOf(today())]}، ${formatDate(today())}`

export const MONTH_NAMES = [
  'يناير',
  'فبراير',
  'مارس',
  'أبريل',
  'مايو',
  'يونيو',
  'يوليو',
  'أغسطس',
  'سبتمبر',
  'أكتوبر',
  'نوفمبر',
  'ديسمبر',
]

/** The name of the month of a day or of a YYYY-MM. */
export const monthName = (month: string) =>
  MONTH_NAMES[Number(month.slice(5, 7)) - 1] ?? month.slice(5, 7)

/** «مارس 2026» */
export const monthLabel = (month: string) => `${monthName(month)} ${month.slice(0, 4)}`

/** The number on a badge: «99+» above 99, because only so many rows are read. */
export const formatBadgeCount = (count: number) => (count > 99 ? '99+' : String(count))

/** How many rows of a list were read so far: «20+» if there are more. */
export const formatRowCount = (count: number, hasMore: boolean) =>
  hasMore ? leftToRight(`${count}+`) : String(count)
