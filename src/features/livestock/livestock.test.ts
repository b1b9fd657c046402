/*
 * Checks the functions that turn stored livestock records into counts, form values, sale rows and
 * sale texts. Plain records go straight in, without rendering or queries. Most expected values are
 * whole lists or joined strings, so they fix the order of the results as well as the numbers.
 */
import { birthOf } from './births/birth'
import { herdFigures, saleRows } from './herd/herd-figures'
import { headText, latestFirst, totalsByCategory } from './herd/sales'
import { healthValues } from './register/health'

test.each([
  ['أحياء', 2, { status: 'alive', live_count: 2, dead_count: 0, birth_type: 'twin' }],
  ['نافقة', 3, { status: 'dead', live_count: 0, dead_count: 3, birth_type: 'triplet' }],
  ['مباع', 9, { status: 'sold', live_count: 9, birth_type: 'quad' }],
])('a birth typed as «%s» with %i young', (status, count, birth) => {
  // `toMatchObject` compares only the keys given, so the sold case says nothing about
  // `dead_count`. Its 9 young also show that a number above four still gets the type `quad`.
  expect(birthOf({ date: '2026-01-05', count, status, offspring_tags: '' })).toMatchObject(birth)
})

test('the single values of an older record open as entries, unless it has a list', () => {
  // An empty list counts as no list, so the single value becomes an entry, with '' for the null
  // reason and the unknown date.
  const older = { treatment: 'بنسلين', treatment_reason: null, treatments: [] }
  expect(healthValues(older, 'جدري')).toEqual({
    treatments: [{ date: '', medicine: 'بنسلين', reason: '' }],
    vaccines: [{ date: '', type: 'جدري' }],
  })
  // Here a list exists, so the older single value is ignored and not added to it.
  const vaccines = [{ date: '2026-01-05', type: 'طاعون' }]
  expect(healthValues({ vaccines }, 'جدري').vaccines).toEqual(vaccines)
})

/**
 * With this summary the births raise both the total and the young, while the deaths lower only the
 * total. For sheep that is 10 + 4 - 1 = 13 in all and 4 lambs, and the ewes are 12 - 2 sold = 10.
 * For goats it is 9 + 4 - 1 = 12, with 2 + 4 = 6 kids.
 */
const recorded = {
  project_id: 'p',
  records_count: 2,
  total_births: 4,
  total_deaths: 1,
  total_eggs: 90,
}

// The two poultry cases differ only in the summary: eggs come from `total_eggs`, 90, unless the
// unit is the egg, when `total_production`, 175, is used. The two apiary cases show that honey
// reads as a dash until there is a summary, even though the project holds 20.
test.each([
  ['sheep', 30, null, undefined, 'الإجمالي 30, كباش 0, نعاج 0, حملان 30'],
  [
    'sheep',
    10,
    { sheep: { ewes: 12, ewes_sold: 2 } },
    recorded,
    'الإجمالي 13, كباش 0, نعاج 10, حملان 4',
  ],
  ['goat', 9, { does: 7, goat_kids: 2 }, recorded, 'الإجمالي 12, تيوس 0, ماعز 7, مواليد 6'],
  ['poultry', 5, { hens: 5 }, recorded, 'الإجمالي 8, ديوك 0, دجاج 5, صيصان 4, بيض 90'],
  [
    'poultry',
    5,
    { hens: 5 },
    { ...recorded, unit: 'بيضة', total_production: 175 },
    'الإجمالي 8, ديوك 0, دجاج 5, صيصان 4, بيض 175',
  ],
  ['apiary', 6, { honey_kg: 20 }, { project_id: 'p' }, 'خلايا 6, عسل (كجم) 20'],
  ['apiary', 6, { honey_kg: 20 }, undefined, 'خلايا 6, عسل (كجم) —'],
  ['horses', 4, {}, undefined, 'الإجمالي 4, فحول 0, أفراس 0, أمهار 0'],
])('the figures of %s', (project_type, quantity, data, summary, shown) => {
  const figures = herdFigures({ project_type, quantity, data }, summary)
  expect(figures.map(({ label, value }) => `${label} ${value}`).join(', ')).toBe(shown)
})

test('a sale row shows the number of its own kind, and offers animals without a group as well', () => {
  // Of 51 animals 1 is recorded as a dairy cow, which leaves 50 without a group. Each row offers
  // its own number plus those 50: 1 + 50 = 51 cows, and 0 + 50 for bulls and for calves.
  const rows = saleRows({ project_type: 'cows', quantity: 51, data: { dairy_cows: 1 } })
  expect(rows.map(({ saleType, count, available }) => [saleType, count, available])).toEqual([
    ['cow', 1, 51],
    ['bull', 0, 50],
    ['calf', 0, 50],
  ])
})

test('the history totals by category, and lists the latest first', () => {
  // The first sale has an amount that is no number, no category and no date: it adds 0, counts as
  // one head under '' and sorts last. The other two meet under one category, one by `sub_category`
  // and one by `category`, with '100' + 50 = 150 and 3 + 1 = 4 head.
  const sales = [
    { amount: 'كثير' },
    { category: 'أ', sub_category: 'ب', amount: '100', count: 3, date: '2026-01-01' },
    { category: 'ب', amount: 50, newborn_id: 'c', gender: 'female', date: '2026-02-01' },
  ]
  expect(totalsByCategory(sales)).toEqual([
    { category: 'ب', total: 150, head: 4 },
    { category: '', total: 0, head: 1 },
  ])
  expect(latestFirst(sales).map(headText)).toEqual(['أنثى', '3 رأس', '١ رأس'])
})
