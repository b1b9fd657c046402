/*
 * Sets up the `customers` routes with their search columns, filters and code prefix.
 */
import { recordRoutes } from './record-routes'

export const customers = recordRoutes({
  table: 'customers',
  search: ['full_name', 'customer_code', 'phone'],
  filters: ['type', 'status', 'branch_id'],
  code: { column: 'customer_code', prefix: 'CLT' },
})
