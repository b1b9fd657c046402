import { amountOf } from '@/lib/amount'
import { CURRENCY_LABEL } from '@/ui/currencies'
import { formatMoney } from '@/ui/format'
import { type Offer, totalsOf } from './offer'

export const inDollars = (amount: unknown) => formatMoney(amount, CURRENCY_LABEL)

/** Never the stored `total`, which may have been rounded otherwise than the paper. */
export const amountDue = (offer: Offer) => inDollars(totalsOf(offer).total)

/** The rows under a document's items, on paper and on screen; a percentage of 0 has none. */
export function sumRows(offer: Offer, words: { vat: string; total: string }) {
  const { subtotal, discount, vat, total } = totalsOf(offer)
  const discountPercent = amountOf(offer.discount_percent)
  const vatPercent = amountOf(offer.vat_percent)
  return [
    { label: 'المجموع الفرعي', value: inDollars(subtotal) },
    discountPercent > 0 && {
      label: `خصم (${discountPercent}%)`,
      value: `- ${inDollars(discount)}`,
      color: 'danger',
    },
    vatPercent > 0 && { label: `${words.vat} (${vatPercent}%)`, value: inDollars(vat) },
    { label: words.total, value: inDollars(total), color: 'primary' },
  ].filter((row) => row !== false)
}
