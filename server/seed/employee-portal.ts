/*
 * Inserts the notes of three demonstration accounts, and can add a bulk load of farms and work for
 * the engineer. The table text is split by parseTable, and seedNotes turns its columns into fields
 * by position. fillEmployeePortal updates farms that are already in the database, so those with
 * four-digit codes have to be inserted before it runs.
 */
import type { Transaction } from '@electric-sql/pglite'
import { seedId, insert, parseTable, time } from './rows'

/**
 * A note carries two ids, one seeded from the account and one from the employee it maps to here.
 * fillEmployeePortal spells out the engineer and layla pair itself, so a change to that pair
 * belongs in both places.
 */
const EMPLOYEES = { employee: 'hassan', field_supervisor: 'khaled', engineer: 'layla' }

// account | type | status | days ago | title | text | answer | picture
const notes = parseTable(`
  employee | request | pending | 1 | طلب إجازة | أرجو الموافقة على إجازة ثلاثة أيام ابتداءً من الأحد القادم. | |
  employee | note | seen | 2 | تسرب في خط الري | يوجد تسرب قرب البئر الثانية في مزرعة الوفاء ويحتاج إلى وصلة جديدة. | | leak
  employee | request | resolved | 12 | أدوات تقليم | نحتاج إلى ثلاثة مقصات تقليم قبل بداية الموسم. | تم الشراء، وتجدها في مستودع الفرع. |
  field_supervisor | request | pending | 0 | عمال للحصاد | نحتاج إلى أربعة عمال يوميين لحصاد الخس في مزرعة الينابيع. | |
  field_supervisor | note | seen | 4 | تلف في السياج | سقط جزء من السياج الشمالي بعد الرياح الأخيرة. | | fence
  field_supervisor | request | resolved | 19 | إطارات السيارة | إطارات سيارة الإشراف تحتاج إلى تبديل. | حُجز موعد في الورشة. |
  engineer | note | pending | 3 | اصفرار في أوراق الرمان | ظهر اصفرار في الصفوف الشرقية من مزرعة الريان، وأُخذت عينة للتحليل. | | leaves
  engineer | request | seen | 6 | جهاز قياس الملوحة | أقترح شراء جهاز محمول لقياس ملوحة مياه الآبار. | |
  engineer | request | resolved | 25 | دورة في المكافحة الحيوية | أرغب في حضور الدورة التي تُقام الشهر القادم. | تمت الموافقة. |`)

/**
 * Days ago become a negative offset, and a picture name becomes a path. The name leak gives
 * /files/demo/leak.png, for which readDemoFile picks field-3.png, because k has code 107 and 107 %
 * 4 is 3.
 */
export const seedNotes = (db: Transaction) =>
  insert(
    db,
    'employee_notes',
    notes.map(([account, type, status, age, title, body, response, picture]) => ({
      type,
      status,
      title,
      body,
      response,
      user_id: seedId(`account ${account}`),
      employee_id: seedId(`employee ${EMPLOYEES[account as keyof typeof EMPLOYEES]}`),
      attachment_url: picture && `/files/demo/${picture}.png`,
      created_at: time(-Number(age)),
    })),
  )

/** Gives the demonstration engineer 200 more farms, and the work that is planned on them. */
export const fillEmployeePortal = (db: Transaction) =>
  db.exec(`
    create temporary table taken on commit drop as
      select id from farms
      where subscription_id is null and archived_at is null and farm_code ~ '^FM-\\d{4}$'
      order by id limit 200;
    update farms set assigned_engineer_id = '${seedId('employee layla')}' where id in (table taken);
    ${['monthly_care_tasks', 'general_tasks', 'agricultural_services']
      .map(
        (work) => `update ${work} set assigned_to = '${seedId('account engineer')}'
          where farm_id in (table taken);`,
      )
      .join('\n')}`)
