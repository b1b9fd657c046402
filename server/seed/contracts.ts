import type { Transaction } from '@electric-sql/pglite'
import { day, id, insert, time } from './rows'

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

export async function seedContracts(db: Transaction) {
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
}
