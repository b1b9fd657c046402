/*
 * Enters farm work over HTTP on a local server and checks that stock, revenue, costs and summaries
 * follow from it. Most tests begin with `newProject`, which creates a project of their own and
 * returns functions bound to it, so they can share one server and one farm without mixing their
 * figures. The administrator's `ask` is the default; other accounts sign in where rights matter.
 * Some expected values come from the app's own functions, which ties the server's results to what
 * the app shows.
 */
import { recordedTotalsOf } from '../../../src/features/farm-records/herd/recorded-totals'
import { countedUnit, inferStockUnit } from '../../../src/features/farm-records/project/units'
import { startLocalServer } from '../../../testing/server/local-server'
import { keyEnteredAt, signedIn } from '../../../testing/server/signed-in'
import { seedId } from '../../seed/rows'

type Ask = Awaited<ReturnType<typeof signedIn>>['ask']

let server: Awaited<ReturnType<typeof startLocalServer>>
let ask: Ask
beforeAll(async () => {
  server = await startLocalServer()
  ask = (await signedIn(server, 'admin')).ask
})
afterAll(() => server.stop())

const farm_id = seedId('farm مزرعة الوفاء')
const record_date = '2026-03-01'

/**
 * `fields` replace the defaults, so a test can choose the project type or hide the costs.
 */
async function newProject(fields: object = {}) {
  const project = { name: 'مشروع', project_type: 'tomato', ...fields }
  const { body } = await ask('POST', `/api/farms/${farm_id}/projects`, project)
  const place = { farm_id, project_id: body.id as string }
  // The given fields come last and win over the place and the date. That is how a test sends an
  // empty date or another farm's id.
  const post = (path: string, fields: object) =>
    ask('POST', `/api${path}`, { ...place, record_date, ...fields })
  return {
    ...place,
    post,
    stock: async () => (await ask('GET', `/api/project-inventory/${body.id}`)).body,
    records: async (as = ask) =>
      (await as('GET', `/api/daily-records?${new URLSearchParams(place)}`)).body.records,
    // The summaries come for the whole farm, so the project's own is picked out; it is undefined
    // if there is none.
    summary: async (as = ask) =>
      (await as('GET', `/api/farm-history/${farm_id}/project-summaries`)).body.find(
        ({ project_id }: typeof place) => project_id === body.id,
      ),
  }
}

/**
 * Quantities are sent as text. Of 10 produced, 4 are sold at 2.5, which makes a revenue of 10, and
 * 6 go into storage.
 */
const harvest = {
  production_quantity: '10',
  production_unit: 'كغ',
  sale_status: 'split',
  sale_quantity: '4',
  sale_price_per_unit: '2.5',
  stored_quantity: '6',
  costs_amount: '3',
}

test('revenue and stock follow a record through changes, a sale from storage and deletions', async () => {
  const project = await newProject()
  // Before the first record the project has no stock at all, which reads as an empty object, not
  // as 0.
  expect(await project.stock()).toEqual({})
  const { body: record } = await project.post('/daily-records', harvest)
  const path = `/api/daily-records/${record.id}`
  expect(await project.records()).toMatchObject([
    { record_date, total_revenue: 10, entered_by_profile: { full_name: 'سارة القحطاني' } },
  ])
  expect(await project.stock()).toMatchObject({ current_stock: 6, stock_unit: 'كغ' })

  // The change sends no revenue, so it is worked out again: 2 × 2.5 = 5. The stock rises from 6 to
  // 8.
  const changed = await ask('PATCH', path, { sale_quantity: '2', stored_quantity: '8' })
  expect(changed.body.total_revenue).toBe(5)

  const sell = (sale_quantity: number) =>
    project.post('/sell-from-storage', { sale_quantity, sale_price_per_unit: 0.125 })
  // 9 is more than the 8 in storage. Selling exactly 8 is allowed and brings 8 × 0.125 = 1; after
  // that not even 1 is left to sell.
  expect((await sell(9)).status).toBe(400)
  const { body: sale } = await sell(8)
  expect(sale).toMatchObject({ total_revenue: 1, record_source: 'stock_sale' })
  expect((await sell(1)).status).toBe(400)
  // The revenue is 5 from the harvest and 1 from storage. The sale adds a record but no
  // production.
  expect(await project.summary()).toMatchObject({
    total_revenue: 6,
    total_production: 10,
    records_count: 2,
  })

  // Deleting the sale puts its 8 back; deleting the harvest then takes away the 8 that it had
  // stored.
  await ask('DELETE', `/api/daily-records/${sale.id}`)
  expect((await project.stock()).current_stock).toBe(8)
  await ask('DELETE', path)
  expect((await project.stock()).current_stock).toBe(0)
})

