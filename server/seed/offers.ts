import type { Transaction } from '@electric-sql/pglite'
import { calcTotals, DEFAULT_VALIDITY_NOTE, lineTotal } from '../../src/features/offers/offer'
import { day, seedId, insert, time } from './rows'

const item = (description: string, quantity: number, unit_price: number) => ({
  description,
  unit: 'وحدة',
  quantity,
  unit_price,
  total: lineTotal({ quantity, unit_price }),
})

const irrigation = [
  item('شبكة ري بالتنقيط (دونم)', 40, 310),
  item('مضخة غاطسة 15 حصاناً', 2, 2450),
  item('خزان مياه 50 م³', 1, 3800),
]
const management = [item('أتعاب إدارة المزرعة (شهر)', 3, 15_000)]
const fence = [item('سياج شبكي (متر)', 850, 14.5), item('بوابات', 2, 900)]

const works = ['تجهيز أرض', 'سياج', 'شبكة ري', 'زراعة أشجار', 'مصدات رياح', 'كهرباء']
const wholeFarm = Array.from({ length: 60 }, (_, index) =>
  item(
    `${works[index % 6]} — القطاع ${Math.floor(index / 6) + 1}`,
    5 + ((index * 7) % 40),
    42.5 + (index % 6) * 35,
  ),
)

const clients = {
  rashed: 'عبد الله الراشد',
  mona: 'منى الخالدي',
  faisal: 'فيصل آل سعدون',
  waha: 'شركة الواحة الخضراء',
  salem: 'سالم باعشن',
  huda: 'هدى المنصور',
}

type Document = [
  number: string,
  status: string,
  client: keyof typeof clients,
  created: number,
  items: ReturnType<typeof item>[],
  discount?: number,
]

const documents: Document[] = [
  ['OFR-001', 'expired', 'faisal', -120, [item('بيوت محمية', 4, 7200)]],
  ['OFR-002', 'converted', 'mona', -95, irrigation, 5],
  ['OFR-003', 'paid', 'salem', -70, [item('تقليم أشجار الزيتون', 600, 4.5)]],
  ['OFR-004', 'rejected', 'waha', -52, [item('غرفة تبريد', 1, 26_500)]],
  ['OFR-005', 'cancelled', 'salem', -33, [item('خلايا نحل', 30, 120)]],
  ['OFR-006', 'accepted', 'faisal', -14, fence],
  ['OFR-007', 'under_review', 'waha', -8, wholeFarm, 7.5],
  ['OFR-008', 'sent', 'huda', -4, [item('دراسة جدوى مشتل زيتون', 1, 18_000)]],
  ['OFR-009', 'draft', 'rashed', -1, irrigation],
  ['INV-001', 'paid', 'rashed', -38, management],
  ['INV-002', 'cancelled', 'salem', -26, [item('رش وقائي (دونم)', 25, 38)]],
  ['INV-003', 'sent', 'mona', -9, [item('دفعة مرحلة شبكة الري', 1, 84_000)]],
  ['INV-004', 'paid', 'faisal', -3, fence, 10],
  ['INV-005', 'draft', 'waha', -2, management],
  ['RCP-001', 'paid', 'huda', -35, [item('دفعة مقدمة لتوريد شتلات', 1, 6500)]],
]

const TYPES: Record<string, string> = { OFR: 'offer', INV: 'invoice', RCP: 'receipt' }

function rowOf([offer_number, status, client, created, items, discount = 0]: Document) {
  const type = TYPES[offer_number.slice(0, 3)]
  const { subtotal, total } = calcTotals(items, discount, 15)
  return {
    offer_number,
    type,
    status,
    items,
    subtotal,
    total,
    client_id: seedId(`customer ${client}`),
    client_name: clients[client],
    discount_percent: discount,
    vat_percent: 15,
    notes: type === 'offer' ? DEFAULT_VALIDITY_NOTE : null,
    valid_until: type === 'offer' ? day(created + 15) : null,
    due_date: type === 'invoice' ? day(created + 14) : null,
    paid_at: status === 'paid' ? time(Math.min(created + 3, 0)) : null,
    created_by: seedId('account sales_agent'),
    created_at: time(created),
  }
}

const palmCare = [item('تلقيح النخيل (نخلة)', 420, 6), item('تكريب وتنظيف (نخلة)', 420, 4.5)]

const ofSubscriber = (number: string, status: string, created: number) => ({
  ...rowOf([number, status, 'salem', created, palmCare]),
  subscription_id: seedId('subscription oasis'),
  client_id: seedId('customer oasis investor'),
  client_name: 'صالح العفالق',
  created_by: seedId('account subscriber'),
})

const bank =
  'اسم البنك: بنك المزارعين\nرقم الحساب: 1234 5678 9012\nرقم الآيبان: SA00 0000 0000 1234 5678 9012'

export async function seedOffers(db: Transaction) {
  await insert(db, 'offers', [
    ...documents.map(rowOf),
    ofSubscriber('OFR-001', 'accepted', -20),
    ofSubscriber('INV-001', 'sent', -6),
  ])
  await insert(db, 'offer_templates', [
    {
      name: 'عرض سعر — OFR-002',
      description: DEFAULT_VALIDITY_NOTE,
      template_data: {
        type: 'offer',
        items: irrigation,
        notes: DEFAULT_VALIDITY_NOTE,
        vat_percent: 15,
      },
      use_count: 1,
      last_used_at: time(-1),
      created_at: time(-90),
    },
    {
      name: 'فاتورة — INV-001',
      template_data: { type: 'invoice', items: management, notes: '', vat_percent: 15 },
      created_at: time(-30),
    },
  ])
  // The subscriber company has no letterhead.
  await insert(db, 'company_settings', [
    {
      company_name_ar: 'شركة ترفيو للاستثمار الزراعي',
      company_name_en: 'TARVIO Agricultural Investment Co.',
      logo_url: '/files/demo/logo.png',
      phone: '+966 11 555 0100',
      email: 'info@tarvio.test',
      website: 'www.tarvio.test',
      address: 'الرياض، المملكة العربية السعودية',
      custom_footer: 'شكراً لتعاملكم معنا',
      cr_number: '1010000001',
      vat_number: '300000000000003',
      inv_show_payment_terms: true,
      inv_payment_terms: 'الدفع خلال 14 يوماً من تاريخ الفاتورة',
      inv_show_bank_details: true,
      inv_bank_details: bank,
      off_show_signature: true,
    },
  ])
}

/** Some years of business: 2,500 documents, numbered from 10000. */
export async function fillWithOffers(db: Transaction) {
  const models = documents.filter(([, , , , items]) => items !== wholeFarm)
  const rows = Array.from({ length: 2500 }, (_, index) => {
    const [number, status, client, , items] = models[index % models.length]!
    const created = -130 - Math.floor(index / 2)
    return rowOf([`${number.slice(0, 3)}-${10_000 + index}`, status, client, created, items])
  })
  await insert(db, 'offers', rows)
}
