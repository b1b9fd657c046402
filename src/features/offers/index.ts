export {
  calcTotals,
  isPending,
  type Offer,
  OFFER_STATUS_LABELS,
  OFFER_STATUSES,
  OFFER_TYPE_LABELS,
  offerKindWord,
  PENDING_OFFER_STATUSES,
  SETTLED_INVOICE_STATUSES,
} from './offer'
export { offerKind, useOffers } from './use-offers'
