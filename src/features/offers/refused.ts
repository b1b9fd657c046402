/*
 * Registers the offers form and the Arabic names of this area's records and steps.
 */
import type { RefusedArea } from '@/ui/forms/refused-area'
import { RefusedOffer } from './form/offer-form-modal'

export const refused: RefusedArea = {
  forms: [RefusedOffer],
  records: { '/offers': 'عرض أو فاتورة', '/templates': 'قالب' },
  steps: { '/templates/*/use': 'تسجيل استخدام قالب' },
}
