import type { FieldWords, RefusedArea } from '@/ui/forms/refused-area'
import { RefusedOffer } from './form/offer-form-modal'
import { OFFER_STATUSES, OFFER_TYPE_LABELS } from './offer'

const fields: FieldWords = {
  type: ['النوع', OFFER_TYPE_LABELS],
  status: ['الحالة', OFFER_STATUSES],
  client_name: 'العميل',
  items: 'بند',
  unit: null,
  unit_price: 'سعر الوحدة',
  subtotal: 'المجموع الفرعي',
  discount_percent: 'خصم %',
  vat_percent: 'ضريبة %',
  total: 'الإجمالي',
  valid_until: 'صالح حتى',
  paid_at: 'تاريخ الدفع',
}

export const refused: RefusedArea = {
  forms: [RefusedOffer],
  writes: {
    '/offers': { kind: 'عرض أو فاتورة', fields },
    '/templates': { kind: 'قالب', fields },
    '/templates/*/use': { kind: 'قالب', verb: 'تسجيل استخدام' },
  },
}
