/*
 * Tests the routes for logins, employees, daily workers and notes against a local server, mostly
 * by asking as people of different roles and comparing the answers. Four of them are signed in
 * once and shared; tests that need someone else sign them in or create an account. Nothing resets
 * the data between tests, and some change the demo people for good: the investor is deactivated,
 * and the engineer's employee record archived. A new test should therefore create its own records,
 * with the counter keeping addresses and codes apart.
 */
import { matchesInCase, matchesSearch, searchFilter } from '../../../src/lib/text/search'
import { startLocalServer } from '../../../testing/server/local-server'
import { askWith, signedIn } from '../../../testing/server/signed-in'
import { DEMO_PASSWORD } from '../../seed/demo-password'

type Person = Awaited<ReturnType<typeof signedIn>>

let server: Awaited<ReturnType<typeof startLocalServer>>
let admin: Person, manager: Person, subscriber: Person, employee: Person
beforeAll(async () => {
  server = await startLocalServer()
  admin = await signedIn(server, 'admin')
  manager = await signedIn(server, 'farm_manager')
  subscriber = await signedIn(server, 'subscriber')
  employee = await signedIn(server, 'employee')
})
afterAll(() => server.stop())

const password = 'first password'
/**
 * Shared by accounts, employees and farms. It only goes up, so no address or code built from it
 * comes twice in a run.
 */
let made = 0

/**
 * Returns the body without the status, so a refusal shows as an object with an error. The capitals
 * in the address are deliberate input: accounts are stored and compared in lower case.
 */
async function newAccount(by = admin, role = 'employee') {
  const account = { email: `Person${++made}@Tarvio.test`, password, full_name: 'سالم', role }
  return (await by.ask('POST', '/api/users', account)).body
}

/**
 * Spreads the values last, so a test can replace the code or the name. Returns the whole answer,
 * because some tests expect a refusal.
 */
const newEmployee = (values: object = {}, by = admin) =>
  by.ask('POST', '/api/employees', { employee_code: `T-${++made}`, full_name: 'سالم', ...values })

/**
 * Saves the whole menu configuration at once, a list of screens for each role, and gives back just
 * the status.
 */
const arrange = async (by: Person, config: object) =>
  (await by.ask('PUT', '/api/page-config/user_nav', { config })).status

/**
 * Asks the sign-in endpoint itself, so a rejected password is a plain false that a test can
 * expect.
 */
async function signsIn(email: string, password: string) {
  const answer = await fetch(`${server.url}/auth/v1/token?grant_type=password`, {
    method: 'POST',
    headers: { apikey: server.anonKey, 'Content-Type': 'application/json' },
    body: JSON.stringify({ email, password }),
  })
  return answer.ok
}

test('a login is changed neither by lower roles nor by another company', async () => {
  const [administrator, worker] = [await newAccount(admin, 'admin'), await newAccount()]
  // The three requests run at the same time. That is fine for refusals, which change nothing, but
  // a permitted caller would get answers that depend on their order.
  const attempts = (by: Person, { id }: { id: string }) =>
    Promise.all([
      by.ask('PATCH', `/api/users/${id}`, { is_active: false }),
      by.ask('PATCH', `/api/users/${id}/reset-password`, { new_password: 'stolen password' }),
      by.ask('DELETE', `/api/users/${id}`),
    ]).then((answers) => answers.map(({ status }) => status))

  expect(await attempts(manager, administrator)).toEqual([403, 403, 403])
  const { userId: highest } = await signedIn(server, 'super_admin')
  expect(await attempts(admin, { id: highest })).toEqual([403, 403, 403])
  expect(await attempts(employee, worker)).toEqual([403, 403, 403])
  // The subscriber gets 404 and not 403: the account is looked up within the caller's own company
  // before any roles are compared.
  expect(await attempts(subscriber, worker)).toEqual([404, 404, 404])
  const promotion = await manager.ask('PATCH', `/api/users/${manager.userId}`, { role: 'admin' })
  expect(promotion.status).toBe(403)
  expect(await newAccount(manager, 'super_admin')).toEqual({ error: expect.any(String) })
  expect(await newAccount(employee)).toEqual({ error: expect.any(String) })
  // Shows that the refusals had no effect: the account still exists, is active and has its first
  // password.
  expect(await signsIn(administrator.email, password)).toBe(true)

  const ownLogin = await newAccount(subscriber)
  // Compares whole rows, so the answer to creating a login must have the same fields as a row of
  // the list.
  expect((await subscriber.ask('GET', '/api/users')).body.data).toContainEqual(ownLogin)
  expect((await admin.ask('GET', '/api/users')).body.data).not.toContainEqual(ownLogin)
})

