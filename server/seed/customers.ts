/*
 * Seeds 26 customers and can add 3,000 more. Each written tuple gives the facts that matter
 * elsewhere, such as the key behind the id, while the code, phone, source, dates and service
 * status follow from its place in the list. Moving a customer therefore changes most of its
 * columns but not its id, on which contracts, offers and requests rely. The bulk rows are created
 * further in the past than the written ones and have no account.
 */
import type { Transaction } from '@electric-sql/pglite'
import { COUNTRY, day, seedId, insert, time } from './rows'

/**
 * The key is what other seeds use to refer to the customer. An account links the customer to a
 * login; a null service means that none has been chosen.
 */
type Customer = [
  key: string,
  name: string,
  type: string,
  status: string,
  city: string,
  service: string | null,
  account?: string,
]

/** Those who have farms and contracts stand first; together they fill two pages. */
const customers: Customer[] = [
  ['rashed', 'عبد الله الراشد', 'investor', 'vip', 'الرياض', 'farm_management', 'investor'],
  [
    'mona',
    'منى الخالدي',
    'customer',
    'active',
    'بريدة',
    'integrated_agricultural_project',
    'client',
  ],
  ['faisal', 'فيصل آل سعدون', 'investor', 'active', 'الرياض', 'farm_management'],
  ['waha', 'شركة الواحة الخضراء', 'investor', 'active', 'جدة', 'farm_establishment'],
  ['salem', 'سالم باعشن', 'customer', 'active', 'سكاكا', 'livestock_project'],
  ['huda', 'هدى المنصور', 'investor', 'prospect', 'الدمام', 'farm_management'],
  ['oasis', 'مزارع الواحة', 'subscriber', 'active', 'الأحساء', null],
  ['sanabel', 'مؤسسة سنابل نجد', 'customer', 'vip', 'الخرج', 'engineering_supervision'],
  ['jawaher', 'جواهر الفهيد', 'customer', 'active', 'عنيزة', 'apiary_project'],
  ['nayef', 'نايف السديري', 'investor', 'prospect', 'الرياض', 'feasibility_study'],
  ['maram', 'مرام الحازمي', 'customer', 'prospect', 'المدينة المنورة', null],
  ['zaitoun', 'معصرة زيتون الشمال', 'customer', 'active', 'سكاكا', 'engineering_supervision'],
  ['hamad', 'حمد التويجري', 'investor', 'active', 'بريدة', 'livestock_project'],
  ['lulwa', 'لولوة الصقر', 'customer', 'inactive', 'حائل', 'feasibility_study'],
  ['rawabi', 'شركة روابي الغذاء', 'customer', 'active', 'الرياض', 'other'],
  ['mutlaq', 'مطلق الشلاحي', 'customer', 'prospect', 'الرس', 'farm_establishment'],
  ['abrar', 'أبرار الزهراني', 'investor', 'prospect', 'الباحة', 'apiary_project'],
  ['tumour', 'مصنع تمور العالية', 'customer', 'vip', 'بريدة', 'other'],
  ['ghazi', 'غازي الفايز', 'customer', 'inactive', 'دومة الجندل', 'farm_management'],
  ['asma', 'أسماء الدخيل', 'investor', 'active', 'الزلفي', 'integrated_agricultural_project'],
  ['badr', 'بدر الخضيري', 'customer', 'prospect', 'المجمعة', null],
  ['mashtal', 'مشاتل الريف', 'customer', 'active', 'الخرج', 'engineering_supervision'],
  ['rakan', 'راكان العجمي', 'investor', 'inactive', 'حفر الباطن', 'livestock_project'],
  ['shahd', 'شهد العيسى', 'customer', 'prospect', 'الرياض', 'feasibility_study'],
  ['jamiya', 'جمعية مزارعي الوادي', 'customer', 'active', 'وادي الدواسر', 'farm_establishment'],
  ['yazeed', 'يزيد الموسى', 'customer', 'prospect', 'القريات', null],
]

