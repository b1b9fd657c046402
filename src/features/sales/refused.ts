import type { RefusedArea, WriteWords } from '@/ui/forms/refused-area'
import { isManualSale, MANUAL_SALE, OPPORTUNITY_STATUSES } from './opportunity'
import { RefusedOpportunity } from './sales-forms'

const manualSale: WriteWords = {
  kind: MANUAL_SALE,
  fields: {
    request_type: null,
    status: null,
    closing_probability: null,
    estimated_value: 'المبلغ',
    last_contact: 'تاريخ البيع',
  },
}

/** Also for a change to a manual sale, whose body doesn't say what it is. */
const opportunity: WriteWords = {
  kind: 'سجل مبيعات',
  fields: {
    request_type: 'نوع الطلب',
    status: ['المرحلة', OPPORTUNITY_STATUSES],
    closing_probability: 'احتمالية الإغلاق %',
    estimated_value: 'القيمة',
    last_contact: 'آخر تواصل',
    next_followup: 'موعد المتابعة القادمة',
  },
}

export const refused: RefusedArea = {
  forms: [RefusedOpportunity],
  writes: { '/sales': async ({ body }) => (isManualSale(Object(body)) ? manualSale : opportunity) },
}