test('nobody gives themselves a higher role, or hides screens from higher roles', async () => {
  const promotion = await admin.ask('PATCH', `/api/users/${admin.userId}`, { role: 'super_admin' })
  expect(promotion.status).toBe(403)
  expect(await newAccount(admin, 'super_admin')).toEqual({ error: expect.any(String) })

  const hidden = [{ id: 'reports', visible: false }]
  // The manager may not hide a screen from administrators. Once an administrator has done so, the
  // manager's next save carries that same entry along unchanged, and must pass with the manager's
  // own change for employees.
  expect(await arrange(manager, { admin: hidden })).toBe(403)
  expect(await arrange(admin, { admin: hidden })).toBe(200)
  expect(await arrange(manager, { admin: hidden, employee: hidden })).toBe(200)
})

test('nobody locks themselves out', async () => {
  const ownPath = `/api/users/${admin.userId}`
  const descent = { role: 'employee' }
  // The subscriber is tried as well, since a company may have nobody else who could give the role
  // back.
  for (const { ask, userId } of [admin, subscriber])
    expect((await ask('PATCH', `/api/users/${userId}`, descent)).status).toBe(403)
  expect((await admin.ask('PATCH', ownPath, { is_active: false })).status).toBe(403)
  // Sending is_active as true for oneself is no change, so a form that returns the whole account
  // can still save its notes.
  expect((await admin.ask('PATCH', ownPath, { is_active: true, notes: 'أنا' })).status).toBe(200)

  const hidden = [{ id: 'users', visible: false }]
  // Without the users screen, administrators couldn't reach the accounts any more, so they can't
  // hide it from their own role, though they can from a lower one.
  expect(await arrange(admin, { admin: hidden })).toBe(403)
  expect(await arrange(admin, { farm_manager: hidden })).toBe(200)
  // A manager whose role lost that screen can still save the menus.
  expect(await arrange(manager, { farm_manager: hidden, employee: [] })).toBe(200)
})

test('nobody signs in by a mailed code, or changes their own address', async () => {
  // Carries the public key but no session, like a visitor who hasn't signed in.
  const stranger = askWith(server.url, { apikey: server.anonKey })
  // A 404 means that the endpoint isn't offered at all; a wrong or missing code would be answered
  // differently.
  for (const way of ['otp', 'magiclink', 'recover', 'verify'])
    expect((await stranger('POST', `/auth/v1/${way}`, { email: 'admin@tarvio.test' })).status).toBe(
      404,
    )
  // Goes through the client library to the auth service, past the routes under /api.
  expect((await employee.client.auth.updateUser({ email: 'new@tarvio.test' })).error).not.toBeNull()
})

test('a new password ends the session, and a deactivated account reads no table', async () => {
  const investor = await signedIn(server, 'investor')
  const path = `/api/users/${investor.userId}`
  // Reads the table through the client and not through /api, so the database's own policies decide
  // what comes back.
  const farms = async () => (await investor.client.from('farms').select('name')).data
  // Needed for the last check: if the investor had no farms to begin with, an empty list would
  // prove nothing.
  expect(await farms()).not.toEqual([])
  await admin.ask('PATCH', `${path}/reset-password`, { new_password: password })
  // The reset deleted the investor's sessions, so the token they still hold is no longer accepted.
  expect((await investor.ask('GET', '/api/farms')).status).toBe(401)
  await admin.ask('PATCH', path, { is_active: false })
  // Policies hide rows instead of raising an error, hence an empty list.
  expect(await farms()).toEqual([])
})

test('a deactivated account can use its new password only when it is active again', async () => {
  const { id, email } = await newAccount()
  const setActive = (is_active: boolean) => admin.ask('PATCH', `/api/users/${id}`, { is_active })
  await setActive(false)
  await admin.ask('PATCH', `/api/users/${id}/reset-password`, { new_password: 'second password' })
  // The reset is accepted while the account is locked, but the stored hash stays locked too.
  // Activating the account makes that same password usable, with no second reset.
  expect(await signsIn(email, 'second password')).toBe(false)
  await setActive(true)
  expect(await signsIn(email, 'second password')).toBe(true)
  expect(await signsIn(email, password)).toBe(false)

  // The address is put in lower case before the search, so writing it in capitals doesn't get
  // round the 409.
  const again = { email: email.toUpperCase(), password, full_name: 'آخر', role: 'client' }
  expect((await admin.ask('POST', '/api/users', again)).status).toBe(409)
})

