/*
 * Seeds herds on top of farm projects that exist already: animal and birth registers, monthly
 * weights, sales with their daily records, and a staff tab. Registers come from short lists
 * crossed with three herds, and the position in a list decides ids, tags and dates. Sales go
 * through the app's own herd functions and are written back to the project row. A separate bulk
 * filling adds ewes and births to the sheep project.
 */
import type { Transaction } from '@electric-sql/pglite'
import { herdAfterMoves } from '../../src/features/farm-records/herd/herd'
import {
  herdAfterSale,
  saleRecord,
  saleKindsOf,
} from '../../src/features/farm-records/herd/herd-sale'
import type { FarmProject } from '../../src/features/farm-records/project/project'
import { defaultStaffTabs } from '../../src/features/farms/page-config/default-farm-tabs'
import { BIRTH_TYPE_LABELS } from '../../src/features/livestock/births/birth'
import { day, seedId, insert, type Row, time } from './rows'

type Herd = { project: string; letter: string; breed: string; price: number; weight: number }

/**
 * These names are part of the text that seedId turns into project ids. They must match the seeded
 * projects to the letter, or the lookup finds no row.
 */
const SHEEP = 'مزرعة الوفاء أغنام نعيمي'
const COWS = 'مزرعة الوفاء أبقار حلوب'
const GOATS = 'مزرعة الأمل ماعز عارضي'
const BEES = 'مزرعة الوفاء مناحل الوادي'

const herds: Herd[] = [
  { project: SHEEP, letter: 'N', breed: 'نعيمي', price: 1300, weight: 46 },
  { project: COWS, letter: 'H', breed: 'هولشتاين', price: 9500, weight: 480 },
  { project: GOATS, letter: 'A', breed: 'عارضي', price: 900, weight: 34 },
]

/**
 * Order matters here: other lists point at these animals by index, and tags count from 101, so
 * index 4 is N105 in the sheep herd. Index 4 and 10 are sold because the daily records below sell
 * tags 105 and 111.
 */
const animals: [gender: string, name: string | null, status: string, health?: string][] = [
  ['female', 'غزالة', 'active'],
  ['female', 'نجمة', 'active', 'treated'],
  ['female', null, 'active'],
  ['female', 'شقراء', 'resting'],
  ['female', null, 'sold'],
  ['female', null, 'dead', 'sick'],
  ['female', null, 'culled'],
  ['male', 'سلطان', 'active'],
  ['male', null, 'active', 'sick'],
  ['male', null, 'resting'],
  ['male', null, 'sold'],
  ['male', null, 'dead'],
  ['male', null, 'culled'],
]

/**
 * The mother is an index into the animals above and ago is in days. Numbers run backwards from the
 * length of the list, so the first birth is B6 and the transferred one at the end is B1, the tag
 * of the extra animal in the register.
 */
const births: [mother: number, ago: number, gender: string, live: number, status: string][] = [
  [0, 12, 'mixed', 2, 'alive'],
  [1, 70, 'male', 1, 'alive'],
  [2, 130, 'male', 2, 'sold'],
  [3, 160, 'unknown', 0, 'dead'],
  [1, 380, 'male', 1, 'culled'],
  [0, 400, 'female', 1, 'transferred'],
]

const herdSales: [project: string, type: string, count: number, price: number, ago: number][] = [
  [SHEEP, 'lamb', 14, 12_600, 48],
  [SHEEP, 'ram', 2, 4400, 26],
  [SHEEP, 'ewe', 6, 7500, 9],
  [COWS, 'bull', 1, 11_000, 33],
  [BEES, 'hive', 8, 6800, 41],
  [GOATS, 'kid', 5, 3250, 17],
  ['مزرعة الأمل دواجن بياض', 'hen', 120, 2160, 21],
  ['مزرعة الينابيع أحواض البلطي', 'tilapia_male', 600, 7200, 14],
]

/**
 * The exclamation mark is a promise to the type checker only. An unknown name yields undefined,
 * and the callers fail when they read its fields.
 */
async function projectNamed(db: Transaction, name: string) {
  const { rows } = await db.query<FarmProject>(`select * from farm_projects where id = $1`, [
    seedId(`project ${name}`),
  ])
  return rows[0]!
}

