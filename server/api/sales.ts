/*
 * Serves the sales opportunities through shared record routes, with `status` as a filter.
 */
import { recordRoutes } from './record-routes'

export const sales = recordRoutes({
  table: 'sales_opportunities',
  list: 'whole',
  filters: ['status'],
})
