/*
 * Checks the three ledgers on small records: which ones they add up, and which values a card
 * shows. The inputs are partial and pass through `toDailyRecord`, so each case names just the
 * fields that matter to it.
 */
import { type DailyRecord, toDailyRecord } from '@/features/farm-records'
import { COSTS, type Ledger, PRODUCTION, SALES } from './ledgers'

/**
 * Applies the ledger's own `includes` first, as the tab does, and flattens the lines so that a
 * total is followed by its shares.
 */
const totals = (ledger: Ledger, records: Partial<DailyRecord>[]) =>
  ledger
    .totals(records.map(toDailyRecord).filter(ledger.includes), '$')
    .flat()
    .map(({ value }) => value)

const general = { is_farm_general: true, general_note: 'وقود' }

// Sales are 1200.5 + 30 + 90 + 5000 = 6320.5. The animals' share is 1230.5, written as 1,231, and
// the nursery sale makes up the other 90. The general 5000 is in neither share. In production,
// 2.006 with a blank unit and 3 kilograms give 5.01, while the nursery sale's 10 and the quantity
// update's 180 are left out.
test('each ledger adds up its own records', () => {
  const records: Partial<DailyRecord>[] = [
    { sale_status: 'sold', total_revenue: '1200.5', project_category: 'livestock' },
    { sale_status: 'sold', total_revenue: 30, project_category: 'poultry' },
    { record_source: 'nursery_sale', total_revenue: 90, production_quantity: 10 },
    { total_revenue: 5000, extra_data: general },
    { costs_amount: '1500', extra_data: general },
    { sale_status: 'sold', costs_amount: 40, production_quantity: 2.006, production_unit: ' ' },
    { production_quantity: 3, production_unit: 'كغ ' },
    { production_quantity: 30, production_unit: 'لتر' },
    { production_quantity: 180, record_source: 'quantity_update' },
  ]
  expect(totals(SALES, records)).toEqual(['6,320.50 $', '1,231', '90'])
  expect(totals(COSTS, records)).toEqual(['1,540.00 $', '1,500', '40'])
  expect(totals(PRODUCTION, records)).toEqual(['30 لتر', '5.01 كغ'])
})

test.each<[Ledger, Partial<DailyRecord>, string[]]>([
  [
    SALES,
    { project_category: 'livestock', sale_quantity: 1, sale_price_per_unit: 9, total_revenue: 9 },
    ['9.00 $', '1 رأس'],
  ],
  [
    SALES,
    {
      project: { name: 'المنحل', project_type: 'apiary' },
      project_category: 'livestock',
      sale_quantity: 2,
    },
    ['2 خلية'],
  ],
  [
    SALES,
    { sale_quantity: 2, sale_price_per_unit: 9, notes: 'المشتري: علي' },
    ['2', '9.00 $', 'علي'],
  ],
  [SALES, { buyer_name: '', notes: 'المشتري: علي' }, []],
  [SALES, { total_revenue: 5, extra_data: general }, ['5.00 $', 'وقود']],
  [COSTS, { costs_amount: 5, extra_data: general, notes: 'أخرى' }, ['5.00 $', 'وقود']],
  [
    COSTS,
    {
      costs_amount: 5,
      costs_notes: '',
      notes: 'أخرى',
      operations_performed: ['irrigation', 'weeding'],
    },
    ['5.00 $', 'ري • تعشيب'],
  ],
])('a card shows only the values that its record has (%#)', (ledger, record, shown) => {
  // Lines without a value are dropped before the comparison. The cases with an empty `buyer_name`
  // or `costs_notes` show that an empty text still keeps `notes` from being used instead.
  const lines = ledger.lines(toDailyRecord(record), '$')
  expect(lines.map(({ value }) => value).filter(Boolean)).toEqual(shown)
})
