/*
 * Runs the report builders against a local server and checks the cards and rows that they give.
 * The server and the admin's session are made once and shared, so what one test saves is still
 * there for the next; tests find their own rows by farm name, currency, dates or code. `intercept`
 * replaces the answers to chosen requests and `mockSummary` replaces what `apiGet` returns. Both
 * are cleared after each test.
 */
import { addDays, today } from '@/lib/dates'
import { connect } from '../../../testing/android-app'
import { startLocalServer } from '../../../testing/server/local-server'
import { signedIn } from '../../../testing/server/signed-in'
import { loadReport, reportsFor } from './catalogue'
import { exportText } from './export-text'
import { card, NO_RANGE, tableOf } from './report'

let server: Awaited<ReturnType<typeof startLocalServer>>
/**
 * The names `mockAdmin` and `mockSummary` need their prefix: Jest moves `jest.mock` above the
 * imports and lets its factories use outer variables only if they begin with `mock`.
 */
let mockAdmin: Awaited<ReturnType<typeof signedIn>>
/** The summary that another kind of server would answer, in place of the local one. */
let mockSummary: object | undefined
/** Answers a request in place of the server, unless it returns nothing. */
let intercept: ((url: URL) => Response | Promise<Response> | false) | undefined

// The client is looked up at the call, not when the mock is made, because `beforeAll` fills in
// `mockAdmin` later.
jest.mock('@/lib/supabase', () => ({ getSupabase: () => mockAdmin.client }))
jest.mock('@/lib/log', () => ({ dlog() {} }))
jest.mock('@/lib/api/reads', () => ({
  apiGet: async (path: string) => mockSummary ?? (await mockAdmin.ask('GET', `/api${path}`)).body,
}))

beforeAll(async () => {
  connect()
  // The real `fetch` is kept for requests that `intercept` lets through; calling the global one
  // there would call the replacement again.
  const send = fetch
  globalThis.fetch = async (address, init) =>
    intercept?.(new URL(String(address))) || send(address, init)
  server = await startLocalServer()
  mockAdmin = await signedIn(server, 'admin')
})
// Otherwise the answers set by one test would reach the next.
afterEach(() => {
  mockSummary = intercept = undefined
})
afterAll(() => server.stop())

async function ask(method: string, path: string, body?: object) {
  const answer = await mockAdmin.ask(method, `/api${path}`, body)
  // The path is compared along with the error, so that a failure names the request it came from.
  expect([path, answer.body?.error]).toEqual([path, undefined])
  return answer.body
}

/**
 * Builds a report as the admin gets it and makes all its texts. The last argument is a whole
 * controller, of which only the signal is used, so that a test can abort it midway.
 */
async function report(id: string, dateFrom = '', dateTo = '', { signal } = new AbortController()) {
  const definition = reportsFor('admin').find((one) => one.id === id)!
  const { summary, items } = await loadReport(definition, { dateFrom, dateTo, signal })
  // Without the marks that keep a minus before its digits.
  const plain = (text: unknown) => String(text).replace(/[\u200e\u202a-\u202e\u2066-\u2069]/g, '')
  const rows = items.map(({ cells }) => cells().map(plain))
  // Cards are looked up by label; if two had the same label, only the last would remain.
  return {
    cards: Object.fromEntries(summary.map(({ label, value }) => [label, plain(value)])),
    rows,
    // Finds rows in which one whole cell equals the text; a part of a cell doesn't count.
    rowsWith: (text: string) => rows.filter((cells) => cells.includes(text)),
  }
}

/**
 * Saves a farm and one project in it, and returns `book`, which saves daily records for the two.
 * The name doubles as the farm's code. Fields in `project` replace the defaults, such as the area
 * of 4.5.
 */
async function farmWithProject(name: string, currency: string, project = {}) {
  const farm = { farm_code: name, name, currency, flow_type: 'manage' }
  const { id: farm_id } = await ask('POST', '/farms', { farm, projects: [] })
  const path = `/farms/${farm_id}`
  const fields = { name: 'الحقل', project_type: 'camel', area: 4.5, ...project }
  const { id: project_id } = await ask('POST', `${path}/projects`, fields)
  const book = (record_date: string, record: object) =>
    ask('POST', '/daily-records', { farm_id, project_id, record_date, ...record })
  return { farm_id, project_id, path, book }
}

