/*
 * Seeds branches, employees and day workers for the main company, then a small set of the same for
 * the subscriber, along with one customer. Short tuples hold what differs, and codes, phones and
 * dates are worked out from the position in the list. Branches are inserted before the people who
 * refer to them. A bulk filling adds one more branch with a large staff.
 */
import type { Transaction } from '@electric-sql/pglite'
import { COUNTRY, day, seedId, insert, time } from './rows'

/**
 * Spread into each row that belongs to the subscriber. Rows without it belong to the main company.
 */
const oasis = { subscription_id: seedId('subscription oasis') }

/**
 * A branch without a sixth value is active. Opening dates are 400 days apart: the first is 2,200
 * days ago and the fourth 1,000.
 */
const branches = [
  ['riyadh', 'FR-001', 'فرع الرياض', 'الرياض', 'ماجد العتيبي'],
  ['qassim', 'FR-002', 'فرع القصيم', 'بريدة', 'يوسف الحربي'],
  ['jouf', 'FR-003', 'فرع الجوف', 'سكاكا', 'تركي الشراري'],
  ['tabuk', 'FR-004', 'فرع تبوك', 'تبوك', 'عادل البلوي', 'inactive'],
].map(([key, code, name, city, manager_name, status = 'active'], index) => ({
  id: seedId(`branch ${key}`),
  code,
  name,
  city,
  manager_name,
  status,
  country: COUNTRY,
  address: `طريق الملك عبد العزيز، ${city}`,
  email: `${key}@tarvio.test`,
  notes: status === 'inactive' ? 'أُوقف العمل بعد انتهاء عقود المزارع في المنطقة.' : null,
  phone: `+96611200000${index + 1}`,
  opening_date: day(-2200 + index * 400),
}))

type Employee = [
  key: string,
  name: string,
  title: string,
  department: string,
  branch: string,
  salary: number,
  account?: string,
]

/**
 * The position decides the employee code, phone, national id and contract type, so a new person
 * belongs at the end. The last value, where present, names the login account. Each branch head
 * stands before the rest of that branch.
 */
const employees: Employee[] = [
  ['majed', 'ماجد العتيبي', 'مدير فرع', 'الإدارة', 'riyadh', 14500, 'branch_manager'],
  ['yousef', 'يوسف الحربي', 'مدير مزارع', 'الإدارة', 'qassim', 13000, 'farm_manager'],
  ['layla', 'ليلى الشمري', 'مهندسة زراعية', 'الهندسة', 'riyadh', 11000, 'engineer'],
  ['turki', 'تركي الشراري', 'مهندس ري', 'الهندسة', 'jouf', 10500],
  ['khaled', 'خالد الدوسري', 'مشرف ميداني', 'العمليات', 'riyadh', 8200, 'field_supervisor'],
  ['hassan', 'حسن المالكي', 'فني زراعي', 'العمليات', 'riyadh', 5600, 'employee'],
  ['ibrahim', 'إبراهيم الرويلي', 'فني مضخات', 'الصيانة', 'jouf', 5800],
  ['saad', 'سعد المطيري', 'مربي مواشٍ', 'العمليات', 'qassim', 5200],
  ['amal', 'أمل البقمي', 'أخصائية وقاية نبات', 'الهندسة', 'qassim', 9300],
  ['nasser', 'ناصر العنزي', 'سائق معدات', 'العمليات', 'qassim', 4800],
  ['noura', 'نورة السبيعي', 'مندوبة مبيعات', 'المبيعات', 'riyadh', 7400, 'sales_agent'],
  ['fahd', 'فهد الغامدي', 'مسؤول عقود', 'العقود', 'riyadh', 8800, 'contracts_officer'],
  ['adel', 'عادل البلوي', 'مدير فرع', 'الإدارة', 'tabuk', 12500, 'former'],
  ['mansour', 'منصور العطوي', 'فني زراعي', 'العمليات', 'tabuk', 5100],
  ['reem', 'ريم السهلي', 'محاسبة', 'المالية', 'riyadh', 8600],
  ['omar', 'عمر باوزير', 'طبيب بيطري', 'الثروة الحيوانية', 'qassim', 12000],
  ['hind', 'هند الشهري', 'أخصائية جودة', 'الهندسة', 'riyadh', 8100],
  ['bandar', 'بندر الرشيدي', 'أمين مستودع', 'العمليات', 'qassim', 5400],
  ['waleed', 'وليد السرحاني', 'فني زيتون', 'العمليات', 'jouf', 5300],
  ['ziad', 'زياد القرني', 'كهربائي', 'الصيانة', 'riyadh', 6000],
  ['mishal', 'مشعل الشمري', 'نحّال', 'الثروة الحيوانية', 'jouf', 5000],
  ['dana', 'دانة العمري', 'مساعدة إدارية', 'الإدارة', 'riyadh', 6200],
  ['talal', 'طلال الجهني', 'سائق نقل', 'العمليات', 'qassim', 4600],
  ['sami', 'سامي الثبيتي', 'حارس مزرعة', 'العمليات', 'jouf', 4000],
]

/**
 * Exceptions only: an employee who is not listed here is active.
 */
const absent: Record<string, string> = {
  adel: 'terminated',
  mansour: 'inactive',
  hind: 'on_leave',
  talal: 'on_leave',
  sami: 'inactive',
}

/**
 * Each branch in the employee list needs a head here, because the others in that branch report to
 * this person.
 */
const branchHeads: Record<string, string> = {
  riyadh: 'majed',
  qassim: 'yousef',
  jouf: 'turki',
  tabuk: 'adel',
}

/**
 * Ids come from the position and not the name, so reordering the list gives the ids to other
 * workers. Those of the inactive Tabuk branch are inactive too.
 */
