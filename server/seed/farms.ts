/*
 * Inserts two sets of farms, the company's own and those of one subscriber, each followed by its
 * projects and phases, and finally the staff. Whether a farm has a progress decides its kind: with
 * one it is being established and gets phases, without one it is managed and gets none. Ids are
 * seeded from names, which lets other seed code refer to a farm or project by repeating the same
 * text. Customers must exist before seedFarms runs, because owner names are copied from them.
 */
import type { Transaction } from '@electric-sql/pglite'
import { STANDARD_PHASES } from '../../src/features/establishment/phases/phases'
import { sumOf } from '../../src/lib/amount'
import { COUNTRY, day, seedId, insert, type Row, time } from './rows'

/**
 * A null quantity means that the project is measured by its area, and its unit becomes dunum.
 */
type Project = [name: string, type: string, area: number, quantity: number | null, status: string]
type Farm = {
  name: string
  place: [city: string, region: string]
  status: string
  /**
   * Owner, branch and engineer are short keys from which ids are seeded, not ids themselves.
   * Leaving one out stores null unless the company row supplies the value.
   */
  owner?: string
  branch?: string
  engineer?: string
  /** In dunums. The part that its projects take counts as cultivated. */
  area: number
  /** Days since the work on it began. */
  age: number
  /**
   * Project names have to be unique within a farm but may recur on another, since the id is seeded
   * from both names.
   */
  projects?: Project[]
  /** How far the establishment has come, from 0 to 1; a managed farm has none. */
  progress?: number
}

/**
 * The order is part of the data: the index gives the farm code, soil, water source and management
 * type, so inserting a farm in the middle changes all those after it.
 */
