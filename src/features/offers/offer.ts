import { type Amount, amountOf, roundMoney, sumOf } from '../../lib/amount'
import type { BadgeVariant } from '../../ui/badge'
import type { StatusTable } from '../../ui/status-badge'

export type OfferType = 'offer' | 'invoice' | 'receipt'

export type OfferItem = {
  description?: string | null
  unit?: string
  quantity?: Amount
  unit_price?: Amount
  total?: Amount
}

/** A price offer, an invoice or a payment receipt. Its amounts are dollars. */
export type Offer = {
  id: string
  /** The server gives it, so a document that waits on the phone has none. */
  offer_number?: string
  type: OfferType
  status: string
  client_id?: string | null
  client_name: string | null
  contract_id?: string | null
  branch_id?: string | null
  items: OfferItem[]
  subtotal: Amount
  discount_percent: Amount
  vat_percent: Amount
  total: Amount
  notes: string | null
  valid_until: string | null
  due_date: string | null
  paid_at?: string | null
  created_by?: string | null
  created_at: string
  updated_at?: string
}

/** The id of a document that is only previewed, and stored nowhere. */
export const DRAFT_ID = 'preview'

export const DEFAULT_VALIDITY_NOTE = 'يعتبر هذا العرض ساري المفعول لمدة ١٥ يوماً من تاريخ الإصدار'

export const OFFER_TYPE_LABELS = { offer: 'عرض سعر', invoice: 'فاتورة', receipt: 'إيصال دفع' }

/** A type that the app doesn't know is called an offer. */
export const offerKindWord = (type: string) =>
  OFFER_TYPE_LABELS[type === 'invoice' || type === 'receipt' ? type : 'offer']

export const OFFER_STATUS_LABELS: Record<string, string> = {
  draft: 'مسودة',
  sent: 'مرسل',
  accepted: 'مقبول',
  rejected: 'مرفوض',
  paid: 'مدفوع',
  cancelled: 'ملغى',
  under_review: 'قيد المراجعة',
  expired: 'منتهي',
  converted: 'محوّل لمشروع',
}

const OFFER_STATUS_VARIANTS: Record<string, BadgeVariant> = {
  draft: 'muted',
  sent: 'info',
  accepted: 'success',
  rejected: 'danger',
  paid: 'success',
  cancelled: 'danger',
  under_review: 'warning',
  expired: 'warning',
  converted: 'primary',
}

export const OFFER_STATUSES: StatusTable = Object.fromEntries(
  Object.entries(OFFER_STATUS_LABELS).map(([status, label]) => [
    status,
    { label, variant: OFFER_STATUS_VARIANTS[status] },
  ]),
)

type Transitions = Record<string, { status: string; label: string }[]>

const send = { status: 'sent', label: 'إرسال' }
const cancel = { status: 'cancelled', label: 'إلغاء' }
const markPaid = { status: 'paid', label: 'تحديد كمدفوع' }

const OFFER_TRANSITIONS: Transitions = {
  draft: [send, cancel],
  sent: [
    { status: 'accepted', label: 'قبول' },
    { status: 'rejected', label: 'رفض' },
    { status: 'under_review', label: 'قيد المراجعة' },
  ],
  accepted: [markPaid, { status: 'converted', label: 'تحويل لمشروع' }],
}

const INVOICE_TRANSITIONS: Transitions = {
  draft: [send, { status: 'paid', label: 'تحديد كمدفوع مباشرة' }, cancel],
  sent: [markPaid, cancel],
}

type TypeAndStatus = { type: string; status: string }

/** The statuses that a document can take next, each with the words of its button. */
export const nextStatuses = ({ type, status }: TypeAndStatus) =>
  (type === 'invoice' ? INVOICE_TRANSITIONS : OFFER_TRANSITIONS)[status] ?? []

export const PENDING_OFFER_STATUSES = ['sent', 'under_review']
const SETTLED_INVOICE_STATUSES = ['paid', 'cancelled']

/** An offer that awaits the client's answer, or an invoice that awaits its money. */
export const isPending = ({ type, status }: TypeAndStatus) =>
  type === 'invoice'
    ? !SETTLED_INVOICE_STATUSES.includes(status)
    : type === 'offer' && PENDING_OFFER_STATUSES.includes(status)

const isFilled = (item: OfferItem | null) =>
  !!item?.description?.trim() || amountOf(item?.unit_price) !== 0

/** Drops the lines that were left empty, unless all are. */
export function filledItems<Item extends OfferItem>(items: Item[]) {
  const filled = items.filter(isFilled)
  return filled.length > 0 ? filled : items
}

export const itemsOf = ({ items }: { items?: unknown }): OfferItem[] =>
  Array.isArray(items) ? filledItems(items) : []

const roundDollars = (amount: number) => roundMoney(amount, 'USD')

export const lineTotal = ({ quantity, unit_price }: OfferItem) =>
  roundDollars(amountOf(quantity ?? 1) * amountOf(unit_price))

/** Lines, discount and VAT are rounded before they are added, so that the printed rows add up. */
export function calcTotals(
  items: readonly OfferItem[],
  discountPercent: Amount,
  vatPercent: Amount,
) {
  const subtotal = roundDollars(sumOf(items, lineTotal))
  const discount = roundDollars((subtotal * amountOf(discountPercent)) / 100)
  const discounted = roundDollars(subtotal - discount)
  const vat = roundDollars((discounted * amountOf(vatPercent)) / 100)
  return { subtotal, discount, vat, total: roundDollars(discounted + vat) }
}

/** Older documents may have only their total, without the items. */
export const totalDue = (offer: Offer) =>
  itemsOf(offer).length > 0 ? totalsOf(offer).total : amountOf(offer.total)

export const totalsOf = (offer: Pick<Offer, 'items' | 'discount_percent' | 'vat_percent'>) =>
  calcTotals(itemsOf(offer), offer.discount_percent, offer.vat_percent)
