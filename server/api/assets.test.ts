/*
 * These tests drive the asset, custody and equipment routes over HTTP against one local server,
 * which starts once and is shared by all of them. Records made by one test stay there for the
 * next, so a test creates its own asset or equipment and compares lists with what it read before.
 * The helpers return the path of the new record, to which a test appends the sub-route it needs.
 * Requests go out as the admin unless a test signs somebody else in.
 */
import { startLocalServer } from '../../testing/server/local-server'
import { signedIn } from '../../testing/server/signed-in'
import { addDays, today } from '../../src/lib/dates'
import { seedId } from '../seed/rows'

let server: Awaited<ReturnType<typeof startLocalServer>>
let ask: Awaited<ReturnType<typeof signedIn>>['ask']
beforeAll(async () => {
  server = await startLocalServer()
  ask = (await signedIn(server, 'admin')).ask
})
afterAll(() => server.stop())

const as = async (account: string) => (await signedIn(server, account)).ask
/**
 * The seed derives ids from a key, so people can be named here without a query. The tests below
 * rely on Hassan being the person behind the 'employee' account and Layla the one behind
 * 'engineer'.
 */
const [hassan, layla, saad] = ['hassan', 'layla', 'saad'].map((key) => seedId(`employee ${key}`))
const read = async (path: string) => (await ask('GET', path)).body

/**
 * Resolves to the asset's path, not its id. The code is fetched just before the asset is made,
 * because one that is in use is refused with 409. Whatever is in `more` wins over the defaults.
 */
async function newAsset(more = {}) {
  const { code } = await read('/api/assets/equipment/next-code')
  const asset = { branch_id: '', asset_code: code, name: 'مضخة', asset_type: 'pump', price: 900 }
  return `/api/assets/${(await ask('POST', '/api/assets', { ...asset, ...more })).body.id}`
}

/**
 * Makes a farm for each piece of equipment, so that nobody has a link to it from the seed. The
 * path that comes back contains the farm's own path, which a test below cuts out at '/equipment'.
 */
async function newEquipment(more = {}) {
  const { code } = await read('/api/farms/next-code')
  const farm = { farm_code: code, name: 'مزرعة بعيدة', currency: 'JOD' }
  const list = `/api/farms/${(await ask('POST', '/api/farms', { farm })).body.id}/equipment`
  return `${list}/${(await ask('POST', list, { name: 'مولد', ...more })).body.id}`
}

test('the list has all assets, not one page, and no two have the same code', async () => {
  const before = (await read('/api/assets')).data
  for (let made = 0; made < 21; made++) await newAsset()
  // Compared with the count from before, since the seed and other tests add assets too.
  expect((await read('/api/assets')).data).toHaveLength(before.length + 21)
  const { asset_code, name, asset_type } = before[0]
  expect((await ask('POST', '/api/assets', { asset_code, name, asset_type })).status).toBe(409)
})

test('the hand-over with the latest date names the holder, in whatever order they arrive', async () => {
  const asset = await newAsset()
  const handOver = (to_employee: unknown, transfer_date: string) =>
    ask('POST', `${asset}/custody-logs`, { to_employee, transfer_date })
  await handOver(hassan, '2024-01-01')
  await handOver(saad, '2024-03-01')
  // February arrives after March, so it has to be slipped into the chain: Saad's entry gets Layla
  // as its giver, and Layla's gets Hassan, who was Saad's giver until then.
  await handOver(layla, '2024-02-01')
  // One day ahead is tolerated, two are not.
  expect((await handOver(hassan, addDays(today(), 2))).status).toBe(400)
  expect(await read(asset)).toMatchObject({
    assigned_to: saad,
    assigned_date: '2024-03-01',
    custody_logs: [
      { from_employee: layla, to_employee: saad },
      { from_employee_name: 'حسن المالكي', to_employee_name: 'ليلى الشمري' },
      { from_employee: null, to_employee: hassan },
    ],
  })

  // An empty receiver means that the asset was given back. The day of the return must still count
  // afterwards: if it were forgotten, the April hand-over that arrives next would look like the
  // newest and make Hassan the holder.
  await handOver('', '2024-05-01')
  await handOver(hassan, '2024-04-01')
  expect(await read(asset)).toMatchObject({ assigned_to: null, assigned_date: null })
})

test('an edit changes the date of the hand-over only if it names a new holder', async () => {
  const asset = await newAsset()
  await ask('POST', `${asset}/custody-logs`, { to_employee: saad, transfer_date: '2024-01-01' })
  // Sends an edit as the admin and gives the date in the answer. Naming Saad again is no change of
  // holder, so his date from January stays; naming Hassan sets today's.
  const dateAfter = async (body: object) => (await ask('PATCH', asset, body)).body.assigned_date
  expect(await dateAfter({ notes: 'جديدة' })).toBe('2024-01-01')
  expect(await dateAfter({ assigned_to: saad })).toBe('2024-01-01')
  expect(await dateAfter({ assigned_to: hassan })).toBe(today())
})