const farms: Farm[] = [
  {
    name: 'مزرعة الوفاء',
    place: ['الخرج', 'الرياض'],
    status: 'under_management',
    owner: 'rashed',
    branch: 'riyadh',
    engineer: 'layla',
    area: 120,
    age: 820,
    projects: [
      ['نخيل سكري', 'palm', 60, 1450, 'producing'],
      ['بيوت الطماطم', 'tomato', 12, null, 'active'],
      ['أغنام نعيمي', 'sheep', 4, 180, 'producing'],
      ['مناحل الوادي', 'apiary', 1, 60, 'active'],
      ['أبقار حلوب', 'cows', 6, 42, 'producing'],
      ['بيت الخيار المحمي', 'greenhouse', 4, 8, 'active'],
    ],
  },
  {
    name: 'مزرعة الأمل',
    place: ['بريدة', 'القصيم'],
    status: 'under_management',
    owner: 'mona',
    branch: 'qassim',
    engineer: 'amal',
    area: 80,
    age: 610,
    projects: [
      ['قمح شتوي', 'wheat', 40, null, 'active'],
      ['بطاطا', 'potato', 18, null, 'harvested'],
      ['دواجن بياض', 'chicken', 3, 2200, 'producing'],
      ['ماعز عارضي', 'goat', 2, 65, 'active'],
    ],
  },
  {
    name: 'بستان الزيتون',
    place: ['سكاكا', 'الجوف'],
    status: 'under_management',
    owner: 'faisal',
    branch: 'jouf',
    engineer: 'turki',
    area: 260,
    age: 1430,
    projects: [
      ['زيتون مكثف', 'olive', 210, 9800, 'producing'],
      ['معصرة الزيت', 'olive_oil', 2, null, 'active'],
    ],
  },
  {
    name: 'مزرعة النخيل الذهبي',
    place: ['عنيزة', 'القصيم'],
    status: 'active',
    owner: 'waha',
    branch: 'qassim',
    area: 150,
    age: 980,
    projects: [
      ['نخيل برحي', 'palm', 90, 2100, 'producing'],
      ['برسيم', 'clover', 35, null, 'active'],
    ],
  },
  {
    name: 'مزرعة الريان',
    place: ['حائل', 'حائل'],
    status: 'under_management',
    owner: 'rashed',
    branch: 'qassim',
    engineer: 'layla',
    area: 55,
    age: 400,
    projects: [
      ['رمان الطائف', 'pomegranate', 22, 1100, 'active'],
      ['عنب طائفي', 'grape', 14, 900, 'establishing'],
      ['مشتل الشتلات', 'nursery', 3, 8000, 'producing'],
    ],
  },
  {
    name: 'مزارع السهل الأخضر',
    place: ['وادي الدواسر', 'الرياض'],
    status: 'suspended',
    owner: 'salem',
    branch: 'riyadh',
    area: 310,
    age: 1250,
    projects: [['ذرة علفية', 'fodder_corn', 120, null, 'paused']],
  },
  {
    name: 'مزرعة الينابيع',
    place: ['الأفلاج', 'الرياض'],
    status: 'active',
    branch: 'riyadh',
    engineer: 'layla',
    area: 18,
    age: 320,
    projects: [
      ['خس مائي', 'hydroponic', 5, null, 'producing'],
      ['فراولة محمية', 'strawberry', 6, null, 'active'],
      ['أحواض البلطي', 'tilapia', 2, 8000, 'active'],
    ],
  },
  {
    name: 'مزرعة الساحل',
    place: ['جازان', 'جازان'],
    status: 'inactive',
    area: 20,
    age: 700,
    projects: [['موز', 'banana', 12, 2400, 'completed']],
  },
  {
    name: 'مزرعة الفجر الجديد',
    place: ['الدوادمي', 'الرياض'],
    status: 'active',
    owner: 'rashed',
    branch: 'riyadh',
    area: 200,
    age: 150,
    progress: 0.55,
    projects: [['نخيل خلاص', 'palm', 30, 700, 'establishing']],
  },
  {
    name: 'مشروع وادي الخير',
    place: ['تبوك', 'تبوك'],
    status: 'active',
    owner: 'faisal',
    branch: 'jouf',
    engineer: 'turki',
    area: 340,
    age: 60,
    progress: 0.2,
  },
  {
    name: 'مزرعة الرحاب',
    place: ['المجمعة', 'الرياض'],
    status: 'active',
    owner: 'mona',
    branch: 'riyadh',
    area: 60,
    age: 290,
    progress: 0.95,
    projects: [['لوز', 'almond', 25, 1300, 'establishing']],
  },
  {
    name: 'مزرعة الصفا',
    place: ['رفحاء', 'الحدود الشمالية'],
    status: 'suspended',
    branch: 'jouf',
    area: 180,
    age: 210,
    progress: 0.3,
  },
  {
    name: 'مزرعة البداية',
    place: ['شقراء', 'الرياض'],
    status: 'active',
    branch: 'riyadh',
    area: 90,
    age: 4,
    progress: 0,
  },
]

/**
 * No owner or branch is given here, because the row passed by seedFarms sets the same investor and
 * branch on each of these farms.
 */
const subscriberFarms: Farm[] = [
  {
    name: 'نخيل الهفوف',
    place: ['الهفوف', 'الأحساء'],
    status: 'under_management',
    area: 85,
    age: 900,
    projects: [['نخيل خلاص', 'palm', 70, 1900, 'producing']],
  },
  {
    name: 'مزرعة العيون',
    place: ['العيون', 'الأحساء'],
    status: 'active',
    area: 40,
    age: 350,
    projects: [['أرز حساوي', 'rice', 20, null, 'active']],
  },
  {
    name: 'مزرعة المبرز الجديدة',
    place: ['المبرز', 'الأحساء'],
    status: 'active',
    area: 55,
    age: 90,
    progress: 0.4,
  },
]

/**
 * Looked up only for projects with a quantity, and a type not listed counts as trees. A new kind
 * of animal must therefore be added here, or seedEstablishment would add its heads to the farm's
 * trees.
 */