/** Stands in for the named tables; each answers its rows at once. */
function withTables(tables: Record<string, object[]>) {
  // The last part of the path is taken as the table's name. Filters and order in the request
  // change nothing in the rows, and tables that aren't named still go to the server.
  intercept = ({ pathname }) => {
    const rows = tables[pathname.split('/').at(-1)!]
    return !!rows && Response.json(rows)
  }
}

test('money stays in the currency of its farm, and produce in its unit', async () => {
  const euros = await farmWithProject('باليورو', 'EUR', {
    data: { founding_capital: '100' },
    area: 4500,
    unit: 'sqm',
  })
  const liras = await farmWithProject('بالليرة', 'TRY')
  const harvest = (quantity: number, production_unit: string) => ({
    production_quantity: quantity,
    stored_quantity: quantity,
    production_unit,
  })
  await euros.book('2001-03-01', { sale_quantity: 10, sale_price_per_unit: 2.5, costs_amount: 5 })
  await euros.book('2001-03-31', harvest(3, 'قفص'))
  await euros.book('2001-04-01', { costs_amount: 1 })
  await liras.book('2001-03-10', { ...harvest(7, 'كجم'), total_revenue: 1200 })
  await liras.book('2001-03-11', harvest(1, 'كغ'))
  // This cost belongs to the farm and to no project, so it counts in the daily report but not in
  // the project's row.
  const general = { kind: 'cost', amount: 40, note: 'وقود', date: '2001-03-05' }
  await ask('POST', '/general-daily-entry', { farm_id: euros.farm_id, ...general })

  const projects = await report('projects')
  // Revenue is 10 * 2.5 = 25 and costs are 5 + 1 = 6. The profit also takes off the founding
  // capital: 25 - 6 - 100 = -81. The last cell counts the project's three records.
  expect(projects.rowsWith('باليورو')).toEqual([
    ['الحقل', 'جمال (إبل)', 'باليورو', 'نشط', '100 €', '25 €', '6 €', '-81 €', '3'],
  ])
  expect(projects.cards).toMatchObject({
    'صافي الربح (يورو)': '-81 €',
    'إجمالي الإيرادات (TRY)': '1,200 ₺',
  })
  // These cards add up whatever is stored for March 2001, so another record booked in that month
  // before this test would change them.
  const ofMarch = async () => (await report('daily', '2001-03-01', '2001-03-31')).cards
  const daily = await ofMarch()
  // The five are two records of each farm and the general cost. Euro costs are 5 + 40 = 45, as the
  // record of 1 April falls outside. The two spellings of the kilogram add up to 7 + 1 = 8.
  expect(daily).toEqual({
    'عدد السجلات': '5',
    'إجمالي الإيرادات (يورو)': '25',
    'إجمالي التكاليف (يورو)': '45',
    'صافي الربح (يورو)': '-20',
    'إجمالي الإيرادات (TRY)': '1,200',
    'إجمالي التكاليف (TRY)': '0',
    'صافي الربح (TRY)': '1,200',
    'إجمالي الإنتاج (كغ)': '8',
    'إجمالي الإنتاج (قفص)': '3',
  })
  // 42703 is the code of PostgreSQL for a column that doesn't exist. The report must come out the
  // same when the farms' table refuses a read in this way.
  intercept = ({ pathname }) =>
    pathname.endsWith('/rest/v1/farms') &&
    Response.json({ code: '42703', message: '' }, { status: 400 })
  expect(await ofMarch()).toEqual(daily)
  intercept = undefined
  expect((await report('inventory')).cards['إجمالي الكميات (قفص)']).toBe('3')
  // The area of 4500 was saved in `sqm`, and shows as 4.5.
  expect((await report('farms')).rowsWith('باليورو')[0]!.at(-1)).toBe('4.5')
})

