export {
  isPending,
  type Offer,
  OFFER_STATUS_LABELS,
  OFFER_STATUSES,
  OFFER_TYPE_LABELS,
  PENDING_OFFER_STATUSES,
} from './offer'
export { offerKind } from './use-offers'
