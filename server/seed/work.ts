/*
 * Creates the tasks, care jobs and services that fill the work calendar. The text tables are
 * parsed when the module loads; seedWork then turns their day offsets and names into dates and
 * ids, and hands over to seedPrograms and seedSubscriber. fillWithWork does its work in SQL: it
 * numbers the unarchived farms without a subscription and plans one day, status, priority and
 * assignee for each, shared by that farm's three jobs. Days run from 182 back to 182 ahead. Its
 * temporary table lasts until commit, so a second call in the same transaction would fail on the
 * existing name.
 */
import type { Transaction } from '@electric-sql/pglite'
import { addMonths } from '../../src/lib/dates'
import { day, seedId, insert, month, parseTable, type Row, time } from './rows'

const farmId = (name?: string | null) => (name ? seedId(`farm ${name}`) : null)
/**
 * An empty cell is null, which Number turns into 0, so the result is an empty list and not null.
 */
const photos = (name: string, count?: string | null) =>
  Array.from({ length: Number(count) }, (_, index) => `/files/demo/${name}-${index}.png`)

/** A role stands for its login account, a first name for an employee without one. */
const ACCOUNTS = ['engineer', 'field_supervisor', 'employee', 'farm_manager', 'subscriber']
/**
 * The kind of id depends on the list above: engineer gives the id of "account engineer", turki
 * that of "employee turki". A misspelt role would silently become an employee's id. An empty cell
 * leaves the work unassigned.
 */
const person = (name?: string | null) =>
  name ? seedId(`${ACCOUNTS.includes(name) ? 'account' : 'employee'} ${name}`) : null

// title | type | priority | status | due in days | assignee | farm | photos | description
const generalTasks = parseTable(`
  إعداد تقرير الإنتاج الشهري | report | high | pending | -2 | engineer | مزرعة الوفاء | | يشمل إنتاج النخيل والبيوت المحمية مقارنة بالشهر الماضي
  معاينة موقع البئر الجديدة | field_visit | medium | in_progress | 1 | engineer | مزرعة الريان | 2 |
  متابعة توريد الأسمدة | supplier_followup | medium | in_progress | 3 | farm_manager | | | أربعون كيسًا من السماد المركب
  زيارة ميدانية لمزرعة الينابيع | field_visit | medium | pending | 0 | field_supervisor | مزرعة الينابيع | |
  جرد عهدة العمال | admin_task | low | completed | -3 | field_supervisor | | 1 |
  تصوير مراحل التأسيس | photography | low | in_progress | 5 | employee | مزرعة الفجر الجديد | 7 | صور للسياج والبئر وشبكة الري تُرسل إلى المستثمر
  شراء وصلات ري بالتنقيط | material_purchase | critical | pending | -1 | employee | مزرعة الوفاء | |
  تجديد رخصة البئر | admin_task | high | completed | -9 | turki | مزرعة الأمل | |
  تنسيق شاحنات الحصاد | coordination | medium | pending | 8 | nasser | مزرعة الأمل | |
  استئجار حفارة | urgent | high | cancelled | -5 | | | | أُلغي بعد إصلاح حفارة الفرع
  ترتيب مستودع الفرع | admin_task | low | pending | | | | |`)

// title | type | priority | status | in days | assignee | farm | photos | notes
const oneOffCare = parseTable(`
  إصلاح تسرب خط الري | maintenance | high | pending | 0 | employee | مزرعة الوفاء | |
  رش وقائي ضد سوسة النخيل | spraying | high | pending | -3 | field_supervisor | مزرعة الوفاء | |
  فحص أوراق الرمان | inspection | medium | pending | 2 | engineer | مزرعة الريان | |
  تقليم الزيتون | pruning | medium | in_progress | 2 | ibrahim | بستان الزيتون | 1 | انتهى القطاع الشمالي
  فحص شبكة التنقيط | inspection | low | completed | -6 | employee | مزرعة الينابيع | 2 | استُبدلت اثنتا عشرة نقاطة
  حصاد الخس | harvesting | high | pending | 1 | employee | مزرعة الينابيع | |
  حراثة أرض القمح | plowing | medium | completed | -15 | nasser | مزرعة الأمل | |`)

// title | type | priority | day of the month | assignee | farm
const monthlyCare = parseTable(`
  ري النخيل | irrigation | high | 05 | employee | مزرعة الوفاء
  تسميد عضوي للنخيل | fertilization | medium | 14 | field_supervisor | مزرعة الوفاء
  فحص المصائد الفرمونية | inspection | low | 28 | engineer | مزرعة الوفاء
  تنظيف فلاتر الأحواض | maintenance | medium | 10 | employee | مزرعة الينابيع
  ري القمح | irrigation | high | 20 | saad | مزرعة الأمل`)

