/*
 * Serves the sales opportunities through the shared record routes, adding only the numbering. On
 * creation `prepare` puts the code from `nextCode` over whatever the body sent; on a change it
 * blanks the sent code, so the stored one stays.
 */
import { OFFICE_ROLES } from '../../../src/lib/roles'
import { recordRoutes } from '../records/record-routes'
import { nextCode } from '../records/records'

const table = 'sales_opportunities'
const CODE = { column: 'opportunity_code', prefix: 'SAL' }

export const sales = recordRoutes({
  table,
  list: 'unpaged',
  filters: ['status'],
  fields: [
    ...['opportunity_code', 'request_type', 'estimated_value', 'status', 'closing_probability'],
    ...['last_contact', 'next_followup', 'notes', 'customer_id', 'branch_id'],
  ],
  links: { customer_id: 'customers', branch_id: 'branches' },
  writers: OFFICE_ROLES,
  // The server gives the number, once.
  prepare: async (body, context, stored) => ({
    ...body,
    opportunity_code: stored ? undefined : (await nextCode(context, table, CODE)).code,
  }),
})