/**
 * Days are counted from 2024-01-01, and `next` is the day on which the entry says that work is due
 * again.
 */
type Entry = [day: number, type: string, next?: number]
/**
 * day(30) is 2024-01-31. A missing day becomes null, which is how the API shows a date that isn't
 * set.
 */
const day = (days?: number) => (days === undefined ? null : addDays('2024-01-01', days))

// Each case gives the entries, then the expected day of the last maintenance and the expected due
// day, where undefined means none. The boundary is the due day itself: with work due on day 30, a
// repair on day 29 leaves it due, and one on day 30 settles it. Fault reports move neither date,
// even when typed as free text. Other free text counts as the last maintenance, but settles the
// due date only if it names work.
test.each<[string, Entry[], last: number, due?: number]>([
  [
    'the newest work counts',
    [
      [0, 'repair', 30],
      [10, 'periodic', 90],
    ],
    10,
    90,
  ],
  [
    'early work leaves the due date',
    [
      [0, 'periodic', 30],
      [29, 'repair'],
    ],
    29,
    30,
  ],
  [
    'work on the day settles it',
    [
      [0, 'periodic', 30],
      [30, 'repair'],
    ],
    30,
    undefined,
  ],
  [
    'a fault is no work',
    [
      [0, 'periodic', 30],
      [40, 'issue_report'],
      [41, 'بلاغ عطل'],
      [42, 'معطّل بعد الصيانة'],
    ],
    0,
    30,
  ],
  [
    'words that name no work settle nothing',
    [
      [0, 'periodic', 30],
      [40, 'لا يدور المحرك'],
    ],
    40,
    30,
  ],
  [
    'words that name work settle it',
    [
      [0, 'periodic', 30],
      [30, 'إصلاح العطل'],
    ],
    30,
    undefined,
  ],
])('%s, in either order of arrival', async (_, entries, last, due) => {
  const [asset, equipment] = [await newAsset(), await newEquipment()]
  // The asset gets the entries as listed and the equipment gets them reversed, so a result that
  // depended on arrival would differ between the two. The routes name their fields differently,
  // and an absent due date is sent once as empty text and once as null.
  for (const [date, type, next] of entries)
    await ask('POST', `${asset}/maintenance-logs`, {
      maintenance_date: day(date),
      maintenance_type: type,
      cost: '',
      next_maintenance: day(next) ?? '',
    })
  // Copied first, because reverse() would turn round the table's own array.
  for (const [date, type, next] of [...entries].reverse())
    await ask('POST', `${equipment}/maintenance-logs`, {
      date: day(date),
      type,
      next_maintenance: day(next),
    })
  const dates = { last_maintenance: day(last), next_maintenance: day(due) }
  expect([await read(asset), await read(equipment)]).toMatchObject([dates, dates])
})

test('a holder can report on their own asset and log its maintenance, and nothing else', async () => {
  const [employeesAsset, engineersAsset] = [
    await newAsset({ assigned_to: hassan }),
    await newAsset({ assigned_to: layla }),
  ]
  const [employee, engineer] = [await as('employee'), await as('engineer')]
  const work = { maintenance_date: today(), maintenance_type: 'maintenance' }
  // The requests run one after another while the array is being built, each beside the status it
  // should get. The engineer's refused 'in_use' shows that this role has no right to edit even an
  // asset in her own care, and the subscriber gets 404 instead of 403, so the answer doesn't
  // reveal that the asset exists.
  const answers = [
    [200, await employee('PATCH', employeesAsset, { status: 'under_maintenance', notes: 'تسرّب' })],
    [403, await employee('PATCH', employeesAsset, { status: 'lost' })],
    [403, await employee('PATCH', employeesAsset, { price: 1 })],
    [403, await employee('PATCH', engineersAsset, { notes: 'غريبة' })],
    [403, await employee('POST', `${employeesAsset}/custody-logs`, { transfer_date: today() })],
    [403, await employee('DELETE', employeesAsset)],
    [201, await employee('POST', `${employeesAsset}/maintenance-logs`, work)],
    [201, await engineer('POST', `${engineersAsset}/maintenance-logs`, work)],
    [403, await engineer('POST', `${employeesAsset}/maintenance-logs`, work)],
    [403, await engineer('PATCH', engineersAsset, { status: 'in_use' })],
    [404, await (await as('subscriber'))('GET', employeesAsset)],
  ] as const
  expect(answers.map(([, { status }]) => status)).toEqual(answers.map(([status]) => status))
  // An employee's list holds just what is assigned to them, and leaves the price out.
  for (const listed of (await employee('GET', '/api/assets')).body.data)
    expect([listed.assigned_to, listed.price]).toEqual([hassan, undefined])
})

