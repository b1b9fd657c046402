import type { RefusedArea } from '@/ui/forms/refused-area'
import {
  CUSTOMER_SERVICE_STATUS_LABELS,
  CUSTOMER_SERVICE_TYPE_LABELS,
  CUSTOMER_SOURCE_LABELS,
  CUSTOMER_STATUS_LABELS,
} from './customer'
import { RefusedCustomer } from './customer-form-modal'

export const refused: RefusedArea = {
  forms: [RefusedCustomer],
  writes: {
    '/customers': {
      kind: 'عميل / مستثمر',
      fields: {
        customer_code: 'الرمز',
        phone: 'رقم الجوال',
        type: null,
        status: ['الحالة', CUSTOMER_STATUS_LABELS],
        service_type: ['نوع الخدمة', CUSTOMER_SERVICE_TYPE_LABELS],
        service_status: ['حالة الخدمة', CUSTOMER_SERVICE_STATUS_LABELS],
        assigned_employee_id: 'الموظف المسؤول',
        source: ['المصدر', CUSTOMER_SOURCE_LABELS],
        last_contact_date: 'آخر تواصل',
      },
    },
  },
}