// title | type | status | in days | cost | assignee | farm | photos | location
const services = parseTable(`
  تحليل تربة | soil_analysis | completed | -20 | 850 | turki | مشروع وادي الخير | 2 | القطاع الغربي
  تحليل مياه البئر الثانية | water_analysis | pending | 1 | 420 | engineer | مزرعة الوفاء | | البئر الثانية
  استشارة في تقليم العنب | consultation | in_progress | 0 | 600 | engineer | مزرعة الريان | 1 |
  مكافحة القوارض | pest_control | pending | 2 | 350 | field_supervisor | مزرعة الينابيع | | المستودع
  زراعة مصدات رياح | planting | in_progress | -1 | 1800 | employee | مزرعة الوفاء | | الحد الشمالي
  رش مبيدات | spraying | in_progress | -1 | 1200 | amal | مزرعة الأمل | |
  صيانة السياج | fence_maintenance | pending | 6 | 2300 | nasser | مزرعة النخيل الذهبي | |
  دراسة جدوى بيوت محمية | feasibility_study | scheduled | 12 | 5000 | engineer | | |
  تنسيق مدخل المزرعة | landscaping | cancelled | -8 | | | بستان الزيتون | |`)

// title | type | priority | day of the month | status | photos | notes
const programTasks = parseTable(`
  ري تكميلي للفسائل | irrigation | high | 03 | completed | 2 | رُويت جميع الفسائل في الصباح الباكر
  إضافة السماد البوتاسي | fertilization | medium | 09 | completed | |
  إزالة السعف الجاف | pruning | medium | 18 | in_progress | 1 | بقي الصف الأخير
  صيانة مضخة البئر | maintenance | low | 27 | pending | |`)

const branch_id = seedId('branch riyadh')
const created_by = seedId('account admin')
/**
 * Used for times, dates and notes alike: a row in any other state gets null, so unfinished work
 * carries no trace of completion.
 */
const completion = (status: unknown, at: string) => (status === 'completed' ? at : null)

export async function seedWork(db: Transaction) {
  // A due cell of 0 is the text "0", which counts as true, so it means today; only an empty cell
  // gives no due date. Creation dates start 20 days back, before the earliest due date of 9 days
  // ago.
  await insert(
    db,
    'general_tasks',
    generalTasks.map(
      ([title, task_type, priority, status, due, who, farm, count, description], index) => ({
        title,
        task_type,
        priority,
        status,
        description,
        branch_id,
        created_by,
        due_date: due ? day(Number(due)) : null,
        assigned_to: person(who),
        farm_id: farmId(farm),
        images: photos(`task-${index}`, count),
        completed_at: completion(status, time(Number(due))),
        created_at: time(-20 - index),
      }),
    ),
  )
  // The date must become a number before 2 is added, or the text would be joined instead. The soil
  // analysis, scheduled 20 days ago, is thus completed 18 days ago. The cost stays text until
  // Postgres converts it to the column's type.
  await insert(
    db,
    'agricultural_services',
    services.map(
      ([title, service_type, status, date, cost, who, farm, count, location], index) => ({
        title,
        service_type,
        status,
        cost,
        location,
        branch_id,
        created_by,
        scheduled_date: day(Number(date)),
        completion_date: completion(status, day(Number(date) + 2)),
        completion_notes: completion(status, 'سُلّمت النتائج إلى مدير المزرعة'),
        farm_id: farmId(farm),
        assigned_to: person(who),
        images: photos(`service-${index}`, count),
        created_at: time(-25 - index),
      }),
    ),
  )
  // Three sorts of rows share this table, and insert groups them by their keys. Monthly care
  // covers this month and the three before it. The oldest is archived on the first day of the
  // following month: in June, the tasks of March are archived on 1 April, after their last day,
  // the 28th.
  await insert(db, 'monthly_care_tasks', [
    ...oneOffCare.map(
      ([title, task_type, priority, status, due, who, farm, count, notes], index) => ({
        title,
        task_type,
        priority,
        status,
        notes,
        created_by,
        scheduled_date: day(Number(due)),
        farm_id: farmId(farm),
        assigned_to: person(who),
        images: photos(`care-${index}`, count),
        completed_at: completion(status, time(Number(due))),
      }),
    ),
    ...[-2, -1, 0].flatMap(careOfMonth),
    ...careOfMonth(-3).map((task) => ({
      ...task,
      archived_at: `${addMonths(month(0), -2)}-01T09:00:00Z`,
    })),
  ])
  await seedPrograms(db)
  await seedSubscriber(db)
}

/** The month before last is ready to be archived; each later one has something left to do. */
const careOfMonth = (monthsAway: number) =>
  monthlyCare.map(([title, task_type, priority, dayOfMonth, who, farm], index): Row => {
    // The days in the table have two digits, which makes this a full ISO date that can be compared
    // as text.
    const scheduled_date = `${addMonths(month(0), monthsAway)}-${dayOfMonth}`
    // Work from the last seven days or still to come is open. The second row, the fertilization,
    // also stays open for this month and the last, however old it is. On 20 June, the tasks of 5
    // and 10 June are completed, while those of 14, 20 and 28 June are pending.
    const isOpen = scheduled_date > day(-8) || (monthsAway > -2 && index === 1)
    const status = isOpen ? 'pending' : 'completed'
    // The series id is made from title and farm without the month, so the same job has one series
    // across all months. Changing a title in the table starts a new series.
    return {
      title,
      task_type,
      priority,
      scheduled_date,
      status,
      created_by,
      farm_id: farmId(farm),
      assigned_to: person(who),
      series_id: seedId(`care ${title} ${farm}`),
      is_recurring: true,
      recurrence_type: 'monthly',
      completed_at: completion(status, `${scheduled_date}T09:00:00Z`),
    }
  })

