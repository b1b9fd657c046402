import type { Transaction } from '@electric-sql/pglite'
import { day, id, insert, time, type Row } from './rows'

const saudi = 'المملكة العربية السعودية'
const oasis = { subscription_id: id('subscription oasis') }

const branches = [
  ['riyadh', 'FR-001', 'فرع الرياض', 'الرياض', 'ماجد العتيبي'],
  ['qassim', 'FR-002', 'فرع القصيم', 'بريدة', 'يوسف الحربي'],
  ['jouf', 'FR-003', 'فرع الجوف', 'سكاكا', 'تركي الشراري'],
].map(([key, code, name, city, manager_name], index) => ({
  id: id(`branch ${key}`),
  code,
  name,
  city,
  manager_name,
  country: saudi,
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
]

const customers = [
  ['rashed', 'عبد الله الراشد', 'investor', 'vip', 'الرياض', 'investor'],
  ['mona', 'منى الخالدي', 'customer', 'active', 'بريدة', 'client'],
  ['faisal', 'فيصل آل سعدون', 'investor', 'active', 'الرياض'],
  ['waha', 'شركة الواحة الخضراء', 'investor', 'active', 'جدة'],
  ['salem', 'سالم باعشن', 'customer', 'active', 'سكاكا'],
  ['huda', 'هدى المنصور', 'investor', 'prospect', 'الدمام'],
  ['oasis', 'مزارع الواحة', 'subscriber', 'active', 'الأحساء'],
].map(([key, full_name, type, status, city, account], index) => ({
  id: id(`customer ${key}`),
  customer_code: `CLT-00${index + 1}`,
  full_name,
  type,
  status,
  city,
  country: saudi,
  phone: `+96655300001${index}`,
  email: account ? `${account}@tarvio.test` : null,
  user_id: account ? id(`account ${account}`) : null,
  source: index % 2 ? 'referral' : 'website',
  service_type: type === 'investor' ? 'farm_management' : 'integrated_agricultural_project',
  last_contact_date: day(-3 - index * 4),
}))

export async function seedPeople(db: Transaction) {
  await insert(db, 'branches', branches)
  await insert(
    db,
    'employees',
    employees.map(([key, full_name, role_title, department, branch, salary, account], index) => ({
      id: id(`employee ${key}`),
      employee_code: `EMP-${String(index + 1).padStart(3, '0')}`,
      full_name,
      role_title,
      department,
      branch_id: id(`branch ${branch}`),
      salary,
      phone: `+9665440000${10 + index}`,
      join_date: day(-1500 + index * 97),
      user_id: account ? id(`account ${account}`) : null,
      created_at: time(-400 + index),
    })),
  )
  await insert(db, 'customers', customers)
  await insert(db, 'employee_notes', notes)
  await insert(db, 'daily_workers', [
    {
      full_name: 'رفيق أحمد',
      phone: '+966599000001',
      branch_id: id('branch riyadh'),
      daily_rate: 130,
    },
    {
      full_name: 'محمد إسلام',
      phone: '+966599000002',
      branch_id: id('branch qassim'),
      daily_rate: 120,
    },
  ])
  await seedSubscriber(db)
}

const notes: Row[] = [
  [
    'request',
    'طلب إجازة',
    'أرجو الموافقة على إجازة ثلاثة أيام ابتداءً من الأحد القادم.',
    'pending',
    -1,
  ],
  [
    'note',
    'تسرب في خط الري',
    'يوجد تسرب قرب البئر الثانية في مزرعة الوفاء ويحتاج إلى وصلة جديدة.',
    'pending',
    -2,
  ],
  ['request', 'أدوات تقليم', 'نحتاج إلى ثلاثة مقصات تقليم قبل بداية الموسم.', 'resolved', -12],
].map(([type, title, body, status, created]) => ({
  employee_id: id('employee hassan'),
  user_id: id('account employee'),
  type,
  title,
  body,
  status,
  response: status === 'resolved' ? 'تم الشراء، وتجدها في مستودع الفرع.' : null,
  created_at: time(Number(created)),
}))

async function seedSubscriber(db: Transaction) {
  await insert(db, 'branches', [
    {
      ...oasis,
      id: id('branch oasis'),
      code: 'FR-001',
      name: 'فرع الأحساء',
      city: 'الهفوف',
      country: saudi,
    },
  ])
  await insert(
    db,
    'employees',
    ['سلطان الهاجري', 'بدر النعيم', 'علي الحاجي'].map((full_name, index) => ({
      ...oasis,
      id: id(`employee oasis ${index}`),
      employee_code: `EMP-00${index + 1}`,
      full_name,
      role_title: ['مدير المزارع', 'مشرف نخيل', 'فني ري'][index],
      branch_id: id('branch oasis'),
      user_id: index === 0 ? id('account subscriber') : null,
      join_date: day(-500 + index * 60),
    })),
  )
  await insert(db, 'customers', [
    {
      ...oasis,
      id: id('customer oasis investor'),
      customer_code: 'CLT-001',
      full_name: 'صالح العفالق',
      type: 'investor',
      country: saudi,
      city: 'الهفوف',
      phone: '+966555100200',
    },
  ])
}
