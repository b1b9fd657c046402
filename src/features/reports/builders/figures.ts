/*
 * Gives the report builders common rules for currencies, labels and a record's revenue. Currency
 * codes become symbols beside amounts and Arabic names in labels.
 */
import { type Amount, amountOf, roundMoney, wholePercent } from '@/lib/amount'
import { DEFAULT_CURRENCY, getCurrencySymbol } from '@/lib/currencies'
import { formatMoney } from '@/ui/format'
import { REPORT_CURRENCY_NAMES, wordOf } from './words'

export const percentText = (part: number, whole: number) => `${wholePercent(part, whole)}%`

/**
 * Null and empty become the default, and upper case lets `usd` and `USD` group together.
 */
export const currencyOf = ({ currency }: { currency: string | null }) =>
  currency?.toUpperCase() || DEFAULT_CURRENCY

export const moneyIn = (currency: string, amount: unknown) =>
  formatMoney(amount, getCurrencySymbol(currency))

/** «إجمالي الكميات (كغ)»; the label alone for what has no unit. */
export const labelIn = (label: string, unit?: string | null) =>
  unit ? `${label} (${unit})` : label

/**
 * A null currency passes through `wordOf` unchanged, which leaves the label alone.
 */
export const labelInCurrency = (label: string, currency: string | null) =>
  labelIn(label, wordOf(REPORT_CURRENCY_NAMES, currency))

export type RecordMoney = Record<
  'total_revenue' | 'sale_quantity' | 'sale_price_per_unit' | 'costs_amount',
  Amount
> & { record_source: string | null }

/**
 * Has to name every field of `RecordMoney`, since the select's row type isn't checked against this
 * string.
 */
export const MONEY_COLUMNS =
  'total_revenue, sale_quantity, sale_price_per_unit, costs_amount, record_source'

/**
 * A total that is missing or zero gives way to quantity times price: 12 units at 2.5 make 30.
 */
export const revenueOf = (record: RecordMoney) =>
  amountOf(record.total_revenue) ||
  roundMoney(amountOf(record.sale_quantity) * amountOf(record.sale_price_per_unit))