const units: Record<string, string> = {
  sheep: 'heads',
  cows: 'heads',
  goat: 'heads',
  chicken: 'heads',
  apiary: 'count',
  greenhouse: 'plastic_houses',
  nursery: 'seedling',
  tilapia: 'heads',
}

export async function seedFarms(db: Transaction) {
  await seedCompany(db, farms, {})
  await seedCompany(db, subscriberFarms, {
    subscription_id: seedId('subscription oasis'),
    investor_id: seedId('customer oasis investor'),
    branch_id: seedId('branch oasis'),
  })
  // Runs after both sets are inserted, so it covers the subscriber's farms too. Farms without an
  // investor match no customer and are left as they are.
  await db.query(
    `update farms set owner_name = full_name from customers where customers.id = investor_id`,
  )
  await insert(db, 'farm_employees', staff)
}

/**
 * Farms go in before the projects and phases that carry their ids. The company row is spread whole
 * into farms, while projects and phases take only its subscription_id, or null when it has none.
 */
async function seedCompany(db: Transaction, list: Farm[], company: Row) {
  await insert(
    db,
    'farms',
    list.map((farm, index) => farmRow(farm, index, company)),
  )
  await insert(
    db,
    'farm_projects',
    list.flatMap((farm) => projectRows(farm, company)),
  )
  await insert(
    db,
    'farm_phases',
    list.flatMap((farm) => phaseRows(farm, company)),
  )
}

function farmRow(
  { name, place, owner, branch, engineer, area, ...farm }: Farm,
  index: number,
  company: Row,
) {
  // Compared with undefined because a progress of 0 is still a farm under establishment, one whose
  // work has not begun.
  const isNew = farm.progress !== undefined
  // True as soon as a phase has begun, not only when it is completed: the phase at index 3 counts
  // once more than 3 phases' worth of work is done. On a managed farm all of them count. A phase
  // type that is not in the list has index -1 and would also give true, so the spelling matters.
  const has = (phase: string) =>
    phasesDone(farm.progress) > STANDARD_PHASES.findIndex(({ phase_type }) => phase_type === phase)
  // The management term restarts every 1095 days, so its end lies between 1 and 1095 days ahead:
  // an age of 820 leaves 275 days, and 1430 leaves 1095 - 335 = 760. A cultivated area of 0 is
  // stored as null. The company row is spread last so that its investor and branch replace the
  // nulls computed above.
  return {
    id: seedId(`farm ${name}`),
    farm_code: `FM-${String(index + 1).padStart(3, '0')}`,
    name,
    country: COUNTRY,
    city: place[0],
    region: place[1],
    status: farm.status,
    flow_type: isNew ? 'establish' : 'manage',
    investor_id: owner ? seedId(`customer ${owner}`) : null,
    branch_id: branch ? seedId(`branch ${branch}`) : null,
    assigned_engineer_id: engineer ? seedId(`employee ${engineer}`) : null,
    area_total: area,
    area_cultivated: sumOf(farm.projects ?? [], ([, , taken]) => taken) || null,
    land_price: area * 14_500,
    currency: 'SAR',
    soil_type: ['sandy', 'loamy', 'mixed', 'clay'][index % 4],
    water_source: ['well', 'network', 'well', 'canal'][index % 4],
    has_electricity: has('pumps_filters'),
    has_roads: has('roads'),
    establishment_date: isNew ? day(-farm.age) : null,
    management_start_date: isNew ? null : day(-farm.age),
    management_end_date: isNew ? null : day(1095 - (farm.age % 1095)),
    management_type: isNew ? null : ['full', 'technical', 'seasonal'][index % 3],
    created_at: time(-farm.age),
    ...company,
  }
}

/** How many phases of a farm are completed; all of them on a managed one. */
const phasesDone = (progress = 1) => progress * STANDARD_PHASES.length

/**
 * The seed finance entries build this same text to point at a project, so the wording and the
 * order of the names must not change on one side alone.
 */
