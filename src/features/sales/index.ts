export type { SalesOpportunity } from './opportunity'
