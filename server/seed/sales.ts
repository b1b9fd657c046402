import type { Transaction } from '@electric-sql/pglite'
import { day, id, insert } from './rows'

const opportunities = [
  ['SAL-001', 'إدارة مزرعة', 'in_discussion', 'huda', 120_000, 40, 2],
  ['SAL-002', 'تأسيس مزرعة', 'proposal_sent', 'waha', 540_000, 65, -1],
  ['SAL-003', 'دراسة جدوى', 'won', 'faisal', 22_000, 100, null],
  ['SAL-004', 'مشروع مواشٍ', 'new', 'salem', 75_000, 20, 6],
] as const

export async function seedSales(db: Transaction) {
  await insert(
    db,
    'sales_opportunities',
    opportunities.map(([code, request_type, status, customer, value, probability, next]) => ({
      opportunity_code: code,
      request_type,
      status,
      customer_id: id(`customer ${customer}`),
      branch_id: id('branch riyadh'),
      estimated_value: value,
      closing_probability: probability,
      last_contact: day(-5),
      next_followup: next === null ? null : day(next),
    })),
  )
}
