import { leftToRight } from '@/lib/left-to-right'
import { CURRENCY_LABEL } from '@/ui/currencies'

type Form = { decimals: [millions: number, thousands: number, units: number]; gap: string }

const ROUGH: Form = { decimals: [1, 0, 0], gap: '' }
const FINE: Form = { decimals: [2, 1, 2], gap: ' ' }

/** A half goes up, also where `toFixed` alone would take 1.15 for a little less. */
const inUnits = (amount: number, unit: number, decimals: number) =>
  (Math.round((amount * 10 ** decimals) / unit) / 10 ** decimals).toFixed(decimals)

/** In millions or thousands; an amount below zero is never shortened. */
function shortAmount(amount: number, { decimals: [millions, thousands, units], gap }: Form) {
  if (amount >= 1e6) return `${inUnits(amount, 1e6, millions)}${gap}م`
  if (amount >= 1e3) return `${inUnits(amount, 1e3, thousands)}${gap}ألف`
  return amount < 0 ? leftToRight(amount.toFixed(units)) : inUnits(amount, 1, units)
}

/** «46ألف $», without its sign. */
export const roughMoney = (amount: number) =>
  `${shortAmount(Math.abs(amount), ROUGH)} ${CURRENCY_LABEL}`

/** «45.6 ألف $» */
export const fineMoney = (amount: number, mark = CURRENCY_LABEL) =>
  `${shortAmount(amount, FINE)} ${mark}`

/** «$ 45.6 ألف» */
export const finePrice = (amount: number, symbol = CURRENCY_LABEL) =>
  `${symbol} ${shortAmount(amount, FINE)}`

/** «+45.6 ألف $»; amid Arabic a bare sign would stand behind the digits. */
export const signedMoney = (amount: number) =>
  fineMoney(Math.abs(amount)).replace(/^\S+/, (digits) =>
    leftToRight(`${amount < 0 ? '-' : '+'}${digits}`),
  )
