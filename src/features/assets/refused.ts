import type { RefusedArea } from '@/ui/forms/refused-area'
import { ASSET_STATUS_CONFIG, ASSET_TYPE_LABELS } from './asset'
import { RefusedAsset } from './asset-form'

export const refused: RefusedArea = {
  forms: [RefusedAsset],
  writes: {
    '/assets': {
      kind: 'أصل',
      fields: {
        asset_code: 'رقم الأصل',
        asset_type: ['نوع الأصل', ASSET_TYPE_LABELS],
        model: 'الموديل',
        serial_number: 'الرقم التسلسلي',
        current_location: 'الموقع الحالي',
        status: ['الحالة', ASSET_STATUS_CONFIG],
        assigned_date: 'تاريخ التسليم',
        last_maintenance: 'آخر صيانة',
        next_maintenance: 'الصيانة القادمة',
      },
    },
    '/assets/*/custody-logs': {
      kind: 'عهدة',
      fields: { to_employee: 'الموظف', from_employee: 'من الموظف', transfer_date: 'تاريخ التسليم' },
    },
    '/assets/*/maintenance-logs': {
      kind: 'صيانة',
      fields: {
        maintenance_date: 'تاريخ الصيانة',
        maintenance_type: 'نوع الصيانة',
        next_maintenance: 'الصيانة القادمة',
      },
    },
  },
}
