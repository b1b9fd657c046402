/*
 * Ties the employee form and four record paths to the Arabic names of their records.
 */
import type { RefusedArea } from '@/ui/forms/refused-area'
import { RefusedEmployee } from './employee-form-modal'

export const refused: RefusedArea = {
  forms: [RefusedEmployee],
  records: {
    '/employees': 'موظف',
    '/employees/notes': 'طلب موظف',
    '/daily-workers': 'عامل يومي',
    '/work-logs': 'دوام',
  },
}
