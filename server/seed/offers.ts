import type { Transaction } from '@electric-sql/pglite'
import { day, id, insert, time } from './rows'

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

export async function seedOffers(db: Transaction) {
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
}
