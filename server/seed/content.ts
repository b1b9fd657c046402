import type { Transaction } from '@electric-sql/pglite'
import { id, insert, time } from './rows'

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

const notifications = [
  ['employee', 'task_assigned', 'مهمة جديدة', 'شراء وصلات ري بالتنقيط', -1, false],
  [
    'field_supervisor',
    'new_care_task',
    'مهمة رعاية جديدة',
    'رش وقائي ضد سوسة النخيل — مزرعة الوفاء',
    -4,
    false,
  ],
  ['engineer', 'phase_completed', 'مرحلة مكتملة', 'سياج المزرعة — مزرعة الفجر الجديد', -7, true],
  [
    'super_admin',
    'investor_request',
    'طلب مستثمر',
    'عبد الله الراشد يطلب زيارة ميدانية',
    -1,
    false,
  ],
  ['admin', 'investor_request', 'طلب مستثمر', 'عبد الله الراشد يطلب زيارة ميدانية', -1, false],
  ['farm_manager', 'task_delayed', 'مهمة متأخرة', 'إعداد تقرير الإنتاج الشهري', -1, false],
  ['branch_manager', 'contract_expiring', 'عقد ينتهي قريبًا', 'تأسيس مزرعة الرحاب', -2, false],
  ['sales_agent', 'sales_followup', 'متابعة مبيعات', 'شركة الواحة الخضراء — عرض تأسيس', -1, false],
  ['contracts_officer', 'contract_expiring', 'عقد ينتهي قريبًا', 'تأسيس مزرعة الرحاب', -2, false],
  ['investor', 'new_invoice', 'فاتورة جديدة', 'أتعاب إدارة — الربع الثالث', -38, true],
  ['investor', 'phase_completed', 'مرحلة مكتملة', 'خزنات المياه — مزرعة الفجر الجديد', -3, false],
  [
    'client',
    'installment_due_reminder',
    'تذكير دفعة',
    'الدفعة الثانية — تأسيس مزرعة الرحاب',
    -1,
    false,
  ],
  ['subscriber', 'info', 'مرحبًا بكم في ترفيو', 'أصبح اشتراك مزارع الواحة فعّالًا.', -20, true],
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
  await insert(
    db,
    'notifications',
    notifications.map(([account, type, title, body, created, isRead]) => ({
      user_id: id(`account ${account}`),
      type,
      title,
      body,
      created_at: time(created),
      read_at: isRead ? time(created + 0.5) : null,
      is_read: isRead,
    })),
  )
}
