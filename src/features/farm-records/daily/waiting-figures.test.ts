/*
 * Compares the phone's prediction of waiting writes with what a local server really makes of them.
 * For each seed it creates a farm, reads its figures, and draws a series of random writes. These
 * are first applied to the figures in memory, then sent to the server in the same order, and the
 * figures read afterwards must equal the predicted ones. All runs share one server and one
 * signed-in session, which are set up before the test.
 */
import { startLocalServer } from '../../../../testing/server/local-server'
import { FIRST_SEED, makeRandom, type Random } from '../../../../testing/offline-runs/random'
import { signedIn } from '../../../../testing/server/signed-in'
import { sumOf } from '@/lib/amount'
import { today } from '@/lib/dates'
import type { UnseenWrite } from '@/lib/records'
import { type DailyRecord, toDailyRecord } from './daily-record'
import { readHerd } from '../herd/herd'
import { withWaitingHerd } from '../herd/births-register'
import { type NurseryItem, nurseryItemKind } from '../project/nursery-item'
import type { FarmProject } from '../project/project'
import { producedBy, type ProjectSummary, withWaitingTotals } from './project-summary'
import { withWaitingRecord } from './use-daily-records'

/**
 * The environment can ask for more or fewer runs; each run takes the next seed and a farm of its
 * own.
 */
const RUNS = Number(process.env.RUNS ?? 12)

let server: Awaited<ReturnType<typeof startLocalServer>>
let ask: Awaited<ReturnType<typeof signedIn>>['ask']
beforeAll(async () => {
  server = await startLocalServer()
  ask = (await signedIn(server, 'admin')).ask
}, 300_000)
afterAll(() => server.stop())

async function api(method: string, path: string, body?: object) {
  const answer = await ask(method, `/api${path}`, body)
  // A refused write stops the test here with its method and path. Otherwise it would show up only
  // later, as figures that differ for no visible reason.
  if (answer.status >= 400) throw new Error(`${method} ${path}: ${answer.body?.error}`)
  return answer.body
}

/** A farm with nine harvests, ungrouped horses, hens and seedlings. */
async function newFarm(farm_code: string) {
  const farm = { farm_code, name: 'مزرعة', flow_type: 'manage' }
  const { id: farm_id } = await api('POST', '/farms', { farm, projects: [] })
  const add = async (project_type: string) => {
    // Eight sales of 4 animals take 32 at most, so a herd of 50 is large enough for any draw.
    const project = { name: project_type, project_type, quantity: 50 }
    const { id: project_id } = await api('POST', `/farms/${farm_id}/projects`, project)
    return { farm_id, project_id, project }
  }
  const [crop, hens, horses, nursery] = [
    await add('tomato'),
    await add('poultry'),
    await add('horses'),
    await add('nursery'),
  ]
  const harvest = { record_date: today(), production_quantity: 5, costs_amount: 9 }
  // `randomWrite` needs a last harvest on every call and removes one at most. After eight calls at
  // least one of the nine is left.
  for (let count = 0; count < 9; count++)
    await api('POST', '/daily-records', { ...crop, ...harvest })
  // Eight sales of 3 take 24 seedlings at most, so 100 cannot run out.
  await api('POST', '/nursery/items', { ...nursery, name: 'زيتون', count: 100 })
  return { farm_id, crop, hens, horses, nursery }
}

type Farm = Awaited<ReturnType<typeof newFarm>>

type Figures = {
  records: DailyRecord[]
  summaries: ProjectSummary[]
  items: NurseryItem[]
  projects: FarmProject[]
}

async function readFigures({ farm_id, nursery }: Farm): Promise<Figures> {
  const { records } = await api('GET', `/daily-records?farm_id=${farm_id}`)
  return {
    records: records.map(toDailyRecord),
    summaries: await api('GET', `/farm-history/${farm_id}/project-summaries`),
    items: await api('GET', `/nursery/items?farmId=${farm_id}&projectId=${nursery.project_id}`),
    projects: (await api('GET', `/farms/${farm_id}`)).projects,
  }
}

/**
 * Every write passes through all four updaters, because one write can affect several figures: a
 * new harvest, for example, changes both the records and the summaries. Each updater has to leave
 * alone what does not concern it.
 */
const withWrite = (figures: Figures, write: UnseenWrite, { farm_id, nursery }: Farm): Figures => ({
  records: withWaitingRecord({ farm_id })(figures.records, write),
  summaries: withWaitingTotals(figures.summaries, write),
  items: nurseryItemKind.applyWriteFor!({ farm_id, project_id: nursery.project_id })(
    figures.items,
    write,
  ),
  projects: figures.projects.map((project) => withWaitingHerd(project, write)),
})

