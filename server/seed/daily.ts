/*
 * Writes the daily work on each running project, with costs, production and sales, and the
 * supplies in the farms' stores. workDay turns a project, a turn and an age into one record: the
 * turn decides what happened and the age when. Nursery projects also get items with purchases,
 * production and sales of their own. The order in seedDaily matters, since the stock sales read
 * the stock that results from the records before them. fillDailyRecords uses workDay as well, for
 * one project with 2,000 records.
 */
import type { Transaction } from '@electric-sql/pglite'
import {
  type DailyRecordCategory,
  getCategory,
} from '../../src/features/farm-records/daily/record-category'
import {
  nurserySaleNote,
  seedlingCostNote,
} from '../../src/features/farm-records/daily/record-notes'
import { day, seedId, insert, type Row, time } from './rows'

/**
 * The columns of farm_projects that are read here. Area and quantity may be null, and the yields
 * then fall back to 1 and 20.
 */
type Project = {
  id: string
  farm_id: string
  subscription_id: string | null
  project_type: string
  status: string
  area: number | null
  quantity: number | null
}

/** Four months of work on every running project, from which the database works out the stock. */
export async function seedDaily(db: Transaction) {
  // The id settles ties in the creation time, so each project keeps its place and with it its
  // dates.
  const { rows: projects } = await db.query<Project>(
    `select * from farm_projects where status in ('producing', 'active') order by created_at, id`,
  )
  for (const project of projects.filter(({ project_type }) => project_type === 'nursery'))
    await seedNursery(db, project)
  // Turn 11 comes first and is the oldest, about 110 days ago; turn 0 falls on one of the last
  // five days. The place shifts projects against each other by up to four days. Twelve turns hold
  // exactly one split, at turn 0; turn 12 would be a second one, and seedStockSales would then
  // sell from the same stock twice.
  const records = projects.flatMap((project, place) =>
    Array.from({ length: 12 }, (_, index) =>
      workDay(project, 11 - index, (11 - index) * 10 + (place % 5)),
    ),
  )
  await insert(db, 'daily_records', records)
  // Needs the records above, as it takes its amounts from project_inventory and its date and price
  // from the project's split record. Projects without such a record sell nothing, and stock of
  // nursery items is left alone.
  await seedStockSales(db)
  await insert(db, 'warehouse_items', supplies)
}

/** One project with as many records as one answer holds. */
export async function fillDailyRecords(db: Transaction) {
  // The project has to be seeded before, under exactly this name; otherwise there is no row to
  // build records from.
  const project = await db.query<Project>(`select * from farm_projects where id = $1`, [
    seedId('project مزرعة الوفاء نخيل سكري'),
  ])
  // Five records fall on every two days: indexes 0 to 2 are today, 3 and 4 yesterday. The 2,000
  // records thus reach back 799 days.
  const records = Array.from({ length: 2000 }, (_, index) =>
    workDay(project.rows[0]!, index, Math.floor(index / 2.5)),
  )
  await insert(db, 'daily_records', records)
}

/**
 * Holds what each record of a project shares. Records of a subscriber's project are entered by the
 * subscriber, those of the company by its field supervisor.
 */
const entryOf = (
  { id: project_id, farm_id, subscription_id, project_type }: Project,
  age: number,
) => ({
  subscription_id,
  farm_id,
  project_id,
  project_category: getCategory(project_type),
  record_date: day(-age),
  entered_by: seedId(subscription_id ? 'account subscriber' : 'account field_supervisor'),
  created_at: time(-age),
})

/**
 * Describes a category's typical day. The first operation is done each time and the other two
 * alternate, so workDay expects three. Without produce, as for the nursery, no yield is recorded.
 */
type Work = {
  operations: string[]
  costs: string
  /** What a day of production yields, for a project of this size. */
  produce?: { unit: string; price: number; amount: (project: Project) => number; field?: string }
  /**
   * Adds details for the category; the turn makes rare events happen once.
   */
  extra?: (turn: number, project: Project) => Row
}

/**
 * Eight kilograms for each unit of area, so an area of 10 gives 80.
 */
const crop = { unit: 'كغ', price: 6, amount: ({ area }: Project) => (area ?? 1) * 8 }
/**
 * Turns a share per animal, bird or hive into a yield for the project: 0.2 for 20 hives is 4.
 */
const perHead = (share: number) => (project: Project) => (project.quantity ?? 20) * share

/**
 * Typed by category, so the compiler asks for an entry when a category is added. Where a field is
 * named, the yield is also written under that name in extra_data.
 */
