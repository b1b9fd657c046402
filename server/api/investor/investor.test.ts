/*
 * Tests over a local server what customers get of their farms: sums in dollars, hidden figures,
 * the ages of trees, herds, tasks, care and equipment. Seeded accounts and data are shared by the
 * tests and changes to them stay, so most amounts are measured on fresh farms or as growth since a
 * starting point. newFarm makes such a farm for the investor, and watchPortfolio compares the
 * portfolio before and after.
 */
import { today } from '../../../src/lib/dates'
import { CURRENCY_OPTIONS } from '../../../src/lib/currencies'
import { startLocalServer } from '../../../testing/server/local-server'
import { signedIn } from '../../../testing/server/signed-in'
import { seedId } from '../../seed/rows'
import { DOLLAR_RATES } from '../dollar-rates'

type Ask = Awaited<ReturnType<typeof signedIn>>['ask']
type Task = { status: string; due_date: string; images: string[] }

let server: Awaited<ReturnType<typeof startLocalServer>>
let admin: Ask
let investor: Ask
let client: Ask
beforeAll(async () => {
  server = await startLocalServer()
  admin = (await signedIn(server, 'admin')).ask
  investor = (await signedIn(server, 'investor')).ask
  client = (await signedIn(server, 'client')).ask
})
afterAll(() => server.stop())

/**
 * Takes a function instead of the account's `ask`, because that is assigned in beforeAll, after
 * these helpers are made. Comparing the path together with the error makes a failure name the
 * request that caused it.
 */
const answered = (ask: () => Ask, method: string) => async (path: string, body?: object) => {
  const answer = await ask()(method, `/api${path}`, body)
  expect([path, answer.body?.error]).toEqual([path, undefined])
  return answer.body
}
const post = answered(() => admin, 'POST')
const patch = answered(() => admin, 'PATCH')
const remove = answered(() => admin, 'DELETE')
const read = answered(() => investor, 'GET')

/**
 * Gives each new farm a code of its own, since they end up on the same server.
 */
let farms = 0

async function newFarm(currency = 'USD') {
  const farm = { farm_code: `INV-${++farms}`, name: 'مزرعة', flow_type: 'manage', currency }
  const { id: farm_id } = await post('/farms', {
    farm: { ...farm, investor_id: seedId('customer rashed') },
    projects: [],
  })
  // Makes a project with one record of today, so its recorded sums are just the two amounts given.
  const project = async (revenue: number, costs: number, fields = {}) => {
    const made = { name: 'طماطم', project_type: 'tomato', ...fields }
    const { id: project_id } = await post(`/farms/${farm_id}/projects`, made)
    const record = { record_date: today(), total_revenue: revenue, costs_amount: costs }
    await post('/daily-records', { farm_id, project_id, ...record })
    return project_id as string
  }
  return { farm_id, project, page: () => read(`/investor/farms/${farm_id}`) }
}

/** By how many dollars revenue, costs and net have grown. Both paths have to give the same. */
async function watchPortfolio() {
  const figures = async () => {
    const [summary, dashboard] = [
      await read('/investor/summary'),
      await read('/investor/dashboard'),
    ]
    const sums = [summary.total_revenue, summary.total_costs, summary.net_profit]
    // Checked at each reading, so a difference between the two paths fails any test that watches
    // the portfolio.
    expect([dashboard.totalRevenue, dashboard.totalCosts, dashboard.netProfit]).toEqual(sums)
    return sums as number[]
  }
  // The investor has other farms already, so the tests compare with this start. Later calls still
  // measure from here, not from the call before.
  const before = await figures()
  return async () => (await figures()).map((sum, place) => Math.round(sum - before[place]!))
}

test('every currency that a farm can have has its rate', () => {
  // A currency without a rate gives undefined, which is not above 0 either, so it is listed as
  // well.
  expect(CURRENCY_OPTIONS.filter(({ value }) => !(DOLLAR_RATES[value]! > 0))).toEqual([])
})

test('the portfolio adds up what is shown, in dollars; a project that hides costs or revenue adds no profit', async () => {
  const { farm_id, project } = await newFarm('SAR')
  // Gives the portfolio a second currency before the start is measured, so the dashboard answers
  // in dollars like the summary.
  await newFarm('USD')
  const growth = await watchPortfolio()
  await project(3750, 750)
  await project(7500, 375, { show_costs_to_investor: false })
  await project(375, 1500, { show_revenue_to_investor: false })
  await remove(`/farms/${farm_id}/projects/${await project(9999, 9999)}`)
  // At 3.75 riyals to the dollar, revenue is (3750 + 7500) / 3.75 = 3000 and costs are (750 +
  // 1500) / 3.75 = 600. Profit comes from the first project alone: (3750 - 750) / 3.75 = 800. The
  // removed project adds nothing.
  expect(await growth()).toEqual([3000, 600, 800])

  await patch(`/farms/${farm_id}`, { investor_visibility: { _farm_costs: false } })
  // Without the farm's costs there is no profit either, but the revenue stays.
  expect(await growth()).toEqual([3000, 0, 0])
  await remove(`/farms/${farm_id}`)
  expect(await growth()).toEqual([0, 0, 0])
  expect((await investor('GET', `/api/investor/farms/${farm_id}`)).status).toBe(404)
})

