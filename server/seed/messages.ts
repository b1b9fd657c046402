/*
 * Seeds notifications and the log of bulk e-mails. The small set turns tuples into rows, split
 * into unread and read, and expands campaigns into one log row per recipient. The bulk filling
 * first tops up the accounts, then logs a mailing to them and adds notifications for one employee,
 * so its steps depend on their order.
 */
import type { Transaction } from '@electric-sql/pglite'
import { demoAccounts } from './accounts'
import { seedId, insert, time } from './rows'

/**
 * The account is the key used for seedId, which is also the part of the address before the @.
 */
type Notification = [account: string, type: string, title: string, body: string, daysAgo: number]

const unread: Notification[] = [
  ['employee', 'task_assigned', 'مهمة جديدة', 'أُسندت إليك مهمة شراء لشبكة الري', 1],
  ['field_supervisor', 'new_care_task', 'مهمة رعاية جديدة', 'رش وقائي للنخيل هذا الشهر', 4],
  ['engineer', 'new_care_program', 'برنامج رعاية جديد', 'أُضيف برنامج رعاية لإحدى مزارعك', 2],
  ['super_admin', 'investor_request', 'طلب مستثمر', 'عبد الله الراشد يطلب زيارة ميدانية', 1],
  ['admin', 'investor_request', 'طلب مستثمر', 'عبد الله الراشد يطلب زيارة ميدانية', 1],
  ['farm_manager', 'task_delayed', 'مهمة متأخرة', 'إعداد تقرير الإنتاج الشهري', 1],
  ['branch_manager', 'contract_expiring', 'عقد ينتهي قريبًا', 'تأسيس مزرعة الرحاب', 2],
  ['sales_agent', 'sales_followup', 'متابعة مبيعات', 'شركة الواحة الخضراء — عرض تأسيس', 1],
  ['contracts_officer', 'contract_expiring', 'عقد ينتهي قريبًا', 'تأسيس مزرعة الرحاب', 2],
  ['investor', 'phase_completed', 'مرحلة مكتملة', 'خزانات المياه — مزرعة الفجر الجديد', 3],
  ['client', 'installment_due_reminder', 'تذكير دفعة', 'الدفعة الثانية — تأسيس مزرعة الرحاب', 1],
  ['subscriber', 'info', 'تحديث التطبيق', 'أصبح بإمكانكم تسجيل العمل اليومي دون اتصال.', 2],
]

/** The accounts of the company that runs Tarvio. */
const addresses = demoAccounts
  .filter(({ label }) => !label.includes('subscriber'))
  .map(({ email }) => email)

/**
 * The spread adds the same notice for each of the company's own accounts, taking the key from the
 * address. Accounts must therefore be seeded under the local part of their e-mail.
 */
const read: Notification[] = [
  ['engineer', 'phase_completed', 'مرحلة مكتملة', 'اكتمل بناء السياج', 7],
  ['investor', 'new_invoice', 'فاتورة جديدة', 'أتعاب إدارة — الربع الثالث', 38],
  ['subscriber', 'info', 'مرحبًا بكم في ترفيو', 'أصبح اشتراك مزارع الواحة فعّالًا.', 20],
  ...addresses.map((email): Notification => [
    email.split('@')[0]!,
    'info',
    'مواعيد العمل في الموسم',
    'يبدأ الدوام في المزارع من الساعة السادسة صباحًا حتى الثانية ظهرًا، وتبقى المكاتب على مواعيدها المعتادة. نشكر لكم تعاونكم.',
    9,
  ]),
]

const MAILBOX_FULL = '552 5.2.2 Mailbox full'

/**
 * A campaign may leave out delivered or failed. In the second one the two slices meet without
 * overlapping: the last two addresses fail and the rest receive it.
 */