const WORK: Record<DailyRecordCategory, Work> = {
  plant: {
    operations: ['irrigation', 'fertilization', 'weeding'],
    costs: 'أجور وتشغيل',
    produce: crop,
  },
  greenhouse: {
    operations: ['irrigation', 'spraying', 'pruning'],
    costs: 'أجور وتبريد',
    produce: crop,
  },
  hydroponic: {
    operations: ['nutrient_check', 'ph_measure', 'water_change'],
    costs: 'محاليل مغذية',
    produce: crop,
  },
  nursery: { operations: ['irrigation', 'transplanting', 'pest_control'], costs: 'أكياس وتربة' },
  livestock: {
    operations: ['feeding', 'cleaning', 'inspection'],
    costs: 'أعلاف وأجور',
    produce: { unit: 'لتر', price: 7, amount: perHead(0.8), field: 'milk_quantity' },
    extra: (turn) => ({
      feed_type: 'برسيم وشعير',
      feed_quantity: '220',
      treatment_notes: turn === 4 ? 'فيتامينات' : null,
    }),
  },
  poultry: {
    operations: ['feeding', 'cleaning', 'inspection'],
    costs: 'علف وفرشة',
    produce: { unit: 'بيضة', price: 0.6, amount: perHead(0.85), field: 'egg_count' },
    // The numbers are strings, as the yield is when workDay adds it. A hatch is recorded on turn 2
    // only, which isn't a day of production.
    extra: (turn) => ({
      feed_quantity: '240',
      ...(turn === 2 && { hatch_count: '30', hatch_healthy_count: '28', hatch_batch_id: 'B-001' }),
    }),
  },
  apiary: {
    operations: ['inspection', 'feeding', 'cleaning'],
    costs: 'شمع أساس وسكر',
    produce: { unit: 'كغ', price: 180, amount: perHead(0.2), field: 'honey_quantity' },
    // The hives are counted from the project, with the same fallback of 20 as the honey yield. The
    // split is recorded once, on turn 1.
    extra: (turn, { quantity }) => ({
      hive_count: String(quantity ?? 20),
      queen_status: 'سليمة',
      ...(turn === 1 && { hive_split_count: '2', hive_split_colony_id: 'COL-001' }),
    }),
  },
}

/**
 * Matches anywhere in the project type and stops the yield altogether, not just that of milk.
 */
const NO_MILK = /fish|tilapia|salmon|shrimp|carp|tuna|horse|rabbit/

/**
 * Builds the record of one day. Nothing in it is random, so the same turn and age give the same
 * record.
 */
function workDay(project: Project, turn: number, age: number): Row {
  const entry = entryOf(project, age)
  const { operations, costs, produce, extra } = WORK[entry.project_category]
  // Plants must have reached production to yield; in the other categories an active project is
  // enough.
  const isRipe = project.status === 'producing' || entry.project_category !== 'plant'
  // Production falls on every third turn. distributed depends on this, as it divides the turn by
  // three to get an index.
  const yields = produce && isRipe && turn % 3 === 0 && !NO_MILK.test(project.project_type)
  // The added part varies the amounts between turns: 0, 9, 6 and 3 for turns 0, 3, 6 and 9. An
  // area of 10 thus gives 89 on turn 3.
  const quantity = yields ? Math.round(produce.amount(project) + ((turn * 7) % 12)) : 0
  // Turns divisible by three list the first operation alone. Costs lie between 240 and 639: turn 1
  // at age 10 gives 240 + 343 = 583. Without a yield the last spread adds nothing, so the record
  // has no production or sale columns.
  return {
    ...entry,
    operations_performed: [operations[0], ...(turn % 3 ? [operations[turn % 3]] : [])],
    costs_amount: 240 + ((turn * 53 + age * 29) % 400),
    costs_notes: costs,
    extra_data: extra && {
      ...extra(turn, project),
      ...(yields && produce.field && { [produce.field]: String(quantity) }),
    },
    ...(yields && distributed(quantity, produce, turn)),
  }
}

/** In turns, produce is split, sold and stored. */
function distributed(
  quantity: number,
  { unit, price }: { unit: string; price: number },
  turn: number,
) {
  // Turns 0, 3, 6 and 9 give split, sold, stored and sold; turn 12 starts over.
  const sale_status = ['split', 'sold', 'stored', 'sold'][(turn / 3) % 4]
  // The table has no entry for stored, which therefore counts as 0 sold. A split sells 60 percent:
  // of 89, 53 are sold and 36 stored.
  const sold = { split: Math.round(quantity * 0.6), sold: quantity }[sale_status!] ?? 0
  // When everything is sold the remainder of 0 becomes null, so no stored amount is recorded. The
  // sale columns are left out when nothing was sold.
  return {
    production_quantity: quantity,
    production_unit: unit,
    sale_status,
    stored_quantity: quantity - sold || null,
    ...(sold > 0 && sale(sold, price)),
  }
}

const sale = (quantity: number, price: number) => ({
  sale_quantity: quantity,
  sale_price_per_unit: price,
  total_revenue: quantity * price,
  buyer_name: 'السوق المركزي',
})

