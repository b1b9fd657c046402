import { SERVICE_TYPE_LABELS, WORK_STATUS_LABELS } from '@/features/work'
import type { RefusedArea } from '@/ui/forms/refused-area'
import { KeptServiceProgress } from './kept-progress'
import { RefusedService } from './service-form'

export const refused: RefusedArea = {
  forms: [RefusedService, KeptServiceProgress],
  writes: {
    '/services': {
      kind: 'خدمة',
      fields: {
        service_type: ['نوع الخدمة', SERVICE_TYPE_LABELS],
        scheduled_date: 'تاريخ التنفيذ',
        status: ['الحالة', WORK_STATUS_LABELS],
        completion_date: 'تاريخ الإنجاز',
        completion_notes: 'ملاحظات الإتمام',
      },
    },
  },
}
