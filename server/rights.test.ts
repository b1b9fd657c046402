/*
 * Checks who may read and write what on a local server that all the tests share. Each test signs
 * in as one or more demonstration accounts and, where it matters, asks twice: by the REST paths
 * and, through the client, by the tables directly, so that neither way gives more than it should.
 * READERS and WRITERS hold the expected roles, and their tests compare whole lists, so a role too
 * many fails like a role too few. Seeded records are found by ids that follow from their names.
 * Added records and changed farms stay for the tests that come later.
 */
import { startLocalServer } from '../testing/server/local-server'
import { signedIn } from '../testing/server/signed-in'
import { seedId } from './seed/rows'

let server: Awaited<ReturnType<typeof startLocalServer>>
beforeAll(async () => {
  server = await startLocalServer()
})
afterAll(() => server.stop())

/**
 * Sorted, because the path and the table may list the same farms in a different order.
 */
const names = (farms: { name: string }[]) => farms.map(({ name }) => name).sort()

test('a company reads and changes its own rows alone, by its tables and by the REST paths', async () => {
  const operator = await signedIn(server, 'admin')
  const subscriber = await signedIn(server, 'subscriber')
  const { data: operatorsFarms = [] } = (await operator.ask('GET', '/api/farms?page=0')).body
  const { data: ownFarms = [] } = (await subscriber.ask('GET', '/api/farms?page=0')).body
  // With an empty list the next check would pass without proving anything.
  expect(ownFarms.length).toBeGreaterThan(0)
  // Comparing the shared names with an empty list makes a failure print the farms that leaked.
  expect(names(ownFarms).filter((name) => names(operatorsFarms).includes(name))).toEqual([])

  const table = await subscriber.client.from('farms').select('name')
  // The query has no filter, so only the database's own rules keep other companies' rows out. The
  // two lists are equal as long as the farms of the subscriber fit on the first page of the path.
  expect(names(table.data ?? [])).toEqual(names(ownFarms))

  const path = `/api/farms/${operatorsFarms[0].id}`
  // A 404 looks the same as for a farm that doesn't exist, where a 403 would confirm the id.
  expect((await subscriber.ask('GET', path)).status).toBe(404)
  expect((await subscriber.ask('PATCH', path, { name: 'مزرعتنا' })).status).toBe(404)
  expect((await subscriber.ask('GET', `${path}/phases`)).body).toEqual([])

  // Phones write planned work directly to its table, and can't add it to another company.
  const task = { farm_id: ownFarms[0].id, title: 'ري', task_type: 'irrigation' }
  // An undefined `subscription_id` drops out of the JSON, so the database fills the column itself.
  // A null is sent as it is, and would make the row one of the operator, whose records carry no
  // subscription.
  const planned = (subscription_id?: null) =>
    subscriber.client.from('monthly_care_tasks').insert({ ...task, subscription_id })
  expect((await planned()).error).toBeNull()
  // PostgreSQL's code for insufficient privilege, which a violated row policy gives too.
  expect((await planned(null)).error?.code).toBe('42501')
})

test('the tables refuse two filters of the same kind, of which they would use only one', async () => {
  const { client } = await signedIn(server, 'admin')
  // A function, because the client's filter methods change the query they are called on. Each
  // check needs a new one.
  const others = () => client.from('farms').select('id').neq('status', 'active')
  // Here `status` gets `neq` twice, which is refused. On the next line it gets one `neq` and one
  // `eq`, which may stand together.
  expect((await others().neq('status', 'suspended')).status).toBe(400)
  expect((await others().eq('status', 'suspended')).status).toBe(200)
})

