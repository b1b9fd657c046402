import type { RefusedArea } from '@/ui/forms/refused-area'
import { BRANCH_STATUSES } from './branch'
import { RefusedBranch } from './branch-form-modal'

export const refused: RefusedArea = {
  forms: [RefusedBranch],
  writes: {
    '/branches': {
      kind: 'فرع',
      fields: {
        code: 'الرمز',
        manager_name: 'المدير',
        opening_date: 'تاريخ الافتتاح',
        status: ['الحالة', BRANCH_STATUSES],
      },
    },
  },
}
