import type { Transaction } from '@electric-sql/pglite'
import { id, insert } from './rows'

const sections = [
  [
    'dashboard',
    'announcement',
    'موسم الحصاد',
    { message: 'يبدأ حصاد الخس في مزرعة الينابيع غدًا.', color: '#2D6A4F', icon: 'sun' },
  ],
  ['farms', 'notice', 'تذكير', { message: 'حدّثوا سجلات الري قبل نهاية كل أسبوع.', type: 'info' }],
  [
    'farm_overview_manage',
    'faq',
    'أسئلة شائعة',
    {
      items: [
        {
          question: 'من يتابع المزرعة؟',
          answer: 'المهندس المسؤول والمشرف الميداني المذكوران في الصفحة.',
        },
      ],
    },
  ],
  ['settings', 'contact_info', 'الدعم', { phone: '+966112000001', email: 'support@tarvio.test' }],
] as const

export async function seedContent(db: Transaction) {
  await insert(
    db,
    'content_sections',
    sections.map(([page_target, type, title, content], position) => ({
      page_target,
      type,
      title,
      content,
      position,
      created_by: id('account admin'),
    })),
  )
}