test('each unit has its own stock, however the kilogram is written', async () => {
  const project = await newProject()
  const store = (stored_quantity: number, production_unit: string | null) =>
    project.post('/daily-records', { stored_quantity, production_unit })
  // The inventory covers the whole farm, and other tests store things there too, so the rows are
  // narrowed to this project.
  const rows = async () =>
    (await ask('GET', `/api/farm-history/${farm_id}/inventory`)).body.items.filter(
      ({ project_id }: typeof project) => project_id === project.project_id,
    )
  const stock = async () =>
    (await rows()).map((row: Record<string, string>) => `${row.current_stock} ${row.stock_unit}`)
  await store(500, 'كغ')
  const { body: tons } = await store(2, 'طن')
  await store(20, 'كجم')
  await store(5, null)
  // 500, 20 in the other spelling and 5 without a unit make 525 kilograms. The 2 tons are not
  // converted.
  expect(await stock()).toEqual(['525 كغ', '2 طن'])

  // The second row is the one in tons. `inventory_id` says which of the project's stocks the sale
  // takes from.
  const sale = { inventory_id: (await rows())[1].id, sale_quantity: 1, sale_price_per_unit: 900 }
  await project.post('/sell-from-storage', sale)
  expect(await stock()).toEqual(['525 كغ', '1 طن'])
  // Correcting the unit moves the record's 2 from one stock to the other: 525 + 2 = 527, and 1 - 2
  // = -1, because one ton has been sold already. A correction may leave a stock below 0.
  await ask('PATCH', `/api/daily-records/${tons.id}`, { production_unit: 'كغ' })
  expect(await stock()).toEqual(['527 كغ', '-1 طن'])
})

test.each(['wheat', 'chicken', 'camel', 'duck'])(
  'a quantity of %s without a unit counts in the unit that the app shows',
  async (project_type) => {
    const project = await newProject({ project_type })
    const made = (quantity: number, production_unit: string | null) => {
      const quantities = { production_quantity: quantity, stored_quantity: quantity }
      return project.post('/daily-records', { ...quantities, production_unit })
    }
    await made(500, null)
    await made(2, 'طن')
    // This record names the unit that the app infers for the project type. It has to join the 500
    // entered without a unit: 500 + 12 = 512.
    await made(12, inferStockUnit(null, project_type))
    const { body } = await ask('GET', `/api/farm-history/${farm_id}/inventory`)
    const own = body.items.filter(
      ({ project_id }: typeof project) => project_id === project.project_id,
    )
    expect(own.map(({ current_stock }: { current_stock: number }) => current_stock)).toEqual([
      512, 2,
    ])
    // The main total covers the shown unit alone; the 2 tons appear just in `by_unit`.
    const unit = countedUnit(null, project_type)
    expect(await project.summary()).toMatchObject({
      total_production: 512,
      unit,
      by_unit: [
        { unit, total_production: 512 },
        { unit: 'طن', total_production: 2 },
      ],
    })
  },
)

// A birth with an id but no count is one birth; an empty id or a false flag is none. Chicks that
// died in hatching lower the births, 40 - 5 = 35, and don't count as deaths. For hives, those
// split off and those added count, 2 + 3 = 5, while the 9 present do not.
test.each([
  ['sheep', { birth_id: 'B-7', births_count: null }, 1, 0],
  ['sheep', { births_count: '3', birth_gender: 'male', deaths_count: '2' }, 3, 2],
  ['sheep', { milk_quantity: '20', birth_id: '', birth_transferred_to_sale: false }, 0, 0],
  ['chicken', { hatch_count: '40', hatch_dead_count: '5', deaths_count: '1' }, 35, 1],
  ['apiary', { hive_count: '9', hive_split_count: '2', colony_added_count: '3' }, 5, 0],
])(
  'a record of %s with %j counts %i births and %i deaths',
  async (project_type, extra_data, total_births, total_deaths) => {
    const project = await newProject({ project_type })
    await project.post('/daily-records', { extra_data })
    const totals = { total_births, total_deaths, total_sold: 0 }
    expect(await project.summary()).toMatchObject(totals)
    // The app's own calculation has to give the same totals as the server's summary.
    expect(recordedTotalsOf({ extra_data })).toEqual(totals)
  },
)

test('a typed revenue stays when the note is corrected, and a record can’t call itself a sale from the stock', async () => {
  const project = await newProject({ project_type: 'sheep' })
  // 7 × 171.43 is 1200.01, so a revenue worked out again would differ from the typed 1200 and the
  // test would notice.
  const sale = { sale_quantity: '7', sale_price_per_unit: 171.43, total_revenue: 1200 }
  const { body } = await project.post('/daily-records', { ...sale, record_source: 'stock_sale' })
  const changed = await ask('PATCH', `/api/daily-records/${body.id}`, { notes: 'نقداً' })
  expect(changed.body.total_revenue).toBe(1200)
  // The sent `record_source` is dropped on entry, so the record is no stock sale and no stock row
  // appears.
  expect(await project.stock()).toEqual({})
})

