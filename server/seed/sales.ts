/*
 * Builds the sales pipeline in two ways. seedSales joins the written opportunities and the manual
 * sales into one numbered list and inserts it, with dates that were worked out when the module
 * loaded. fillWithOpportunities makes 2500 rows inside Postgres, where the remainders of n choose
 * the request, status and value: n = 10 is a manual sale, won, worth 1752.5. It looks up each
 * customer by the code KH-n, so those customers must be inserted first, or customer_id stays null.
 */
import type { Transaction } from '@electric-sql/pglite'
import { addMonths, monthOf, today } from '../../src/lib/dates'
import { day, seedId, insert } from './rows'

/** A time on a day of this month (0) or of an earlier one, and never in the future. */
function during(monthsAgo: number, dayOfMonth: number) {
  // setDate changes the day and returns milliseconds, not a Date, which is why Math.min can use
  // the result directly.
  const noon = new Date(`${addMonths(monthOf(today()), -monthsAgo)}-01T12:00`).setDate(dayOfMonth)
  // A day still to come is pulled back to just before now, and later days by fewer seconds, so the
  // order holds: early in the month, day 12 becomes 19 seconds ago and day 15 becomes 16 seconds
  // ago.
  return new Date(Math.min(noon, Date.now() - (31 - dayOfMonth) * 1000)).toISOString()
}

/** Request, status, customer, value, probability, when it came, and days until the next contact. */
const opportunities = [
  ['توريد معدات', 'lost', 'rakan', 18_000, 0, during(3, 9), null],
  ['إدارة مزرعة', 'won', 'hamad', 36_000, 100, during(2, 14), null],
  ['وساطة عقارية', 'on_hold', 'lulwa', 9500, 15, during(2, 22), 30],
  ['دراسة جدوى', 'won', 'faisal', 22_000, 100, during(1, 6), null],
  ['زراعة مزرعة', 'proposal_sent', 'waha', 140_000, 65, during(1, 11), -1],
  ['إدارة مزرعة', 'in_discussion', 'huda', 32_000, 40, during(1, 19), 2],
  ['تسويق منتجات', 'negotiating', 'tumour', 27_500, 75, during(1, 25), 0],
  ['خدمة زراعية', 'won', 'sanabel', 14_000, 100, during(0, 3), null],
  ['استشارة', 'contacted', 'nayef', 4000, 30, during(0, 8), 4],
  ['زراعة مزرعة', 'new', 'mutlaq', 20_000, 20, during(0, 12), 6],
] as const

const manualSales = [
  ['استشارة — تحليل تربة ومياه لقطعتين', 'ghazi', 1200, during(1, 4)],
  ['توريد معدات — شبكة ري بالتنقيط', 'mashtal', 5400, during(1, 21)],
  ['خدمة زراعية — تقليم 300 شجرة زيتون', 'zaitoun', 2750, during(0, 5)],
  ['تسويق منتجات — دفعة عسل سدر', 'jawaher', 1850.5, during(0, 15)],
] as const

export async function seedSales(db: Transaction) {
  // The tests compare with null because 0 is a real value, a follow-up due today. With no next
  // contact planned, the last contact is the day the request came; otherwise it is today.
  const rows = [
    ...opportunities.map(([request_type, status, customer, value, chance, created_at, next]) => ({
      request_type,
      status,
      customer_id: seedId(`customer ${customer}`),
      estimated_value: value,
      closing_probability: chance,
      last_contact: next === null ? created_at.slice(0, 10) : day(0),
      next_followup: next === null ? null : day(next),
      created_at,
    })),
    ...manualSales.map(([notes, customer, amount, created_at]) => ({
      request_type: 'مبيعة يدوية',
      status: 'won',
      customer_id: seedId(`customer ${customer}`),
      estimated_value: amount,
      closing_probability: 100,
      last_contact: created_at.slice(0, 10),
      notes,
      created_at,
    })),
  ]
  // Codes are given after the two lists are joined, so they run on without a clash: SAL-001 to
  // SAL-010 for the opportunities, SAL-011 to SAL-014 for the manual sales. The two kinds have
  // different keys, so insert sends them as separate statements.
  await insert(
    db,
    'sales_opportunities',
    rows.map((row, index) => ({
      ...row,
      opportunity_code: `SAL-${String(index + 1).padStart(3, '0')}`,
      branch_id: seedId('branch riyadh'),
    })),
  )
}

/** Every fifth is a manual sale. */
export const fillWithOpportunities = (db: Transaction) =>
  db.query(
    `insert into sales_opportunities (opportunity_code, request_type, status, estimated_value,
       closing_probability, next_followup, customer_id, branch_id, created_at)
     select 'KH-' || n,
       (array['مبيعة يدوية', 'زراعة مزرعة', 'إدارة مزرعة', 'دراسة جدوى', 'استشارة'])[1 + n % 5],
       case when n % 5 = 0 then 'won' else (array['new', 'contacted', 'in_discussion',
         'proposal_sent', 'negotiating', 'won', 'lost', 'on_hold'])[1 + n % 8] end,
       500 + n % 90 * 125.25, case when n % 5 = 0 then 100 else n % 10 * 10 end,
       case when n % 25 = 1 then current_date + n / 25 - 20 end,
       (select id from customers where subscription_id is null and customer_code = 'KH-' || n), $1,
       now() - n * interval '7 hours'
     from generate_series(1, 2500) n`,
    [seedId('branch riyadh')],
  )
