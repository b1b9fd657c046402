/*
 * Pins down the figures and texts that the portal derives from what the server sends. Small
 * builders make partial projects and farms, cast to the full types, so a case names only the
 * fields it depends on. The cases centre on the difference between an amount that is 0 and one
 * that is hidden, which must come out as null and must not be recoverable from a sum. The rest
 * covers rounding, ages, tab switches, units of produce and the notes of a phase.
 */
import { ageText } from './age-text'
import { tabsOf } from './farm/farm-tabs'
import {
  type InvestorFarm,
  type InvestorFarmDetail,
  type InvestorProject,
  withProjectSums,
  workPhotos,
} from './farm/investor-farm'
import { visibleProjectMoney } from './farm/money'
import { parseStructuredNotes } from './farm/tabs/phase-notes'
import { harvestTexts } from './farm/tabs/reports-tab'
import { fmtCurrency } from './figures'
import { visibleFarmMoney, sumKnown } from './shown-sums'

/**
 * One record is the default, so a case about a project without records has to say so in its
 * `summary`, which is spread last.
 */
const project = (summary: object, fields: Partial<InvestorProject> = {}) =>
  ({ production_summary: { records_count: 1, ...summary }, ...fields }) as InvestorProject

// Rounding comes before the sign and the unit are chosen: -0.4 becomes 0 and loses its minus, and
// 999,999.6 becomes a full million.
test.each([
  [0, '$0'],
  [-0.4, '$0'],
  [-1500, '-$1,500'],
  [999_999.6, '$1م'],
  [2_500_000, '$2.5م'],
])('the portfolio writes %d as %s', (amount, text) => expect(fmtCurrency(amount, '$')).toBe(text))

test.each([
  [null, 'long', null],
  [0, 'short', '0 شهر'],
  [24, 'short', '2 س'],
  [14, 'long', '1 سنة و 2 شهر'],
  [14, 'compact', '1س 2ش'],
] as const)('%s months in the %s form', (months, form, text) =>
  expect(ageText(months, form)).toBe(text),
)

describe('hidden amounts that a server sends nevertheless', () => {
  // The server sends the costs of 100 although the project hides them. The revenue is a string, so
  // the sums must convert it and not join texts.
  const earns = project(
    { total_revenue: '900', total_costs: 100 },
    { show_costs_to_investor: false },
  )
  const spends = project(
    { total_revenue: 50, total_costs: 400 },
    { show_revenue_to_investor: false },
  )
  const open = project(
    { total_revenue: 30, total_costs: 70 },
    { data: { founding_capital: '12.5' } },
  )

  // In the third case only `open` shows both sides, so the net is 30 - 70 = -40, not 930 - 470. A
  // net of 460 would mix revenue and costs of different projects. A switch on the farm turns its
  // whole sum into null.
  test.each([
    [[earns, spends], null, { capital: 0, revenue: 900, costs: 400, net: null }],
    [[earns, project({})], null, { capital: 0, revenue: 900, costs: 0, net: null }],
    [[earns, spends, open], null, { capital: 12.5, revenue: 930, costs: 470, net: -40 }],
    [[open], { _farm_costs: false }, { capital: 12.5, revenue: 30, costs: null, net: null }],
    [[open], { _farm_profit: false }, { capital: 12.5, revenue: 30, costs: 70, net: null }],
  ])('are not in a farm’s sums (%#)', (projects, visibility, sums) =>
    expect(visibleFarmMoney(projects, visibility)).toEqual(sums),
  )

  // A visible profit is still worked out from hidden costs, 900 - 100 = 800. When both sides are
  // hidden, the server's `net_profit` is what remains to show.
  test('are not on a card, which may show the profit alone', () => {
    expect(visibleProjectMoney(earns)).toEqual({ revenue: 900, costs: null, profit: 800 })
    const hidden = { show_revenue_to_investor: false, show_costs_to_investor: false }
    expect(visibleProjectMoney(project({ net_profit: -5 }, hidden))).toEqual({
      revenue: null,
      costs: null,
      profit: -5,
    })
    expect(visibleProjectMoney({ ...open, show_profit_to_investor: false }).profit).toBeNull()
  })
})

const noRecords = { records_count: 0, total_revenue: 0, total_costs: 0 }
/**
 * Amounts entered on the project itself, apart from the totals of its records.
 */
const typed = { direct_cost: 300, revenues: [{ amount: '1000' }] }