const dailyWorkers = [
  ['رفيق أحمد', 'riyadh', 130],
  ['محمد إسلام', 'qassim', 120],
  ['عثمان آدم', 'riyadh', 150],
  ['بشير خان', 'qassim', 125],
  ['جمال عبده', 'jouf', 140],
  ['نور عالم', 'jouf', 120],
  ['إدريس موسى', 'tabuk', 110],
].map(([full_name, branch, daily_rate], index) => ({
  id: seedId(`worker ${index}`),
  full_name,
  daily_rate,
  branch_id: seedId(`branch ${branch}`),
  phone: `+96659900000${index + 1}`,
  national_id: `240000000${index + 1}`,
  status: branch === 'tabuk' ? 'inactive' : 'active',
  created_at: time(-20 - index * 9),
}))

export async function seedPeople(db: Transaction) {
  await insert(db, 'branches', branches)
  // Someone with an account uses its name in the e-mail and is linked to it, while others use
  // their own key and have no user. Heads have no manager. For contracts the salary is tested
  // first: index 9 also meets the % 5 rule, but at 4,800 it is 'temporary'. Join dates repeat
  // after twelve people, so index 0 and 12 both joined 1,500 days ago.
  await insert(
    db,
    'employees',
    employees.map(([key, full_name, role_title, department, branch, salary, account], index) => ({
      id: seedId(`employee ${key}`),
      employee_code: `EMP-${String(index + 1).padStart(3, '0')}`,
      full_name,
      role_title,
      department,
      branch_id: seedId(`branch ${branch}`),
      salary,
      phone: `+9665440000${10 + index}`,
      email: `${account ?? key}@tarvio.test`,
      national_id: `10${45000000 + index * 7919}`,
      id_verified: index % 4 !== 3,
      status: absent[key] ?? 'active',
      contract_type: salary < 5000 ? 'temporary' : index % 5 === 4 ? 'contract' : 'permanent',
      direct_manager_id:
        branchHeads[branch] === key ? null : seedId(`employee ${branchHeads[branch]}`),
      join_date: day(-1500 + (index % 12) * 97),
      user_id: account ? seedId(`account ${account}`) : null,
      // Those who have work in the demonstration data stand first.
      created_at: time(-400 - index),
    })),
  )
  await insert(db, 'workers', dailyWorkers)
  // The logs point at worker ids, so the workers go in first. The first four all belong to active
  // branches, and each has a single day of work, from yesterday backwards.
  await insert(
    db,
    'daily_work_logs',
    dailyWorkers.slice(0, 4).map((worker, index) => ({
      daily_worker_id: worker.id,
      work_date: day(-1 - index),
      hours_worked: 8,
      task_description: 'تعشيب وتنظيف خطوط الري',
      farm_name: 'مزرعة الوفاء',
    })),
  )
  await seedSubscriber(db)
}

async function seedSubscriber(db: Transaction) {
  // The code FR-001 is used by the main company as well, and so are the employee codes below. The
  // subscription id is what tells the two sets apart.
  await insert(db, 'branches', [
    {
      ...oasis,
      id: seedId('branch oasis'),
      code: 'FR-001',
      name: 'فرع الأحساء',
      city: 'الهفوف',
      country: COUNTRY,
    },
  ])
  // Only the first of the three is tied to a login, the subscriber's own account.
  await insert(
    db,
    'employees',
    ['سلطان الهاجري', 'بدر النعيم', 'علي الحاجي'].map((full_name, index) => ({
      ...oasis,
      id: seedId(`employee oasis ${index}`),
      employee_code: `EMP-00${index + 1}`,
      full_name,
      role_title: ['مدير المزارع', 'مشرف نخيل', 'فني ري'][index],
      branch_id: seedId('branch oasis'),
      user_id: index === 0 ? seedId('account subscriber') : null,
      join_date: day(-500 + index * 60),
    })),
  )
  await insert(db, 'workers', [
    { ...oasis, full_name: 'حبيب الرحمن', branch_id: seedId('branch oasis'), daily_rate: 115 },
  ])
  // The subscriber's offers are addressed to this customer through the same seedId text, so the
  // two must change together.
  await insert(db, 'customers', [
    {
      ...oasis,
      id: seedId('customer oasis investor'),
      customer_code: 'CLT-001',
      full_name: 'صالح العفالق',
      type: 'investor',
      country: COUNTRY,
      city: 'الهفوف',
      phone: '+966555100200',
    },
  ])
}

/** One branch with 1,200 employees. */
export async function fillWithEmployees(db: Transaction) {
  const branch = seedId('branch hail')
  await insert(db, 'branches', [
    { id: branch, code: 'HL-001', name: 'فرع حائل', city: 'حائل', country: COUNTRY },
  ])
  // The HL- codes cannot clash with the EMP- ones. Each twentieth person is on leave, 60 in all.
  // Creation dates start 501 days back, earlier than those of the named employees, so a list
  // sorted by newest still shows the named ones first.
  await db.query(
    `insert into employees (employee_code, full_name, role_title, department, branch_id, status,
       join_date, created_at)
     select 'HL-' || n,
       (array['أحمد', 'سعود', 'راكان', 'نايف', 'مازن', 'هاني', 'ياسر'])[1 + n % 7] || ' '
         || (array['التميمي', 'الحارثي', 'اليامي', 'السلمي', 'الأحمدي'])[1 + n % 5] || ' ' || n,
       (array['عامل حصاد', 'فني ري', 'سائق معدات'])[1 + n % 3], 'العمليات', $1,
       case when n % 20 = 0 then 'on_leave' else 'active' end,
       current_date - 500 - n, now() - (500 + n) * interval '1 day'
     from generate_series(1, 1200) n`,
    [branch],
  )
}
