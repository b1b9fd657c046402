/*
 * Tests farm money through the HTTP routes: summaries, the archive, general entries and what
 * investors may see. Most tests build a fresh farm with farmWithMoney, whose fixed amounts explain
 * the expected totals, then change something and read the sums again. The server and its data are
 * shared by the tests, so farms get their own codes, and company-wide totals are compared before
 * and after.
 */
import { projectEntrySums } from '../../../src/features/farm-records/project/project-sums'
import { sumOf } from '../../../src/lib/amount'
import { today } from '../../../src/lib/dates'
import { startLocalServer } from '../../../testing/server/local-server'
import { signedIn } from '../../../testing/server/signed-in'
import { seedId } from '../../seed/rows'

type Ask = Awaited<ReturnType<typeof signedIn>>['ask']

let server: Awaited<ReturnType<typeof startLocalServer>>
let admin: Ask
/**
 * This client reads tables directly, so a test can check what a query outside the app's own routes
 * returns.
 */
let tables: Awaited<ReturnType<typeof signedIn>>['client']
let investor: Ask
beforeAll(async () => {
  server = await startLocalServer()
  const person = await signedIn(server, 'admin')
  ;[admin, tables] = [person.ask, person.client]
  investor = (await signedIn(server, 'investor')).ask
})
afterAll(() => server.stop())

async function post(path: string, body: object) {
  const answer = await admin('POST', `/api${path}`, body)
  // The path stands on both sides so that a failure shows which request went wrong.
  expect([path, answer.body?.error]).toEqual([path, undefined])
  return answer.body
}

/**
 * Counting up gives each farm a code of its own, such as FIN-1 and FIN-2, within the shared
 * database.
 */
let farms = 0

/** A farm of the demonstration investor with money of every kind. */
async function farmWithMoney() {
  const farm = { farm_code: `FIN-${++farms}`, name: 'مزرعة', flow_type: 'manage', land_price: 9000 }
  const { id: farm_id } = await post('/farms', {
    farm: { ...farm, investor_id: seedId('customer rashed') },
    projects: [],
  })
  const path = `/farms/${farm_id}`
  // The capital is sent as text, as a form would send it, and must still count as 4000 in the
  // founding total.
  const project = { name: 'طماطم', project_type: 'tomato', data: { founding_capital: '4000' } }
  const { id: project_id } = await post(`${path}/projects`, project)
  const record = (fields: object) => post('/daily-records', { farm_id, project_id, ...fields })
  // The three records of the project bring costs of 100, revenue of 10 × 70 = 700, and a harvest
  // of 5 that is stored and has no money. Their dates differ in month and year for the archive's
  // filters.
  await record({ record_date: '2020-03-01', costs_amount: 100, sale_status: 'sold' })
  await record({ record_date: '2020-04-01', sale_quantity: 10, sale_price_per_unit: 70 })
  await record({ record_date: '2019-04-01', production_quantity: 5, stored_quantity: 5 })
  // The amount is rounded to 20.01 when booked, and the spaces around the note are removed. With
  // the project's 100 this makes total costs of 120.01.
  await post('/general-daily-entry', { farm_id, kind: 'cost', amount: 20.005, note: ' وقود ' })
  // Neither general entry names a date or a project, so both fall on today and belong to the farm
  // as a whole. This one lifts revenue from 700 to 750.
  await post('/general-daily-entry', { farm_id, kind: 'revenue', amount: 50, note: 'إيجار' })
  await post('/services', {
    farm_id,
    title: 'رش',
    scheduled_date: '2020-01-01',
    service_type: 'spraying',
    cost: 7,
  })
  const pump = await post(`${path}/equipment`, { name: 'مضخة' })
  await post(`${path}/equipment/${pump.id}/maintenance-logs`, {
    date: '2020-01-01',
    type: 'repair',
    cost: 3,
  })
  // The fence appears as an item and as a phase, each with 300, and must count once. The pumps
  // have no phase here, so their 60 counts as infrastructure.
  await post(`${path}/infrastructure`, { item_type: 'fencing', label: 'السياج', cost: 300 })
  await post(`${path}/phases`, { phase_type: 'fencing', title: 'السياج', phase_cost: 300 })
  await post(`${path}/infrastructure`, { item_type: 'pumps', label: 'المضخات', cost: 60 })
  return {
    farm_id,
    project_id,
    // The object sent replaces the farm's earlier settings: a key left out is no longer hidden, on
    // which the investor test relies.
    hide: (investor_visibility: object) => admin('PATCH', `/api${path}`, { investor_visibility }),
    summary: async (as = admin) => (await as('GET', `/api/farm-history/${farm_id}/summary`)).body,
    archive: async (query: string, as = admin) =>
      (await as('GET', `/api/farm-archive/${farm_id}?${query}`)).body,
  }
}

