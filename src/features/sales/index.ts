export {
  isManualSale,
  OPPORTUNITY_REQUEST_TYPES,
  OPPORTUNITY_STATUS_LABELS,
  OPPORTUNITY_STATUSES,
  type SalesOpportunity,
} from './opportunity'
