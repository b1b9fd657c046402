/*
 * Adds subscribers at different stages, and a bulk set for volume. In seedSubscribers the order
 * matters: customers come before the subscriptions that name them, and the login is created before
 * the updates that switch it off and link it to its subscription. fillWithSubscribers makes 299
 * companies in SQL and then one large company by hand, whose known id lets the farms and employees
 * refer to it.
 */
import type { Transaction } from '@electric-sql/pglite'
import { person, seedLogins } from './accounts'
import { COUNTRY, seedId, insert, time } from './rows'

/** More records of the first subscriber, and a subscription in every other state. */
export async function seedSubscribers(db: Transaction) {
  const oasis = { subscription_id: seedId('subscription oasis') }
  // The position counts from 0 in the order written. The services section is stored but not
  // visible.
  await insert(
    db,
    'content_sections',
    [
      ['dashboard', 'announcement', 'موسم الصرام', 'يبدأ صرام الخلاص في منتصف أغسطس.'],
      ['farms', 'notice', 'جدول الري', 'الري في الصيف قبل السادسة صباحًا.'],
      ['services', 'notice', 'طلب خدمة', 'تُطلب خدمات الرش قبل موعدها بثلاثة أيام.'],
    ].map(([page_target, type, title, message], position) => ({
      ...oasis,
      page_target,
      type,
      title,
      position,
      content: { message },
      is_visible: page_target !== 'services',
    })),
  )
  // The first customer belongs to the oasis subscription. The other two are subscribers
  // themselves, so they carry no subscription_id but have ids derived from their keys, which the
  // subscriptions below use.
  await insert(db, 'customers', [
    {
      ...oasis,
      country: COUNTRY,
      type: 'investor',
      customer_code: 'CLT-002',
      full_name: 'لطيفة الملحم',
      phone: '+966555100201',
    },
    ...[
      ['jouf', 'زيتون الجوف', '+966553000031'],
      ['tihama', 'مشاتل تهامة', '+966553000032'],
    ].map(([key, full_name, phone], index) => ({
      full_name,
      phone,
      country: COUNTRY,
      type: 'subscriber',
      created_at: time(-200),
      id: seedId(`customer ${key}`),
      customer_code: `SUB-00${index + 1}`,
    })),
  ])

  const leaving = seedId('subscription tihama')
  // The first has a customer but no linked login, the second has no customer either, and the third
  // is the one on its way out.
  await insert(db, 'subscriptions', [
    {
      id: seedId('subscription jouf'),
      customer_id: seedId('customer jouf'),
      notes: 'بانتظار توقيع العقد قبل إنشاء حساب الدخول',
      created_at: time(-12),
    },
    { id: seedId('subscription trial'), notes: 'حساب محجوز لعرض تجريبي', created_at: time(-40) },
    { id: leaving, customer_id: seedId('customer tihama'), created_at: time(-200) },
  ])
  const login = person('tihama', 'farm_manager', 'إبراهيم الحكمي', '+966501110014', {
    subscription_id: leaving,
  })
  await seedLogins(db, [login])
  await db.query(`update profiles set is_active = false where id = $1`, [login.id])
  // The login is also listed in suspended_logins, beside the inactive profile set above. The
  // deletion request is three days old.
  await db.query(
    `update subscriptions set linked_user_id = $2, suspended_logins = array[$2::uuid],
       deletion_requested_at = $3 where id = $1`,
    [leaving, login.id, time(-3)],
  )
}

/** 300 subscriber companies; the newest has 1,000 farms and 500 employees. */
export async function fillWithSubscribers(db: Transaction) {
  // The insert into customers returns each id with its date, so a subscription starts at the same
  // moment as its customer. Codes run from SUB-101 to SUB-399, which leaves SUB-100 for the large
  // company; n = 7 gives a phone ending in 0000007.
  await db.exec(`
    with companies as (
      insert into customers (customer_code, full_name, phone, country, type, created_at)
      select 'SUB-' || (100 + n),
        (array['مزارع', 'بساتين', 'مشاتل'])[1 + n % 3] || ' '
          || (array['السروات', 'نجران', 'الخرج', 'وادي الدواسر', 'العلا'])[1 + n % 5] || ' ' || n,
        '+96657' || lpad(n::text, 7, '0'), '${COUNTRY}', 'subscriber', now() - (300 + n) * interval '1 day'
      from generate_series(1, 299) n
      returning id, created_at)
    insert into subscriptions (customer_id, created_at) select id, created_at from companies`)
  const [customer, company] = [seedId('customer large'), seedId('subscription large')]
  // No created_at is given, so the date is left to the column's default, unlike the companies
  // above, which are at least 301 days old.
  await insert(db, 'customers', [
    {
      id: customer,
      customer_code: 'SUB-100',
      full_name: 'مجموعة السهول الزراعية',
      country: COUNTRY,
      type: 'subscriber',
    },
  ])
  await insert(db, 'subscriptions', [{ id: company, customer_id: customer }])
  // Areas repeat in a cycle from 20 to 319. At 7 hours apart, the thousand farms reach back about
  // 291 days.
  await db.query(
    `insert into farms (subscription_id, farm_code, name, city, country, status, flow_type,
       area_total, currency, created_at)
     select $1, 'FM-' || n, 'مزرعة السهول ' || n, 'الخرج', '${COUNTRY}', 'under_management', 'manage',
       20 + n % 300, 'SAR', now() - n * interval '7 hours'
     from generate_series(1, 1000) n`,
    [company],
  )
  await db.query(
    `insert into employees (subscription_id, employee_code, full_name, role_title, created_at)
     select $1, 'EMP-' || n, 'عامل السهول ' || n, 'عامل حصاد', now() - n * interval '1 day'
     from generate_series(1, 500) n`,
    [company],
  )
}
