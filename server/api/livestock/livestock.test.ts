/*
 * Sends requests to a local server and checks that an animal that comes or goes changes its herd
 * once, whichever route reports it. Each test makes herds of its own with `newHerd`, so the tests
 * share the server and one farm but no numbers. The counts combine the stored project with the
 * sums of its daily records, so a mistake in either one shows. Within a test the steps build on
 * each other, and their order matters.
 */
import { herdAfterCount, readHerd } from '../../../src/features/farm-records/herd/herd'
import { today } from '../../../src/lib/dates'
import { startLocalServer } from '../../../testing/server/local-server'
import { keyEnteredAt, signedIn } from '../../../testing/server/signed-in'
import { seedId } from '../../seed/rows'

let server: Awaited<ReturnType<typeof startLocalServer>>
/**
 * Sends requests as the admin; the last test signs in an investor of its own.
 */
let ask: Awaited<ReturnType<typeof signedIn>>['ask']
beforeAll(async () => {
  server = await startLocalServer()
  ask = (await signedIn(server, 'admin')).ask
})
afterAll(() => server.stop())

/**
 * The id is made from this text, which therefore has to match the seed letter by letter.
 */
const farm_id = seedId('farm مزرعة الوفاء')

/**
 * Stores a project through the API and returns the means to read and sell from it. Groups that are
 * left out of `counted` are 0, and `more` is added to the project's `data`, such as the records of
 * single calves.
 */
async function newHerd(
  project_type: string,
  counted: { male?: number; female?: number; young?: number },
  more = {},
) {
  const counts = { male: 0, female: 0, young: 0, ...counted }
  // Counted long ago, so that every record is a later one.
  const { data, quantity } = herdAfterCount({ project_type }, counts, {}, 0)
  const project = { name: 'قطيع', project_type, quantity, data: { ...data, ...more } }
  const { body } = await ask('POST', `/api/farms/${farm_id}/projects`, project)
  const path = `/api/farms/${farm_id}/projects/${body.id}`
  const stored = async () => (await ask('GET', path)).body
  // The summaries cover the whole farm, where the herds of the other tests live too, so the right
  // one is picked by its project.
  const sums = async () => {
    const { body: all } = await ask('GET', `/api/farm-history/${farm_id}/project-summaries`)
    return all.find(({ project_id }: { project_id: string }) => project_id === body.id)
  }
  return {
    path,
    stored,
    sums,
    scope: { farm_id, project_id: body.id },
    sell: async (sale: object) => (await ask('POST', `${path}/livestock-sale`, sale)).status,
    /** The numbers that people read. */
    async counts() {
      // Both parts are fetched anew on each call, so the result includes the request just made.
      const { counts, total } = readHerd(await stored(), await sums())
      return { ...counts, total }
    },
  }
}

test('a herd sale lowers the counts, and is once in the revenues and once in the daily records', async () => {
  const herd = await newHerd('sheep', { male: 2, female: 20, young: 8 })
  expect(await herd.sell({ sale_type: 'ewe', count: 3, price: 1000, notes: 'للجار' })).toBe(201)
  // Three of the 20 ewes are gone, and 2 + 17 + 8 makes 27.
  expect(await herd.counts()).toEqual({ male: 2, female: 17, young: 8, total: 27 })
  expect((await herd.stored()).data).toMatchObject({
    sheep: { ewes: 17, total_count: 27 },
    revenues: [{ amount: 1000, count: 3, sub_category: 'مبيعات نعاج', notes: 'للجار' }],
  })
  const { body } = await ask('GET', `/api/daily-records?${new URLSearchParams(herd.scope)}`)
  expect(body.records).toMatchObject([
    { record_source: 'livestock_sale', sale_quantity: 3, total_revenue: 1000 },
  ])
  // The daily record of a sale can be neither changed nor deleted by itself, since the herd and
  // the revenues would then no longer agree with it.
  const record = `/api/daily-records/${body.records[0].id}`
  expect((await ask('PATCH', record, { sale_quantity: 1 })).status).toBe(409)
  expect((await ask('DELETE', record)).status).toBe(409)
})