/** The figures that people see. */
const shown = ({ records, summaries, items, projects }: Figures) => ({
  revenue: sumOf(records, (record) => record.total_revenue),
  costs: sumOf(records, (record) => record.costs_amount),
  seedlings: items.map(({ count }) => count),
  projects: projects.map((project) => {
    const summary = summaries.find(({ project_id }) => project_id === project.id)!
    const { records_count, total_revenue, total_costs, total_eggs } = summary
    // The herd's size is read from the project and its summary together, so a wrong prediction in
    // either can show here.
    const { total } = readHerd(project, summary)
    const sums = { total, records_count, total_revenue, total_costs, total_eggs }
    const produced = producedBy(summary).map(({ sum, unit }) => `${sum} ${unit}`)
    // Sorted, because the phone and the server need not list the units in the same order.
    return { ...sums, produced: produced.sort() }
  }),
})

/** Something that people enter without a connection. Each harvest is changed or deleted once at most. */
function randomWrite(random: Random, farm: Farm, item: NurseryItem, harvests: DailyRecord[]) {
  const { crop, hens, horses, nursery } = farm
  const quantity = random.between(1, 9)
  const harvest = {
    record_date: today(),
    costs_amount: random.one([null, '33.25']),
    production_quantity: quantity,
    production_unit: random.one(['كجم', 'طن', null]),
    ...random.one<object>([
      { sale_status: 'sold', sale_quantity: quantity, sale_price_per_unit: '2.5' },
      { sale_status: 'stored', stored_quantity: quantity },
    ]),
  }
  const post = (path: string, body: object, about?: object) =>
    ({ method: 'POST', path, body, about }) as const
  // The project is taken out of the body and handed over as `about`, as `useRecordCreation` does.
  // The phone finds the project's type there.
  const record = ({ project, ...place }: typeof crop, extra_data = {}) =>
    post('/daily-records', { ...place, ...harvest, extra_data }, { project })
  const seedlings = `/nursery/items/${item.id}`
  const herd = `/farms/${horses.farm_id}/projects/${horses.project_id}`
  const young = { birth_date: today(), live_count: random.between(1, 4), status: 'alive' }
  const sale_type = random.one(['horse_male', 'horse_young'])
  const about = harvests.at(-1)!
  const path = `/daily-records/${about.id}`
  // All ten candidates are built before one is picked, so the random draws inside them happen
  // whichever is chosen.
  const write = random.one([
    record(crop),
    record(hens, { egg_count: '30', hatch_count: '3', deaths_count: '1' }),
    record(horses, { birth_date: today() }),
    post(`${herd}/livestock-sale`, { sale_type, count: 4, price: 900, date: today() }),
    post(`${herd}/births`, { ...young, status: random.one(['alive', 'sold', 'dead']) }),
    post(`${herd}/mothers`, { tag: 'M', status: random.one(['active', 'culled']) }),
    post(`${seedlings}/sell`, { quantity_sold: 3, sold_at: today() }, nursery),
    post(`${seedlings}/restock`, { quantity_added: 4, record_date: today() }, nursery),
    { method: 'PATCH', path, body: harvest, about } as const,
    { method: 'DELETE', path, body: {}, about } as const,
  ])
  // Only the change and the deletion carry this very object. Removing it keeps a later write from
  // using it as the earlier state when that is already outdated.
  if (write.about === about) harvests.pop()
  return write
}

test(`waiting writes change the figures as the server will, in ${RUNS} runs from seed ${FIRST_SEED}`, async () => {
  for (let seed = FIRST_SEED; seed < FIRST_SEED + RUNS; seed++) {
    const random = makeRandom(seed)
    const farm = await newFarm(`W-${seed}`)
    let phone = await readFigures(farm)
    // A copy, because `randomWrite` removes harvests from this array and the phone's records must
    // stay complete.
    const harvests = [...phone.records]
    const [item] = phone.items
    // All writes are drawn from the figures as first read, before any is applied.
    const writes = Array.from({ length: 8 }, () => randomWrite(random, farm, item!, harvests))
    for (const [id, write] of writes.entries())
      phone = withWrite(phone, { id, queuedAt: Date.now(), ...write }, farm)
    // Sent one at a time, since the server must apply them in the order that the phone assumed.
    // `about` stays behind: it only helps the phone.
    for (const { method, path, body } of writes) await api(method, path, body)
    // The seed stands on both sides, so it cannot cause a difference itself but can be seen in a
    // failure.
    expect({ seed, ...shown(phone) }).toEqual({ seed, ...shown(await readFigures(farm)) })
  }
})