// In the third case the typed cost is added to the recorded one, 4 + 300 = 304, but the typed
// revenue is not added to the recorded 9. The profit is therefore 9 - 304 = -295. The typed
// revenue of 1000 counts in the first case, where the records have none.
test.each<[object, Partial<InvestorProject>, object]>([
  [noRecords, { data: typed }, { revenue: 1000, costs: 300, profit: 700 }],
  [{ records_count: 0, total_revenue: 5 }, {}, { revenue: 5, costs: 0, profit: 5 }],
  [{ total_revenue: 9, total_costs: 4 }, { data: typed }, { revenue: 9, costs: 304, profit: -295 }],
  [
    noRecords,
    { data: { revenues: typed.revenues }, show_costs_to_investor: false },
    { revenue: 1000, costs: null, profit: null },
  ],
])('a project with the totals %j and %j shows %j', (summary, fields, totals) => {
  // `withProjectSums` has to run first, because it brings the typed amounts into the totals that
  // `visibleProjectMoney` then reads.
  expect(visibleProjectMoney(withProjectSums([project(summary, fields)])[0]!)).toEqual(totals)
})

// Missing costs that the project shows count as 0, giving a profit of 9. If they are hidden, their
// absence says nothing, so the profit is unknown and null.
test('a total that the server leaves out is 0 unless the project hides it', () => {
  const earned = { total_revenue: 9 }
  expect(visibleProjectMoney(project(earned))).toEqual({ revenue: 9, costs: 0, profit: 9 })
  expect(visibleProjectMoney(project(earned, { show_costs_to_investor: false }))).toEqual({
    revenue: 9,
    costs: null,
    profit: null,
  })
})

test('each switch hides its tab, and that of the tasks also their photos', () => {
  // Sets at most one switch to false. The only content is a finished task with one photo, which
  // the last check counts.
  const detailOf = (flow_type: string, hidden?: string): InvestorFarmDetail => ({
    farm: { flow_type, investor_visibility: hidden ? { [hidden]: false } : null } as InvestorFarm,
    projects: [],
    careTasks: [],
    generalTasks: [{ id: '1', title: 'رش', status: 'done', images: ['a.png'] }],
    establishment_phases: [],
    phases_summary: null,
  })
  const idsOf = (flow: string, hidden?: string) =>
    tabsOf(detailOf(flow, hidden)).map(({ id }) => id)
  // Lists the tabs that disappear when one switch is turned off, so a tab that the flow doesn't
  // have can't pass for a hidden one.
  const lost = (flow: string, hidden: string) =>
    idsOf(flow).filter((id) => !idsOf(flow, hidden).includes(id))

  // Switches and tabs don't match one to one: `inventory` needs both `projects` and `production`,
  // and some tabs have another id than their switch.
  expect(
    ['projects', 'tasks', 'care_plan', 'production', 'documents'].map((key) => lost('manage', key)),
  ).toEqual([
    ['projects', 'inventory'],
    ['tasks'],
    ['care'],
    ['inventory', 'farm_production'],
    ['files'],
  ])
  expect(lost('establish', 'phases')).toEqual(['phases'])
  expect([undefined, 'tasks'].map((key) => workPhotos(detailOf('manage', key)).length)).toEqual([
    1, 0,
  ])
})

// No farms at all add up to 0. One known count is enough for a sum, so `[null, 1]` gives 1, and
// only a list of nothing but nulls gives null.
test('a count that every farm hides is null, not 0', () =>
  expect([[], [2, 1], [null, 1], [null, null]].map((farms) => sumKnown(farms, (n) => n))).toEqual([
    0,
    3,
    1,
    null,
  ]))

test('production has a sum for each unit, however the kilogram is written', () => {
  // Both spellings of the kilogram fall under one unit, 1200 + 300.5 = 1500.5, and the 0 eggs
  // leave no text.
  const produce = [
    [1200, 'كغ'],
    [80, 'لتر'],
    [0, 'بيضة'],
    [300.5, 'كجم'],
  ]
  expect(
    harvestTexts(produce.map(([total_production, unit]) => project({ total_production, unit }))),
  ).toEqual(['1,500.5 كغ', '80 لتر'])
})

const structured = (fields: object) => JSON.stringify({ __structured: true, fields })

// The same `capacity` is counted in heads for a stable and in cubic metres for tanks. Blank
// strings are dropped but the number 0 stays, and a field without a known label shows its key.
// Notes with the marker but no filled field give `[]`; text without the marker, or that isn't
// JSON, gives null.
test.each([
  [
    'stable_building',
    structured({ capacity: 200 }),
    [{ label: 'الطاقة الاستيعابية', value: '200 رأس' }],
  ],
  ['tanks', structured({ capacity: '200', count: ' ' }), [{ label: 'السعة', value: '200 م³' }]],
  [
    'custom',
    structured({ gate_length: 2.5, depth: 0 }),
    [
      { label: 'طول الباب', value: '2.5 م' },
      { label: 'depth', value: '0' },
    ],
  ],
  ['tanks', structured({ count: '' }), []],
  ['tanks', '{"fields": {"count": 3}}', null],
  ['tanks', '{ خزانان', null],
])('the notes of a phase of type %s: %s', (phase_type, notes, facts) =>
  expect(parseStructuredNotes({ phase_type, notes })).toEqual(facts),
)