test('a record from before a count leaves the counted herd alone, whenever it arrives; a newer one changes it', async () => {
  const herd = await newHerd('chicken', { female: 500 })
  const total = async () => (await herd.counts()).total
  // Taken before the count below. A request that carries this header later is treated as entered
  // at this moment, as if it had been delayed on its way.
  const beforeCount = keyEnteredAt(Date.now())
  const record = (deaths_count: string) => ({
    ...herd.scope,
    record_date: today(),
    extra_data: { deaths_count },
  })
  const { body: typo } = await ask('POST', '/api/daily-records', record('100'))
  // The 440 hens were counted with the 100 deaths already recorded. Correcting those to 10
  // afterwards must not bring 90 hens back.
  const counted = herdAfterCount(await herd.stored(), { female: 440 }, { total_deaths: 100 })
  await ask('PATCH', herd.path, counted)
  await ask('PATCH', `/api/daily-records/${typo.id}`, record('10'))
  expect(await total()).toBe(440)
  const { body: late } = await ask('POST', '/api/daily-records', record('30'), beforeCount)
  const hens = (count: number, headers = {}) =>
    ask('POST', `${herd.path}/livestock-sale`, { sale_type: 'hen', count, price: 9 }, headers)
  // More than the 440 hens there are, but entered a minute ago and so before the count, which is
  // why the limit doesn't apply.
  await hens(450, keyEnteredAt(Date.now() - 60_000))
  await ask('POST', `${herd.path}/births`, { birth_date: '2026-01-01', live_count: 5 })
  // Only the 5 hatched since the count are added to the 440. The late 30 deaths and the sale of
  // 450 leave the number alone.
  expect(await total()).toBe(445)
  // These 30 deaths were never subtracted from the counted number, so deleting them may not add
  // them to it.
  await ask('DELETE', `/api/daily-records/${late.id}`)
  expect(await total()).toBe(445)

  await ask('POST', '/api/daily-records', record('1'))
  expect(await total()).toBe(444)
  // With 444 hens left, 445 are one too many, while 440 can be sold.
  expect([(await hens(445)).status, (await hens(440)).status]).toEqual([409, 201])

  // Fifty sheep have died, and stay subtracted when only the rams are counted.
  const flock = await newHerd('sheep', { male: 10, female: 300 })
  const deaths = { ...flock.scope, record_date: today(), extra_data: { deaths_count: '50' } }
  const { body: died } = await ask('POST', '/api/daily-records', deaths)
  await ask(
    'PATCH',
    flock.path,
    herdAfterCount(await flock.stored(), { male: 12 }, { total_deaths: 50 }),
  )
  // Changing a note takes the old record out and puts the new one in, which has to cancel out.
  await ask('PATCH', `/api/daily-records/${died.id}`, { notes: 'برد' })
  // The 12 rams and 300 ewes make 312, less the 50 dead. A death in a daily record names no group,
  // so it lowers only the total.
  expect(await flock.counts()).toEqual({ male: 12, female: 300, young: 0, total: 262 })
})