// The last case names a farm that exists, but the project isn't one of its projects, so the lookup
// of the two together finds nothing.
test.each([
  ['no date', { record_date: '' }, 400],
  ['a text that is no number', { costs_amount: 'كثير' }, 400],
  ['a negative quantity', { stored_quantity: '-1' }, 400],
  ["another farm's project", { farm_id: seedId('farm مزرعة الأمل') }, 404],
])('a record with %s is refused', async (_, fields, status) => {
  expect((await (await newProject()).post('/daily-records', fields)).status).toBe(status)
})

test('an investor writes nothing and reads no hidden money; another company sees nothing', async () => {
  const project = await newProject({ show_costs_to_investor: false })
  const { body } = await project.post('/daily-records', harvest)
  const investor = (await signedIn(server, 'investor')).ask
  // Just the costs are hidden: the revenue of 10 must still arrive, and the cost field must be
  // absent, not null or 0.
  for (const [seen, costs] of [
    [(await project.records(investor))[0], 'costs_amount'],
    [await project.summary(investor), 'total_costs'],
  ]) {
    expect(seen.total_revenue).toBe(10)
    expect(seen).not.toHaveProperty(costs)
  }
  expect((await investor('DELETE', `/api/daily-records/${body.id}`)).status).toBe(403)
  await project.post('/nursery/items', { name: 'ورد', cost_price: 50 })
  const priceFor = async (as: Ask) =>
    (await as('GET', `/api/nursery/items?project_id=${project.project_id}`)).body[0].cost_price
  // For a nursery item the hidden price does stay in the answer, as null.
  expect([await priceFor(ask), await priceFor(investor)]).toEqual([50, null])

  const stranger = (await signedIn(server, 'subscriber')).ask
  // The investor may read the farm and gets a 403 for writing. For another company the farm and
  // its records don't seem to exist, hence 404.
  expect((await stranger('GET', `/api/daily-records?farm_id=${farm_id}`)).status).toBe(404)
  expect((await stranger('DELETE', `/api/daily-records/${body.id}`)).status).toBe(404)
  // The stock route answers as for a project without stock, so it doesn't reveal that the project
  // exists.
  expect((await stranger('GET', `/api/project-inventory/${project.project_id}`)).body).toEqual({})
})

test('a nursery item, its stock row and its records agree, and its cost is booked once', async () => {
  const project = await newProject({ project_type: 'nursery' })
  const { body: item } = await project.post('/nursery/items', { name: 'ورد', count: 10 })
  const path = `/nursery/items/${item.id}`
  // The price arrives after the item, with a time of entry in 2024. The cost is booked on that
  // day: 10 × 2 = 20.
  await ask('PATCH', `/api${path}`, { cost_price: 2 }, keyEnteredAt('2024-01-01T12:00Z'))
  expect(await project.records()).toMatchObject([{ costs_amount: 20, record_date: '2024-01-01' }])
  // The cost was booked when the price was typed, so the backfill finds nothing left to do.
  expect((await project.post('/nursery/backfill-costs', {})).body.created).toBe(0)

  const { body: grown } = await project.post(`${path}/restock`, { quantity_added: 5 })
  const sell = (quantity_sold: number) =>
    project.post(`${path}/sell`, { quantity_sold, sale_price_per_unit: 3, sold_at: record_date })
  // 10 and 5 make 15, so 16 is refused. Selling 12 at 3 brings 36 and leaves 3.
  expect((await sell(16)).status).toBe(400)
  expect((await sell(12)).body.total_revenue).toBe(36)

  // Of these five, two were sold since.
  const grownPath = `/api/daily-records/${grown.id}`
  expect((await ask('DELETE', grownPath)).status).toBe(409)
  // One seedling fewer was grown, so the 3 that are left become 2.
  await ask('PATCH', grownPath, { production_quantity: '4', stored_quantity: '4' })

  const items = await ask('GET', `/api/nursery/items?project_id=${project.project_id}`)
  expect(items.body).toMatchObject([{ count: 2 }])
  expect(await project.stock()).toMatchObject({ current_stock: 2, nursery_item_id: item.id })
  // The restock named no cost, so the first 20 remain the whole cost.
  expect(await project.summary()).toMatchObject({ total_costs: 20, total_revenue: 36 })
  expect((await ask('PATCH', `/api${path}`, { count: -1 })).body).toMatchObject({ count: 0 })
})

/**
 * One action on an item, given the item's id and its project, so that the table below can list
 * actions in sequence.
 */