test('an investor sees only their own part of the company, and nobody gives themselves another role', async () => {
  const investor = await signedIn(server, 'investor')
  const customers = (await investor.client.from('customers').select('id, user_id')).data ?? []
  const farms = (await investor.client.from('farms').select('investor_id')).data ?? []
  // Exactly one customer is visible, the one linked to this account. Its `id`, and not the
  // account's, is what `investor_id` of a farm holds.
  expect(customers).toEqual([{ id: expect.any(String), user_id: investor.userId }])
  expect(farms.length).toBeGreaterThan(0)
  expect(farms.filter((farm) => farm.investor_id !== customers[0]?.id)).toEqual([])
  // Investors can't read this table, because a project may hide figures from them.
  const projects = await investor.client.from('farm_projects').select('founding_capital')
  // Refused rows are left out without an error, so the answer is an empty list.
  expect(projects.data).toEqual([])
  const created = await investor.ask('POST', '/api/farms', {
    farm: { farm_code: 'X', name: 'مزرعة' },
  })
  expect(created).toEqual({ status: 403, body: { error: expect.stringMatching(/صلاحية/) } })

  const employee = await signedIn(server, 'employee')
  // The update names their own row, so a rule about rows alone would let it pass. The error shows
  // that the change of role itself is refused.
  const promoteThemselves = () =>
    employee.client.from('profiles').update({ role: 'admin' }).eq('id', employee.userId)
  expect((await promoteThemselves()).error?.code).toBe('42501')
})

/**
 * The lists from here on grow out of each other, and all keep the order of `accounts`. The tests
 * collect names in that order and compare with `toEqual`, so a role put in another place fails
 * although the same roles are listed.
 */
const managers = ['super_admin', 'admin', 'branch_manager', 'farm_manager']
/** `employee` reads these fields too, because the records of the test are their own. */
const personAndManagers = [...managers, 'employee']
const office = [...managers, 'sales_agent', 'contracts_officer']
const staff = [...office, 'engineer', 'field_supervisor', 'employee']
const accounts = [...staff, 'investor', 'client', 'subscriber']
/**
 * The names must be those of the seed, letter for letter, because the id follows from the name.
 */
const rashed = seedId('customer rashed')
const wafa = seedId('farm مزرعة الوفاء')
/** The contract of that customer on that farm. */
const signed = seedId('contract CNT-001')

/** The records with fields that are not for everybody: the path and the table that list each. */
const RECORDS = {
  'a colleague': ['employees', 'permanent_employees'],
  'a daily worker': ['daily-workers', 'daily_workers'],
  'a login account': ['users', 'profiles'],
  'a customer’s login account': ['users', 'profiles'],
  'a customer': ['customers', 'customers'],
  'a draft of an offer': ['offers', 'offers'],
  'a payment on a contract': [`contracts/${signed}/installments`, 'contract_installments'],
  'an asset': ['assets', 'assets'],
  'a farm’s equipment': [`farms/${wafa}/equipment`, 'farm_equipment'],
} as const
/**
 * Makes the compiler refuse a misspelled record in READERS, and demand an id in `ids` for every
 * record that is added to RECORDS.
 */
type Sensitive = keyof typeof RECORDS

/** Which accounts read these fields by the path, and which by the table. */
const READERS: [record: Sensitive, fields: string, byPath: string[], byTable: string[]][] = [
  ['a colleague', 'salary national_id notes', personAndManagers, personAndManagers],
  ['a daily worker', 'daily_rate national_id notes', managers, managers],
  ['a login account', 'notes', personAndManagers, []],
  ['a customer’s login account', 'notes', managers, []],
  ['a customer', 'notes source last_contact_date', staff, []],
  ['a customer', 'full_name phone', [...staff, 'investor'], [...staff, 'investor']],
  ['a draft of an offer', 'total notes', office, office],
  ['a payment on a contract', 'amount', [...office, 'investor'], [...office, 'investor']],
  ['a payment on a contract', 'notes', office, []],
  ['an asset', 'price', [...office, 'engineer'], []],
  ['an asset', 'assigned_to_name', [...office, 'engineer', 'employee', 'investor'], []],
  ['a farm’s equipment', 'price', [...office, 'engineer', 'field_supervisor'], []],
]

