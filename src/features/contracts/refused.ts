/*
 * Lists the forms that reopen a refused contract or installment, and the Arabic names for their
 * paths and payment step.
 */
import type { RefusedArea } from '@/ui/forms/refused-area'
import { RefusedContract } from './contract-form'
import { RefusedInstallment } from './detail/installment-forms'

export const refused: RefusedArea = {
  forms: [RefusedContract, RefusedInstallment],
  records: { '/contracts': 'عقد', '/contracts/*/installments': 'دفعة' },
  steps: { '/contracts/*/installments/*/pay': 'تأكيد دفع دفعة' },
}