test('the newborn of a daily record are in the register, and are changed and deleted with it', async () => {
  const herd = await newHerd('sheep', { male: 1, female: 10 })
  const { body: mother } = await ask('POST', `${herd.path}/mothers`, { tag: 'E1' })
  // The text `births_count` is left to the caller, because a record without it still stands for
  // one newborn, as the mistake below shows.
  const born = (more: object) => ({
    ...herd.scope,
    record_date: '2026-03-01',
    extra_data: { mother_id: mother.id, birth_gender: 'male', ...more },
  })
  const births = async () => (await ask('GET', `${herd.path}/births`)).body
  const enter = async (more: object) =>
    (await ask('POST', '/api/daily-records', born(more))).body.id as string
  const record = await enter({ birth_id: 'B1', births_count: '2' })
  const [twins] = await births()
  // The number in the register is `dr_` and the `birth_id` of the record.
  expect(twins).toMatchObject({ birth_number: 'dr_B1', mother: { tag: 'E1' }, gender: 'male' })
  expect(await herd.counts()).toEqual({ male: 1, female: 10, young: 2, total: 13 })

  // Their status in the register changes no number of the herd.
  await ask('PATCH', `${herd.path}/births/${twins.id}`, { status: 'dead' })
  expect(await herd.counts()).toEqual({ male: 1, female: 10, young: 2, total: 13 })
  await ask('PATCH', `${herd.path}/births/${twins.id}`, { status: 'alive' })
  // The birth is corrected in place: one young fewer in the register, and one fewer in the herd.
  await ask('PATCH', `/api/daily-records/${record}`, born({ birth_id: 'B1', births_count: '1' }))
  expect((await births())[0].live_count).toBe(1)
  expect(await herd.counts()).toEqual({ male: 1, female: 10, young: 1, total: 12 })
  // Deleting the record takes the birth out of the register and its last young out of the herd.
  await ask('DELETE', `/api/daily-records/${record}`)
  expect(await births()).toEqual([])
  expect(await herd.counts()).toEqual({ male: 1, female: 10, young: 0, total: 11 })

  // The newborn is deleted from the register first and its record afterwards. The second step
  // finds no birth and must not subtract the same animal again, so the herd stays at 11.
  const mistake = await enter({})
  await ask('DELETE', `${herd.path}/births/${(await births())[0].id}`)
  await ask('DELETE', `/api/daily-records/${mistake}`)
  expect(await herd.counts()).toEqual({ male: 1, female: 10, young: 0, total: 11 })

  // The third lamb is entered late. One has died, but no daily record says so.
  const triplets = await enter({ births_count: '2' })
  const one = `${herd.path}/births/${(await births())[0].id}`
  await ask('PATCH', one, { live_count: 1, dead_count: 1 })
  await ask('PATCH', `/api/daily-records/${triplets}`, born({ births_count: '3' }))
  // Three were born and one has died since, so two live in the register. The herd still gains all
  // three, 11 + 3 = 14, because it loses an animal only through a daily record.
  expect((await births())[0].live_count).toBe(2)
  expect(await herd.counts()).toEqual({ male: 1, female: 10, young: 3, total: 14 })
})

// A 409 means that the request is well formed but the herd has no such animals, as with a bull
// among 50 cows. A 400 means that the sale itself makes no sense for this project.
test.each([
  ['more than there are', { sale_type: 'cow', count: 51 }, 409],
  ['cows as bulls', { sale_type: 'bull', count: 1 }, 409],
  ['a calf that is not there', { sale_type: 'calf', newborn_id: 'x' }, 409],
  ['another species', { sale_type: 'ewe', count: 1 }, 400],
  ['half a cow', { sale_type: 'cow', count: 0.5 }, 400],
  ['a negative price', { sale_type: 'cow', count: 1, price: -5 }, 400],
])('selling %s is refused', async (_, sale, status) => {
  const herd = await newHerd('cows', { female: 50 })
  // The price of 0 comes first, so that a case with its own price replaces it.
  expect(await herd.sell({ price: 0, ...sale })).toBe(status)
  expect(await herd.counts()).toEqual({ male: 0, female: 50, young: 0, total: 50 })
})

test('a registered calf, and lambs that are only in the daily records, are sold once', async () => {
  const cows = await newHerd(
    'cows',
    { male: 1, female: 5, young: 2 },
    { calf_records: [{ id: 'c1', gender: 'male' }] },
  )
  const calf = { sale_type: 'calf', newborn_id: 'c1', price: 900 }
  // The calls in the array run one after the other, so the second meets a calf that is already
  // sold.
  expect([await cows.sell(calf), await cows.sell(calf)]).toEqual([201, 409])
  expect(await cows.counts()).toEqual({ male: 1, female: 5, young: 1, total: 7 })

  const sheep = await newHerd('sheep', { male: 1, female: 5, young: 2 })
  const born = { record_date: '2026-03-01', extra_data: { births_count: '3' } }
  await ask('POST', '/api/daily-records', { ...sheep.scope, ...born })
  const lambs = (count: number) => sheep.sell({ sale_type: 'lamb', count, price: 0 })
  // The 2 lambs counted and the 3 born since make 5. Six are refused, five are sold, and then not
  // even one is left.
  expect([await lambs(6), await lambs(5), await lambs(1)]).toEqual([409, 201, 409])
})