/**
 * Cities that aren't listed, Jeddah among them, fall to the Riyadh branch.
 */
const BRANCH_OF: Record<string, string> = {
  بريدة: 'qassim',
  عنيزة: 'qassim',
  الرس: 'qassim',
  حائل: 'qassim',
  سكاكا: 'jouf',
  القريات: 'jouf',
  'دومة الجندل': 'jouf',
}
/**
 * Given out in turn, so the seventh customer starts again with website.
 */
const SOURCES = ['website', 'referral', 'direct', 'exhibition', 'social_media', 'other']

/**
 * Derives how far the service has come from the customer's status, and from the place in the list
 * only where the status leaves it open.
 */
function serviceStatusOf(status: string, index: number) {
  // A prospect has no service under way yet, whatever service is of interest.
  if (status === 'prospect') return null
  if (status === 'inactive') return 'paused'
  // Every fourth customer from index 7 on is completed. The second condition leaves out index 3,
  // so the first seven, who are tied to farms and contracts, stay in progress.
  return index % 4 === 3 && index > 6 ? 'completed' : 'in_progress'
}

/**
 * Customers with an account take its address; of the others only those at an even index have an
 * email, which leaves gaps to display. The phone has two digits to vary, 10 to 35 here, and would
 * grow longer from the 91st customer. The service status is null whenever the service is. Contact
 * dates go back four days per place, from day -3 to day -103.
 */
export const seedCustomers = (db: Transaction) =>
  insert(
    db,
    'customers',
    customers.map(([key, full_name, type, status, city, service_type, account], index) => ({
      id: seedId(`customer ${key}`),
      customer_code: `CLT-${String(index + 1).padStart(3, '0')}`,
      full_name,
      type,
      status,
      city,
      country: COUNTRY,
      phone: `+9665530000${10 + index}`,
      email: account ? `${account}@tarvio.test` : index % 2 ? null : `${key}@example.com`,
      user_id: account ? seedId(`account ${account}`) : null,
      branch_id: seedId(`branch ${BRANCH_OF[city] ?? 'riyadh'}`),
      assigned_employee_id: seedId(index % 3 ? 'employee noura' : 'employee majed'),
      source: SOURCES[index % SOURCES.length],
      service_type,
      service_status: service_type && serviceStatusOf(status, index),
      last_contact_date: day(-3 - index * 4),
      notes: status === 'vip' ? 'يفضّل التواصل هاتفياً قبل الظهر، ويطلب تقريراً كل شهر.' : null,
      created_at: time(-800 - index),
      updated_at: time(-3 - index * 4),
    })),
  )

/**
 * The city and the branch are picked with the same remainder, so the order of the keys passed in
 * must follow that of the cities: n = 1 gives Buraydah with qassim. The number at the end of the
 * name keeps it distinct although the name parts repeat after 35 rows. Creation starts more than
 * 900 days ago, behind the written customers, who begin at 800.
 */
export const fillWithCustomers = (db: Transaction) =>
  db.query(
    `insert into customers (customer_code, full_name, type, status, phone, country, city, branch_id,
       created_at)
     select 'KH-' || n,
       (array['عبد العزيز', 'نوف', 'مشاري', 'غادة', 'فواز', 'لمى', 'ياسين'])[1 + n % 7] || ' '
         || (array['القحطاني', 'الزامل', 'العبدلي', 'الحمدان', 'السويلم'])[1 + n % 5] || ' ' || n,
       case when n % 4 = 0 then 'investor' else 'customer' end,
       (array['active', 'active', 'prospect', 'inactive', 'vip'])[1 + n % 5],
       '+96656' || (1000000 + n), '${COUNTRY}',
       (array['الرياض', 'بريدة', 'سكاكا'])[1 + n % 3], ($1::uuid[])[1 + n % 3],
       now() - interval '900 days' - n * interval '5 hours'
     from generate_series(1, 3000) n`,
    [['riyadh', 'qassim', 'jouf'].map((key) => seedId(`branch ${key}`))],
  )
