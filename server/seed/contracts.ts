/*
 * Seeds the contracts in different states, their installments and their attached files, and can
 * add 2,500 more. A contract's place in the list determines its number, and the number its id;
 * installments and files find their contract through that same place. Contracts are inserted
 * first, then the rows that point to them, then the stored files behind contract_files. The bulk
 * version picks from customers already in the table and numbers from CNT-10001, clear of the
 * hand-written ones; there an installment of an active or expired contract counts as paid once it
 * is more than three days overdue.
 */
import type { Transaction } from '@electric-sql/pglite'
import { CONTRACT_FILES_BUCKET, contractFolder } from '../../src/features/contracts/contract-rules'
import { seedFiles } from './files'
import { day, seedId, insert, time } from './rows'

/**
 * Client and farm are keys that become ids, while title, type, status, value, currency and notes
 * go to the table under their own names.
 */
type Contract = {
  title: string
  type: string
  status: string
  client: string
  farm?: string
  value: number
  currency?: string
  /** Its last day, counted from today. It runs for a year. */
  ends: number
  /**
   * May hold line breaks, as the first contract's notes do.
   */
  notes?: string
  /** The day on which each falls due, its amount, and its status unless it is pending. */
  installments?: [due: number, amount: number, status?: string][]
}

/**
 * New contracts belong at the end, as the files below refer to these by index. Where a contract
 * isn't cancelled, the installments that aren't cancelled either add up to its value: for the
 * second one 140,000 three times makes 420,000, and the cancelled 35,000 stays out.
 */
const contracts: Contract[] = [
  {
    title: 'إدارة مزرعة الوفاء',
    type: 'farm_management',
    status: 'active',
    client: 'rashed',
    farm: 'مزرعة الوفاء',
    value: 180_000,
    ends: 210,
    notes: 'تشمل الإدارة الري والتسميد والحصاد.\nيُرسل تقرير للمستثمر في أول كل شهر.',
    installments: [
      [-60, 60_000, 'paid'],
      [3, 60_000],
      [95, 60_000],
    ],
  },
  {
    title: 'تأسيس مزرعة الرحاب',
    type: 'farm_establishment',
    status: 'active',
    client: 'mona',
    farm: 'مزرعة الرحاب',
    value: 420_000,
    ends: 12,
    installments: [
      [-200, 140_000, 'paid'],
      [-90, 35_000, 'cancelled'],
      [-9, 140_000, 'overdue'],
      [10, 140_000],
    ],
  },
  {
    title: 'إشراف هندسي — بستان الزيتون',
    type: 'engineering_supervision',
    status: 'active',
    client: 'faisal',
    farm: 'بستان الزيتون',
    value: 96_000,
    ends: 95,
    installments: [
      [-60, 32_000, 'paid'],
      [5, 32_000],
      [90, 32_000],
    ],
  },
  {
    title: 'تأسيس مزرعة الفجر الجديد',
    type: 'farm_establishment',
    status: 'pending_signature',
    client: 'rashed',
    farm: 'مزرعة الفجر الجديد',
    value: 650_000,
    ends: 400,
    installments: [
      [35, 250_000],
      [200, 400_000],
    ],
  },
  {
    title: 'دراسة جدوى مشتل',
    type: 'feasibility_study',
    status: 'draft',
    client: 'huda',
    value: 18_000,
    ends: 380,
  },
  {
    title: 'توريد فسائل نخيل للتصدير',
    type: 'supply',
    status: 'active',
    client: 'waha',
    value: 48_500,
    currency: 'USD',
    ends: 320,
    installments: [
      [-40, 20_000, 'paid'],
      [140, 28_500],
    ],
  },
  {
    title: 'استشارات الري والتسميد',
    type: 'consulting',
    status: 'expired',
    client: 'mona',
    value: 7500,
    currency: 'USD',
    ends: -45,
    installments: [[-400, 7500, 'paid']],
  },
  {
    title: 'تقليم ومكافحة موسمية',
    type: 'service',
    status: 'cancelled',
    client: 'salem',
    value: 24_000,
    ends: 300,
    notes: 'أُلغي قبل التوقيع بطلب من العميل.',
    installments: [[-20, 24_000, 'cancelled']],
  },
]

/**
 * Four names, so a contract can have at most four installments. The bulk query receives the same
 * list and, as SQL arrays start at 1, reads it with places 1 to 4.
 */
const ORDINALS = ['الأولى', 'الثانية', 'الثالثة', 'الرابعة']

/**
 * The zeros are fixed, which gives three digits for up to nine contracts: index 0 is CNT-001.
 */
const numberOf = (index: number) => `CNT-00${index + 1}`
const idOf = (index: number) => seedId(`contract ${numberOf(index)}`)

/**
 * The first value is an index into contracts and the last the day on which the file was added. The
 * days fit the contract: the first one is created on day -160, gets its document on day -158 and
 * the signed copy on day -156, the day of its signature.
 */