test('a registered animal leaves its herd by the daily record of its death or sale, not by its status', async () => {
  const { path, counts, scope, sell } = await newHerd('sheep', { male: 3, female: 100 })
  const { body: ram } = await ask('POST', `${path}/mothers`, { tag: 'R1', gender: 'male' })
  await ask('POST', `${path}/sync-livestock`, {})
  // The changes of status end with a dead ram, and yet the herd keeps its 103 animals.
  for (const status of ['sold', 'active', 'dead'])
    await ask('PATCH', `${path}/mothers/${ram.id}`, { status })
  expect(await counts()).toEqual({ male: 3, female: 100, young: 0, total: 103 })

  const book = (record: object) =>
    ask('POST', '/api/daily-records', { ...scope, record_date: today(), ...record })
  await book({ extra_data: { deaths_count: '1' } })
  const sale = { project_category: 'livestock', sale_status: 'sold', total_revenue: 900 }
  const { body: sold } = await book({ ...sale, sale_quantity: '2', notes: 'بيع مولود: B4' })
  // Only the note changes, so the two animals must stay subtracted whatever it says.
  await ask('PATCH', `/api/daily-records/${sold.id}`, { notes: 'نقداً' })
  // A sale of milk has the same category and status as one of animals, but its 20 are no heads.
  await book({ ...sale, production_quantity: '20', sale_quantity: '20', notes: 'بيع: حليب' })
  // From 103, one death and two sold leave 100.
  expect((await counts()).total).toBe(100)
  await ask('DELETE', `/api/daily-records/${sold.id}`)
  expect((await counts()).total).toBe(102)
  await sell({ sale_type: 'ewe', count: 2, price: 900 })
  // The sale takes 2 of the 100 ewes. The groups add up to 101, and the recorded death, which
  // names no group, brings the total to 100.
  expect(await counts()).toEqual({ male: 3, female: 98, young: 0, total: 100 })
})

test('a birth adds its young to the herd, and each transfer moves one of them until none is left', async () => {
  const { path, counts } = await newHerd('goat', { male: 1, female: 10 })
  const { body: mother } = await ask('POST', `${path}/mothers`, { tag: 'M1' })
  const twins = {
    mother_id: mother.id,
    birth_date: '2026-02-01',
    gender: 'mixed',
    live_count: 2,
    dead_count: 1,
  }
  const { body: birth } = await ask('POST', `${path}/births`, { ...twins, birth_number: 'B7' })
  expect(birth).toMatchObject({ tag: 'B7', mother: { tag: 'M1' } })
  // The young born dead never joins the herd, so 11 animals become 13.
  expect(await counts()).toEqual({ male: 1, female: 10, young: 2, total: 13 })

  // Transfers one young and returns the answer together with the state of the birth and the herd,
  // so that a refused transfer can be shown to have changed nothing.
  const transfer = async () => {
    const { status } = await ask('POST', `${path}/births/${birth.id}/transfer`, {})
    const { body } = await ask('GET', `${path}/births/${birth.id}`)
    return { status, birth: body.status, ...(await counts()) }
  }
  // A transfer moves a young animal into a grown group and leaves the total at 13. Of this mixed
  // pair the female goes first and the male second.
  const afterFirst = { male: 1, female: 11, young: 1, total: 13 }
  const afterLast = { male: 2, female: 11, young: 0, total: 13 }
  expect(await transfer()).toEqual({ status: 201, birth: 'alive', ...afterFirst })
  expect(await transfer()).toEqual({ status: 201, birth: 'transferred', ...afterLast })
  expect(await transfer()).toEqual({ status: 409, birth: 'transferred', ...afterLast })
  // The transferred animals are tagged with the number of the birth and their place in it. The
  // mother has one birth with two live young, and the dead one isn't among these.
  expect((await ask('GET', `${path}/mothers`)).body).toMatchObject([
    { tag: 'B7/2', gender: 'male', notes: expect.stringContaining('من سجل المواليد') },
    { tag: 'B7/1', gender: 'female' },
    { tag: 'M1', total_births_count: 1, total_live_births: 2, last_birth_date: '2026-02-01' },
  ])

  const { body: mistaken } = await ask('POST', `${path}/births`, twins)
  await ask('DELETE', `${path}/births/${mistaken.id}`)
  // Both young have already moved to the grown animals. Deleting their birth takes two young away
  // and adds the two that had left back, so the herd is unchanged.
  await ask('DELETE', `${path}/births/${birth.id}`)
  expect(await counts()).toEqual(afterLast)
})

