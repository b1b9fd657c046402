import { leftToRight } from '@/lib/text/left-to-right'
import { CURRENCY_LABEL } from '@/lib/currencies'

type Form = { decimals: [millions: number, thousands: number, units: number]; gap: string }

const ROUGH: Form = { decimals: [1, 0, 0], gap: '' }
const FINE: Form = { decimals: [2, 1, 2], gap: ' ' }

/** In millions or thousands; a negative amount is never shortened. */
function shortAmount(amount: number, { decimals: [millions, thousands, units], gap }: Form) {
  if (amount >= 1e6) return `${(amount / 1e6).toFixed(millions)}${gap}م`
  if (amount >= 1e3) return `${(amount / 1e3).toFixed(thousands)}${gap}ألف`
  return amount < 0 ? leftToRight(amount.toFixed(units)) : amount.toFixed(units)
}

/** «46ألف $»; a minus is left out. */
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