test('the summary counts every cost once, and its lists add up to their totals', async () => {
  const farm = await farmWithMoney()
  // Daily costs are 120.01 + 7 + 3 = 130.01, and establishment is 4000 + 60 + 300 = 4360, together
  // 4490.01. Net profit is 750 − 120.01 = 629.99, so it leaves out services, maintenance and
  // establishment. The land price is reported but is part of no total.
  expect(await farm.summary()).toMatchObject({
    total_records: 5,
    total_revenue: 750,
    total_costs: 120.01,
    services_cost: 7,
    maintenance_cost: 3,
    daily_total_costs: 130.01,
    land_price: 9000,
    infra_cost: 60,
    phase_cost: 300,
    founding_total: 4000,
    establishment_costs: 4360,
    grand_total_costs: 4490.01,
    net_profit: 629.99,
    ops_items: [
      { project_name: 'طماطم', total_cost: 100 },
      { project_name: 'قيود عامة', total_cost: 20.01 },
    ],
    maintenance_items: [{ equipment_name: 'مضخة', total_cost: 3 }],
    general_entries: [
      { kind: 'revenue', amount: 50 },
      { kind: 'cost', amount: 20.01, note: 'وقود' },
    ],
  })
})

/** The entries of projects, as people type them and as older versions may have stored them. */
const PROJECT_ENTRIES: Record<string, unknown>[] = [
  {
    cost_method: 'detailed',
    costs: [{ amount: '30' }, { amount: ' 12.375 د.ك' }, { amount: 'كثير' }, {}, 'خطأ'],
    direct_cost: '999',
    production_entries: [
      { date: '2020-02-01', quantity: '10', price: '.25' },
      { date: 'أمس', quantity: 4, price: 2 },
      { quantity: '7', price: '' },
    ],
  },
  { cost_method: 'direct', costs: [{ amount: 7 }], direct_cost: '1e2' },
  { costs: null, direct_cost: 5.5, revenues: [{ amount: 70 }] },
]

