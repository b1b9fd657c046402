/*
 * Tests the company's figures and alerts through the API of a local server. Most tests measure how
 * the figures change while some work is done, because the database already holds data and is
 * shared by all tests here. `changesAfter` does this with two calls of `figures`, which also
 * checks that both dashboard routes agree.
 */
import { addDays, monthOf, today } from '../../../src/lib/dates'
import { startLocalServer } from '../../../testing/server/local-server'
import { signedIn } from '../../../testing/server/signed-in'

let server: Awaited<ReturnType<typeof startLocalServer>>
let admin: Awaited<ReturnType<typeof signedIn>>
beforeAll(async () => {
  server = await startLocalServer()
  admin = await signedIn(server, 'admin')
})
afterAll(() => server.stop())

/**
 * Sends a request as the admin. The path is compared along with the error, so that a failure shows
 * which request it was.
 */
async function ask(method: string, path: string, body?: unknown) {
  const answer = await admin.ask(method, `/api${path}`, body)
  expect([path, answer.body?.error]).toEqual([path, undefined])
  return answer.body
}

/**
 * The summary gives its amounts as texts, hence the `Number`. The revenue by currency is spread
 * among the other figures, so a currency such as `SAR` appears as a figure of its own.
 */
async function figures() {
  const { contract_revenue_by_currency, ...money } = await ask(
    'GET',
    '/dashboard/financial-summary',
  )
  const kpis = await ask('GET', '/dashboard/kpis')
  const totals = [money.total_revenue, money.total_costs, money.net_profit].map(Number)
  expect([kpis.total_revenue, kpis.total_cost, kpis.net]).toEqual(totals)
  return { ...kpis, ...money, ...contract_revenue_by_currency } as Record<string, number>
}

/** By how much each figure changes; unchanged ones are left out. */
async function changesAfter(work: () => Promise<unknown>) {
  const before = await figures()
  await work()
  // A figure that wasn't there before counts from 0, such as a currency with its first paid
  // installment. `toFixed` removes the tiny remainders of floating-point subtraction, which would
  // otherwise look like changes.
  return Object.fromEntries(
    Object.entries(await figures())
      .map(([name, after]) => [name, Number((after - (before[name] ?? 0)).toFixed(2))])
      .filter(([, difference]) => difference !== 0),
  )
}

/**
 * The farm keeps its accounts in riyals, so that the tests also cover the conversion into dollars.
 */
async function newFarm() {
  const { code } = await ask('GET', '/farms/next-code')
  const farm = { farm_code: code, name: `مزرعة ${code}`, currency: 'SAR' }
  return (await ask('POST', '/farms', { farm })) as { id: string; name: string }
}

const alerts = async () =>
  (await admin.client.rpc('evaluate_smart_alerts')).data as Record<string, string>[]

test('only managers get the figures, each of their own company', async () => {
  for (const account of ['sales_agent', 'engineer', 'investor']) {
    const { ask } = await signedIn(server, account)
    for (const path of ['kpis', 'financial-summary'])
      expect((await ask('GET', `/api/dashboard/${path}`)).status).toBe(403)
  }
  const subscriber = await signedIn(server, 'subscriber')
  const theirs = async () => (await subscriber.ask('GET', '/api/dashboard/kpis')).body
  const before = await theirs()
  // The new farm and its cost belong to the admin's company. If the subscriber's figures reached
  // beyond their own company, they would change here.
  const { id: farm_id } = await newFarm()
  await ask('POST', '/general-daily-entry', { farm_id, kind: 'cost', amount: 75, note: 'وقود' })
  expect(await theirs()).toEqual(before)
  expect(before.subscribers_count).toBe(0)
  expect((await figures()).subscribers_count).toBeGreaterThan(0)
})