test('a former holder can still log repairs of the days on which they had the asset', async () => {
  const asset = await newAsset()
  const employee = await as('employee')
  // Hassan has the asset from 1 February until 1 March, between two spells with Saad.
  for (const [to_employee, transfer_date] of [
    [saad, '2024-01-01'],
    [hassan, '2024-02-01'],
    [saad, '2024-03-01'],
  ])
    await ask('POST', `${asset}/custody-logs`, { to_employee, transfer_date })
  const repairOn = async (maintenance_date: string) => {
    const work = { maintenance_date, maintenance_type: 'repair' }
    return (await employee('POST', `${asset}/maintenance-logs`, work)).status
  }
  // The day of the hand-over belongs to both people: on 1 March Hassan still had the asset when
  // the day began.
  expect([await repairOn('2024-02-15'), await repairOn('2024-03-01')]).toEqual([201, 201])
  // These are the day before he got it, the day after he gave it away, today, and a word that is
  // no date.
  for (const day of ['2024-01-31', '2024-03-02', today(), 'أمس'])
    expect([day, await repairOn(day)]).toEqual([day, 403])
  // Of the six attempts only the two accepted ones count, and the later of them gives the date.
  expect((await read(asset)).last_maintenance).toBe('2024-03-01')
  const late = await employee('PATCH', asset, { status: 'in_use' })
  expect(late.body.error).toBe('لم يعد هذا الأصل في عهدتك')
})

test('whoever operates equipment sees it and reports its faults, even if they can’t read its farm', async () => {
  const equipment = await newEquipment({ assigned_employee_id: hassan })
  const log = `${equipment}/maintenance-logs`
  const employee = await as('employee')
  // The operator can't open the farm, so its name and currency have to come with the equipment.
  expect((await employee('GET', equipment.split('/equipment')[0]!)).status).toBe(404)
  expect((await employee('GET', '/api/employee/farm-equipment')).body.data).toContainEqual(
    expect.objectContaining({
      farms: expect.objectContaining({ name: 'مزرعة بعيدة', currency: 'JOD' }),
    }),
  )

  // The cost is sent on purpose: it must read back as null below.
  const report = { date: today(), type: 'issue_report', description: 'لا يعمل', cost: '500' }
  expect((await employee('POST', log, report)).status).toBe(201)
  const [newest] = (await (await as('branch_manager'))('GET', '/api/notifications')).body
    .notifications
  expect(newest).toMatchObject({ title: 'بلاغ عطل', body: 'مولد — مزرعة بعيدة' })
  // An operator may report a fault but not log a repair. Somebody who can't see the equipment gets
  // 404 even for a fault.
  expect((await employee('POST', log, { ...report, type: 'repair' })).status).toBe(403)
  expect((await (await as('field_supervisor'))('POST', log, report)).status).toBe(404)
  expect((await employee('GET', log)).body.data).toMatchObject([
    { description: 'لا يعمل', cost: null, reported_by_name: 'حسن المالكي' },
  ])

  // A fault that was found before the equipment went to somebody else, and arrives after that.
  const whole = { name: 'مولد', type: 'generator', status: 'in_use' }
  // The equipment now belongs to Saad. Hassan can no longer read the log or add a repair, yet his
  // late fault report is accepted.
  await ask('PUT', equipment, { ...whole, assigned_employee_id: saad })
  expect((await employee('GET', log)).status).toBe(404)
  expect((await employee('POST', log, { ...report, type: 'repair' })).status).toBe(404)
  expect((await employee('POST', log, { ...report, description: 'يسرّب' })).status).toBe(201)
  // The first report and the late one; the refused repairs have left nothing behind.
  expect((await ask('GET', log)).body.data).toHaveLength(2)
})

test('a PUT replaces all of the equipment but its dates; its log is deleted with it', async () => {
  const equipment = await newEquipment({ model: 'قديم', notes: 'في المستودع' })
  await ask('POST', `${equipment}/maintenance-logs`, { date: '2024-01-01', type: 'repair' })
  const whole = { name: 'مولد', type: 'generator', status: 'in_use', model: 'جديد' }
  // The notes are missing from the PUT and so become null, while the maintenance date is missing
  // too and stays, because it follows from the log.
  expect((await ask('PUT', equipment, whole)).body).toMatchObject({
    ...whole,
    notes: null,
    last_maintenance: '2024-01-01',
  })
  expect((await ask('DELETE', equipment)).status).toBe(204)
  expect((await ask('GET', `${equipment}/maintenance-logs`)).status).toBe(404)
})