test('farms of one currency keep it on the dashboard, and a figure that they all hide is null, not 0', async () => {
  const dashboard = async () => (await client('GET', '/api/investor/dashboard')).body
  const { primary_currency, totalRevenue, farms } = await dashboard()
  const summary = (await client('GET', '/api/investor/summary')).body
  expect([primary_currency, summary.has_multiple_currencies]).toEqual(['SAR', false])
  expect(totalRevenue).toBeGreaterThan(0)
  // The dashboard keeps riyals while the summary is in dollars, hence the division; rounding
  // allows a small difference.
  expect(summary.total_revenue).toBeCloseTo(totalRevenue / 3.75, 1)

  for (const farm of farms)
    await patch(`/farms/${farm.id}`, { investor_visibility: { _farm_profit: false } })
  expect(await dashboard()).toMatchObject({ totalRevenue, netProfit: null })
  for (const farm of farms)
    await patch(`/farms/${farm.id}`, { investor_visibility: { _farm_costs: false } })
  // Hiding the costs takes the profit away too, while the revenue is as before.
  expect(await dashboard()).toMatchObject({ totalRevenue, totalCosts: null, netProfit: null })
})

test('a farm’s page has no hidden amount, but always the capital, and the profit if it is shown', async () => {
  const { project, page } = await newFarm()
  const hidden = { show_costs_to_investor: false, show_revenue_to_investor: false }
  // These amounts differ from the recorded ones, so a leak would show where it came from.
  const data = { founding_capital: '4000', direct_cost: '7111', revenues: [{ amount: '7222' }] }
  await project(7555.5, 7333.25, { ...hidden, data })
  await project(900, 200, { show_profit_to_investor: false, area: 500, unit: 'sqm' })

  const { projects } = await page()
  const counts = { records_count: 1, total_production: 0, unit: null }
  expect(projects[0].data).toEqual({ founding_capital: '4000' })
  // The profit is 7555.5 - 7333.25 - 7111 = -6888.75: the typed direct cost counts, the founding
  // capital and the entry in `revenues` don't. toEqual also proves that the hidden totals are
  // missing.
  expect(projects[0].production_summary).toEqual({ ...counts, net_profit: -6888.75 })
  // 500 square metres are half a dunum.
  expect(projects[1].area).toBe(0.5)
  expect(projects[1].production_summary).toEqual({
    ...counts,
    total_revenue: 900,
    total_costs: 200,
  })
  expect(projects[0]).toMatchObject({ ...hidden, show_profit_to_investor: true })
})

test('money typed into a project counts, and is hidden with the rest of its money', async () => {
  const { farm_id, page } = await newFarm()
  const growth = await watchPortfolio()
  const data = { direct_cost: 300, production_entries: [{ quantity: '100', price: 10 }] }
  for (const flags of [{}, { show_costs_to_investor: false }])
    await post(`/farms/${farm_id}/projects`, {
      name: 'قمح',
      project_type: 'wheat',
      data,
      ...flags,
    })
  // Each project has a revenue of 100 * 10 = 1000 and costs of 300. Both revenues count, but costs
  // and profit come from the open project alone: 300 and 1000 - 300 = 700.
  expect(await growth()).toEqual([2000, 300, 700])
  const [open, hiding] = (await page()).projects
  // `total_costs` has recorded money alone, and nothing was recorded; the profit already includes
  // what was typed in.
  expect(open.production_summary).toMatchObject({ total_costs: 0, net_profit: 700 })
  expect(hiding.production_summary).not.toHaveProperty('total_costs')
})

test('trees are as old as their planting, other projects as their beginning', async () => {
  const { farm_id, page } = await newFarm()
  const [now, past] = [today(), '2015-01-01']
  const olives = { project_type: 'olive', name: 'زيتون' }
  for (const fields of [
    { ...olives, start_date: past, planting_date: now },
    { ...olives, start_date: past },
    { project_type: 'wheat', name: 'قمح', start_date: past, planting_date: now },
  ])
    await post(`/farms/${farm_id}/projects`, fields)
  const { projects } = await page()
  // The first olives go by their planting today, the second by their start, as no planting is
  // known. Wheat takes the earlier of its two dates.
  expect(projects.map(({ age_months }: { age_months: number }) => age_months > 100)).toEqual([
    ...[false, true, true],
  ])
  expect(projects[0]).toMatchObject({ age_months: 0, in_production: false })
})

