import { amountOf, decimalsOf, roundMoney } from '@/lib/amount'
import { dayOf, isCalendarDate, today, WEEKDAY_NAMES, weekdayOf } from '@/lib/dates'
import { leftToRight } from '@/lib/text/left-to-right'
import { currencyOf } from '@/lib/currencies'

const enUS = new Intl.NumberFormat('en-US')

export const formatNumber = (n: number) => enUS.format(n)

/** Amid Arabic a bare sign would stand behind Latin digits, or the Latin symbol before them. */
export const signFirst = (amount: string) =>
  /^[+-][^\u0600-\u06ff]/.test(amount) ? leftToRight(amount) : amount

let arabic: Intl.NumberFormat | undefined

/** A figure as the phone writes it in Arabic, without the mark that sets a whole line from the left. */
export const arabicFigure = (n: number) =>
  signFirst((arabic ??= new Intl.NumberFormat('ar')).format(n).replace(/[\u061c\u200e]/g, ''))

const fixedFormats: Intl.NumberFormat[] = []

/** A stored figure with grouped digits: with exactly so many decimals, or with those it needs. */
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

/** Whole, with all that its currency has, or else with those that an amount needs. */
type Decimals = 0 | 'all'

/** «1,250.5»: an amount of the currency that has this symbol, which stands elsewhere. */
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

/** Short dollar text for the totals of the dashboards; a record's amount has its own symbol. */
export function formatCurrency(amount: number) {
  if (amount >= 1_000_000) return `${enUS.format(Math.round(amount / 100_000) / 10)}M $`
  if (amount >= 1000) return `${enUS.format(Math.round(amount / 100) / 10)}K $`
  return `${formatWhole(amount)} $`
}

const isoDateTime = /^\d{4}-\d{2}-\d{2}T\d{2}:\d{2}/

const dayMonthYear = (day: string) => day.split('-').reverse().join('/')

/** A date without a time is written from its own text, so no time zone can move it. */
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

/** A count of what is unread or open. Only so many rows are read, so beyond 99 it isn't known. */
export const formatBadgeCount = (count: number) => (count > 99 ? '99+' : String(count))

/** A count of the rows that were read of a list: «20+» while there are more. */
export const formatRowCount = (count: number, hasMore: boolean) =>
  hasMore ? leftToRight(`${count}+`) : String(count)