test('produce without a unit counts in the usual unit of its type of project', async () => {
  for (const [project_type, quantity] of Object.entries({ dates: 170, poultry: 100 })) {
    const { book } = await farmWithProject(project_type, 'SAR', { project_type })
    await book('2005-03-01', { production_quantity: quantity, stored_quantity: quantity })
  }
  const { cards, rowsWith } = await report('daily', '2005-03-01', '2005-03-01')
  expect(cards).toMatchObject({ 'إجمالي الإنتاج (كغ)': '170', 'إجمالي الإنتاج (بيضة)': '100' })
  expect(rowsWith('poultry')[0]!.at(-1)).toBe('100 بيضة')
})

test('the project’s entries count beside its records, if the server’s table has them', async () => {
  const data = { direct_cost: '30', production_entries: [{ quantity: '10', price: 5.5 }] }
  const { book } = await farmWithProject('بالدرهم', 'AED', { data })
  // Leaves out the first five cells, so that revenue, costs, profit and the number of records
  // remain.
  const money = async () => (await report('projects')).rowsWith('بالدرهم')[0]!.slice(5)
  // The entry brings 10 * 5.5 = 55 and the direct cost is 30, with no record booked yet. The
  // record below adds 4 to the costs, which lowers the profit from 25 to 21.
  expect(await money()).toEqual(['55 د.إ', '30 د.إ', '25 د.إ', '0'])
  await book('2001-03-01', { costs_amount: 4 })
  expect(await money()).toEqual(['55 د.إ', '34 د.إ', '21 د.إ', '1'])

  // Refuses only reads that ask for parts of `data`; one without them still reaches the server.
  // The row then shows a dash for revenue, and just the record's cost of 4.
  intercept = ({ pathname, searchParams }) =>
    pathname.endsWith('farm_projects') &&
    searchParams.get('select')!.includes('data->') &&
    Response.json({ code: '42703', message: '' }, { status: 400 })
  expect(await money()).toEqual(['-', '4 د.إ', '-4 د.إ', '1'])
})

test('an archived farm is in no report, an archived month of care still is', async () => {
  const { path, book } = await farmWithProject('المؤرشفة', 'SAR')
  await book('2002-05-02', { costs_amount: 9, production_quantity: 2, stored_quantity: 2 })
  await ask('POST', `${path}/equipment`, { name: 'جرار' })
  await ask('POST', path.replace('farms', 'care-programs'), { year_month: '2002-05' })
  // Leaves one completed task, one open task and one deleted task in the month.
  for (const status of ['completed', 'pending', 'deleted']) {
    const task = { title: status, scheduled_date: '2002-05-03' }
    const { id } = await ask('POST', `${path}/care-tasks`, task)
    if (status === 'completed') await ask('PATCH', `/care-tasks/${id}`, { status })
    if (status === 'deleted') await ask('DELETE', `/care-tasks/${id}`)
  }
  await ask('POST', `${path}/care-tasks/archive-month`, { yearMonth: '2002-05' })

  // The range begins on the second day, and must still find the program, which is stored by month.
  const ofMay = (id: string) => report(id, '2002-05-02', '2002-05-31')
  const shown = async () => {
    const ids = ['farms', 'projects', 'daily', 'inventory', 'equipment', 'care']
    const all = await Promise.all(ids.map(ofMay))
    return all.map(({ rowsWith }) => rowsWith('المؤرشفة').length)
  }
  expect(await shown()).toEqual([1, 1, 1, 1, 1, 1])
  // One program, two tasks without the deleted one, one completed, one late, and so 50%.
  expect(Object.values((await ofMay('care')).cards)).toEqual(['1', '2', '1', '1', '50%'])

  await ask('DELETE', path)
  expect(await shown()).toEqual([0, 0, 0, 0, 0, 0])
  expect((await ofMay('care')).cards['إجمالي مهام الرعاية']).toBe('0')
  // With no records there is no currency to name, so the label of the costs stands without one.
  expect((await ofMay('daily')).cards).toMatchObject({ 'عدد السجلات': '0', 'إجمالي التكاليف': '0' })
})