// All twelve accounts try to read each field of each record by both ways. A field counts as read
// when a value arrives, so each one must be filled beforehand: a null would look as if it were
// withheld from everybody.
test('sensitive fields are read only by the roles that are listed for them', async () => {
  const people = await Promise.all(accounts.map((account) => signedIn(server, account)))
  // `Promise.all` keeps the order, so a place in `people` is the same place in `accounts`.
  const { ask } = people[accounts.indexOf('admin')]!
  const notes = 'ملاحظة'
  const [hassan, account] = [seedId('employee hassan'), seedId('account employee')]
  const patch = (path: string, change: object) => ask('PATCH', `/api/${path}`, change)
  await patch(`employees/${hassan}`, { notes })
  for (const login of [account, seedId('account investor')])
    await patch(`users/${login}`, { notes })
  await patch(`daily-workers/${seedId('worker 0')}`, { notes })
  await patch(`customers/${rashed}`, { notes, last_contact_date: '2026-01-01' })
  const created = async (path: string, record: object): Promise<string> =>
    (await ask('POST', `/api/${path}`, record)).body.id
  // Seeded records have ids known from their names; created ones take theirs from the answer. The
  // asset is assigned to hassan and stands on wafa: READERS expects the employee and the investor
  // to see to whom it is assigned, but not its price.
  const ids: Record<Sensitive, string> = {
    'a colleague': hassan,
    'a daily worker': seedId('worker 0'),
    'a login account': account,
    'a customer’s login account': seedId('account investor'),
    'a customer': rashed,
    'a draft of an offer': await created('offers', {
      type: 'offer',
      client_id: rashed,
      notes,
      total: 900,
      items: [{ description: 'سياج', quantity: 1, unit_price: 900 }],
    }),
    'a payment on a contract': await created(`contracts/${signed}/installments`, {
      name: 'دفعة',
      amount: 900,
      due_date: '2026-01-01',
      notes,
    }),
    'an asset': await created('assets', {
      asset_code: 'T-1',
      name: 'جرار',
      asset_type: 'tractor',
      price: 900,
      farm_id: wafa,
      assigned_to: hassan,
    }),
    'a farm’s equipment': await created(`farms/${wafa}/equipment`, {
      name: 'مضخة',
      type: 'pump',
      price: 900,
    }),
  }

  // Gives the names of the accounts for which `read` found a value. Both null and undefined count
  // as not read, while 0 or an empty text would count as read.
  const readersOf = async (read: (person: (typeof people)[number]) => Promise<unknown>) => {
    const values = await Promise.all(people.map(read))
    return accounts.filter((_, place) => values[place] != null)
  }
  // A line with three fields, such as `salary national_id notes`, makes three separate checks.
  for (const [record, fields, byPath, byTable] of READERS)
    for (const field of fields.split(' ')) {
      const [path, table] = RECORDS[record]
      const key = ids[record]
      const readers = {
        byPath: await readersOf(async (person) => {
          const { body } = await person.ask('GET', `/api/${path}?limit=500`)
          // Some paths answer with a page and some with a bare list, and `flat` makes one list of
          // either: `{ data: [a, b] }` and `[a, b]` both become `[a, b]`. A refusal becomes a list
          // of its one error object, in which no id matches.
          const rows: Record<string, unknown>[] = [body?.data ?? body].flat()
          return rows.find((row) => row.id === key)?.[field]
        }),
        byTable: await readersOf(async ({ client }) => {
          // One field at a time, because PostgreSQL refuses a whole query for one forbidden
          // column. A refusal gives null and a hidden row an empty list, and both end as
          // undefined.
          const { data } = await client.from(table).select(field).eq('id', key)
          return (data as Record<string, unknown>[] | null)?.[0]?.[field]
        }),
      }
      // Record and field stand on both sides only so that a failure names them.
      expect([record, field, readers]).toEqual([record, field, { byPath, byTable }])
    }
})

const supervisors = [...managers, 'field_supervisor']
const farmManagers = [...managers, 'engineer', 'field_supervisor']
const farmStaff = [...farmManagers, 'employee']
const farm = `farms/${wafa}`
const palms = `${farm}/projects/${seedId('project مزرعة الوفاء نخيل سكري')}`
const installments = `contracts/${seedId('contract CNT-008')}/installments`

/** Which accounts may add and delete at these paths. */
const WRITERS: [methods: string, paths: string, accounts: string[]][] = [
  ['POST DELETE', 'assets branches customers daily-workers employees sections', managers],
  ['POST', 'users work-logs', managers],
  ['POST', `general-tasks ${farm}/care-tasks`, supervisors],
  ['POST DELETE', 'services', supervisors],
  ['POST DELETE', `contracts ${installments} offers sales templates`, office],
  ['POST DELETE', `farms ${farm}/equipment ${farm}/phases ${farm}/projects`, farmManagers],
  ['POST DELETE', `${farm}/infrastructure ${farm}/warehouse daily-records`, farmStaff],
  ['POST DELETE', `${palms}/births ${palms}/mothers nursery/items`, farmStaff],
]

