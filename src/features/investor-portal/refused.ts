import type { RefusedArea } from '@/ui/forms/refused-area'
import { RefusedRequest } from './requests/new-request-sheet'
import { REQUEST_TYPE_LABELS } from './requests/request'

export const refused: RefusedArea = {
  forms: [RefusedRequest],
  writes: {
    '/investor/requests': {
      kind: 'طلب',
      fields: {
        request_type: ['نوع الطلب', REQUEST_TYPE_LABELS],
        notes: 'التفاصيل',
        preferred_date: 'التاريخ المفضل',
        attachment_url: 'المرفق',
      },
    },
    '/investor-requests': { kind: 'طلب' },
    '/admin/investor-requests': { kind: 'طلب عميل / مستثمر' },
  },
}
