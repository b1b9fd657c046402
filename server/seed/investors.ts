import type { Transaction } from '@electric-sql/pglite'
import { id, insert, time } from './rows'

const requests = [
  [
    'investor',
    'rashed',
    'field_visit',
    'أرغب في زيارة المزرعة مع العائلة نهاية الأسبوع القادم.',
    'new',
    'مزرعة الوفاء',
    -1,
  ],
  [
    'investor',
    'rashed',
    'financial_inquiry',
    'أرجو توضيح تكاليف الري في الشهر الماضي.',
    'under_review',
    'مزرعة الريان',
    -6,
  ],
  [
    'client',
    'mona',
    'engineering_inquiry',
    'متى تبدأ مرحلة زراعة اللوز؟',
    'new',
    'مزرعة الرحاب',
    -2,
  ],
  [
    'client',
    'mona',
    'service_request',
    'نحتاج إلى رش وقائي قبل الشتاء.',
    'completed',
    'مزرعة الأمل',
    -31,
  ],
] as const

export async function seedInvestorRequests(db: Transaction) {
  await insert(
    db,
    'investor_requests',
    requests.map(([account, customer, request_type, notes, status, farm, created]) => ({
      user_id: id(`account ${account}`),
      customer_id: id(`customer ${customer}`),
      farm_id: id(`farm ${farm}`),
      request_type,
      notes,
      status,
      admin_notes: status === 'completed' ? 'تم تنفيذ الرش وإرسال التقرير.' : null,
      created_at: time(created),
    })),
  )
}