test('the care report needs no foreign key from care tasks to farms', async () => {
  const { path } = await farmWithProject('بلا رابط', 'SAR')
  await ask('POST', `${path}/care-tasks`, { title: 'ري', scheduled_date: '2004-05-03' })
  // PGRST200 is what PostgREST answers when it knows no relation between two tables. Any read of
  // care tasks that asks for their farms fails here, so the report has to match them itself.
  intercept = ({ pathname, searchParams }) =>
    pathname.endsWith('monthly_care_tasks') && searchParams.get('select')!.includes('farms')
      ? Response.json({ code: 'PGRST200', message: '' }, { status: 400 })
      : false
  const { cards } = await report('care', '2004-05-01', '2004-05-31')
  expect(cards['إجمالي مهام الرعاية']).toBe('1')
})

test('only staff get the daily summary, only of their own company, and not for a day that doesn’t exist', async () => {
  const as = async (account: string, query = '') =>
    (await signedIn(server, account)).ask('GET', `/api/reports/daily-summary?${query}`)
  // The record is saved first, so that the subscriber's count of 0 shows that another company's
  // record was left out, not that there was none.
  await (await farmWithProject('للشركة', 'SAR')).book('2003-01-01', { costs_amount: 1 })
  expect((await as('branch_manager', 'date_from=2003-02-30')).status).toBe(400)
  expect((await as('investor')).status).toBe(403)
  expect((await as('subscriber', 'date_to=2003-12-31')).body.records_count).toBe(0)
})

test('the server’s own sums show as they are; those that it lacks are added up from all records', async () => {
  const record = { id: '', costs_amount: 1, total_revenue: 2, farms: {} }
  // Gives the requested number of rows, but at most 300, like a server with a lower limit on its
  // pages.
  intercept = ({ searchParams }) =>
    Response.json(Array(Math.min(300, Number(searchParams.get('limit')))).fill(record))
  mockSummary = { records_count: 0, total_revenue: '1000.5' }
  const { cards, rows } = await report('daily')
  // The count of 0 and the revenue of 1,000.5 are the server's and stay, even beside 300 rows. It
  // sends no costs, so these are added up as 300 * 1, and the profit is 1000.5 - 300 = 700.5.
  expect(Object.values(cards)).toEqual(['0', '1,000.5', '300', '700.5', '0'])
  expect(rows).toHaveLength(300)
})

test('a payment counts once, and contracts are totalled for each currency that has a value', async () => {
  const paid_at = '2020-01-01'
  withTables({
    offers: [
      { type: 'invoice', status: 'paid', total: '1000', paid_at },
      { type: 'receipt', status: 'paid', total: '1000', paid_at },
      { type: 'invoice', status: 'sent', total: 7 },
      { type: 'offer', status: 'under_review', total: 30 },
    ],
    contracts: [
      { status: 'pending_signature', value: 5, currency: 'sar' },
      { status: 'active', value: '2000', currency: null },
      { status: 'active', value: 1, currency: 'SAR' },
      { status: 'draft', value: null, currency: 'EUR' },
    ],
  })
  // The paid invoice and its receipt stand for one payment, so the sum is 1,000 and not 2,000.
  expect(Object.values((await report('offers')).cards)).toEqual(['1', '3', '1,000', '30'])
  const { cards, rows } = await report('contracts')
  // `sar` and `SAR` are one currency, with 5 + 1 = 6. A contract without a currency counts in
  // dollars, and the euro gets no card because its only contract has no value.
  expect(Object.entries(cards).slice(2)).toEqual([
    ['الإجمالي (ريال)', '6'],
    ['الإجمالي (دولار)', '2,000'],
  ])
  expect(rows[0]).toEqual(['-', '-', 'بانتظار التوقيع', '5', 'sar'])
})