test('everything on a farm counts in dollars, until the farm is archived', async () => {
  let farm = { id: '', name: '' }
  const added = await changesAfter(async () => {
    farm = await newFarm()
    const [farm_id, path] = [farm.id, `/farms/${farm.id}`]
    await ask('POST', `${path}/projects`, { name: 'طماطم', project_type: 'tomato' })
    // The rate is 3.75 riyals to the dollar: 3750 of costs become 1000, and 37,500 of revenue
    // become 10,000. The phase, the infrastructure and the maintenance below give 200, 100 and 20,
    // so the costs are 1320 and the net is 8680.
    for (const [kind, amount] of [
      ['cost', 3750],
      ['revenue', 37_500],
    ])
      await ask('POST', '/general-daily-entry', { farm_id, kind, amount, note: 'قيد' })
    await ask('POST', `${path}/phases`, { title: 'سياج', phase_cost: 750 })
    await ask('POST', `${path}/infrastructure`, { item_type: 'roads', label: 'طرق', cost: 375 })
    const pump = await ask('POST', `${path}/equipment`, { name: 'مضخة' })
    await ask('POST', `${path}/equipment/${pump.id}/maintenance-logs`, {
      date: today(),
      type: 'repair',
      cost: 75,
    })
    // A date long past makes the task both pending and overdue, but keeps it out of the counts for
    // this month.
    await ask('POST', `${path}/care-tasks`, { title: 'ري', scheduled_date: '2020-01-01' })
  })
  expect(added).toEqual({
    farms_total_count: 1,
    farms_manage_count: 1,
    projects_manage_count: 1,
    care_pending_count: 1,
    care_overdue_count: 1,
    farm_project_revenue: 10_000,
    total_revenue: 10_000,
    net: 8680,
    net_profit: 8680,
    farm_project_costs: 1000,
    phase_cost: 200,
    infra_cost: 100,
    maintenance_cost: 20,
    total_cost: 1320,
    total_costs: 1320,
  })
  // An alert is recognised by its description, which ends with the name of the farm. That name
  // contains the farm's code.
  const isReported = async () =>
    (await alerts()).some(({ description }) => description!.endsWith(farm.name))
  expect(await isReported()).toBe(true)

  // Archiving the farm has to take back exactly what was added, so each difference is expected
  // with its sign turned.
  const opposite = Object.entries<number>(added).map(([name, amount]) => [name, -amount])
  expect(await changesAfter(() => ask('DELETE', `/farms/${farm.id}`))).toEqual(
    Object.fromEntries(opposite),
  )
  expect(await isReported()).toBe(false)
})

test('the cost of a service counts with or without a farm, until it is cancelled or its farm archived', async () => {
  const { id: farm_id } = await newFarm()
  const service = { title: 'رش', service_type: 'spraying', scheduled_date: today(), cost: 375 }
  let path = ''
  const added = await changesAfter(async () => {
    await ask('POST', '/services', { ...service, farm_id })
    path = `/services/${(await ask('POST', '/services', service)).id}`
  })
  // The service on the farm is in riyals, so its 375 count as 100 dollars. The one without a farm
  // is in dollars already, which makes 475 together.
  expect(added).toMatchObject({ services_count: 2, services_cost: 475 })
  const costChange = async (work: () => Promise<unknown>) =>
    (await changesAfter(work)).services_cost
  // `path` leads to the service without a farm, so cancelling it takes off the full 375. The 100
  // of the other service stay until its farm is archived.
  expect(await costChange(() => ask('PATCH', path, { status: 'cancelled' }))).toBe(-375)
  expect(await costChange(() => ask('DELETE', `/farms/${farm_id}`))).toBe(-100)
})

test('installments and invoices count once they are paid, and receipts never', async () => {
  const paths: string[] = []
  const items = [{ description: 'إدارة', quantity: 1, unit_price: 200 }]
  // The receipt is created as paid from the start. That nothing changes shows that it is left out
  // for being a receipt, while the installment and the invoice merely wait for their payment.
  const unpaid = await changesAfter(async () => {
    const contract = await ask('POST', '/contracts', { title: 'عقد', value: 7500, currency: 'SAR' })
    const list = `/contracts/${contract.id}/installments`
    const due = await ask('POST', list, { name: 'أولى', amount: 3750, due_date: today() })
    const invoice = await ask('POST', '/offers', { type: 'invoice', items, total: 230 })
    await ask('POST', '/offers', {
      type: 'receipt',
      items,
      total: 230,
      status: 'paid',
      paid_at: today(),
    })
    paths.push(`${list}/${due.id}`, `/offers/${invoice.id}`)
  })
  expect(unpaid).toEqual({})
  const paid = await changesAfter(async () => {
    await ask('PATCH', `${paths[0]}/pay`, {})
    await ask('PATCH', paths[1]!, { status: 'paid', paid_at: new Date().toISOString() })
  })
  // The installment appears twice: as 3750 under its own currency, and as 1000 dollars in the
  // contract revenue. With the invoice of 230 dollars the total is 1230.
  expect(paid).toEqual({
    SAR: 3750,
    contract_revenue: 1000,
    invoice_revenue: 230,
    total_revenue: 1230,
    net: 1230,
    net_profit: 1230,
  })
})