test('an account is linked by its address, in capitals or not, to one employee of its own company', async () => {
  const account = await newAccount()
  const email = account.email.toUpperCase()
  // Both employees carry the address of the one account, in capitals. The first link must find it
  // all the same, and the second must be refused because the first employee holds it.
  const [first, second] = [(await newEmployee({ email })).body, (await newEmployee({ email })).body]
  const link = ({ id }: { id: string }) => admin.ask('POST', `/api/employees/${id}/link-user`, {})

  expect((await link(first)).body).toEqual({
    linked: true,
    user_id: account.id,
    email: account.email,
  })
  expect((await link(second)).status).toBe(409)
  // The subscriber names an account of another company, which is refused as an invalid reference.
  expect((await newEmployee({ user_id: account.id }, subscriber)).status).toBe(400)

  // Deleting the account keeps the employee and empties user_id. The address then belongs to no
  // account, so linking again answers 404.
  await admin.ask('DELETE', `/api/users/${account.id}`)
  expect((await admin.ask('GET', `/api/employees/${first.id}`)).body.user_id).toBeNull()
  expect((await link(first)).status).toBe(404)
})

test('work counts whether it was given to the record or to the account', async () => {
  const account = await newAccount()
  const { id } = (await newEmployee({ user_id: account.id })).body
  // Mixes the two ids a task can be assigned to, the employee's and the login's, with one task for
  // each status that the counts treat differently.
  for (const [assigned_to, status] of [
    [id, 'completed'],
    [account.id, 'completed'],
    [account.id, 'in_progress'],
    [id, 'pending'],
    [id, 'cancelled'],
  ]) {
    const { body } = await admin.ask('POST', '/api/general-tasks', { title: 'جرد', assigned_to })
    await admin.ask('PATCH', `/api/general-tasks/${body.id}`, { status })
  }
  // Finished care still counts once its month is archived; deleted care doesn't.
  const described = { farm: { name: 'مزرعة', farm_code: 'T-CARE' } }
  const farm = (await admin.ask('POST', '/api/farms', described)).body.id
  for (const title of ['ري', 'رش']) {
    const care = { title, scheduled_date: '2031-01-05', assigned_to: id }
    const { body } = await admin.ask('POST', `/api/farms/${farm}/care-tasks`, care)
    // Of the two care tasks one is deleted and one completed, so care adds a single task to the
    // totals below.
    if (title === 'رش') await admin.ask('DELETE', `/api/care-tasks/${body.id}`)
    else await admin.ask('PATCH', `/api/care-tasks/${body.id}`, { status: 'completed' })
  }
  await admin.ask('POST', `/api/farms/${farm}/care-tasks/archive-month`, { yearMonth: '2031-01' })

  const read = async (path: string) => (await admin.ask('GET', `/api${path}`)).body
  const summary = await read(`/employees/${id}/summary`)
  // Five general tasks and one care task make 6. Completed are two general ones and the care, and
  // 3 of 6 is 50 percent.
  expect(summary).toMatchObject({ tasks_completed: 3, tasks_in_progress: 1, completion_rate: 50 })
  // An employee without any work has a total of 0, and the rate must come out as 0 instead of
  // failing on the division.
  const { id: idle } = (await newEmployee()).body
  expect(await read(`/employees/${idle}/summary`)).toMatchObject({
    tasks_completed: 0,
    farms_managed: 0,
    completion_rate: 0,
  })
  expect((await read(`/employees/${id}/tasks?status=completed`)).tasks).toHaveLength(3)
  const { stats } = await read(`/users/${account.id}/tasks`)
  // The parts add up to 5, not 6: the cancelled task counts in the total alone.
  expect(stats).toEqual({ total: 6, pending: 1, inProgress: 1, completed: 3 })

  await admin.ask('DELETE', `/api/users/${account.id}`)
  // All six remain, including those given to the account, so deleting a login doesn't lose the
  // person's work.
  expect((await read(`/employees/${id}/tasks`)).tasks).toHaveLength(6)
})

/**
 * The text :id, in a path or a body, stands for the employee's id, which is known only once the
 * test has created the employee.
 */