test('a project’s entries count in the company’s totals, but not in a farm’s: the app adds them there', async () => {
  const farm = { farm_code: 'FIN-K', name: 'مزرعة', flow_type: 'manage', currency: 'KWD' }
  const totals = async () => {
    const { total_revenue, total_cost } = (await admin('GET', '/api/dashboard/kpis')).body
    return [total_revenue, total_cost]
  }
  // Other farms already count in the company's totals, so only the difference made by this farm
  // can be checked.
  const [revenueBefore, costsBefore] = await totals()
  const { id: farm_id } = await post('/farms', { farm, projects: [] })
  const path = `/farms/${farm_id}/projects`
  const houses = []
  for (const data of PROJECT_ENTRIES)
    houses.push(await post(path, { name: 'بيت', project_type: 'greenhouse', data }))
  const [house, ...others] = houses
  const place = { farm_id, project_id: house.id, record_date: '2020-03-01' }
  await post('/daily-records', { ...place, costs_amount: 120.125 })
  const [revenue, costs] = await totals()
  // The expected sums come from the app's own function, so the server and the app must read oddly
  // typed entries alike.
  const typed = PROJECT_ENTRIES.map(projectEntrySums)
  // The farm keeps its amounts in KWD while the company's totals are converted, hence the
  // division. One digit of precision leaves room for rounding, up to a difference of 0.05.
  expect(revenue - revenueBefore).toBeCloseTo(sumOf(typed, (sums) => sums.revenue) / 0.307, 1)
  // Costs also contain the daily record of 120.125, which is not among the typed entries.
  expect(costs - costsBefore).toBeCloseTo((sumOf(typed, (sums) => sums.costs) + 120.125) / 0.307, 1)

  // With the other two projects deleted, one summary is left to compare, that of the house.
  for (const { id } of others) await admin('DELETE', `/api${path}/${id}`)
  // Only the daily record counts here, although the house has typed costs and production. The
  // third decimal must survive, as the farm's currency is KWD.
  const money = { total_costs: 120.125, total_revenue: 0 }
  const ofProjects = await admin('GET', `/api/farm-history/${farm_id}/project-summaries`)
  expect(ofProjects.body).toMatchObject([{ ...money, records_count: 1 }])
  const summary = async () => (await admin('GET', `/api/farm-history/${farm_id}/summary`)).body
  expect(await summary()).toMatchObject({
    ...money,
    total_records: 1,
    net_profit: -120.125,
    ops_items: [{ project_name: 'بيت', total_cost: 120.125 }],
  })
  const ofYear = await admin('GET', `/api/farm-archive/${farm_id}?year=2020`)
  expect(ofYear.body.summary).toEqual({
    total_records: 1,
    total_revenue: 0,
    net_profit: -120.125,
  })

  // A project in the recycle bin hides its records and its money until it is restored.
  const listed = async () => {
    const { body } = await admin('GET', `/api/daily-records?farm_id=${farm_id}`)
    // The direct table read must hide the records too, not just the app's route.
    const rows = await tables.from('daily_records').select('id').eq('farm_id', farm_id)
    return [body.records.length, rows.data?.length]
  }
  await admin('DELETE', `/api${path}/${house.id}`)
  expect([await listed(), await summary()]).toMatchObject([
    [0, 0],
    { total_records: 0, total_costs: 0 },
  ])
  // Restoring the project alone must bring back its record and its costs, without restoring the
  // record separately.
  await post('/trash/restore', { type: 'farm_projects', id: house.id })
  expect([await listed(), await summary()]).toMatchObject([[1, 1], { total_records: 1, ...money }])
})

test('a section’s changed cost reaches the total without a sync', async () => {
  const farm = await farmWithMoney()
  const path = `/api/farms/${farm.farm_id}`
  // Only the first row of each list is taken. The fence was created before the pumps, and the
  // fencing phase is the only one so far.
  const [{ id: fence }] = (await admin('GET', `${path}/infrastructure`)).body
  const [{ id: phase }] = (await admin('GET', `${path}/phases`)).body
  // The new phase has the same 60 as the pumps of its section, so the total stays at 4360 before
  // the steps begin.
  await post(`/farms/${farm.farm_id}/phases/sync`, { phase_type: 'pumps_filters', phase_cost: 60 })
  // Each total builds on the step before, so the order matters. The fence rises from 300 to 500,
  // which adds 200 to 4360. Filters add 40, and typing 550 on the phase adds the 50 beyond its
  // section. Sending the same cost again changes nothing. Deleting the fence takes away 500 but
  // leaves those 50, so a new fence of 3 gives 4153.
  const steps: [Parameters<Ask>, number][] = [
    [['PATCH', `${path}/infrastructure/${fence}`, { cost: 500 }], 4560],
    [['POST', `${path}/infrastructure`, { item_type: 'filters', cost: 40 }], 4600],
    [['PATCH', `${path}/phases/${phase}`, { phase_cost: 550 }], 4650],
    [['PATCH', `${path}/infrastructure/${fence}`, { status: 'completed', cost: 500 }], 4650],
    // What was typed on the phase beyond its section stays.
    [['DELETE', `${path}/infrastructure/${fence}`], 4150],
    [['POST', `${path}/infrastructure`, { item_type: 'fencing', cost: 3 }], 4153],
  ]
  for (const [request, total] of steps) {
    await admin(...request)
    // The request is compared along with the total so that a failure names its step.
    expect([request, (await farm.summary()).establishment_costs]).toEqual([request, total])
  }
})

