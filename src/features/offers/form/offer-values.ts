import { z } from 'zod'
import { typedNumber } from '@/lib/text/numbers'
import { amountNumber, optionalText, requiredText } from '@/ui/forms/value-kinds'
import {
  calcTotals,
  DEFAULT_VALIDITY_NOTE,
  DRAFT_ID,
  filledItems,
  itemsOf,
  lineTotal,
  type Offer,
  type OfferItem,
  type OfferType,
} from '../offer'

const figure = amountNumber.transform((value) => value ?? 0)

const item = z.object({
  description: z.string(),
  unit: z.string(),
  quantity: figure,
  unit_price: figure,
})

export const offerSchema = (type: OfferType) =>
  z.object({
    client_name:
      type === 'invoice' ? requiredText('اسم العميل / الجهة مطلوب للفاتورة') : optionalText,
    items: z.array(item).min(1, 'أضف بنداً واحداً على الأقل'),
    // An amount that is typed in place of the percentage would make the total negative.
    discount_percent: figure.refine(
      (percent) => percent <= 100,
      'الخصم نسبة مئوية لا تزيد على 100',
    ),
    vat_percent: figure,
    notes: z.string(),
    valid_until: optionalText,
    due_date: optionalText,
  })

export type TypedItem = z.input<typeof item>
export type TypedOffer = z.input<ReturnType<typeof offerSchema>>
type OfferValues = z.output<ReturnType<typeof offerSchema>>

export const typedItem = ({ description, unit, quantity, unit_price }: OfferItem = {}) => ({
  description: description ?? '',
  unit: unit ?? 'وحدة',
  quantity: String(quantity ?? 1),
  unit_price: String(unit_price ?? 0),
})

/** The form's first values, with the items of a template or of a refused document. */
export function emptyOffer(type: OfferType, prefill: Partial<Offer> = {}): TypedOffer {
  const items = itemsOf(prefill)
  return {
    client_name: '',
    items: items.length > 0 ? items.map((one) => typedItem(one ?? {})) : [typedItem()],
    discount_percent: '0',
    vat_percent: '15',
    // A refused offer has null if its notes were emptied: then the usual note must not return.
    notes: type === 'offer' && prefill.notes !== null ? DEFAULT_VALIDITY_NOTE : '',
    valid_until: '',
    due_date: '',
  }
}

export const itemSoFar = (typed: TypedItem) => ({
  ...typed,
  quantity: typedNumber(typed.quantity),
  unit_price: typedNumber(typed.unit_price),
})

/** The body of a new document. */
export function newOffer(type: OfferType, values: OfferValues) {
  const { discount_percent, vat_percent } = values
  const items = filledItems(values.items)
  const { subtotal, total } = calcTotals(items, discount_percent, vat_percent)
  return {
    type,
    client_id: null,
    client_name: values.client_name,
    contract_id: null,
    branch_id: null,
    items: items.map((one) => ({ ...one, total: lineTotal(one) })),
    subtotal,
    discount_percent,
    vat_percent,
    total,
    notes: values.notes || null,
    valid_until: type === 'invoice' ? null : values.valid_until,
    due_date: type === 'invoice' ? values.due_date : null,
  }
}

/** The document as far as it is typed, for its preview. */
export const draftOffer = (type: OfferType, typed: TypedOffer): Offer => ({
  ...newOffer(type, {
    client_name: typed.client_name.trim() || null,
    items: typed.items.map(itemSoFar),
    discount_percent: typedNumber(typed.discount_percent),
    vat_percent: typedNumber(typed.vat_percent),
    notes: typed.notes.trim(),
    valid_until: typed.valid_until || null,
    due_date: typed.due_date || null,
  }),
  id: DRAFT_ID,
  offer_number: 'مسودة',
  status: 'draft',
  created_at: new Date().toISOString(),
})