// Each step has the living and the dead of the birth. `left` is the herd once the birth is deleted.
// prettier-ignore
test.each([
  ['entered as dead by mistake', 11, [[0, 1], [1, 0]], 0, 1, 12, 11],
  ['of which one has died since', 80, [[2, 0], [1, 1]], 1, 2, 81, 80],
  ['of which one was taken for dead', 80, [[2, 0], [1, 1], [2, 0]], 0, 2, 82, 80],
  ['born beside a dead one, and dead since', 80, [[1, 1], [0, 2]], 1, 1, 80, 80],
  ['all taken for dead, one of them at birth', 80, [[1, 1], [0, 2], [2, 0]], 0, 2, 82, 80],
] as const)('the herd has the right total with young %s', async (_, ewes, steps, deaths, born, total, left) => {
  const { path, counts, scope, sums } = await newHerd('sheep', { female: ewes })
  // The first step is how the birth is entered and the rest are edits in this order. The order
  // matters, since a young entered as dead was never in the herd, while one marked dead later was.
  const [entered, ...edits] = steps.map(([live_count, dead_count]) => ({ live_count, dead_count }))
  const { body } = await ask('POST', `${path}/births`, { birth_date: today(), ...entered })
  for (const edit of edits) await ask('PATCH', `${path}/births/${body.id}`, edit)
  const died = { record_date: today(), extra_data: { deaths_count: String(deaths) } }
  await ask('POST', '/api/daily-records', { ...scope, ...died })
  // In the second case two are born to 80 ewes and one death is recorded, which makes 81. An edit
  // that only marks a young as dead lowers neither number.
  expect([(await sums()).total_births, (await counts()).total]).toEqual([born, total])
  await ask('DELETE', `${path}/births/${body.id}`)
  // In that same case the two births are taken back, but the one that died is added again, since
  // its death stays recorded: 81 - 2 + 1 = 80.
  expect((await counts()).total).toBe(left)
})

test('a month has one weight, a mother is of the same herd, and investors only read', async () => {
  const { path } = await newHerd('sheep', { female: 1 })
  const other = await newHerd('sheep', { female: 1 })
  const { body: ewe } = await ask('POST', `${path}/mothers`, { tag: 'E1' })
  const weights = `${path}/mothers/${ewe.id}/weights`
  // The second weight for the same month replaces the first instead of standing beside it.
  for (const weight_kg of [40, 41.5]) await ask('POST', weights, { month_num: 3, weight_kg })
  expect((await ask('GET', weights)).body).toMatchObject([{ month_num: 3, weight_kg: 41.5 }])

  const birth = { mother_id: ewe.id, birth_date: '2026-02-01' }
  // The ewe exists, but in the first herd, so the other one can't name her as a mother.
  expect((await ask('POST', `${other.path}/births`, birth)).status).toBe(400)
  const investor = await signedIn(server, 'investor')
  // The same body goes to every route, whether it fits or not, because the investor's role is
  // refused whatever is sent.
  for (const write of ['births', 'livestock-sale', 'sync-livestock', `mothers/${ewe.id}/weights`])
    expect((await investor.ask('POST', `${path}/${write}`, birth)).status).toBe(403)
})