const projectId = (farm: Farm, [name]: Project) => seedId(`project ${farm.name} ${name}`)

function projectRows(farm: Farm, { subscription_id = null }: Row) {
  return (farm.projects ?? []).map((project, index) => {
    const [name, project_type, area, quantity, status] = project
    // An area of 60 gives (54000 + 4000) * 4 = 232000. The result is a whole multiple of 4, and it
    // is stored both as a number and as text inside data.
    const capital = Math.round(area * 900 + 4000) * 4
    // Dates are staggered by the project's index. The second project on a farm aged 820 days
    // starts 800 days ago, is planted 90 days ago and is harvested 65 days from now. Planting is
    // counted from at most 95 days ago, however old the farm is; a harvested project has its
    // harvest 12 days back instead.
    return {
      id: projectId(farm, project),
      subscription_id,
      farm_id: seedId(`farm ${farm.name}`),
      name,
      project_type,
      area,
      quantity,
      unit: quantity === null ? 'dunum' : (units[project_type] ?? 'trees'),
      status,
      is_completed: status === 'completed',
      founding_capital: capital,
      start_date: day(-farm.age + index * 20),
      planting_date: day(-Math.min(farm.age, 95) + index * 5),
      harvest_date: status === 'harvested' ? day(-12) : day(45 + index * 20),
      end_date: status === 'completed' ? day(-30) : null,
      data: { founding_capital: String(capital) },
      created_at: time(-farm.age + index),
    }
  })
}

function phaseRows({ name, progress, age }: Farm, { subscription_id = null }: Row) {
  if (progress === undefined) return []
  const done = phasesDone(progress)
  return STANDARD_PHASES.map((phase, index) => {
    // Spreads the farm's progress over the phases in order. With 5.5 phases done, the phase at
    // index 4 gets 100, index 5 gets 50 and index 6 gets 0; the clamp keeps the values within that
    // range.
    const completion_pct = Math.round(Math.min(Math.max(done - index, 0), 1) * 100)
    // Derived from the rounded percentage, so status, cost and percentage cannot disagree: a share
    // that rounds to 0 is pending and has no cost.
    const status = completion_pct === 100 ? 'completed' : completion_pct ? 'in_progress' : 'pending'
    // Completed phases end 8 days apart, counted from the start of the work: at an age of 150 the
    // first ended 142 days ago. The age must cover 8 days for each completed phase, or the date
    // falls in the future. Images start empty and are filled by seedEstablishment.
    return {
      ...phase,
      subscription_id,
      farm_id: seedId(`farm ${name}`),
      completion_pct,
      status,
      images: [],
      phase_cost: completion_pct ? 8000 + index * 2500 : null,
      show_cost_to_investor: index % 2 === 0,
      completed_at: status === 'completed' ? time(-age + (index + 1) * 8) : null,
    }
  })
}

/**
 * One row for each farm and employee pair, so an employee may appear on several farms. Farm names
 * must match those in the farms list exactly, since the ids are seeded from them.
 */
const staff = [
  ['مزرعة الوفاء', 'khaled', 'supervisor'],
  ['مزرعة الوفاء', 'hassan', 'task_executor'],
  ['مزرعة الأمل', 'yousef', 'manage_manager'],
  ['مزرعة الأمل', 'saad', 'task_executor'],
  ['مزرعة الينابيع', 'khaled', 'supervisor'],
  ['مزرعة الينابيع', 'hassan', 'task_executor'],
  ['مزرعة الفجر الجديد', 'layla', 'establish_manager'],
  ['مزرعة الفجر الجديد', 'khaled', 'supervisor'],
  ['مزرعة الفجر الجديد', 'hassan', 'task_executor'],
  ['بستان الزيتون', 'ibrahim', 'task_executor'],
].map(([farm, employee, role]) => ({
  farm_id: seedId(`farm ${farm}`),
  employee_id: seedId(`employee ${employee}`),
  role,
}))
