/*
 * Checks what the daily form sends or refuses, mostly through `save`, which takes typed values and
 * returns either the request body or the refusal's message. With two arguments it stands for a new
 * record; a stored record as the third makes it an edit, and `false` after that makes it a refused
 * record sent again. The question about a forgotten price is not part of the body, so its test
 * runs the schema and the comparison of values itself.
 */
import { saveDailyForm as save } from '../../../../../testing/farm-years/daily-form'
import type { DailyRecord, DailyRecordCategory } from '@/features/farm-records'
import { changedValues } from '@/ui/forms/value-kinds'
import { isPriceForgotten } from './entry-body'
import { type DailyRecordForm, EMPTY_DAILY_FORM, entrySchema } from './entry-values'

test.each<[DailyRecordCategory, Partial<DailyRecordForm>, object]>([
  [
    'plant',
    { costs_amount: '١٬٥٠٠' },
    { costs_amount: '1500', sale_status: 'sold', sale_quantity: null, extra_data: null },
  ],
  [
    'plant',
    { production_quantity: '12.50', sale_price_per_unit: '٢٫٥' },
    { sale_quantity: '12.5', stored_quantity: null, sale_price_per_unit: '2.5' },
  ],
  [
    'plant',
    { production_quantity: '0.3', sale_status: 'split', sale_quantity: '0.1' },
    { sale_quantity: '0.1', stored_quantity: '0.2' },
  ],
  [
    'plant',
    { production_quantity: '10', sale_status: 'stored', sale_price_per_unit: 'غالٍ' },
    { stored_quantity: '10', sale_price_per_unit: null },
  ],
  [
    'livestock',
    { milk_quantity: '20', sale_status: 'stored' },
    {
      production_quantity: '20',
      production_unit: 'لتر',
      stored_quantity: '20',
      extra_data: {
        milk_quantity: '20',
        vaccine_animal_ids: null,
        births_count: null,
        newborns_list: null,
      },
    },
  ],
  [
    'poultry',
    { hatch_healthy_count: '٥٦', hatch_dead_count: '4' },
    { extra_data: { hatch_count: '60', hatch_dead_count: '4' } },
  ],
  [
    'poultry',
    { production_unit: 'بيضة', costs_amount: '5' },
    { production_quantity: null, production_unit: null },
  ],
  [
    'apiary',
    { hive_count: '٤٠' },
    { extra_data: { hive_count: '40', colony_added_source: 'swarm' } },
  ],
])('a new %s record with %j', (category, typed, body) => {
  // Keys that a row leaves out are not checked, but one expected as null must be present and null.
  expect(save(category, typed)).toMatchObject(body)
})

// A split must leave something on both sides: of 10 produced, selling 10 is refused, as is leaving
// the sold quantity empty. Eggs counted in `egg_count` don't replace the produced quantity that a
// price needs.
test.each<[DailyRecordCategory, Partial<DailyRecordForm>, string]>([
  ['plant', { record_date: '' }, 'التاريخ مطلوب'],
  ['plant', { costs_amount: 'كثير' }, 'اكتب رقماً'],
  ['plant', { sale_status: 'split', sale_quantity: '4' }, 'يجب إدخال كمية الإنتاج'],
  ['plant', { production_quantity: '10', sale_status: 'split' }, 'بين 0 وكامل الإنتاج'],
  [
    'plant',
    { production_quantity: '10', sale_status: 'split', sale_quantity: '10' },
    'بين 0 وكامل الإنتاج',
  ],
  ['nursery', { production_quantity: '5' }, 'يرجى اختيار الصنف'],
  ['poultry', { egg_count: '360', sale_price_per_unit: '0.8' }, 'يجب إدخال كمية الإنتاج'],
  ['livestock', { buyer_name: 'سعد' }, '«بيع من القطيع»'],
])('a %s record with %j is refused', (category, typed, message) => {
  // A body returned in place of a message fails here too, since `toContain` needs a string or a
  // list.
  expect(save(category, typed)).toContain(message)
})

/**
 * The empty form starts with «sold», so this quantity alone already means that all is sold without
 * a price.
 */
const harvested = { production_quantity: '10' }

// A typed price of 0 counts as none. Costs alone raise no question, because nothing was produced.
test.each<[Partial<DailyRecordForm>, boolean]>([
  [harvested, true],
  [{ ...harvested, sale_price_per_unit: '0' }, true],
  [{ ...harvested, sale_price_per_unit: '2' }, false],
  [{ ...harvested, sale_status: 'stored' }, false],
  [{ costs_amount: '5' }, false],
])('a new record with %j asks whether its price was forgotten: %s', (typed, asks) => {
  const form = { ...EMPTY_DAILY_FORM, record_date: '2026-03-01', ...typed }
  const entry = { category: 'plant', isEdit: false, hasNurseryItems: false } as const
  const values = entrySchema(entry).parse(form)
  // The preselected status equals that of the empty form, so it is not among the changes;
  // `isPriceForgotten` relies on that.
  const changes = changedValues(values, EMPTY_DAILY_FORM, form)
  expect(isPriceForgotten({ category: 'plant', unit: '', values, changes })).toBe(asks)
  // Whoever chose to sell all is not asked.
  const chosen = { ...changes, sale_status: values.sale_status }
  expect(isPriceForgotten({ category: 'plant', unit: '', values, changes: chosen })).toBe(false)
})

test('a refused sale of animals keeps its typed total until its price is changed', () => {
  // The total can't be worked out again from the rounded price: 7 × 171.43 is 1200.01, not the
  // 1200 that was typed.
  const sale = { sale_quantity: '7', sale_price_per_unit: '171.43', total_revenue: 1200 }
  expect(save('livestock', { notes: 'نقداً' }, sale, false)).toMatchObject(sale)
  // With a new price the old total would contradict it, so it must be left out.
  expect(save('livestock', { sale_price_per_unit: '170' }, sale, false)).not.toHaveProperty(
    'total_revenue',
  )
})