test('a general entry that arrives late keeps its day', async () => {
  const farm = await farmWithMoney()
  const entry = { kind: 'cost', amount: 9, note: 'كهرباء', date: '2021-12-31' }
  await post('/general-daily-entry', { farm_id: farm.farm_id, ...entry })
  // The farm's other two general entries carry today's date, so this older one comes last in a
  // list that begins with the newest.
  expect((await farm.summary()).general_entries.at(-1)).toMatchObject(entry)
})

test('an investor gets the farm’s sums without what farm, project or phase hides', async () => {
  const farm = await farmWithMoney()
  const whole = await farm.summary()
  // At first the investor misses only the phase: 4360 − 300 = 4060 and 4490.01 − 300 = 4190.01.
  // The flag tells that costs are left out, and the grand net profit is absent. An undefined value
  // here means a missing key, because toEqual treats the two alike.
  const withoutPhase = {
    ...whole,
    phase_items: [],
    phase_cost: 0,
    establishment_costs: 4060,
    grand_total_costs: 4190.01,
    omits_costs: true,
    grand_net_profit: undefined,
  }
  expect(await farm.summary(investor)).toEqual(withoutPhase)

  // Each call sets all three flags, so whatever isn't named is shown again, and a call without
  // names shows everything.
  const hideOfProject = (...hidden: string[]) =>
    admin('PATCH', `/api/farms/${farm.farm_id}/projects/${farm.project_id}`, {
      show_costs_to_investor: !hidden.includes('costs'),
      show_revenue_to_investor: !hidden.includes('revenue'),
      show_profit_to_investor: !hidden.includes('profit'),
    })
  // Net profit stands in each row because it is built from revenue and costs: hiding either one
  // must remove it as well.
  const sumsWith = {
    costs: ['total_costs', 'daily_total_costs', 'grand_total_costs', 'ops_items', 'net_profit'],
    revenue: ['total_revenue', 'net_profit'],
    profit: ['net_profit'],
  }
  for (const [figure, sums] of Object.entries(sumsWith)) {
    await hideOfProject(figure)
    const summary = await farm.summary(investor)
    // The sides are swapped on purpose: each figure that the investor still gets must equal the
    // one from before. A sum may vanish, but it must not shrink to the visible part, which would
    // look like a true total.
    expect(withoutPhase).toMatchObject(summary)
    for (const sum of sums) expect(summary).not.toHaveProperty(sum)
  }

  await hideOfProject('costs', 'revenue', 'profit')
  const ofProject = await farm.archive(`project_id=${farm.project_id}`, investor)
  // The number of records isn't hidden, only the money in them.
  expect(ofProject.summary).toEqual({ total_records: 3 })

  // No filter reveals an amount that the project hides.
  for (const query of ['month=2020-04', 'month=2020-03&operation_type=costs']) {
    const { summary } = await farm.archive(query, investor)
    // A revenue of 0 and a missing one are both accepted, since neither gives anything away.
    expect([summary.total_revenue || 0, summary.net_profit]).toEqual([0, undefined])
  }

  // The project still hides its money at this point, so with the farm's own costs and revenue
  // hidden too, only the count remains.
  await farm.hide({ _farm_costs: false, _farm_revenue: false })
  expect(await farm.summary(investor)).toEqual({ total_records: 5, general_entries: [] })
  // Once the project hides nothing, profit returns although the farm's costs and revenue stay
  // hidden. The grand net profit is 750 − 4490.01 = −3740.01, with the phase's cost included.
  await hideOfProject()
  expect(await farm.summary(investor)).toEqual({
    total_records: 5,
    general_entries: [],
    net_profit: 629.99,
    grand_net_profit: -3740.01,
  })

  await hideOfProject('costs', 'revenue', 'profit')
  // The two records are the project's cost of 100 and the farm's general cost of 20.01; the farm's
  // settings from before still hide their money.
  expect((await farm.archive('operation_type=costs', investor)).summary).toEqual({
    total_records: 2,
  })

  // These settings take the place of the earlier ones, so the farm's costs and revenue are visible
  // again and only its profit is hidden.
  await farm.hide({ _farm_profit: false })
  expect(Object.keys(await farm.summary(investor)).join()).not.toContain('profit')
  // This month holds just the two general entries. The project still hides its money, but its
  // records lie in 2019 and 2020, so the revenue of 50 is shown and only the net is missing.
  expect((await farm.archive(`month=${today().slice(0, 7)}`, investor)).summary).toEqual({
    total_records: 2,
    total_revenue: 50,
  })
  // None of these settings touches the amounts themselves, so the admin sees the same summary as
  // at the start.
  expect(await farm.summary()).toEqual(whole)
})

