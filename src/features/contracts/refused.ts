import type { RefusedArea } from '@/ui/forms/refused-area'
import { CONTRACT_STATUSES, CONTRACT_TYPE_LABELS } from './contract'
import { RefusedContract } from './contract-form'
import { RefusedInstallment } from './detail/installment-forms'

export const refused: RefusedArea = {
  forms: [RefusedContract, RefusedInstallment],
  writes: {
    '/contracts': {
      kind: 'عقد',
      fields: {
        client_id: 'العميل / المستثمر',
        type: ['نوع العقد', CONTRACT_TYPE_LABELS],
        status: ['الحالة', CONTRACT_STATUSES],
        start_date: 'تاريخ البداية',
        value: 'قيمة العقد',
        signed_at: 'تاريخ التوقيع',
      },
    },
    '/contracts/*/installments': { kind: 'دفعة', fields: { name: 'اسم الدفعة' } },
    '/contracts/*/installments/*/pay': {
      verb: 'تأكيد دفع',
      kind: 'دفعة',
      fields: { paid_at: 'تاريخ الدفع' },
    },
  },
}
