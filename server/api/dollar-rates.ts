import { amountOf } from '../../src/lib/amount'
import type { Currency } from '../../src/lib/currencies'

/** How much of each currency one dollar buys. The local server asks nobody for today's rates. */
export const DOLLAR_RATES: Record<Currency, number> = {
  USD: 1,
  SAR: 3.75,
  AED: 3.6725,
  KWD: 0.307,
  BHD: 0.376,
  OMR: 0.3845,
  QAR: 3.64,
  JOD: 0.709,
  IQD: 1310,
  SYP: 13_000,
  LBP: 89_500,
  EGP: 50,
  LYD: 5.5,
  TND: 3,
  DZD: 133,
  MAD: 9.5,
  SDG: 600,
  YER: 245,
  SOS: 570,
  EUR: 0.9,
  GBP: 0.76,
  CHF: 0.85,
  TRY: 40,
  CAD: 1.38,
  AUD: 1.54,
  JPY: 150,
  CNY: 7.2,
  INR: 86,
  PKR: 280,
}

const isKnown = (currency: string | null | undefined): currency is Currency =>
  Object.hasOwn(DOLLAR_RATES, currency ?? '')

/** Not rounded, so that a sum is rounded once. An amount of no known currency counts as dollars. */
export const inDollars = (amount: unknown, currency: string | null | undefined) =>
  amountOf(amount) / (isKnown(currency) ? DOLLAR_RATES[currency] : 1)