type Step = [method: string, path: string, body?: object]

/** What an administrator does until an employee has another login. */
const WAYS_TO_ANOTHER_LOGIN: Record<string, (former: string, next: string) => Step[]> = {
  'chosen in the form': (_, next) => [['PATCH', '/employees/:id', { user_id: next }]],
  'unlinked, and linked by the address': () => [
    ['POST', '/employees/:id/unlink-user', {}],
    ['POST', '/employees/:id/link-user', {}],
  ],
  'unlinked, and the former account deleted': (former) => [
    ['POST', '/employees/:id/unlink-user', {}],
    ['DELETE', `/users/${former}`],
    ['POST', '/employees/:id/link-user', {}],
  ],
  'the former account deleted': (former) => [
    ['DELETE', `/users/${former}`],
    ['POST', '/employees/:id/link-user', {}],
  ],
  'archived, and restored once a successor has the account': (former) => [
    ['DELETE', '/employees/:id'],
    ['POST', '/employees', { employee_code: 'T-NEXT', full_name: 'خلف', user_id: former }],
    ['POST', '/trash/restore', { type: 'permanent_employees', id: ':id' }],
    ['POST', '/employees/:id/link-user', {}],
  ],
}

// Each entry becomes a test named by its key, and starts from two new accounts and a new employee.
test.each(Object.entries(WAYS_TO_ANOTHER_LOGIN))(
  'work and requests follow a person to another login: %s',
  async (_, stepsFor) => {
    const account = async () => {
      const [name, role] = [`person${++made}`, 'employee']
      // Uses the demo password because signedIn is given no more than the name and signs in with a
      // password of its own.
      const login = { email: `${name}@tarvio.test`, password: DEMO_PASSWORD, role }
      const { id, email } = (await admin.ask('POST', '/api/users', login)).body
      return { id, email, ...(await signedIn(server, name)) }
    }
    const [former, next] = [await account(), await account()]
    // The employee is linked to the former login but carries the next one's address. That is why
    // link-user, which searches by address, arrives at the next login.
    const { id } = (await newEmployee({ user_id: former.id, email: next.email })).body
    const farm = { name: 'مزرعة', farm_code: `T-LOGIN-${made}` }
    const farmId = (await admin.ask('POST', '/api/farms', { farm })).body.id
    // Assigned to the login and not to the employee's record: this is the work that would stay
    // behind if a change of login didn't move it.
    const work = { title: 'ري', assigned_to: former.id, scheduled_date: '2031-01-05' }
    for (const path of ['/general-tasks', '/services', `/farms/${farmId}/care-tasks`])
      expect(await admin.ask('POST', `/api${path}`, work)).toMatchObject({
        status: 201,
        body: { id: expect.any(String) },
      })
    await former.ask('POST', '/api/employee/notes', { type: 'request', title: 'سلفة', body: 'غدًا' })
    // Gives one list of owners per path, keeping the rows with this test's titles. Some answers
    // wrap their rows in data and others don't. A note has no assigned_to, so its user_id counts
    // as the owner.
    const ownersOfWork = async ({ ask }: Person) => {
      const paths = ['/general-tasks', '/services', '/my-tasks', '/employee/notes']
      const answers = await Promise.all(paths.map((path) => ask('GET', `/api${path}`)))
      return answers.map(({ body }) =>
        (body?.data ?? body)
          .filter((row: { title: string }) => ['ري', 'سلفة'].includes(row.title))
          .map((row: { assigned_to?: string; user_id: string }) => row.assigned_to ?? row.user_id),
      )
    }
    const ownedBy = (login: string) => [[login], [login], [login], [login]]
    expect(await ownersOfWork(former)).toEqual(ownedBy(former.id))

    // Replacing within the JSON text reaches paths and bodies in one go, such as the id sent to
    // the trash route.
    const steps: Step[] = JSON.parse(
      JSON.stringify(stepsFor(former.id, next.id)).replaceAll(':id', id),
    )
    // One after another, since each step builds on the one before, such as deleting an account
    // after it was unlinked.
    for (const [method, path, body] of steps)
      expect((await admin.ask(method, `/api${path}`, body)).status).toBeLessThan(300)
    expect(await ownersOfWork(next)).toEqual(ownedBy(next.id))
    // In some of the ways the former account is deleted by now and the answer has no stats, which
    // counts as no work.
    const formerWork = (await admin.ask('GET', `/api/users/${former.id}/tasks`)).body
    expect(formerWork.stats?.total ?? 0).toBe(0)
  },
)