type Step = (item: string, nursery: Awaited<ReturnType<typeof newProject>>) => Promise<unknown>
const correct =
  (fields: object): Step =>
  (item) =>
    ask('PATCH', `/api/nursery/items/${item}`, fields)
const remove: Step = (item) => ask('DELETE', `/api/nursery/items/${item}`)
const sellTen: Step = (item, { post }) =>
  post(`/nursery/items/${item}/sell`, { quantity_sold: 10, sold_at: record_date })
/**
 * Edits the booked cost itself, as a user could, instead of the item. The purchase is found as the
 * record that has a cost.
 */
const changeCost: Step = async (_, { records }) => {
  const purchase = (await records()).find(
    ({ costs_amount }: Record<string, number>) => costs_amount,
  )
  return ask('PATCH', `/api/daily-records/${purchase.id}`, { costs_amount: 480 })
}

// The booking starts at 100 × 50 = 5000. Before a sale, price and number both correct it: 100 × 5
// = 500, or 90 × 50 = 4500. After a sale just the price does, so a count of 80 still gives 100 ×
// 5. Deletion takes the cost away if nothing was sold, and the 480 entered by hand survives
// everything.
test.each<[title: string, steps: Step[], total_costs: number]>([
  ['corrected in its price', [correct({ cost_price: 5 })], 500],
  ['corrected in its number', [correct({ count: 90 })], 4500],
  ['sold in part, then corrected', [sellTen, correct({ count: 80, cost_price: 5 })], 500],
  ['deleted unsold', [remove], 0],
  ['corrected twice and deleted', [correct({ cost_price: 5 }), correct({ count: 9 }), remove], 0],
  ['sold in part, then deleted', [sellTen, remove], 5000],
  ['whose cost was edited by hand', [changeCost, correct({ cost_price: 5 }), remove], 480],
])('the booked cost of 100 seedlings at 50, %s', async (_, steps, total_costs) => {
  const nursery = await newProject({ project_type: 'nursery' })
  const entered = { name: 'ورد', count: 100, cost_price: 50 }
  const { body: item } = await nursery.post('/nursery/items', entered)
  // The steps run one after another, since each starts from what the one before it has stored.
  for (const step of steps) await step(item.id, nursery)
  expect((await nursery.summary()).total_costs).toBe(total_costs)
})

test('seedlings count in one unit, wherever they were entered', async () => {
  const nursery = await newProject({ project_type: 'nursery' })
  const { body: item } = await nursery.post('/nursery/items', { name: 'ورد', count: 10 })
  await nursery.post(`/nursery/items/${item.id}/restock`, { quantity_added: 5 })
  await nursery.post('/daily-records', {
    production_quantity: '7',
    stored_quantity: '7',
    production_unit: 'ورد',
    extra_data: { nursery_item_id: item.id },
  })
  // The 5 restocked and the 7 entered under the item's name as their unit add up to 12. The first
  // 10 are no production.
  expect(await nursery.summary()).toMatchObject({ total_production: 12, unit: 'شتلة' })
})

test('a price that is typed later books the cost of bought seedlings, not of grown ones', async () => {
  const project = await newProject({ project_type: 'nursery' })
  const { body: item } = await project.post('/nursery/items', { name: 'ورد', count: 10 })
  const path = `/nursery/items/${item.id}`
  await project.post(`${path}/restock`, { quantity_added: 100, cost_amount: 300 })
  await project.post(`${path}/restock`, { quantity_added: 50 })
  await project.post(`${path}/sell`, { quantity_sold: 30, sold_at: record_date })
  await ask('PATCH', `/api${path}`, { cost_price: 2 })
  // The restock of 100 brought its own cost of 300, and the 50 had none. The later price applies
  // to the first 10 alone: 300 + 10 × 2 = 320, although 30 seedlings were sold before it was
  // typed.
  expect((await project.summary()).total_costs).toBe(320)
})

test('a use of supplies fails as a whole, and may take more than was entered', async () => {
  const path = `/api/farms/${farm_id}/warehouse`
  const { body: item } = await ask('POST', path, { name: 'علف', quantity: 2, unit: 'bag' })
  const employee = (await signedIn(server, 'employee')).ask
  const take = (...ids: string[]) =>
    employee('POST', `${path}/use`, {
      usages: ids.map((item_id) => ({ item_id, quantity_used: 3 })),
    })
  const left = async () => (await ask('GET', `${path}/${item.id}`)).body.quantity
  // The first item exists and the second doesn't. The refusal must also undo what was taken from
  // the first.
  expect((await take(item.id, seedId('no such item'))).status).toBe(404)
  await take(item.id)
  // 2 - 3 = -1. Had the refused use left its mark, this would be -4.
  expect(await left()).toBe(-1)
})