export async function seedLivestock(db: Transaction) {
  for (const herd of herds) await seedRegisters(db, herd)
  // The sales run one at a time because several touch the same project: three of them sell sheep,
  // and each must start from what the one before it saved.
  for (const sale of herdSales) await seedHerdSale(db, ...sale)

  const calf_records = [
    { id: seedId('calf 1'), gender: 'male', birth_date: day(-95), weight: 118 },
    { id: seedId('calf 2'), gender: 'female', birth_date: day(-40), weight: 64 },
  ]
  // The jsonb operator || replaces only the calf_records key, so the rest of data, including what
  // the cattle sale has just saved, is kept.
  await db.query(`update farm_projects set data = data || $2 where id = $1`, [
    seedId(`project ${COWS}`),
    JSON.stringify({ calf_records }),
  ])

  // Herds are sold from a tab that the staff only get when their company adds it.
  const tab = { id: 'livestock', label: 'الثروة الحيوانية', icon: 'heart', visible: true }
  // flatMap puts the new tab directly after 'projects' and leaves the order of the others as it
  // was. Without a 'projects' tab nothing would be added.
  const staff = defaultStaffTabs('manage').flatMap((other) =>
    other.id === 'projects' ? [other, tab] : [other],
  )
  await insert(db, 'settings', [{ name: 'farm_detail', value: { manage: { staff } } }])
}

async function seedRegisters(db: Transaction, { project, letter, breed, price, weight }: Herd) {
  const { id: project_id, farm_id } = await projectNamed(db, project)
  const here = { farm_id, project_id }
  // The project name is part of the id, so the same index in two herds gives two different
  // animals.
  const animalId = (index: number) => seedId(`animal ${project} ${index}`)
  const birthId = (index: number) => seedId(`birth ${project} ${index}`)
  const treatment = { date: day(-4), medicine: 'أوكسي تتراسيكلين', reason: 'التهاب تنفسي' }
  const vaccines = [{ date: day(-10), type: 'الحمى القلاعية' }]

  // Values follow from the index: sheep 4 gets tag N105, weight 46 + 4 = 50 kg, price 1300 + 50 *
  // 0 and age 3 + 1 = 4 years. Health falls back to 'healthy' when the list leaves it out, and
  // only the others receive a treatment. Later animals get an older created_at, so sorting by
  // newest keeps the order of the list. The last row stands for an animal moved over from the
  // births and sets just a few columns.
  await insert(db, 'breeding_animals', [
    ...animals.map(([gender, name, status, health_status = 'healthy'], index) => ({
      ...here,
      gender,
      name,
      status,
      health_status,
      breed,
      vaccines,
      id: animalId(index),
      tag: `${letter}${101 + index}`,
      birth_year: Number(day(-365 * (3 + (index % 3))).slice(0, 4)),
      age_years: 3 + (index % 3),
      purchase_date: day(-600),
      purchase_price: price + 50 * (index % 4),
      weight_kg: weight + index,
      treatments: health_status === 'healthy' ? [] : [treatment],
      pregnancy_date: index === 2 ? day(-45) : null,
      notes: index === 0 ? 'هادئة وغزيرة الحليب' : null,
      created_at: time(-500 - index),
    })),
    {
      ...here,
      breed,
      tag: `${letter}B1`,
      notes: 'منقول من سجل المواليد',
      created_at: time(-520),
    },
  ])
  // A birth without live young counts one dead, and two live ones make it a twin. Weight at birth
  // is about 8% of the adult weight, rounded to 0.1 kg: 46 * 0.8 = 36.8, rounded to 37, gives 3.7.
  await insert(
    db,
    'births',
    births.map(([mother, ago, gender, live_count, status], index) => ({
      ...here,
      gender,
      live_count,
      status,
      breed,
      id: birthId(index),
      mother_id: animalId(mother),
      birth_number: `${letter}B${births.length - index}`,
      birth_date: day(-ago),
      dead_count: live_count === 0 ? 1 : 0,
      birth_type: live_count === 2 ? 'twin' : 'single',
      birth_weight_kg: Math.round(weight * 0.8) / 10,
      transferred_to_mothers: status === 'transferred' ? live_count : 0,
      health_status: index === 1 ? 'treated' : 'healthy',
      treatments: index === 1 ? [treatment] : [],
      vaccines: index < 2 ? vaccines : [],
    })),
  )

  // Doubling before rounding and halving after it rounds to the nearest half kilogram. A sheep in
  // its second month weighs 46 * 1.02 = 46.92, doubled and rounded to 94, so 47 kg.
  const weighed = (owner: Row, months: number, first: number, gain: number) =>
    Array.from({ length: months }, (_, month) => ({
      ...here,
      ...owner,
      month_num: month + 1,
      weight_kg: Math.round(weight * (first + gain * month) * 2) / 2,
    }))
  // Births get as many months as their age allows: one for the birth 12 days ago, four for the one
  // 130 days ago. The stillbirth at index 3 gets 0 and therefore no rows.
  await insert(db, 'monthly_weights', [
    ...[0, 1, 7].flatMap((index) => weighed({ animal_id: animalId(index) }, 8, 1, 0.02)),
    ...[1, 2, 4, 0, 6, 12].flatMap((months, index) =>
      weighed({ birth_id: birthId(index) }, months, 0.15, 0.07),
    ),
  ])

  const record = {
    ...here,
    project_category: 'livestock',
    entered_by: seedId('account farm_manager'),
  }
  const sold = (notes: string, count: number, each: number, ago: number) => ({
    ...record,
    notes,
    record_date: day(-ago),
    sale_status: 'sold',
    sale_quantity: count,
    sale_price_per_unit: each,
    total_revenue: count * each,
    buyer_name: 'سوق المواشي المركزي',
  })
  // These sales agree with the registers: 105 and 111 are the animals marked sold, and B4 is the
  // sold birth with two live young, hence a count of 2 at half the price. Treated animals 1 and 8
  // are the living ones whose health is not 'healthy'.
  await insert(db, 'daily_records', [
    sold(`بيع: ${letter}105`, 1, price + 200, 55),
    sold(`بيع: ${letter}111`, 1, price + 600, 38),
    sold(`بيع مولود: ${letter}B4`, 2, price / 2, 19),
    {
      ...record,
      record_date: day(-4),
      operations_performed: ['treatment', 'vaccination'],
      extra_data: {
        treatment_notes: treatment.medicine,
        treatment_animal_ids: [animalId(1), animalId(8)],
        vaccination_type: 'التسمم المعوي',
        vaccine_animal_ids: [animalId(0), animalId(1), animalId(7)],
      },
    },
  ])
}