test("the operator's choice of screens doesn't reach a subscriber, nor the other way round", async () => {
  const screens = async (by: Person) => (await by.ask('GET', '/api/page-config/user_nav')).body
  const config = { employee: [{ id: 'my_tasks', visible: false }] }
  await arrange(admin, config)
  expect(await screens(manager)).toEqual({ config })
  // An empty object means that the company has saved no choice; the operator's must not show
  // through.
  expect(await screens(subscriber)).toEqual({})
  const ownConfig = { client: [{ id: 'contracts', visible: false }] }
  await arrange(subscriber, ownConfig)
  expect([await screens(subscriber), await screens(manager)]).toEqual([
    { config: ownConfig },
    { config },
  ])
})

test("an employee's login gets their branch when it is linked, and when they change branches", async () => {
  const [north, south] = (await admin.client.from('branches').select('id')).data!
  // The account is created without a branch, so the branch it has later can come only from the
  // employee.
  const account = await newAccount(admin, 'branch_manager')
  const branch = async () =>
    (await admin.client.from('profiles').select('branch_id').eq('id', account.id).single()).data
  const { id } = (await newEmployee({ branch_id: north!.id, email: account.email })).body
  await admin.ask('POST', `/api/employees/${id}/link-user`, {})
  expect(await branch()).toEqual({ branch_id: north!.id })
  // Changes the employee alone and never names the login, whose branch has to follow through the
  // hook after the write.
  await admin.ask('PATCH', `/api/employees/${id}`, { branch_id: south!.id })
  expect(await branch()).toEqual({ branch_id: south!.id })
})

test('an archived employee leaves the staff of a farm, and returns with a restore', async () => {
  const farm = { farm_code: 'T-STAFF', name: 'السدر' }
  const staff = `/api/farms/${(await admin.ask('POST', '/api/farms', { farm })).body.id}/employees`
  const { id } = (await newEmployee()).body
  await admin.ask('POST', staff, { employee_id: id, role: 'supervisor' })
  const listed = async () => (await admin.ask('GET', staff)).body
  await admin.ask('DELETE', `/api/employees/${id}`)
  expect(await listed()).toEqual([])
  await admin.ask('POST', '/api/trash/restore', { type: 'permanent_employees', id })
  // Nobody adds the employee again, so the membership must have outlasted the archiving, hidden
  // from the list.
  expect(await listed()).toMatchObject([{ employee_id: id }])
})

test('an archived employee no longer sees their farms, nor writes there', async () => {
  const engineer = await signedIn(server, 'engineer')
  // The farm names its engineer by the employee's id, not by the login, so the record is looked up
  // first.
  const { data } = await admin.client
    .from('permanent_employees')
    .select('id')
    .eq('user_id', engineer.userId)
    .single()
  const farm = { farm_code: 'T-FARM', name: 'السدر', assigned_engineer_id: data?.id }
  const { id } = (await admin.ask('POST', '/api/farms', { farm })).body
  const attempts = async () => [
    (await engineer.ask('GET', `/api/farms/${id}`)).status,
    (await engineer.ask('PATCH', `/api/farms/${id}`, { notes: 'زيارة' })).status,
  ]
  // Establishes that access existed, so the 404s afterwards come from archiving the employee. The
  // login itself stays active.
  expect(await attempts()).toEqual([200, 200])
  await admin.ask('DELETE', `/api/employees/${data?.id}`)
  expect(await attempts()).toEqual([404, 404])
})

test("only the operator's administrators add an employee for a subscriber company", async () => {
  // The subscriber reads the company's id from a profile that their own policies let them see.
  const { data } = await subscriber.client.from('profiles').select('subscription_id').limit(1)
  const values = { for_subscription_id: data?.[0]?.subscription_id }
  expect((await newEmployee(values, manager)).status).toBe(403)
  const { id } = (await newEmployee(values)).body
  expect((await subscriber.ask('GET', `/api/employees/${id}`)).status).toBe(200)
  // The administrator who created the record doesn't see it in their own company: it belongs to
  // the subscriber's.
  expect((await admin.ask('GET', `/api/employees/${id}`)).status).toBe(404)
})