const files = (
  [
    [0, 'contract.pdf', 'عقد إدارة مزرعة الوفاء.pdf', 'uploaded_by_admin', -158],
    [0, 'signed.pdf', 'النسخة الموقعة.pdf', 'signed_by_client', -156],
    [1, 'site.png', 'موقع المزرعة.png', 'uploaded_by_admin', -350],
    [3, 'contract.pdf', 'عقد تأسيس مزرعة الفجر الجديد.pdf', 'uploaded_by_admin', -4],
  ] as const
).map(([index, stored, file_name, file_type, added]) => ({
  contract_id: idOf(index),
  file_name,
  file_type,
  storage_path: contractFolder(idOf(index)) + stored,
  created_at: time(added),
}))

export async function seedContracts(db: Transaction) {
  // Client, farm, ends and installments are taken out because they aren't columns. SAR stands
  // before the spread, so a contract's own currency replaces it. A contract is created four days
  // before its signature, but at least five days ago: the fourth, ending on day 400, would give
  // day 30 and gets day -8 instead.
  await insert(
    db,
    'contracts',
    contracts.map(({ client, farm, ends, installments: _, ...contract }, index) => ({
      currency: 'SAR',
      ...contract,
      id: idOf(index),
      contract_number: numberOf(index),
      client_id: seedId(`customer ${client}`),
      farm_id: farm ? seedId(`farm ${farm}`) : null,
      branch_id: seedId('branch riyadh'),
      start_date: day(ends - 365),
      end_date: day(ends),
      signed_at: ['active', 'expired'].includes(contract.status) ? time(ends - 366) : null,
      created_at: time(Math.min(ends - 370, -5 - index)),
    })),
  )
  // The status is pending unless given, and only a paid installment has a payment time, equal to
  // its due day. Contracts without a list, such as the draft, add no rows.
  await insert(
    db,
    'contract_installments',
    contracts.flatMap(({ installments = [] }, index) =>
      installments.map(([due, amount, status = 'pending'], place) => ({
        contract_id: idOf(index),
        name: `الدفعة ${ORDINALS[place]}`,
        amount,
        due_date: day(due),
        status,
        paid_at: status === 'paid' ? time(due) : null,
      })),
    ),
  )
  // Each row keeps the storage path that the next step uses to store the file itself, so that the
  // two can't differ.
  await insert(db, 'contract_files', files)
  await seedFiles(
    db,
    files.map((file) => ({ bucket: CONTRACT_FILES_BUCKET, path: file.storage_path })),
  )
  // Belongs to a subscriber rather than to the company, and repeats CNT-001 on purpose of its own
  // list: numbers are unique only within one owner, so a query by number must also filter by
  // subscription.
  await insert(db, 'contracts', [
    {
      subscription_id: seedId('subscription oasis'),
      contract_number: 'CNT-001',
      title: 'إدارة نخيل العفالق',
      type: 'farm_management',
      status: 'active',
      client_id: seedId('customer oasis investor'),
      value: 72_000,
      currency: 'SAR',
      start_date: day(-100),
      end_date: day(265),
      signed_at: time(-101),
      created_at: time(-105),
    },
  ])
}

/** 2,500 contracts with four installments each, spread over the customers without a login. */
export const fillWithContracts = (db: Transaction) =>
  db.query(
    `with clients as (
       select array_agg(id order by customer_code) as ids from customers
       where subscription_id is null and user_id is null and archived_at is null
     ), made as (
       insert into contracts (contract_number, title, type, status, client_id, value, currency,
         start_date, end_date, signed_at, created_at)
       select 'CNT-' || 10000 + n,
         (array['إدارة مزرعة', 'توريد أعلاف', 'استشارات زراعية', 'تأسيس بيوت محمية'])[1 + n % 4] || ' ' || n,
         (array['farm_management', 'supply', 'consulting', 'farm_establishment'])[1 + n % 4],
         status, ids[1 + n % cardinality(ids)], 4000 + n % 90 * 1000,
         case when n % 3 = 0 then 'USD' else 'SAR' end, began, began + 730,
         case when status in ('active', 'expired') then began end, began - interval '2 days'
       from clients, generate_series(1, 2500) n, lateral (select
         (array['active', 'active', 'active', 'draft', 'pending_signature', 'expired', 'cancelled'])[1 + n % 7]
           as status,
         current_date - n % 700 as began) planned
       returning id, status, value, start_date
     )
     insert into contract_installments (contract_id, name, amount, due_date, status, paid_at)
     select id, 'الدفعة ' || ($1::text[])[place], value / 4, due,
       case when is_paid then 'paid' when status = 'cancelled' then status else 'pending' end,
       case when is_paid then due end
     from made, generate_series(1, 4) place,
       lateral (select start_date + (place - 1) * 180 as due) planned,
       lateral (select status in ('active', 'expired') and due < current_date - 3 as is_paid) paid`,
    [ORDINALS],
  )