test('a task’s assignee is found by login account or by employee’s record, and it is late from the day after its date', async () => {
  withTables({
    profiles: [],
    permanent_employees: [
      { id: 'e1', user_id: 'u1', full_name: 'سالم' },
      { id: 'e2', user_id: null, full_name: 'ماجد' },
    ],
    general_tasks: [
      { assigned_to: 'u1', status: 'completed', due_date: '2020-01-01' },
      { assigned_to: 'e1', status: 'pending', due_date: today() },
      { assigned_to: null, status: 'pending', due_date: addDays(today(), -1) },
    ],
  })
  // The tasks given to `u1` and to `e1` are both Salem's, one of them completed. An employee
  // without tasks gets a dash, not 0%.
  expect((await report('employees')).rows.map((cells) => cells.slice(3))).toEqual([
    ['1 / 2', '50%'],
    ['0 / 0', '-'],
  ])
  const { cards, rows } = await report('general_tasks')
  // Only the task due yesterday is late: the old one is completed, and the other is due today.
  expect(cards).toMatchObject({ متأخرة: '1', 'نسبة الإنجاز': '33%' })
  expect(rows.map((cells) => cells[3])).toEqual(['سالم', 'سالم', '-'])
})

test('a range takes in the whole of its last day', async () => {
  const { opportunity_code } = await ask('POST', '/sales', { request_type: 'استشارة' })
  const found = async (from: string, to: string) =>
    (await report('sales_opportunities', from, to)).rowsWith(opportunity_code).length
  // The opportunity was made during today, so an upper limit at the start of the day would miss
  // it.
  expect(await found(today(), today())).toBe(1)
  expect(await found('', addDays(today(), -1))).toBe(0)
  expect(await found(addDays(today(), 1), '')).toBe(0)
})

test('a failed read fails its report; only names may be missing', async () => {
  const breakTable = (table: string) => {
    intercept = ({ pathname }) => pathname.endsWith(table) && Response.json({}, { status: 400 })
  }
  const sources = {
    equipment: 'farm_equipment',
    care: 'care_programs',
    inventory: 'project_inventory',
    daily: 'daily_records',
  }
  // The error must keep the status of the failed read, whichever table it came from.
  for (const [id, table] of Object.entries(sources)) {
    breakTable(table)
    await expect(report(id)).rejects.toMatchObject({ status: 400 })
  }
  intercept = undefined
  const branchNames = async () => new Set((await report('customers')).rows.map((cells) => cells[2]))
  expect(await branchNames()).toContain('فرع الرياض')
  breakTable('branches')
  // The customers are still listed, with a dash in place of each branch's name.
  expect([...(await branchNames())]).toEqual(['-'])
})

test('a report that was left reads no further page', async () => {
  const visit = new AbortController()
  let pages = 0
  // Full pages of 1000 rows make the reader ask for more. The visit ends while the second page is
  // being answered, so a third request would show as a count of 3.
  intercept = () => {
    if (++pages === 2) visit.abort()
    return Response.json(Array(1000).fill({}))
  }
  await expect(report('assets', '', '', visit)).rejects.toThrow()
  expect(pages).toBe(2)
})

test('the export names its period and ends with the hundredth row', () => {
  const rows = Array.from({ length: 250 }, (_, index) => ({ id: `${index}` }))
  // The first row's 0 must show as a number, while null shows as a dash.
  const table = tableOf(rows, { الرقم: ({ id }) => Number(id), الاسم: () => null })
  const result = { exportTitle: 'تقرير', summary: [card('العدد', 1250)], ...table }
  const lines = exportText(result, { ...NO_RANGE, dateFrom: '2026-01-01' }).split('\n')
  // The first two lines, the title and today's date, are skipped.
  expect(lines.slice(2, 8)).toEqual([
    '📆 الفترة: 2026-01-01 إلى —',
    '',
    'العدد: 1250',
    '',
    '─'.repeat(40),
    '1. الرقم: 0 | الاسم: -',
  ])
  expect(lines.at(-1)).toBe('100. الرقم: 99 | الاسم: -')
})

test('a farm manager has no reports of customers, branches and sales', () => {
  // The three reports kept from farm managers make the difference between 14 and 11.
  expect([reportsFor('farm_manager').length, reportsFor('branch_manager').length]).toEqual([11, 14])
})