/** Sells a part of every stock, and all of the milk. */
const seedStockSales = (db: Transaction) =>
  db.exec(`
    insert into daily_records (subscription_id, farm_id, project_id, project_category, record_date,
      record_source, sale_status, production_unit, sale_quantity, sale_price_per_unit,
      total_revenue, buyer_name, entered_by, created_at)
    select stock.subscription_id, stock.farm_id, project_id, project_category, record_date,
      'stock_sale', 'sold', stock_unit, sold, price, sold * price, 'أسواق الريف', entered_by,
      latest.created_at + interval '1 second'
    from project_inventory stock, lateral (
      select project_category, record_date, entered_by, created_at, sale_price_per_unit as price,
        case project_category when 'livestock' then current_stock else ceil(current_stock / 4) end
          as sold
      from daily_records where project_id = stock.project_id and sale_status = 'split'
    ) latest
    where nursery_item_id is null`)

/**
 * Cost and price are per seedling. What is bought and grown has to cover what is sold: olives end
 * at 3000 + 1500 - 800 = 3700, and tomatoes at exactly 0, the case of an item that is sold out.
 */
const seedlings = [
  {
    name: 'زيتون أربكينا',
    category: 'tree',
    bought: 3000,
    cost: 4,
    grown: 1500,
    sold: 800,
    price: 9,
  },
  {
    name: 'رمان طائفي',
    category: 'tree',
    bought: 2500,
    cost: 3.5,
    grown: 600,
    sold: 400,
    price: 8,
  },
  {
    name: 'ورد جوري',
    category: 'ornamental',
    bought: 1800,
    cost: 2,
    grown: 700,
    sold: 900,
    price: 6,
  },
  {
    name: 'طماطم',
    category: 'vegetable',
    bought: 4000,
    cost: 0.3,
    grown: 1000,
    sold: 5000,
    price: 0.9,
  },
]

/**
 * Gives a nursery project four items, each followed by its purchase, production and sale. The item
 * goes in first because the three records carry its id.
 */
async function seedNursery(db: Transaction, project: Project) {
  const { id: project_id, farm_id, subscription_id } = project
  for (const [index, { name, category, bought, cost, grown, sold, price }] of seedlings.entries()) {
    // The project is part of the id, so two nurseries can hold the same seedling.
    const item = seedId(`nursery item ${project_id} ${name}`)
    // The count starts at the bought amount and the cost is marked as booked, since the purchase
    // record below carries it.
    await insert(db, 'nursery_items', [
      {
        id: item,
        subscription_id,
        farm_id,
        project_id,
        name,
        category,
        count: bought,
        cost_price: cost,
        is_cost_booked: true,
        created_at: time(index - 100),
      },
    ])
    const extra_data = { nursery_item_id: item, nursery_item_name: name }
    // Each further item is a day later than the one before, which keeps the purchase on the day
    // the item was created: day -100 for the first, -97 for the fourth.
    const entry = (age: number, record_source: string) => ({
      ...entryOf(project, age - index),
      record_source,
      production_unit: 'شتلة',
      extra_data,
    })
    // Bought at 100 days, grown at 45 and sold at 9, so the seedlings are there before they are
    // sold. The purchase replaces extra_data to add the bought number; for olives it costs 3000 ×
    // 4 = 12,000.
    await insert(db, 'daily_records', [
      {
        ...entry(100, 'purchase'),
        extra_data: { ...extra_data, bought },
        costs_amount: bought * cost,
        costs_notes: seedlingCostNote(name, bought),
      },
      {
        ...entry(45, 'nursery_production'),
        sale_status: 'stored',
        production_quantity: grown,
        stored_quantity: grown,
      },
      {
        ...entry(9, 'nursery_sale'),
        ...sale(sold, price),
        sale_status: 'sold',
        notes: `${nurserySaleNote(name, sold)} — المشتري: السوق المركزي`,
      },
    ])
  }
}

/**
 * The farm's name becomes its id, so it must be spelled as where the farm is seeded. Diesel has a
 * quantity of 0, which shows a supply that has run out, and the seed's 1.5 a fraction of a unit.
 */
const supplies = [
  ['مزرعة الوفاء', 'شعير', 'feed', 85, 'bag', 48],
  ['مزرعة الوفاء', 'سماد مركب', 'fertilizer', 640, 'kg', 3.5],
  ['مزرعة الوفاء', 'مضاد طفيليات', 'medicine', 6, 'bottle', 65],
  ['مزرعة الوفاء', 'ديزل', 'fuel', 0, 'liter', 1.15],
  ['مزرعة الأمل', 'علف بياض', 'feed', 120, 'bag', 72],
  ['مزرعة الأمل', 'بذور قمح', 'seed', 1.5, 'ton', 2100],
  ['مزرعة الينابيع', 'محلول مغذٍ', 'fertilizer', 180, 'liter', 14],
  ['مزرعة الريان', 'مبيد فطري', 'pesticide', 12, 'liter', 55],
].map(([farm, name, category, quantity, unit, price_per_unit], index) => ({
  farm_id: seedId(`farm ${farm}`),
  name,
  category,
  quantity,
  unit,
  price_per_unit,
  created_at: time(index - 60),
}))
