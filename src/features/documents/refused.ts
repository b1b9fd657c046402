import type { RefusedArea } from '@/ui/forms/refused-area'
import { LAYOUTS, SECTION_LABELS } from './settings/section-labels'

const layoutWords = LAYOUTS.flatMap((layout) =>
  [
    ...SECTION_LABELS,
    ['payment_terms', 'نص شروط الدفع'],
    ['bank_details', 'نص البيانات البنكية'],
  ].map(([name, word]) => [layout.value + name, `${layout.label} — ${word}`]),
)

export const refused: RefusedArea = {
  writes: {
    '/company-settings': {
      kind: 'إعدادات الشركة',
      fields: {
        company_name_ar: 'الاسم بالعربية',
        company_name_en: 'الاسم بالإنجليزية',
        logo_url: 'الشعار',
        website: 'الموقع الإلكتروني',
        custom_header: 'نص الرأس',
        custom_footer: 'نص التذييل',
        primary_color: 'اللون الأساسي',
        cr_number: 'السجل التجاري',
        vat_number: 'الرقم الضريبي',
        ...Object.fromEntries(layoutWords),
      },
    },
  },
}
