/*
 * Completes farm projects that already exist, so it has to run after they are inserted. Herd and
 * crop details are merged into the JSON column data, while tree projects get their dates and
 * blocks in columns of their own. Last, the admin's profile is joined to the projects without a
 * subscription to write their audit entries; if that profile were absent, no entry would be
 * written.
 */
import type { Transaction } from '@electric-sql/pglite'
import { herdAfterCount } from '../../src/features/farm-records/herd/herd'
import { TREE_TYPE_SET } from '../../src/features/farm-records/project/project-types'
import { day, seedId, type Row } from './rows'

type Herd = [project: string, type: string, male: number, female: number, young: number]

const herds: Herd[] = [
  ['مزرعة الوفاء أغنام نعيمي', 'sheep', 12, 120, 48],
  ['مزرعة الوفاء أبقار حلوب', 'cows', 2, 30, 10],
  ['مزرعة الأمل دواجن بياض', 'chicken', 100, 1800, 300],
  ['مزرعة الأمل ماعز عارضي', 'goat', 4, 45, 16],
  ['مزرعة الينابيع أحواض البلطي', 'tilapia', 2500, 3500, 2000],
]

/**
 * Numbers are stored as text here. The three harvests lie a week apart, 16, 9 and 2 days ago, so
 * they stay in the past.
 */
const crop = (crop_type: string, variety: string, seedlings: number, price: number) => ({
  crop_type,
  variety,
  planted_area: '4',
  seedling_count: String(seedlings),
  harvest_frequency: 'كل يومين',
  cost_method: 'detailed',
  costs: [
    { category: 'بذور/شتلات', amount: '3200' },
    { category: 'أسمدة', amount: '1850' },
    { category: 'عمالة', amount: '2400' },
  ],
  production_entries: [820, 1140, 960].map((quantity, index) => ({
    date: day(index * 7 - 16),
    quantity: String(quantity),
    unit: 'كجم',
    price: String(price),
  })),
})

const crops: Record<string, Row> = {
  'مزرعة الوفاء بيت الخيار المحمي': crop('خيار', 'بريما F1', 9000, 3.5),
  'مزرعة الينابيع خس مائي': crop('خس', 'روماني', 14000, 6),
}

/**
 * The planting date follows from the age, at 365 days a year: 9 years gives 3285 days ago.
 */
const treeBlocks = [
  ['القطعة الشمالية', 850, 35, 9],
  ['القطعة الجنوبية', 600, 25, 6],
].map(([block_name, tree_count, area, age_years]) => ({
  block_name,
  tree_species: 'سكري',
  tree_count,
  area,
  planting_date: day(-365 * Number(age_years)),
  age_years,
  irrigation_type: 'تنقيط',
}))

/** What is particular to the projects: herds, crops, trees, and who entered them. */
export async function seedProjects(db: Transaction) {
  // The || operator replaces top-level keys of the same name and keeps the others, so nested
  // objects are not merged.
  const addData = (project: string, data: Row) =>
    db.query(`update farm_projects set data = data || $2 where id = $1`, [
      seedId(`project ${project}`),
      JSON.stringify(data),
    ])
  for (const [index, [project, project_type, male, female, young]] of herds.entries()) {
    // Counted long ago, so that all demonstration records are later ones.
    const { data } = herdAfterCount({ project_type }, { male, female, young }, {}, 0)
    // The code comes from the position in herds, LVS-001 for the first, so a new herd belongs at
    // the end.
    const livestock_code = `LVS-00${index + 1}`
    await addData(project, { ...data, livestock_code })
  }
  for (const [project, data] of Object.entries(crops)) await addData(project, data)

  // Producing trees need a planting date well before the project began: 1500 days is about four
  // years.
  await db.query(
    `update farm_projects set planting_date = start_date - 1500, harvest_date = null
     where project_type = any($1) and status = 'producing'`,
    [[...TREE_TYPE_SET]],
  )
  // Runs after the general update, which could otherwise overwrite this planting date. The project
  // takes the date of its first block, the older one.
  await db.query(`update farm_projects set tree_blocks = $2, planting_date = $3 where id = $1`, [
    seedId('project مزرعة الوفاء نخيل سكري'),
    JSON.stringify(treeBlocks),
    treeBlocks[0]?.planting_date,
  ])
  // One profile joined to the projects gives one entry for each, dated when the project was
  // created.
  await db.query(
    `insert into audit_logs
       (user_id, user_name, action, entity_type, entity_id, entity_label, created_at)
     select author.id, full_name, 'create', 'farm_projects', project.id, name, project.created_at
     from farm_projects project, profiles author
     where author.id = $1 and project.subscription_id is null`,
    [seedId('account admin')],
  )
}