/** Last month's program is done and archived, this month's half done. */
async function seedPrograms(db: Transaction) {
  // Each farm gets two programs, one for each month. The month is part of the id, so the two stay
  // apart.
  const programs = ['مزرعة الوفاء', 'بستان الزيتون', 'مزرعة الأمل'].flatMap((farm) =>
    [addMonths(month(0), -1), month(0)].map((year_month) => ({
      id: seedId(`program ${farm} ${year_month}`),
      farm_id: farmId(farm),
      year_month,
      title: `برنامج ${year_month}`,
      status: year_month === month(0) ? 'active' : 'archived',
    })),
  )
  // The programs go in before their tasks, which point to them through program_id.
  await insert(db, 'care_programs', programs)
  await insert(
    db,
    'care_program_tasks',
    programs.flatMap(({ id: program_id, farm_id, year_month, status: state }) =>
      programTasks.map(([title, task_type, priority, dayOfMonth, reached, count, notes], index) => {
        const scheduled_date = `${year_month}-${dayOfMonth}`
        // In an archived program each task counts as completed, whatever the table says; the
        // table's status applies to the current month alone.
        const status = state === 'archived' ? 'completed' : reached
        // The earlier of the planned day and today, so work marked as completed is never dated on
        // a later day. On the 5th, the task planned for the 9th is recorded as executed on the
        // 5th.
        const executed = scheduled_date < day(0) ? scheduled_date : day(0)
        // Notes are kept only where the status is the one they were written for. The pruning note
        // says that the last row remains, so it appears in the current month, where the task is in
        // progress, and is dropped from the archived month, where it is completed. A pending task
        // has no execution date.
        return {
          program_id,
          farm_id,
          title,
          task_type,
          priority,
          scheduled_date,
          status,
          series_id: seedId(`care ${title} ${farm_id}`),
          execution_date: status === 'pending' ? null : executed,
          execution_notes: status === reached ? notes : null,
          images: photos(`program-${index}`, count),
          completed_at: completion(status, `${executed}T09:00:00Z`),
        }
      }),
    ),
  )
}

/**
 * Gives the oasis subscription one row in each of the three work tables, so that its own accounts
 * have something to show beside the work without a subscription.
 */
async function seedSubscriber(db: Transaction) {
  // Shared by the three rows, so that farm, employee and author belong together under one
  // subscription. The farm's name must match the one it was seeded with.
  const work = {
    subscription_id: seedId('subscription oasis'),
    farm_id: farmId('نخيل الهفوف'),
    assigned_to: seedId('employee oasis 1'),
    created_by: person('subscriber'),
  }
  // No status is given here or in the two inserts below. insert names only the columns it
  // receives, so the database fills in its default.
  await insert(db, 'general_tasks', [{ ...work, title: 'تجديد عقد العمالة', due_date: day(2) }])
  await insert(db, 'monthly_care_tasks', [
    { ...work, title: 'تكريب النخيل', task_type: 'pruning', scheduled_date: day(1) },
  ])
  await insert(db, 'agricultural_services', [
    {
      ...work,
      title: 'تحليل ملوحة المياه',
      service_type: 'water_analysis',
      scheduled_date: day(3),
    },
  ])
}

/** Gives each farm a care task, a general task and a service, spread over a year. */
export const fillWithWork = (db: Transaction) =>
  db.exec(`
    create temporary table planned on commit drop as
      select id as farm_id, branch_id, n, current_date + (n % 365 - 182) as day,
        (array['pending', 'in_progress', 'completed', 'pending', 'cancelled', 'pending'])[1 + n % 6]
          as status,
        (array['low', 'medium', 'high'])[1 + n / 7 % 3] as priority,
        (array['${['turki', 'ibrahim', 'saad', 'amal', 'nasser'].map(person).join("', '")}'])[1 + n % 5]::uuid
          as assigned_to
      from (select *, (row_number() over (order by id))::int as n from farms
        where subscription_id is null and archived_at is null) farms;
    insert into monthly_care_tasks (farm_id, title, task_type, scheduled_date, status, priority, assigned_to)
      select farm_id, 'ري القطاع ' || n, 'irrigation', day, status, priority, assigned_to from planned;
    insert into general_tasks
        (farm_id, branch_id, title, task_type, due_date, status, priority, assigned_to, created_at)
      select farm_id, branch_id, 'زيارة دورية ' || n, 'field_visit', day, status, priority,
        assigned_to, now() - interval '40 days' - n * interval '1 hour' from planned;
    insert into agricultural_services
        (farm_id, branch_id, title, service_type, scheduled_date, status, cost, assigned_to, created_at)
      select farm_id, branch_id, 'تقليم موسمي ' || n, 'pruning', day, status, 200 + n % 900,
        assigned_to, now() - interval '40 days' - n * interval '1 hour' from planned;`)