test('a herd counts without the sold, and with the young that were born', async () => {
  const { farm_id, project, page } = await newFarm()
  // 4 - 1 rams, 30 ewes, 6 lambs and the 2 births recorded below make the 41 expected. The
  // quantity of 40 knows neither the sale nor the births.
  const data = { sheep: { rams: 4, rams_sold: 1, ewes: 30, lambs: 6 } }
  const project_id = await project(0, 0, { project_type: 'sheep', quantity: 40, data })
  const extra_data = { births_count: '2' }
  await post('/daily-records', { farm_id, project_id, record_date: today(), extra_data })
  expect((await page()).projects[0]).toMatchObject({
    headcount: 41,
    data: { livestock_summary: { rams: 3, ewes: 30, lambs: 6, newborns_count: 2 } },
  })
})

test('the farm’s tasks come without the cancelled, and without what is meant for staff', async () => {
  const farm = seedId('farm مزرعة الوفاء')
  const tasks = async () => (await read(`/investor/farms/${farm}`)).generalTasks as Task[]
  const shown = await tasks()
  expect(new Set(shown.map(({ status }) => status))).toEqual(
    new Set(['pending', 'in_progress', 'completed']),
  )
  // Compares the exact names and order, so a column added to the query fails here before customers
  // see it by accident.
  expect(Object.keys(shown[0]!).join(' ')).toBe(
    'id title description status priority due_date completed_at images',
  )

  // The list counts the tasks due this year, while the page has those of other years too.
  const thisYear = shown.filter(({ due_date }) => due_date.startsWith(today().slice(0, 4)))
  const listed = (await read('/investor/farms')).farms.find(({ id }: { id: string }) => id === farm)
  expect(listed.current_year_total).toBe(thisYear.length)
  // The four counts must not overlap or leave a task out.
  expect(listed.tasksActive + listed.tasksPending + listed.tasksDone + listed.tasksUpcoming).toBe(
    thisYear.length,
  )

  // Makes sure that there are images to hide; otherwise the last check would pass without proving
  // anything.
  expect(shown.flatMap(({ images }) => images)).not.toEqual([])
  await patch(`/farms/${farm}`, { investor_visibility: { tasks: false } })
  expect((await tasks()).flatMap(({ images }) => images)).toEqual([])
})

test('finished care still counts when its month is archived, deleted care does not', async () => {
  const { farm_id, page } = await newFarm()
  // Plans care in a past month, which can then be archived, and returns the id for the deletion.
  const plan = async (status: string) => {
    const task = await post(`/farms/${farm_id}/care-tasks`, {
      title: 'ري',
      scheduled_date: '2020-03-05',
    })
    await patch(`/care-tasks/${task.id}`, { status })
    return task.id
  }
  await plan('completed')
  await plan('pending')
  await remove(`/care-tasks/${await plan('pending')}`)
  await post(`/farms/${farm_id}/care-tasks/archive-month`, { yearMonth: '2020-03' })

  // The completed and the pending task remain after the archiving; the third was deleted before
  // it.
  expect((await page()).careTasks).toHaveLength(2)
  // Relies on the newest farm being first in the list.
  expect((await read('/investor/farms')).farms[0]).toMatchObject({
    id: farm_id,
    careDoneCount: 1,
    carePendingCount: 1,
  })
})

test('nobody else gets an investor’s farm', async () => {
  const path = `/api/investor/farms/${seedId('farm مزرعة الوفاء')}`
  // The owner gets the farm, another customer is told that it doesn't exist, and staff are refused
  // by role.
  const statuses = [investor, client, admin].map(async (ask) => (await ask('GET', path)).status)
  expect(await Promise.all(statuses)).toEqual([200, 404, 403])
})

test('an investor gets the equipment of their own farms, without prices, unless it is hidden', async () => {
  const equipment = async (): Promise<{ farms: { name: string } }[]> =>
    (await read('/investor/assets')).farm_equipment
  const farms = async () => new Set((await equipment()).map(({ farms }) => farms.name))
  expect(await farms()).toEqual(new Set(['مزرعة الوفاء', 'مزرعة الريان']))
  // Searches the whole answer as text, so a key at any depth with `price` in its name is found.
  expect(JSON.stringify(await equipment())).not.toContain('price')
  await patch(`/farms/${seedId('farm مزرعة الوفاء')}`, {
    investor_visibility: { equipment: false },
  })
  expect(await farms()).toEqual(new Set(['مزرعة الريان']))
})
