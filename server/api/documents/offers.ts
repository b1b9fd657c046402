/*
 * Serves the offers, invoices and receipts of a company, all stored in one table. recordRoutes
 * handles the requests and calls prepare before it writes, which sends a new document through
 * asNewDraft and a stored one through asNextStatus. What these return is what gets written, so
 * both decide which of the client's fields count.
 */
import { nextStatuses, type Offer, OFFER_STATUS_LABELS } from '../../../src/features/offers/offer'
import { isRecord } from '../../../src/lib/json'
import { labelOf } from '../../../src/lib/labels'
import { OFFICE_ROLES } from '../../../src/lib/roles'
import { type ApiContext, refuse } from '../request/context'
import { recordRoutes } from '../records/record-routes'
import { type Fields, nextCode } from '../records/records'

const PREFIXES = new Map<unknown, string>([
  ['offer', 'OFR'],
  ['invoice', 'INV'],
  ['receipt', 'RCP'],
])

async function asNewDraft(body: Fields, context: ApiContext) {
  // An unknown type ends the request here, before a number is sought.
  const prefix = PREFIXES.get(body.type) ?? refuse(400, 'نوع المستند غير معروف')
  const { items } = body
  if (!Array.isArray(items) || items.length === 0 || !items.every(isRecord))
    refuse(400, 'أضف بنداً واحداً على الأقل')
  const { code } = await nextCode(context, 'offers', { column: 'offer_number', prefix })
  // The server's values come after the body, so they replace any number, status or payment time
  // that the client sent.
  return { ...body, offer_number: code, status: 'draft', paid_at: null }
}

/** Only the status of a stored document changes. A step that a colleague has taken already is accepted. */
function asNextStatus({ status, paid_at }: Fields, stored: Offer) {
  // Returns the status without paid_at, so a second "paid" can't move the time of the first.
  if (status === stored.status) return { status }
  if (!nextStatuses(stored).some((next) => next.status === status)) {
    const present = labelOf(OFFER_STATUS_LABELS, stored.status)
    refuse(409, `حالة المستند الآن «${present}»، ولا يمكن نقله إلى هذه الحالة`)
  }
  // A payment without a time, or with an empty one, is dated now. For other statuses a paid_at in
  // the body is dropped.
  return status === 'paid' ? { status, paid_at: paid_at || new Date().toISOString() } : { status }
}

export const offers = recordRoutes({
  table: 'offers',
  list: 'unpaged',
  fields: [
    ...['offer_number', 'type', 'status', 'client_id', 'client_name', 'contract_id', 'branch_id'],
    ...['items', 'subtotal', 'discount_percent', 'vat_percent', 'total', 'notes'],
    ...['valid_until', 'due_date', 'paid_at'],
  ],
  links: { client_id: 'customers', contract_id: 'contracts', branch_id: 'branches' },
  writers: OFFICE_ROLES,
  prepare: (body, context, stored) =>
    stored ? asNextStatus(body, stored as Offer) : asNewDraft(body, context),
})
