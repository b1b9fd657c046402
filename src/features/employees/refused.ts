import type { RefusedArea } from '@/ui/forms/refused-area'
import { WORKER_STATUSES } from './daily-worker'
import { CONTRACT_TYPE_LABELS, EMPLOYEE_STATUSES } from './employee'
import { RefusedEmployee } from './employee-form-modal'
import { NOTE_STATUS_META } from './notes/employee-note'

export const refused: RefusedArea = {
  forms: [RefusedEmployee],
  writes: {
    '/employees': {
      kind: 'موظف',
      fields: {
        employee_code: 'رقم الموظف',
        national_id: 'رقم الهوية',
        role_title: 'المسمى الوظيفي',
        department: 'القسم',
        direct_manager_id: 'المدير المباشر',
        join_date: 'تاريخ الانضمام',
        contract_type: ['نوع العقد', CONTRACT_TYPE_LABELS],
        salary: 'الراتب',
        id_verified: 'تم التحقق من الهوية',
        status: ['الحالة', EMPLOYEE_STATUSES],
      },
    },
    '/employees/notes': {
      kind: 'طلب موظف',
      fields: { response: 'الرد', status: ['الحالة', NOTE_STATUS_META] },
    },
    '/daily-workers': {
      kind: 'عامل يومي',
      fields: {
        national_id: 'رقم الهوية',
        daily_rate: 'الأجر اليومي',
        status: ['الحالة', WORKER_STATUSES],
      },
    },
    '/work-logs': {
      kind: 'دوام',
      fields: {
        // The title says who it was.
        daily_worker_id: null,
        work_date: 'تاريخ العمل',
        hours_worked: 'ساعات العمل',
        task_description: 'وصف المهمة',
        farm_name: 'المزرعة / الموقع',
      },
    },
  },
}
