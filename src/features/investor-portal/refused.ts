/*
 * Registers the portal's form for refused requests, and the noun that names a record of each path.
 */
import type { RefusedArea } from '@/ui/forms/refused-area'
import { RefusedRequest } from './requests/new-request-sheet'

export const refused: RefusedArea = {
  forms: [RefusedRequest],
  records: {
    '/investor/requests': 'طلب',
    '/investor-requests': 'طلب',
    '/admin/investor-requests': 'طلب عميل / مستثمر',
  },
}