// Tries every method on every path with eleven accounts. The subscriber is left out, because its
// role is `farm_manager`, which is tried already.
test('records are added and deleted only by the roles that are listed for them', async () => {
  const accountsToTry = [...staff, 'investor', 'client']
  const people = await Promise.all(accountsToTry.map((account) => signedIn(server, account)))
  for (const [methods, paths, writers] of WRITERS)
    for (const method of methods.split(' '))
      for (const path of paths.split(' ')) {
        // Everybody is refused, because the record is empty or missing. Only a 403 is about the role.
        const place = `/api/${path}${method === 'POST' ? '' : `/${seedId('nothing')}`}`
        const answers = await Promise.all(people.map(({ ask }) => ask(method, place, {})))
        // Every status but 403 counts as allowed. A mistyped path would answer 404 to everybody
        // and so fail too, because no line of WRITERS lists all eleven accounts.
        const allowed = accountsToTry.filter((_, index) => answers[index]!.status !== 403)
        expect([method, path, allowed]).toEqual([method, path, writers])
      }
})

// Puts a recognisable marker into each section of one farm, then hides the sections one by one and
// searches everything the investor can read for the markers.
test('what a farm hides from its investor is in no answer of any path or table', async () => {
  const admin = await signedIn(server, 'admin')
  const investor = await signedIn(server, 'investor')
  const farm = `/api/farms/${wafa}`
  const post = async (path: string, record: object) => (await admin.ask('POST', path, record)).body
  const secret = 'شاهد الملاحظات الخاصة'
  const project = await post(`${farm}/projects`, {
    name: 'شاهد المشاريع',
    project_type: 'tomato',
    notes: secret,
  })
  // The number is looked for as text, so it must be one that doesn't turn up by chance. It isn't
  // part of the land price either: 8765432 contains 765432, but not 7654321.
  const quantity = 7654321
  await post('/api/daily-records', {
    farm_id: wafa,
    project_id: project.id,
    record_date: '2026-01-01',
    production_unit: 'كغ',
    production_quantity: quantity,
    stored_quantity: quantity,
    costs_amount: 5,
  })
  await post(`${farm}/care-tasks`, { title: 'شاهد الرعاية', scheduled_date: '2026-01-01' })
  await post(`${farm}/phases`, {
    title: 'شاهد المراحل',
    phase_cost: 5,
    show_cost_to_investor: true,
  })
  const pump = await post(`${farm}/equipment`, { name: 'شاهد المعدات' })
  await post(`${farm}/equipment/${pump.id}/maintenance-logs`, {
    date: '2026-01-01',
    type: 'repair',
    cost: 5,
  })
  await post('/_api/file.php', {
    bucket: 'farm-documents',
    storagePath: `farm-docs/${wafa}/witness.pdf`,
    base64: 'AAAA',
  })
  await admin.ask('PATCH', farm, { land_price: 8765432 })
  // The marker for tasks is a title that the investor sees now, so it must be read before any
  // section is hidden.
  const { generalTasks } = (await investor.ask('GET', `/api/investor/farms/${wafa}`)).body

  // Covers more than the investor's own pages, because they can ask at any path. One that refuses
  // adds only its error to the text.
  const paths = [
    ...['', `/projects/${project.id}`, '/phases', '/infrastructure', '/equipment'].map(
      (path) => farm + path,
    ),
    ...['dashboard', 'summary', 'farms', `farms/${wafa}`, 'assets'].map(
      (path) => `/api/investor/${path}`,
    ),
    ...['', '/summary', '/inventory', '/project-summaries'].map(
      (path) => `/api/farm-history/${wafa}${path}`,
    ),
    ...['/api/farms', '/api/all-inventory', '/api/care-tasks/pending', '/api/media/all'],
    `/api/farm-archive/${wafa}?limit=500`,
    `/api/farm-archive/${wafa}?project_id=${project.id}`,
    `/api/daily-records?farm_id=${wafa}`,
    `/api/project-inventory/${project.id}`,
    `/api/upload/farm-image/list?folder=farm-docs/${wafa}`,
  ]
  const tables = {
    farms: 'land_price',
    farm_equipment: 'name',
    monthly_care_tasks: 'title',
    project_inventory: 'current_stock',
  }
  // Puts all answers into one text, so a marker is found at whatever depth and under whatever name
  // it leaks.
  const readAll = async () => {
    const answers = await Promise.all([
      ...paths.map(async (path) => (await investor.ask('GET', path)).body),
      ...Object.entries(tables).map(
        async ([table, column]) => (await investor.client.from(table).select(column)).data,
      ),
    ])
    return JSON.stringify(answers)
  }
  // The keys are those of `investor_visibility`, and each value is the text that gives its section
  // away.
  const markers = {
    projects: project.name,
    production: String(quantity),
    tasks: generalTasks[0].title,
    care_plan: 'شاهد الرعاية',
    phases: 'شاهد المراحل',
    documents: 'witness.pdf',
    equipment: 'شاهد المعدات',
    _farm_costs: '8765432',
  }
  const visibleSections = async () => {
    const all = await readAll()
    return Object.keys(markers).filter((section) =>
      all.includes(markers[section as keyof typeof markers]),
    )
  }
  const sections = Object.keys(markers)
  // Every marker must be found while nothing is hidden, or its absence later would prove nothing.
  expect(await visibleSections()).toEqual(sections)
  // The notes of a project stay hidden even when all sections are shown.
  expect(await readAll()).not.toContain(secret)
  for (const section of sections) {
    // Each change names one section, and the check expects the section hidden before it to be
    // back. So a new setting has to replace the old one whole, not be merged into it.
    await admin.ask('PATCH', farm, { investor_visibility: { [section]: false } })
    expect([section, await visibleSections()]).toEqual([
      section,
      sections.filter((one) => one !== section),
    ])
  }
  await admin.ask('PATCH', farm, {
    investor_visibility: Object.fromEntries(sections.map((section) => [section, false])),
  })
  const listed = (await investor.ask('GET', '/api/investor/farms')).body.farms
  // Null says that a figure is withheld; 0 would say that there is nothing to count.
  expect(listed.find((one: { id: string }) => one.id === wafa)).toMatchObject({
    projectCount: null,
    current_year_total: null,
    carePendingCount: null,
    phases_total: null,
  })
})

