/*
 * Adds investor requests in two sizes: ten written by hand that show many types and statuses, and
 * 1,200 generated in SQL for a single account. Both find their user and customer through seedId,
 * so the names used here must match the ones under which those rows were created.
 */
import type { Transaction } from '@electric-sql/pglite'
import { day, seedId, insert, parseTable, time } from './rows'

/**
 * Leads from the account key to the customer key. An account used in the table below needs an
 * entry here, or its id would be built from "customer undefined".
 */
const CUSTOMERS: Record<string, string> = { investor: 'rashed', client: 'mona' }

// account | type | status | farm | days ago | details | reply
const requests = parseTable(`
  investor | field_visit | new | مزرعة الوفاء | 1 | أرغب في زيارة المزرعة مع العائلة نهاية الأسبوع القادم. |
  investor | project_note | pending | مزرعة الريان | 3 | لاحظت اصفرار أوراق الرمان في الصفوف الشرقية، والصورة مرفقة. |
  investor | financial_inquiry | under_review | مزرعة الريان | 6 | أرجو توضيح تكاليف الري في الشهر الماضي. |
  investor | service_request | in_progress | مزرعة الوفاء | 12 | أطلب تحليل مياه البئر الثانية. | أُخذت العينة، والنتيجة خلال أسبوع.
  investor | report | resolved | | 40 | أحتاج إلى تقرير سنوي بإنتاج التمور. | أُرسل التقرير إلى بريدك.
  investor | field_visit | cancelled | مزرعة الريان | 75 | زيارة يوم الخميس. | أُلغيت بسبب الأمطار.
  client | engineering_inquiry | new | مزرعة الرحاب | 2 | متى تبدأ مرحلة زراعة اللوز؟ |
  client | question | in_review | | 9 | هل يمكن إضافة مناحل إلى المزرعة؟ |
  client | service_request | completed | مزرعة الأمل | 31 | نحتاج إلى رش وقائي قبل الشتاء. | تم تنفيذ الرش وإرسال التقرير.
  client | complaint | closed | مزرعة الأمل | 90 | تأخر إصلاح البوابة. | أُصلحت البوابة، ونعتذر عن التأخير.`)

/**
 * The table holds ages in days, so a visit asked for 1 day ago is preferred on day 7 - 1 = 6 from
 * now, and one asked for 75 days ago on day -68. Attachments go by row position, counted from 0: a
 * row added near the top would move them to other requests.
 */
export const seedInvestorRequests = (db: Transaction) =>
  insert(
    db,
    'investor_requests',
    requests.map(([account, request_type, status, farm, age, notes, admin_notes], index) => ({
      user_id: seedId(`account ${account}`),
      customer_id: seedId(`customer ${CUSTOMERS[account!]}`),
      farm_id: farm && seedId(`farm ${farm}`),
      request_type,
      notes,
      status,
      admin_notes,
      preferred_date: request_type === 'field_visit' ? day(7 - Number(age)) : null,
      attachment_url: [1, 6].includes(index) ? `/files/demo/request-${index}.png` : null,
      created_at: time(-Number(age)),
    })),
  )

/**
 * SQL arrays start at 1, hence the + 1: n = 1 picks 'under_review' and n = 4 picks 'new'. At 6
 * hours apart the 1,200 requests reach 300 days back.
 */
export const fillInvestorRequests = (db: Transaction) =>
  db.query(
    `insert into investor_requests (user_id, customer_id, request_type, notes, status, created_at)
     select $1, $2, 'service_request', 'طلب رقم ' || n,
       (array['new', 'under_review', 'in_progress', 'completed'])[n % 4 + 1],
       now() - n * interval '6 hours'
     from generate_series(1, 1200) n`,
    [seedId('account investor'), seedId('customer rashed')],
  )
