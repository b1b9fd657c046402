/*
 * Turns two small tables into database rows for farms and projects that must be there already. It
 * first switches one farm to dollars and sets what its investor may see, then adds three past
 * sales and six field visits. Ids are hashed from names, so a name here has to match the seeded
 * one letter for letter: an update whose id matches nothing changes no row and raises no error.
 */
import type { Transaction } from '@electric-sql/pglite'
import { day, seedId, insert, time } from './rows'

/** Farm, title, priority, status, days until it is due, and number of photos. */
const tasks = [
  ['مزرعة الوفاء', 'صيانة مضخة البئر الرئيسية', 'high', 'in_progress', 0, 2],
  ['مزرعة الوفاء', 'تركيب مصائد سوسة النخيل', 'critical', 'completed', -6, 3],
  ['مزرعة الوفاء', 'ترميم مظلات الحظائر', 'medium', 'completed', -18, 2],
  ['مزرعة الوفاء', 'دهان خزان المياه', 'low', 'cancelled', -10, 0],
  ['مزرعة الريان', 'شد أسلاك عرائش العنب', 'medium', 'completed', -4, 2],
  ['مزرعة الأمل', 'معايرة المرشات المحورية', 'high', 'in_progress', 2, 1],
] as const

/** Sales of the farm whose money is in dollars: project, goods, quantity and price. */
const sales = [
  ['رمان الطائف', 'عُقل للإكثار', 3200, 1.5],
  ['عنب طائفي', 'عُقل للإكثار', 900, 2],
  ['مشتل الشتلات', 'عقد تشتيل لحساب الغير', 8000, 2.25],
] as const

/** Gives the investor's farms a second currency, hidden figures, and work to follow. */
export async function seedPortfolio(db: Transaction) {
  const project = (name: string) => seedId(`project مزرعة الريان ${name}`)
  // A phase takes its notes from an item of the same farm whose type maps to that phase. If
  // several items matched one phase, Postgres would use just one of them, with no promise which.
  await db.exec(`
    update farms set currency = 'USD' where id = '${seedId('farm مزرعة الريان')}';
    update farm_projects set show_costs_to_investor = false, show_profit_to_investor = false
      where id = '${project('رمان الطائف')}';
    update farm_projects set show_costs_to_investor = false, show_revenue_to_investor = false
      where id = '${project('مشتل الشتلات')}';
    update farm_phases phase set notes = item.notes from farm_infrastructure item
      where item.farm_id = phase.farm_id and phase_type_of(item_type) = phase_type
        and item_type <> 'filters'`)
  // The whole production is sold, so revenue and costs come from one quantity: 3200 at 1.5 gives
  // 4800 in revenue and 800 in costs. The records lie 33, 34 and 35 days back.
  await insert(
    db,
    'daily_records',
    sales.map(([name, notes, quantity, price], place) => ({
      farm_id: seedId('farm مزرعة الريان'),
      project_id: project(name),
      project_category: 'plant',
      record_date: day(-33 - place),
      production_quantity: quantity,
      production_unit: 'شتلة',
      sale_status: 'sold',
      sale_quantity: quantity,
      sale_price_per_unit: price,
      total_revenue: quantity * price,
      costs_amount: quantity * 0.25,
      buyer_name: 'مشاتل حائل',
      notes,
      entered_by: seedId('account farm_manager'),
      created_at: time(-33 - place),
    })),
  )
  // Creation dates start 35 days back, before the earliest due date of 18 days ago. Photo paths
  // contain the row's position, so reordering the table changes them.
  await insert(
    db,
    'general_tasks',
    tasks.map(([farm, title, priority, status, due, photos], place) => ({
      title,
      priority,
      status,
      farm_id: seedId(`farm ${farm}`),
      task_type: 'field_visit',
      due_date: day(due),
      completed_at: status === 'completed' ? time(due) : null,
      images: Array.from({ length: photos }, (_, n) => `/files/demo/farm-work-${place}-${n}.png`),
      assigned_to: seedId('employee ibrahim'),
      created_by: seedId('account farm_manager'),
      created_at: time(-35 - place),
    })),
  )
}