test('a task counts as open or overdue, never as both', async () => {
  const added = await changesAfter(async () => {
    // Only yesterday's task is overdue. A task that is due today, or that has no due date, is
    // still open.
    for (const due_date of [addDays(today(), -1), today(), null])
      await ask('POST', '/general-tasks', { title: 'جرد', due_date })
  })
  expect(added).toEqual({ open_tasks: 2, overdue_tasks: 1 })
})

test('finished care still counts when its month is archived', async () => {
  const path = `/farms/${(await newFarm()).id}/care-tasks`
  const added = await changesAfter(async () => {
    const task = await ask('POST', path, { title: 'ري', scheduled_date: today() })
    await ask('PATCH', `/care-tasks/${task.id}`, { status: 'completed' })
    // The month is archived after the task was completed. The expected counts show that archived
    // care stays in the figures.
    await ask('POST', `${path}/archive-month`, { yearMonth: monthOf(today()) })
  })
  expect(added).toEqual({ care_completed_count: 1, care_completed_this_month: 1 })
})

test('low-stock alerts name seedlings and supplies, not sold produce or an ended project', async () => {
  const { id: farm_id } = await newFarm()
  // Returns both ids under the names that the request bodies use, so that they can be spread into
  // them.
  const newProject = async (name: string, project_type: string) => ({
    farm_id,
    project_id: (await ask('POST', `/farms/${farm_id}/projects`, { name, project_type })).id,
  })
  const sowing = await newProject('مشتل قائم', 'nursery')
  const ended = await newProject('مشتل منتهٍ', 'nursery')
  // Both nurseries get the same item with a count of 0 and differ only in that one is completed.
  // So only the completion can explain why one has no alert.
  for (const place of [sowing, ended])
    await ask('POST', '/nursery/items', { ...place, name: 'ورد', count: 0 })
  await ask('PATCH', `/farms/${farm_id}/projects/${ended.project_id}`, { is_completed: true })
  const harvest = { record_date: today(), production_unit: 'كغ', stored_quantity: 5 }
  const field = await newProject('حقل', 'tomato')
  await ask('POST', '/daily-records', { ...field, ...harvest })
  // Sells the 5 that the harvest stored. Produce that has been sold out is no shortage, so the
  // field must not appear in the alerts.
  const sold = { ...harvest, stored_quantity: 0, sale_quantity: 5, record_source: 'stock_sale' }
  await ask('POST', '/daily-records', { ...field, ...sold })
  for (const [name, quantity] of [
    ['علف', 0],
    ['سماد', 3],
  ])
    await ask('POST', `/farms/${farm_id}/warehouse`, { name, quantity })

  const farm = (await ask('GET', `/farms/${farm_id}`)).name
  const short = (await alerts()).map(({ description }) => description!.split(' — '))
  // The alerts cover the whole company, so those of other farms are dropped. The fertiliser with 3
  // left is not expected either, only the feed with 0.
  expect(short.flatMap(([what, where]) => (where === farm ? what : [])).sort()).toEqual([
    'علف',
    'مشتل قائم',
  ])
})

test('the demonstration company has an alert of each type', async () => {
  // Sorting the distinct types makes the number and order of the alerts irrelevant, but a missing
  // or additional type still fails.
  expect([...new Set((await alerts()).map(({ alert_type }) => alert_type))].sort()).toEqual([
    'asset_maintenance_due',
    'care_task_delayed',
    'contract_expiring',
    'low_stock',
    'task_overdue',
  ])
})