test('a search takes each character literally, and finds all spellings of digits, hamzas and «عبد»', async () => {
  /** By each name, the searches that find it alone. */
  const searches = {
    'سالم (50%)': ['(50%', '%'],
    a_b: ['A_B'],
    'a*b': ['*'],
    'a.b': ['.'],
    'x,y "z"': [',y "'],
    'c\\d': ['\\'],
    'نحلة 🐝': ['🐝'],
    'رقم ٠٥٥-7': ['055-٧', '۰۵۵-'],
    'جوال ٠١١ ٩٨٧ ٦٥٤٣': ['0119876543', '11–98 76', '٩٨٧-', '+966 119 876 543'],
    'CLT-0122': ['t-01 22'],
    'هاتف +966553000010': ['٠٥٥ ٣٠٠ ٠٠١٠', '00966553000010', '\u2066+966 55 300\u2069', '0553000'],
    'آمنة عبد الهادى': ['امنه', 'أمنة عبد', 'عبدالهادي', 'ه عبد  الهادى'],
  }
  const names = Object.keys(searches)
  // The name serves as the code too, which keeps the codes distinct.
  for (const full_name of names)
    await subscriber.ask('POST', '/api/customers', { full_name, customer_code: full_name })
  for (const [full_name, texts] of Object.entries(searches))
    for (const search of texts) {
      // Each search runs three ways, as a database filter, as a comparison in memory and through
      // the API, and they have to agree.
      const filter = searchFilter(['full_name', 'city'], search)
      const { data } = await subscriber.client.from('customers').select('full_name').or(filter)
      // Expects exactly one row. If % worked as a wildcard, that search would return all the
      // customers.
      expect(data).toEqual([{ full_name }])
      expect(names.filter((name) => matchesSearch(search, name))).toEqual([full_name])
      const path = `/api/customers?${new URLSearchParams({ search })}`
      expect((await subscriber.ask('GET', path)).body.data).toMatchObject(data!)
    }
  // Here capitals do matter, unlike in matchesSearch, where A_B finds a_b.
  expect(['A_B', 'a_b'].map((search) => matchesInCase(search, 'a_b'))).toEqual([false, true])
})

test('a day of work is logged once, with a possible number of hours, for a worker of one’s own company', async () => {
  const worker = { full_name: 'رفيق', daily_rate: '120' }
  const { id } = (await admin.ask('POST', '/api/daily-workers', worker)).body
  const log = async (by: Person, hours_worked: string, work_date = '2026-03-08') => {
    const day = { daily_worker_id: id, work_date, hours_worked }
    return (await by.ask('POST', '/api/work-logs', day)).status
  }
  const another = '2026-03-09'
  // The hours are 7.5 in Arabic digits with the Arabic decimal sign, and must be accepted as a
  // number.
  expect(await log(admin, '٧٫٥', another)).toBe(201)
  // Another person and other hours, but the same worker and day: that pair alone decides.
  expect(await log(manager, '8', another)).toBe(409)
  // More hours than a day has, and a word. Both use the default date, which stays unlogged for the
  // next check.
  expect([await log(admin, '80'), await log(admin, 'يوم')]).toEqual([400, 400])
  // The employee fails on the role, before any lookup. The subscriber has the role, but the worker
  // isn't found in their company.
  expect([await log(employee, '8'), await log(subscriber, '8')]).toEqual([403, 404])
})

test('notes are answered by managers and supervisors, but never by their own writers', async () => {
  const pending = async () => (await manager.ask('GET', '/api/employees/notes?status=pending')).body
  const [note] = (await pending()).data
  const answer = (by: Person) =>
    by.ask('PATCH', `/api/employees/notes/${note.id}`, { status: 'resolved', response: 'موافق' })
  // Again 403 for a missing role, and 404 for a note of another company.
  expect([(await answer(employee)).status, (await answer(subscriber)).status]).toEqual([403, 404])
  expect((await answer(manager)).body).toMatchObject({ title: note.title, response: 'موافق' })
  expect((await pending()).data).not.toContainEqual(note)

  const ownRequest = { type: 'request', title: 'إجازة', body: 'أسبوع' }
  const { id } = (await manager.ask('POST', '/api/employee/notes', ownRequest)).body
  const approve = async ({ ask }: Person) =>
    (await ask('PATCH', `/api/employees/notes/${id}`, { status: 'seen' })).status
  // The manager may answer other people's notes, as shown above, so this 403 is due to having
  // written the request. An administrator can still answer it.
  expect([await approve(manager), await approve(admin)]).toEqual([403, 200])
})
