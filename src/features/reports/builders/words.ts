/*
 * Holds the Arabic words that reports show for stored codes, with two lookups that apply them.
 * Where a table spreads another feature's labels, its own entries come after the spread, so the
 * reports' wording wins for those keys and the rest keep the feature's word.
 */
import { EQUIPMENT_TYPES } from '@/features/equipment'
import { PROJECT_TYPE_LABELS } from '@/features/farm-records'
import { OFFER_STATUS_LABELS } from '@/features/offers'
import { TASK_STATUS_LABELS } from '@/features/work'
import type { StatusTable } from '@/ui/status-badge'

type Words = Record<string, string>
type Key = string | null | undefined

/** A key without a word shows as it is stored. */
export const wordOf = (words: Words, key: Key) => key && (words[key] ?? key)

/**
 * `statusWord` asks this list before any area's own, so a key added here changes the word for that
 * status in all reports that use the function.
 */
const REPORT_STATUS_LABELS: Words = {
  active: 'نشط',
  inactive: 'غير نشط',
  under_management: 'تحت الإدارة',
  suspended: 'موقوف',
  completed: 'مكتمل',
  draft: 'مسودة',
  expired: 'منتهي',
  cancelled: 'ملغى',
  available: 'متاح',
  in_use: 'قيد الاستخدام',
  maintenance: 'صيانة',
  under_maintenance: 'تحت الصيانة',
  retired: 'متقاعد',
  pending: 'معلق',
  paid: 'مدفوع',
  sent: 'مُرسل',
  accepted: 'مقبول',
  rejected: 'مرفوض',
  paused: 'موقوف مؤقتاً',
  establishing: 'في التأسيس',
  producing: 'في الإنتاج',
  prospect: 'محتمل',
  vip: 'VIP',
}

/** The reports' own word for a status, else that of its area. */
export function statusWord(status: Key, ofArea: Words | StatusTable = {}) {
  // Null, undefined and an empty status go back as they came, without a lookup.
  if (!status) return status
  // `damaged` isn't in the list above, so the area's entry is used, and if the area has none
  // either, the code itself shows.
  const word = REPORT_STATUS_LABELS[status] ?? ofArea[status] ?? status
  // An area's table may hold plain strings or, as a `StatusTable`, objects with a `label`.
  return typeof word === 'string' ? word : word.label
}

export const REPORT_PROJECT_TYPE_LABELS: Words = {
  ...PROJECT_TYPE_LABELS,
  medical_herbs: 'محاصيل طبية',
  lavender: 'خزامى',
  rosemary: 'إكليل الجبل',
}

export const REPORT_OFFER_STATUS_LABELS = { ...OFFER_STATUS_LABELS, pending: 'معلق', sent: 'مُرسل' }

export const REPORT_EQUIPMENT_TYPE_LABELS = {
  ...EQUIPMENT_TYPES,
  sprayer: 'رش',
  generator: 'مولد',
  irrigation: 'ري',
  loader: 'لودر',
}

export const REPORT_OPPORTUNITY_STATUS_LABELS = {
  new: 'جديدة',
  contacted: 'تواصل',
  in_discussion: 'قيد النقاش',
  proposal_sent: 'تم إرسال العرض',
  negotiating: 'قيد التفاوض',
  won: 'مكتملة',
  lost: 'خسارة',
  on_hold: 'معلقة',
}

export const REPORT_TASK_STATUS_LABELS = {
  ...TASK_STATUS_LABELS,
  in_progress: 'قيد التنفيذ',
  cancelled: 'ملغاة',
}

export const REPORT_TASK_PRIORITY_LABELS = {
  low: 'منخفضة',
  medium: 'متوسطة',
  high: 'عالية',
  critical: 'حرجة',
}

/**
 * The keys are in upper case, the form that `currencyOf` returns. A code that isn't listed shows
 * as it is.
 */
export const REPORT_CURRENCY_NAMES: Words = {
  SAR: 'ريال',
  USD: 'دولار',
  EUR: 'يورو',
  AED: 'درهم',
  GBP: 'جنيه',
}
