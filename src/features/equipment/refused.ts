import type { RefusedArea } from '@/ui/forms/refused-area'
import { EQUIPMENT_STATUSES, EQUIPMENT_TYPES } from './equipment-words'
import { MAINTENANCE_TYPE_LABELS } from './maintenance'

export const refused: RefusedArea = {
  writes: {
    '/farms/*/equipment': {
      kind: 'معدّة',
      fields: {
        type: ['نوع المعدة', EQUIPMENT_TYPES],
        model: 'الموديل',
        serial_number: 'الرقم التسلسلي',
        status: ['الحالة', EQUIPMENT_STATUSES],
        operator: 'المشغّل',
      },
    },
    '/farms/*/equipment/*/maintenance-logs': {
      kind: 'صيانة',
      fields: {
        type: ['نوع الصيانة', MAINTENANCE_TYPE_LABELS],
        next_maintenance: 'الصيانة القادمة',
        reported_by_name: 'المُنفّذ / المُبلّغ',
      },
    },
  },
}