async function seedHerdSale(
  db: Transaction,
  ...[name, sale_type, count, price, ago]: (typeof herdSales)[number]
) {
  const project = await projectNamed(db, name)
  // Finds which group of the herd a sale type draws from. The type must be one that the project's
  // own type offers, since destructuring a missing match would throw.
  const { group } = saleKindsOf(project.project_type).find(
    ({ saleType }) => saleType === sale_type,
  )!
  // The herd was larger before the sale.
  const before = { ...project, ...herdAfterMoves(project, { [group]: count }) }
  const { data, quantity, revenue } = herdAfterSale(
    before,
    { sale_type, count, price },
    new Date(time(-ago)),
  )!
  // Unlike the calf update, this replaces data as a whole, so it relies on herdAfterSale returning
  // the complete object. The revenue goes into the daily record below.
  await db.query(`update farm_projects set data = $2, quantity = $3 where id = $1`, [
    project.id,
    JSON.stringify(data),
    quantity,
  ])
  await insert(db, 'daily_records', [
    { ...saleRecord(project, revenue), entered_by: seedId('account farm_manager') },
  ])
}

/** 200 more ewes with five births each. */
export async function fillBirths(db: Transaction) {
  const { id: project_id, farm_id } = await projectNamed(db, SHEEP)
  const eweId = (index: number) => seedId(`ewe ${index % 200}`)
  const rows = (length: number, row: (index: number) => Row) =>
    Array.from({ length }, (_, index) => ({ farm_id, project_id, ...row(index) }))
  // Tags start at N1000, well clear of the hand-written sheep, which begin at N101.
  await insert(
    db,
    'breeding_animals',
    rows(200, (index) => ({
      id: eweId(index),
      tag: `N${1000 + index}`,
      created_at: time(-900 - index),
    })),
  )
  // 37 shares no factor with 200, so any 200 births in a row reach each ewe once, and 1,000 births
  // give each five. The first go to ewes 150, 187 and 24. One birth falls on each day back from
  // today, and the 30 latest are alive.
  await insert(
    db,
    'births',
    rows(1000, (index) => ({
      mother_id: eweId(index * 37 + 150),
      birth_number: `B${2000 - index}`,
      birth_date: day(-index),
      live_count: 1 + (index % 3),
      birth_type: Object.keys(BIRTH_TYPE_LABELS)[index % 3],
      status: index < 30 ? 'alive' : 'culled',
    })),
  )
}
