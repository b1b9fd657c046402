import { amountOf } from '@/lib/amount'
import { CURRENCY_LABEL } from '@/lib/currencies'
import { formatMoney } from '@/ui/format'
import { itemsOf, type Offer, totalDue, totalsOf } from './offer'

export const formatDollars = (amount: unknown) => formatMoney(amount, CURRENCY_LABEL)

/** Calculated as on paper, because a stored `total` may have been rounded differently. */
export const amountDueText = (offer: Offer) => formatDollars(totalDue(offer))

/** The rows under a document's items, on paper and on screen. A percentage of 0 is left out. */
export function sumRows(offer: Offer, words: { vat: string; total: string }) {
  const { subtotal, discount, vat } = totalsOf(offer)
  const discountPercent = amountOf(offer.discount_percent)
  const vatPercent = amountOf(offer.vat_percent)
  const due = { label: words.total, value: amountDueText(offer), color: 'primary' }
  if (itemsOf(offer).length === 0) return [due]
  return [
    { label: 'المجموع الفرعي', value: formatDollars(subtotal) },
    discountPercent > 0 && {
      label: `خصم (${discountPercent}%)`,
      value: `- ${formatDollars(discount)}`,
      color: 'danger',
    },
    vatPercent > 0 && { label: `${words.vat} (${vatPercent}%)`, value: formatDollars(vat) },
    due,
  ].filter((row) => row !== false)
}
