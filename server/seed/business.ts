/*
 * Seeds the commercial side of the company: contracts with their installments, offers and
 * invoices, sales opportunities, and requests from customers. The data stands in tuples that are
 * read by position, so a value added in the middle of one shifts what the mapping below takes from
 * it. Customers, farms, accounts and the branch are referred to by ids derived from their keys,
 * and the contracts are inserted before the installments that point to them. Days are counted from
 * today, negative ones in the past.
 */
import type { Transaction } from '@electric-sql/pglite'
import { day, id, insert, time } from './rows'

/**
 * The last two values are the contract's worth and its last day. A null farm, as in CNT-005,
 * leaves farm_id null.
 */
const contracts = [
  [
    'CNT-001',
    'إدارة مزرعة الوفاء',
    'farm_management',
    'active',
    'rashed',
    'مزرعة الوفاء',
    180_000,
    210,
  ],
  [
    'CNT-002',
    'تأسيس مزرعة الرحاب',
    'farm_establishment',
    'active',
    'mona',
    'مزرعة الرحاب',
    420_000,
    12,
  ],
  [
    'CNT-003',
    'إشراف هندسي — بستان الزيتون',
    'engineering_supervision',
    'active',
    'faisal',
    'بستان الزيتون',
    96_000,
    95,
  ],
  [
    'CNT-004',
    'تأسيس مزرعة الفجر الجديد',
    'farm_establishment',
    'pending_signature',
    'rashed',
    'مزرعة الفجر الجديد',
    650_000,
    400,
  ],
  ['CNT-005', 'دراسة جدوى مشتل', 'feasibility_study', 'draft', 'huda', null, 18_000, 60],
] as const

/**
 * The client's name is written out beside the key because the offer stores both; the two must name
 * the same customer. The last value is the day of creation.
 */
const offers = [
  ['OFR-001', 'offer', 'sent', 'huda', 'هدى المنصور', 'دراسة جدوى مشتل زيتون', 18_000, -4],
  [
    'INV-001',
    'invoice',
    'paid',
    'rashed',
    'عبد الله الراشد',
    'أتعاب إدارة — الربع الثالث',
    45_000,
    -38,
  ],
  ['INV-002', 'invoice', 'sent', 'mona', 'منى الخالدي', 'دفعة مرحلة شبكة الري', 84_000, -9],
  ['RCP-001', 'receipt', 'paid', 'rashed', 'عبد الله الراشد', 'سند قبض', 45_000, -35],
] as const

/**
 * The last three values are the estimated value, the closing probability and the day of the next
 * follow-up, which is null once nothing is left to follow up, as in the won SAL-003.
 */
const opportunities = [
  ['SAL-001', 'إدارة مزرعة', 'in_discussion', 'huda', 120_000, 40, 2],
  ['SAL-002', 'تأسيس مزرعة', 'proposal_sent', 'waha', 540_000, 65, -1],
  ['SAL-003', 'دراسة جدوى', 'won', 'faisal', 22_000, 100, null],
  ['SAL-004', 'مشروع مواشٍ', 'new', 'salem', 75_000, 20, 6],
] as const

/**
 * The account that sent the request comes first and the customer it belongs to second: investor
 * goes with rashed, client with mona.
 */
const requests = [
  [
    'investor',
    'rashed',
    'field_visit',
    'أرغب في زيارة المزرعة مع العائلة نهاية الأسبوع القادم.',
    'new',
    'مزرعة الوفاء',
    -1,
  ],
  [
    'investor',
    'rashed',
    'financial_inquiry',
    'أرجو توضيح تكاليف الري في الشهر الماضي.',
    'under_review',
    'مزرعة الريان',
    -6,
  ],
  [
    'client',
    'mona',
    'engineering_inquiry',
    'متى تبدأ مرحلة زراعة اللوز؟',
    'new',
    'مزرعة الرحاب',
    -2,
  ],
  [
    'client',
    'mona',
    'service_request',
    'نحتاج إلى رش وقائي قبل الشتاء.',
    'completed',
    'مزرعة الأمل',
    -31,
  ],
] as const

/**
 * The contracts have to come before their installments; the other inserts don't depend on one
 * another.
 */
export async function seedBusiness(db: Transaction) {
  // A contract runs for 365 days up to its last day and an active one is signed the day before it
  // starts. CNT-001 ends on day 210, so it starts on day -155 and was signed on day -156.
  await insert(
    db,
    'contracts',
    contracts.map(([number, title, type, status, client, farm, value, ends], index) => ({
      id: id(`contract ${number}`),
      contract_number: number,
      title,
      type,
      status,
      client_id: id(`customer ${client}`),
      farm_id: farm ? id(`farm ${farm}`) : null,
      branch_id: id('branch riyadh'),
      value,
      currency: 'SAR',
      start_date: day(ends - 365),
      end_date: day(ends),
      signed_at: status === 'active' ? time(ends - 366) : null,
      created_at: time(-200 + index * 30),
    })),
  )
  // Active contracts are split into three equal parts, which needs a value divisible by three:
  // 180,000 gives 60,000 each. The first is paid on its due day. The place counts only the active
  // ones, so the second installments fall due 3, 4 and 5 days from now.
  await insert(
    db,
    'contract_installments',
    contracts
      .filter(([, , , status]) => status === 'active')
      .flatMap(([number, , , , , , value], place) =>
        [-60, 3 + place, 95].map((due, index) => ({
          contract_id: id(`contract ${number}`),
          name: `الدفعة ${['الأولى', 'الثانية', 'الثالثة'][index]}`,
          amount: value / 3,
          due_date: day(due),
          status: index === 0 ? 'paid' : 'pending',
          paid_at: index === 0 ? time(due) : null,
        })),
      ),
  )
  // The factor 1.15 has to agree with vat_percent: 45,000 becomes 51,750. Offers stay valid for 30
  // days and invoices fall due after 14. A paid one is settled three days after creation, so
  // INV-001 from day -38 is paid on day -35, when the receipt RCP-001 is made.
  await insert(
    db,
    'offers',
    offers.map(
      ([offer_number, type, status, client, client_name, description, amount, created]) => ({
        offer_number,
        type,
        status,
        client_id: id(`customer ${client}`),
        client_name,
        items: [{ description, unit: 'خدمة', quantity: 1, unit_price: amount, total: amount }],
        subtotal: amount,
        vat_percent: 15,
        total: amount * 1.15,
        valid_until: type === 'offer' ? day(created + 30) : null,
        due_date: type === 'invoice' ? day(created + 14) : null,
        paid_at: status === 'paid' ? time(created + 3) : null,
        created_by: id('account sales_agent'),
        created_at: time(created),
      }),
    ),
  )
  // The follow-up is compared with null rather than tested for truth, so that a 0 would still mean
  // today.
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
  // The administrator's note speaks of spraying, which fits the one completed request; another
  // completed one would get the same text.
  await insert(
    db,
    'investor_requests',
    requests.map(([account, customer, request_type, notes, status, farm, created]) => ({
      user_id: id(`account ${account}`),
      customer_id: id(`customer ${customer}`),
      farm_id: id(`farm ${farm}`),
      request_type,
      notes,
      status,
      admin_notes: status === 'completed' ? 'تم تنفيذ الرش وإرسال التقرير.' : null,
      created_at: time(created),
    })),
  )
}