test('the archive filters and pages its records, and sums all pages', async () => {
  const farm = await farmWithMoney()
  // Each filter stands beside the number of farmWithMoney's five records that it should find.
  // Costs match 2, one from the project and one general entry. The admin entered all five, and the
  // employee none.
  const totals = {
    'year=2020': 2,
    'month=2020-04': 1,
    'year=2020&operation_type=sale': 1,
    'year=2019&operation_type=storage': 1,
    'operation_type=production': 1,
    'operation_type=costs': 2,
    [`project_id=${farm.project_id}`]: 3,
    [`employee_id=${seedId('account admin')}`]: 5,
    [`employee_id=${seedId('account employee')}`]: 0,
  }
  for (const [query, count] of Object.entries(totals)) {
    const { total, records } = await farm.archive(query)
    // All matches fit on one page here, so the total and the length of the list must agree.
    expect([query, total, records.length]).toEqual([query, count, count])
  }
  // The newest record comes first, so skipping one leaves that of March. The sums still cover both
  // records of 2020: 700 − 100 = 600. The stock of 5 comes from 2019 and shows that the year
  // doesn't filter it.
  expect(await farm.archive('limit=1&offset=1&year=2020')).toMatchObject({
    records: [{ record_date: '2020-03-01' }],
    summary: { total_records: 2, total_revenue: 700, net_profit: 600 },
    inventory: [{ current_stock: 5 }],
    employees: [{ id: seedId('account admin') }],
  })
})

test('a general entry needs staff, an amount and a note; only those who see a farm see its money', async () => {
  const farm_id = seedId('farm مزرعة الوفاء')
  const entry = { farm_id, kind: 'cost', amount: 5, note: 'وقود' }
  const status = async (as: Ask, changes: object) =>
    (await as('POST', '/api/general-daily-entry', { ...entry, ...changes })).status
  // Each change spoils one field of a valid entry. The amount 0.001 is positive but rounds to 0,
  // the note is blank once trimmed, and February has no 30th day.
  for (const changes of [
    { amount: 0.001 },
    { amount: -1 },
    { note: ' ' },
    { kind: 'gift' },
    { date: '2020-02-30' },
  ])
    expect(await status(admin, changes)).toBe(400)
  // The investor sends a valid entry, so the refusal rests on being a customer.
  expect(await status(investor, {})).toBe(403)

  const stranger = (await signedIn(server, 'subscriber')).ask
  // The subscriber isn't refused as a customer but gets 404, the answer for a farm that isn't
  // found, and the reading routes below answer alike.
  expect(await status(stranger, {})).toBe(404)
  for (const path of [`history/${farm_id}`, `history/${farm_id}/summary`, `archive/${farm_id}`])
    expect((await stranger('GET', `/api/farm-${path}`)).status).toBe(404)
})