test('people get their own new notifications in realtime, and nobody else’s', async () => {
  const manager = await signedIn(server, 'admin')
  const { client, userId } = await signedIn(server, 'employee')
  // Resolves with the first status of the subscription. Later ones change nothing, because a
  // promise settles once.
  const listen = (topic: string, filter: string, heard: (title: string) => void) =>
    new Promise<string>((resolve) => {
      client
        .channel(topic)
        .on(
          'postgres_changes',
          { event: 'INSERT', schema: 'public', table: 'notifications', filter },
          (change) => heard(change.new.title),
        )
        .subscribe((status) => resolve(status))
    })

  // Listening for another person's notifications is refused at once, not merely left without
  // events.
  const others = await listen('others', `user_id=eq.${manager.userId}`, () => {})
  expect(others).toBe('CHANNEL_ERROR')

  // The function given to `new Promise` runs immediately, so `hear` is already the resolver when
  // `listen` receives it.
  let hear = (_: string) => {}
  const heard = new Promise<string>((resolve) => (hear = resolve))
  const own = await listen(`notifications:${userId}`, `user_id=eq.${userId}`, hear)
  expect(own).toBe('SUBSCRIBED')
  const notify = (user_id: string, title: string) =>
    manager.client.from('notifications').insert({ user_id, title, type: 'info' })
  // The other person's notification goes first. If it leaked, it would normally arrive first and
  // settle `heard` with the wrong title, so the test needs no waiting time to show that nothing
  // came.
  await notify(manager.userId, 'لغيره')
  await notify(userId, 'له')
  expect(await heard).toBe('له')

  // The client would keep this process waiting for ten seconds after it has closed.
  jest.useFakeTimers()
  // The timer that this starts is a fake one, so it holds nothing up after the real timers return.
  void client.realtime.disconnect()
  jest.useRealTimers()
})

test('after signing out everywhere, the old session is refused', async () => {
  const { client, ask } = await signedIn(server, 'engineer')
  // Shows that the session worked, so the 401 below comes from signing out.
  expect((await ask('GET', '/api/theme')).status).toBe(200)
  await client.auth.signOut({ scope: 'global' })
  expect((await ask('GET', '/api/theme')).status).toBe(401)
})
