/** The switches of a layout, in the order in which their sections are printed. */
export const SECTION_LABELS = [
  ['show_company_info', 'رأس الوثيقة (شعار الشركة + بياناتها)'],
  ['show_cr_vat', 'رقم السجل التجاري / ضريبة القيمة المضافة'],
  ['show_client', 'بيانات العميل'],
  ['show_items', 'جدول البنود والأسعار'],
  ['show_notes', 'قسم الملاحظات'],
  ['show_payment_terms', 'شروط الدفع'],
  ['show_bank_details', 'البيانات البنكية'],
  ['show_signature', 'سطر التوقيع'],
  ['show_footer', 'التذييل'],
] as const

export const LAYOUTS = [
  { value: 'inv_', label: 'الفواتير' },
  { value: 'off_', label: 'عروض الأسعار' },
] as const
