/*
 * Gives the recycle bin and the activity log something to show. `seedArchived` has to run before
 * `seedActivity`, which derives its entries from the rows then in the tables: each gets a `create`
 * at its `created_at` and, if archived, an `archive` at its `archived_at`, as long as it belongs
 * to no subscription or is archived. The log is written in the name of the admin account, so
 * without that profile it would stay empty. `fillArchive` depends on neither and adds rows in
 * bulk.
 */
import type { Transaction } from '@electric-sql/pglite'
import { COUNTRY, day, seedId, insert, type Row, time } from './rows'

const wafa = seedId('farm مزرعة الوفاء')
/**
 * Fixed here, because the archived customer and their request must carry the same id.
 */
const formerOwner = seedId('customer former owner')

/** Each with the days since it was archived. Their codes take no running number. */
const archived: [table: string, age: number, row: Row][] = [
  ['farms', 1, { farm_code: 'FM-X1', name: 'مزرعة التجارب', city: 'الخرج', currency: 'SAR' }],
  ['farm_projects', 2, { farm_id: wafa, name: 'حقل البطيخ', project_type: 'watermelon' }],
  ['general_tasks', 3, { title: 'جرد مكرر للمستودع' }],
  ['agricultural_services', 4, { title: 'تحليل تربة مكرر', scheduled_date: day(-6) }],
  ['assets', 5, { asset_code: 'AST-X1', name: 'مضخة قديمة', asset_type: 'pump' }],
  ['offers', 6, { offer_number: 'OFR-X1', client_name: 'مؤسسة الوادي' }],
  ['contracts', 7, { contract_number: 'CNT-X1', title: 'مسودة عقد إشراف' }],
  ['workers', 8, { full_name: 'رفيق الإسلام' }],
  ['employees', 9, { employee_code: 'EMP-X1', full_name: 'مشعل الزايدي' }],
  ['branches', 10, { code: 'BR-X1', name: 'فرع جازان', city: 'جازان', country: COUNTRY }],
  ['sales_opportunities', 14, { opportunity_code: 'SAL-X1', request_type: 'دراسة جدوى' }],
  ['customers', 3, { id: formerOwner, customer_code: 'CLT-X1', full_name: 'بدر العنزي' }],
]

/** A record of every kind in the recycle bin. The oldest have expired. A request names the customer. */
export async function seedArchived(db: Transaction) {
  // Every record is made 30 days before it was archived. With an age of 5 it was created 35 days
  // ago and archived 5 days ago, so the log never shows an archiving before the creation.
  for (const [table, age, row] of archived)
    await insert(db, table, [{ ...row, created_at: time(-age - 30), archived_at: time(-age) }])
  // After the loop, because it names a customer that the loop adds. Its 20 days lie within that
  // customer's time, who was created 33 days ago and archived 3 days ago.
  await insert(db, 'investor_requests', [
    {
      customer_id: formerOwner,
      request_type: 'financial_inquiry',
      notes: 'أرجو إرسال الحساب الختامي.',
      status: 'completed',
      created_at: time(-20),
    },
  ])
}

/** The log as if people had created and archived these records, and some changes from recent days. */
export const seedActivity = (db: Transaction) =>
  db.query(
    `with records as (
       select 'farm' as kind, id, name, created_at, archived_at, subscription_id from farms
       union all select 'customer', id, full_name, created_at, archived_at, subscription_id from customers
       union all select 'contract', id, title, created_at, archived_at, subscription_id from contracts
       union all select type, id, offer_number, created_at, archived_at, subscription_id from offers
       union all select 'opportunity', id, opportunity_code, created_at, archived_at, subscription_id
         from sales_opportunities
       union all select 'daily_worker', id, full_name, created_at, archived_at, subscription_id
         from workers
     ), entries (action, kind, id, name, at) as (
       select 'create', kind, id, name, created_at from records where subscription_id is null
       union all
       select 'archive', kind, id, name, archived_at from records where archived_at is not null
       union all
       select 'livestock_sale', 'farm_projects', project.id, name, record_date
         from daily_records record join farm_projects project on project.id = project_id
         where record_source = 'livestock_sale' and record.subscription_id is null
       union all values
         ('update', 'farm', $2::uuid, 'مزرعة الوفاء', now() - interval '3 hours'),
         ('archive', 'farm', $2, 'مزرعة الوفاء', now() - interval '50 hours'),
         ('restore', 'farm', $2, 'مزرعة الوفاء', now() - interval '49 hours'),
         ('delete', 'task', null, 'مهمة تجريبية', now() - interval '5 days')
     )
     insert into audit_logs
       (user_id, user_name, action, entity_type, entity_id, entity_label, created_at)
     select author.id, full_name, action, kind, entries.id, name, at
     from entries, profiles author where author.id = $1`,
    [seedId('account admin'), wafa],
  )

/**
 * Every row gets a time of its own, so sorting by time gives one clear order. The farms go back
 * 1000 times 20 minutes, almost 14 days, and the log 5000 hours, about 208 days.
 */
export const fillArchive = (db: Transaction) =>
  db.exec(`
    insert into farms (farm_code, name, archived_at)
      select 'FM-A' || n, 'مزرعة مؤرشفة ' || n, now() - n * interval '20 minutes'
      from generate_series(1, 1000) n;
    insert into audit_logs (user_name, action, entity_type, entity_label, created_at)
      select 'سارة القحطاني', 'update', 'farm', 'مزرعة ' || n, now() - n * interval '1 hour'
      from generate_series(1, 5000) n`)
