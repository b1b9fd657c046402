/*
 * Serves the branch records through the shared record routes, with admin-like roles as writers and
 * FR as code prefix.
 */
import { ADMIN_LIKE_ROLES } from '../../../src/lib/roles'
import { recordRoutes } from '../records/record-routes'

export const branches = recordRoutes({
  table: 'branches',
  fields: [
    ...['code', 'name', 'country', 'city', 'address', 'manager_name', 'phone', 'email'],
    ...['status', 'opening_date', 'notes'],
  ],
  writers: ADMIN_LIKE_ROLES,
  code: { column: 'code', prefix: 'FR' },
})