const campaigns = [
  {
    subject: 'نشرة الموسم',
    content: 'نشارككم أخبار مزارعنا في هذا الموسم ومواعيد الحصاد القادمة.',
    daysAgo: 12,
    delivered: addresses,
  },
  {
    subject: 'دعوة إلى يوم الحصاد',
    content: 'يسعدنا حضوركم يوم الحصاد في مزرعة الوفاء.',
    daysAgo: 5,
    delivered: addresses.slice(0, -2),
    failed: addresses.slice(-2),
    error: MAILBOX_FULL,
  },
  {
    subject: 'تحديث بيانات التواصل',
    content: 'نرجو مراجعة رقم هاتفكم في الملف الشخصي.',
    daysAgo: 2,
    failed: ['sales_agent@tarvio.test', 'contracts_officer@tarvio.test'],
    error: '421 4.3.2 Service not available, try again later',
  },
]

export async function seedMessages(db: Transaction) {
  // A read notice is marked read half a day after it was created: for 7 days ago, that is 6.5 days
  // ago. With fewer than 0.5 days the reading would lie in the future.
  const row = ([account, type, title, body, daysAgo]: Notification, isRead: boolean) => ({
    user_id: seedId(`account ${account}`),
    type,
    title,
    body,
    created_at: time(-daysAgo),
    read_at: isRead ? time(0.5 - daysAgo) : null,
    is_read: isRead,
  })
  await insert(db, 'notifications', [
    ...unread.map((notice) => row(notice, false)),
    ...read.map((notice) => row(notice, true)),
  ])

  for (const { daysAgo, delivered = [], failed = [], error, ...words } of campaigns) {
    // The time is taken once per campaign, so its sent and failed rows carry exactly the same
    // sent_at.
    const mail = { ...words, notification_type: 'bulk_email', sent_at: time(-daysAgo) }
    await insert(db, 'email_logs', [
      ...delivered.map((to_email) => ({ ...mail, to_email, status: 'sent' })),
      ...failed.map((to_email) => ({ ...mail, to_email, status: 'failed', error_message: error })),
    ])
  }
}

/** 1,200 login accounts, a campaign to all of them with 40 failures, 3,000 notifications for one. */
export async function fillMessages(db: Transaction) {
  // Shared by the count and the mailing below, so that both speak of the same set: active profiles
  // without a subscription.
  const ownAccounts = `from profiles where is_active and subscription_id is null`
  // Creates only as many logins as are lacking: with 20 accounts present it adds 1,180, and with
  // 1,200 or more none. They copy the password hash and app metadata of the employee account. The
  // profiles take their ids from the returned rows, and select * relies on the order id, email,
  // full_name.
  await db.query(
    `with logins as (
       insert into auth.users
         (id, email, encrypted_password, email_confirmed_at, raw_app_meta_data, raw_user_meta_data)
       select gen_random_uuid(), 'user' || number || '@tarvio.test', encrypted_password, now(),
         raw_app_meta_data, jsonb_build_object('full_name', 'مستخدم ' || number)
       from auth.users, generate_series(1, 1200 - (select count(*) ${ownAccounts})) number
       where id = $1
       returning id, email, raw_user_meta_data->>'full_name' as full_name)
     insert into profiles (id, email, full_name, role) select *, 'employee' from logins`,
    [seedId('account employee')],
  )
  // Each thirtieth address fails, which makes 1200 / 30 = 40, and the others get a null error.
  // Mails go out one second apart from a full hour, so 1,200 of them take 20 minutes and stay
  // within that hour.
  await db.query(
    `insert into email_logs
       (to_email, subject, content, notification_type, status, error_message, sent_at)
     select email, 'التقرير السنوي', 'صدر التقرير السنوي للشركة.', 'bulk_email',
       case when place % 30 = 0 then 'failed' else 'sent' end, case when place % 30 = 0 then $1 end,
       date_trunc('hour', now() - interval '1 day') + place * interval '1 second'
     from (select email, row_number() over (order by email) as place ${ownAccounts}) accounts`,
    [MAILBOX_FULL],
  )
  // One an hour, so 3,000 notifications reach back 125 days.
  await db.query(
    `insert into notifications (user_id, type, title, body, created_at)
     select $1, 'task_assigned', 'مهمة جديدة', 'جولة تفقدية رقم ' || number,
       now() - number * interval '1 hour'
     from generate_series(1, 3000) number`,
    [seedId('account employee')],
  )
}
