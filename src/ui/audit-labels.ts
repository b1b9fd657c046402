/**
 * Gives Arabic labels for the keys of actions and entities. A key that isn't listed yields
 * undefined although the type promises a string, so a lookup needs its own fallback.
 */
export const ACTION_LABELS: Record<string, string> = {
  create: 'إنشاء',
  update: 'تعديل',
  delete: 'حذف',
  login: 'تسجيل دخول',
  logout: 'تسجيل خروج',
  archive: 'أرشفة',
  restore: 'استعادة',
  view: 'عرض',
  export: 'تصدير',
  livestock_sale: 'بيع مواشٍ',
}

export const ENTITY_LABELS: Record<string, string> = {
  farm: 'مزرعة',
  farms: 'مزرعة',
  employee: 'موظف',
  customer: 'عميل',
  contract: 'عقد',
  offer: 'عرض',
  asset: 'أصل',
  branch: 'فرع',
  task: 'مهمة',
  service: 'خدمة',
  user: 'مستخدم',
  notification: 'إشعار',
  invoice: 'فاتورة',
  farm_projects: 'مشروع',
}
