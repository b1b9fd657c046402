/*
 * Fills daily_records with two kinds of entries in one insert: general income and costs of a farm,
 * and past harvests that belong to a project. Both start from entryOf, which sets the farm, the
 * date and the account that entered them. Farms and projects are referred to by seeded ids, so
 * their names must match those used when they were inserted.
 */
import type { Transaction } from '@electric-sql/pglite'
import { day, seedId, insert, type Row, time } from './rows'

/**
 * Order matters: each farm further down gets one general entry fewer, cut from the oldest end. The
 * first gets all seven, the fourth only the four from the last 100 days.
 */
const FARMS = ['مزرعة الوفاء', 'مزرعة الأمل', 'بستان الزيتون', 'مزرعة الريان']

/** How many days ago, what for, and the amount, negative for a cost. */
const generalEntries = [
  [4, 'فاتورة كهرباء المضخات', -1850],
  [26, 'راتب حارس المزرعة', -2800],
  [41, 'إيجار أرض البيدر', 6000],
  [75, 'تعبئة خزان الديزل', -940.5],
  [380, 'بيع جرار قديم', 18_500],
  [402, 'إصلاح الطريق الداخلي', -4200],
  [745, 'رسوم رخصة البئر', -1500],
] as const

/** Harvests of earlier years, sold where they were picked: they never reached the store. */
const harvests = [
  ['مزرعة الوفاء', 'نخيل سكري', 395, 21_000, 11, 'مصنع تمور الخرج'],
  ['مزرعة الوفاء', 'نخيل سكري', 760, 16_500, 10, 'مصنع تمور الخرج'],
  ['مزرعة الأمل', 'قمح شتوي', 540, 30_000, 1.6, 'مطاحن القصيم'],
  ['بستان الزيتون', 'زيتون مكثف', 385, 96_000, 5.5, 'معاصر الجوف'],
  ['بستان الزيتون', 'زيتون مكثف', 750, 81_000, 5, 'معاصر الجوف'],
] as const

const entryOf = (farm: string, age: number): Row => ({
  farm_id: seedId(`farm ${farm}`),
  record_date: day(-age),
  entered_by: seedId('account farm_manager'),
  created_at: time(-age),
})

export async function seedFinance(db: Transaction) {
  // The sign picks the column and the amount is stored positive. For the third farm the bill of
  // -1850 becomes a cost of 1850 + 300 = 2150, dated 4 + 6 = 10 days ago. A harvest of 21,000 at
  // 11 brings 231,000 and costs a fifth of that, 46,200.
  await insert(db, 'daily_records', [
    ...FARMS.flatMap((farm, place) =>
      generalEntries.slice(0, generalEntries.length - place).map(([age, note, amount]) => ({
        ...entryOf(farm, age + place * 3),
        [amount < 0 ? 'costs_amount' : 'total_revenue']: Math.abs(amount) + place * 150,
        extra_data: { is_farm_general: true, general_note: note },
      })),
    ),
    ...harvests.map(([farm, project, age, quantity, price, buyer_name]) => ({
      ...entryOf(farm, age),
      project_id: seedId(`project ${farm} ${project}`),
      project_category: 'plant',
      operations_performed: ['harvesting'],
      production_quantity: quantity,
      production_unit: 'كغ',
      costs_amount: quantity * price * 0.2,
      costs_notes: 'أجور الحصاد والنقل',
      sale_status: 'sold',
      sale_quantity: quantity,
      sale_price_per_unit: price,
      total_revenue: quantity * price,
      buyer_name,
      notes: 'حصاد الموسم',
    })),
  ])
}