describe('an edit sends', () => {
  // Stored amounts are numbers while the form sends strings; 10 against «10» must not count as a
  // change.
  const harvest = {
    production_quantity: 10,
    sale_status: 'sold',
    sale_quantity: 10,
    sale_price_per_unit: 2,
  } as const

  // Several of these sales would be refused or completed if typed anew, such as a split that sells
  // 5 of 5. Somebody who only adds a note must neither be stopped by them nor alter them.
  test.each<Partial<DailyRecord>>([
    harvest,
    { record_source: 'stock_sale', sale_status: 'sold', sale_quantity: 2 },
    { sale_status: 'none', production_quantity: 5 },
    { sale_status: 'split', production_quantity: 5, sale_quantity: 5 },
    { sale_status: 'sold', sale_price_per_unit: 0.8, buyer_name: 'سعد' },
  ])('only the note of %j', (record) => {
    // `toEqual` also fails on additional keys, which is the point here.
    expect(save('plant', { notes: 'نقداً' }, record)).toEqual({ notes: 'نقداً' })
  })

  test('produced, sold and stored quantity together when one of them changes', () => {
    // Only the status was touched, yet the price is cleared as well, because stored goods have
    // none.
    expect(save('plant', { sale_status: 'stored' }, harvest)).toEqual({
      production_quantity: '10',
      sale_status: 'stored',
      sale_quantity: null,
      stored_quantity: '10',
      sale_price_per_unit: null,
    })
    expect(save('plant', { production_quantity: '' }, harvest)).toMatchObject({
      sale_quantity: null,
    })
  })

  test('a price alone if something was sold, otherwise the sale as well', () => {
    const price = { sale_price_per_unit: '3' }
    expect(save('plant', price, harvest)).toEqual(price)
    // This record has a quantity but no sale, so a price turns all 5 into sold ones.
    expect(save('plant', price, { sale_status: 'none', production_quantity: 5 })).toEqual({
      ...price,
      production_quantity: '5',
      sale_status: 'sold',
      sale_quantity: '5',
      stored_quantity: null,
    })
  })

  test('no price or buyer without a quantity, not even an old one if the status becomes «sold»', () => {
    const old = { sale_status: 'stored', buyer_name: 'سعد' } as const
    // The buyer was already stored, but choosing «sold» still demands a quantity.
    expect(save('plant', { sale_status: 'sold' }, old)).toContain('كمية الإنتاج')
    expect(save('plant', { buyer_name: 'علي' }, { costs_amount: 5 })).toContain('كمية الإنتاج')
  })

  test('the usual unit with the first harvest, but not with a later one', () => {
    const more = { production_quantity: '300' }
    expect(save('poultry', more, { costs_amount: 5 })).toMatchObject({ production_unit: 'بيضة' })
    // `harvest` has a quantity without a unit, and a later edit must not fill in the usual one.
    expect(save('poultry', more, harvest)).not.toHaveProperty('production_unit')
  })

  test('the chosen mother for newborns that have none', () => {
    // An empty `mother_id` counts as none, while a newborn's own mother is kept.
    const extra_data = { newborns_list: [{ mother_id: '' }, { mother_id: 'own' }] }
    expect(save('livestock', { mother_id: 'chosen' }, { extra_data })).toMatchObject({
      extra_data: { newborns_list: [{ mother_id: 'chosen' }, { mother_id: 'own' }] },
    })
  })

  test('the number hatched when the healthy chicks change, but not with a note alone', () => {
    const extra_data = { hatch_count: '60', hatch_healthy_count: '56', hatch_dead_count: '4' }
    // The stored 60 gives way to 46 + 4 = 50.
    expect(save('poultry', { hatch_healthy_count: '46' }, { extra_data })).toEqual({
      extra_data: { hatch_count: '50', hatch_healthy_count: '46', hatch_dead_count: '4' },
    })
    // The missing total could be worked out from 56 and 4, but neither count was edited, so it
    // stays missing.
    const old = { extra_data: { ...extra_data, hatch_count: null } }
    expect(save('poultry', { notes: 'نقداً' }, old)).toEqual({ notes: 'نقداً' })
  })

  test('the remaining animals when one is taken out of a treatment', () => {
    // The list is sent whole and replaces the stored one, so the removed animal is simply absent.
    const extra_data = { treatment_animal_ids: ['one', 'other'] }
    expect(save('livestock', { treatment_animal_ids: ['one'] }, { extra_data })).toEqual({
      extra_data: { treatment_animal_ids: ['one'] },
    })
  })

  test('the yield of a herd that was stored without a milk quantity', () => {
    // The yield is found only in `production_quantity` here, and «كغ» must survive although «لتر»
    // is the usual unit of a herd.
    expect(
      save('livestock', { sale_status: 'stored' }, { ...harvest, production_unit: 'كغ' }),
    ).toMatchObject({ production_quantity: '10', production_unit: 'كغ', stored_quantity: '10' })
  })

  test('`extra_data` with the keys that the form has no field for', () => {
    // A new herd record sets `births_count` and `newborns_list` to null; an edit has to carry the
    // stored ones along, since `extra_data` is sent as a whole.
    const extra_data = { births_count: '3', newborns_list: [{ id: 'A' }], feed_type: 'تبن' }
    expect(save('livestock', { feed_type: 'شعير' }, { extra_data })).toEqual({
      extra_data: { ...extra_data, feed_type: 'شعير' },
    })
  })
})
