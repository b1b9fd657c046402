/*
 * Tests planned work through the HTTP API of a local server, from planning and reporting to
 * archiving and the calendar. All tests share one server and five signed-in people, so records
 * pile up from test to test. Each test therefore makes its own farm or record and looks only for
 * that in the lists. A few checks go through a person's database client instead, to see what the
 * tables themselves allow.
 */
import { startLocalServer } from '../../../testing/server/local-server'
import { signedIn } from '../../../testing/server/signed-in'

type Person = Awaited<ReturnType<typeof signedIn>>

let server: Awaited<ReturnType<typeof startLocalServer>>
let admin: Person, supervisor: Person, engineer: Person, agent: Person, stranger: Person
// The stranger belongs to another company than the other four, which the tests use to show that
// work doesn't cross that border.
beforeAll(async () => {
  server = await startLocalServer()
  admin = await signedIn(server, 'admin')
  supervisor = await signedIn(server, 'field_supervisor')
  engineer = await signedIn(server, 'engineer')
  agent = await signedIn(server, 'sales_agent')
  stranger = await signedIn(server, 'subscriber')
})
afterAll(() => server.stop())

async function answer(who: Person, method: string, path: string, body?: object) {
  const { status, body: answered } = await who.ask(method, `/api${path}`, body)
  // A failure shows the path and the answered error, because the body takes the place of `true`
  // when the status is 300 or more.
  expect([path, status < 300 || answered]).toEqual([path, true])
  return answered
}
const statusOf = async (who: Person, method: string, path: string, body?: object) =>
  (await who.ask(method, `/api${path}`, body)).status
const ids = (rows: { id: string }[]) => rows.map(({ id }) => id)

async function newFarm() {
  const { code } = await answer(admin, 'GET', '/farms/next-code')
  return (await answer(admin, 'POST', '/farms', { farm: { farm_code: code, name: 'مزرعة' } })).id
}

/**
 * The default day is the 31st, which the next month lacks. `more` comes last, so a test can
 * replace the day.
 */
const planCare = (farm: string, title: string, more: object = {}) =>
  answer(admin, 'POST', `/farms/${farm}/care-tasks`, {
    title,
    scheduled_date: '2031-01-31',
    ...more,
  })

test('a month is archived once, when it is finished, and leaves its open one-off tasks', async () => {
  const farm = await newFarm()
  const recurring = await planCare(farm, 'ري', { is_recurring: true, assigned_to: engineer.userId })
  await planCare(farm, 'سياج')
  // The same request is sent three times below: while work is open, when it is finished, and once
  // more after that.
  const archive = [
    admin,
    'POST',
    `/farms/${farm}/care-tasks/archive-month`,
    { yearMonth: '2031-01' },
  ] as const
  // Only the recurring task causes the refusal. The fence is just as open, but it is a one-off and
  // doesn't hold up the month.
  expect(await statusOf(...archive)).toBe(409)

  await answer(engineer, 'PATCH', `/care-tasks/${recurring.id}`, {
    status: 'completed',
    notes: 'تم',
  })
  // One month after 31 January falls on 28 February, as 2031 is no leap year.
  expect(await answer(...archive)).toEqual({ archived: 1, created: 1 })
  // The finished task already has its `archived_at`, so the second run finds nothing to archive
  // and nothing to repeat.
  expect(await answer(...archive)).toEqual({ archived: 0, created: 0 })

  const { data } = await answer(admin, 'GET', '/care-tasks/pending')
  // The fence stays in January with its own date. The new task keeps the assignee but not the
  // notes, which are left out of the copy.
  expect(data.filter((task: { farm_id: string }) => task.farm_id === farm)).toMatchObject([
    { title: 'سياج', scheduled_date: '2031-01-31' },
    { title: 'ري', scheduled_date: '2031-02-28', notes: null, assigned_name: 'ليلى الشمري' },
  ])
  // Open tasks are sorted by date, so the farm's last one is the task of February.
  const again = data.findLast((task: { farm_id: string }) => task.farm_id === farm)
  await answer(engineer, 'PATCH', `/care-tasks/${again.id}`, { status: 'completed' })
  const ofFebruary = { yearMonth: '2031-02' }
  await answer(admin, 'POST', `/farms/${farm}/care-tasks/archive-month`, ofFebruary)
  // The series still counts from 31 January, so March gets the 31st and not the 28th on which
  // February's task fell.
  expect(await answer(engineer, 'GET', '/my-tasks')).toContainEqual(
    expect.objectContaining({ farm_id: farm, scheduled_date: '2031-03-31' }),
  )
  // The engineer doesn't belong to this farm: the event has its name, but no id to open it.
  const { events } = await answer(
    engineer,
    'GET',
    '/employee/calendar?from=2031-01-01&to=2031-01-31',
  )
  // The event is the January task that was archived above: archiving takes finished care off the
  // task lists, but not out of the calendar.
  expect(events).toMatchObject([{ id: recurring.id, farm_name: 'مزرعة', farm_id: null }])
})

/**
 * The day is the month and day on which the task was first planned, even if an earlier change has
 * moved it since.
 */
type Change = [day: string, change: object]

// `january` lists the open days after the changes, and `february` those left after January is
// archived. In the third case 29 January is the only Wednesday left in its month, so the series
// has no other task yet. Moved to 1 February, it is worked out anew and gains the 8th, 15th and
// 22nd.
test.each<
  [
    title: string,
    recurrence: string,
    first: string,
    changes: Change[],
    january: string[],
    february: string[],
  ]
>([
  [
    'weekly care has a task for each week, from the day on which it is first planned',
    'weekly',
    '2031-01-14',
    [],
    ['01-14', '01-21', '01-28'],
    ['02-04', '02-11', '02-18', '02-25'],
  ],
  [
    'a week’s task that is moved, also into the next month, or renamed leaves the others as they are',
    'weekly',
    '2031-01-07',
    [
      ['01-07', { scheduled_date: '2031-01-08' }],
      ['01-14', { title: 'ري وتسميد' }],
      ['01-28', { scheduled_date: '2031-02-01' }],
    ],
    ['01-08', '01-14', '01-21', '02-01'],
    ['02-01', '02-04', '02-11', '02-18', '02-25'],
  ],
  [
    'the only task of the first month moves its series with it',
    'weekly',
    '2031-01-29',
    [['01-29', { scheduled_date: '2031-02-01' }]],
    ['02-01', '02-08', '02-15', '02-22'],
    ['02-01', '02-08', '02-15', '02-22'],
  ],
  [
    'monthly care that is moved recurs on its new day',
    'monthly',
    '2031-01-31',
    [['01-31', { scheduled_date: '2031-01-10' }]],
    ['01-10'],
    ['02-10'],
  ],
])('%s', async (_, recurrence_type, scheduled_date, changes, january, february) => {
  const farm = await newFarm()
  // Gives pairs of day and id in order of date. Finished tasks drop out, so the same call serves
  // before and after archiving.
  const open = async () => {
    const { data } = await answer(admin, 'GET', '/care-tasks/pending')
    const own = data.filter((task: { farm_id: string }) => task.farm_id === farm)
    return own.map((task: Record<string, string>) => [task.scheduled_date!.slice(5), task.id])
  }
  const days = async () => (await open()).map(([day]: string[]) => day)
  await planCare(farm, 'ري', { is_recurring: true, recurrence_type, scheduled_date })
  // The ids are kept before anything changes, so that a change finds its task by the original day.
  const planned = Object.fromEntries(await open())
  for (const [day, change] of changes)
    await answer(admin, 'PATCH', `/care-tasks/${planned[day]}`, change)
  expect(await days()).toEqual(january)

  // As text, `01-21` sorts before `02` and `02-01` after it. Just the tasks dated in January are
  // finished, since an open recurring one would make archiving answer 409, and those in February
  // must remain to be seen.
  for (const [day, id] of await open())
    if (day < '02') await answer(admin, 'PATCH', `/care-tasks/${id}`, { status: 'completed' })
  await answer(admin, 'POST', `/farms/${farm}/care-tasks/archive-month`, { yearMonth: '2031-01' })
  // In the second case the task moved to 1 February stays beside the four new ones. It still
  // counts as January's, so it doesn't take the place of February's first week.
  expect(await days()).toEqual(february)
})

test('care that recurs is not assigned to an archived employee', async () => {
  const farm = await newFarm()
  const employee = await answer(admin, 'POST', '/employees', { full_name: 'فيصل' })
  const plan = { is_recurring: true, recurrence_type: 'monthly', assigned_to: employee.id }
  const { id } = await planCare(farm, 'ري', plan)
  await answer(admin, 'PATCH', `/care-tasks/${id}`, { status: 'completed' })
  // The employee goes after the task is finished but before the month is archived, because the
  // assignee of the next task is chosen when that task is inserted.
  await answer(admin, 'DELETE', `/employees/${employee.id}`)
  await answer(admin, 'POST', `/farms/${farm}/care-tasks/archive-month`, { yearMonth: '2031-01' })
  const { data } = await answer(admin, 'GET', '/care-tasks/pending')
  expect(data.filter((task: { farm_id: string }) => task.farm_id === farm)).toMatchObject([
    { title: 'ري', assigned_to: null },
  ])
})

// Farm care and care programs archive with separate code but share `nextTasksOf`, so both are
// taken through the same months side by side.
test('months that are archived from the newest down reopen no finished work, and skip no month', async () => {
  const farm = await newFarm()
  const plan = { is_recurring: true, recurrence_type: 'monthly' }
  const program = `/care-programs/${farm}`
  const months = ['2031-01', '2031-02']
  for (const month of months) {
    const ofMonth = { ...plan, scheduled_date: `${month}-10` }
    // Watering is planned by hand in both months, and spraying in January only. The two waterings
    // are separate series that match by title, recurrence and day.
    for (const title of month === '2031-01' ? ['ري', 'رش'] : ['ري']) {
      const { id } = await planCare(farm, title, ofMonth)
      await answer(admin, 'PATCH', `/care-tasks/${id}`, { status: 'completed' })
      await answer(admin, 'POST', `${program}/${month}/tasks`, { ...ofMonth, title })
    }
  }
  const created = []
  // February goes first. Its watering moves on to March, so January must then add only the
  // spraying that February lacks.
  for (const yearMonth of months.reverse()) {
    created.push(
      (await answer(admin, 'POST', `/farms/${farm}/care-tasks/archive-month`, { yearMonth }))
        .created,
      (await answer(admin, 'POST', `${program}/${yearMonth}/archive`, {})).created,
    )
  }
  // Each archiving adds one task. A second task for January would mean that February's finished
  // watering had been planned again.
  expect(created).toEqual([1, 1, 1, 1])
  const { data } = await answer(admin, 'GET', '/care-tasks/pending')
  expect(data.filter((task: { farm_id: string }) => task.farm_id === farm)).toMatchObject([
    { title: 'رش', scheduled_date: '2031-02-10' },
    { title: 'ري', scheduled_date: '2031-03-10' },
  ])
  // February's program was archived already and is active again because it received the spraying.
  // Its finished watering stays as it was.
  expect(await answer(admin, 'GET', `${program}/2031-02`)).toMatchObject({
    program: { status: 'active' },
    tasks: [{ title: 'ري' }, { title: 'رش' }],
  })
  // The spraying isn't in March yet. It gets there when February is archived again.
  expect((await answer(admin, 'GET', `${program}/2031-03`)).tasks).toMatchObject([{ title: 'ري' }])
})

test('the assignee of a care task reports on it, but plans nothing', async () => {
  const farm = await newFarm()
  const own = await planCare(farm, 'فحص', { assigned_to: agent.userId })
  const other = await planCare(farm, 'رش')
  const started = { status: 'in_progress' }

  // Within the company a task of somebody else is refused with 403, while the stranger is told
  // 404, as if it didn't exist.
  expect(await statusOf(agent, 'PATCH', `/care-tasks/${other.id}`, started)).toBe(403)
  expect(await statusOf(stranger, 'PATCH', `/care-tasks/${own.id}`, started)).toBe(404)
  // One planning field is enough to refuse the whole change, even though the status alone would be
  // accepted.
  expect(await statusOf(agent, 'PATCH', `/care-tasks/${own.id}`, { ...started, title: 'س' })).toBe(
    403,
  )
  expect(
    await answer(agent, 'PATCH', `/care-tasks/${own.id}`, { status: 'completed' }),
  ).toMatchObject({
    completed_by: agent.userId,
    completed_at: expect.any(String),
  })
  // Completed work is closed to its assignee. A planner can take it up again, which clears the
  // time of completion.
  expect(await statusOf(agent, 'PATCH', `/care-tasks/${own.id}`, started)).toBe(409)
  expect(await answer(admin, 'PATCH', `/care-tasks/${own.id}`, started)).toMatchObject({
    completed_at: null,
  })
  await answer(agent, 'POST', '/task-logs', { task_id: own.id, ...started })

  // The farm's other task is missing here, because a sales agent sees only the care assigned to
  // them.
  expect(ids(await answer(agent, 'GET', '/my-tasks'))).toEqual([own.id])
  expect(ids((await answer(admin, 'GET', '/care-tasks/pending')).data)).toContain(own.id)
})

test('a farm has one care program a month, and archiving it adds the next tasks once', async () => {
  const programs = `/care-programs/${await newFarm()}`
  const created = await answer(admin, 'POST', programs, { year_month: '2031-12' })
  // The second request returns the same row and not a conflict, since `programOf` updates the
  // title to itself in order to get the row back.
  expect(await answer(admin, 'POST', programs, { year_month: '2031-12' })).toEqual(created)
  const task = await answer(admin, 'POST', `${programs}/2031-12/tasks`, {
    title: 'ري',
    scheduled_date: '2031-12-05',
  })
  // One request both reports and plans, which an admin may do. The new day also moves the series,
  // so January's task falls on the 9th and not on the 5th.
  await answer(admin, 'PATCH', `/care-programs/tasks/${task.id}`, {
    status: 'completed',
    images: ['/a.png'],
    scheduled_date: '2031-12-09',
  })

  const archive = () => answer(admin, 'POST', `${programs}/2031-12/archive`, {})
  expect(await archive()).toEqual({ archived: 1, created: 1, next_month: '2032-01' })
  expect(await archive()).toEqual({ archived: 0, created: 0 })
  expect(await answer(admin, 'GET', `${programs}/2031-12`)).toMatchObject({
    program: { status: 'archived' },
    tasks: [{ images: ['/a.png'], completed_at: expect.any(String) }],
  })
  // Status and images start afresh, as the copy doesn't carry them over.
  expect((await answer(admin, 'GET', `${programs}/2032-01`)).tasks).toMatchObject([
    { status: 'pending', scheduled_date: '2032-01-09', images: null },
  ])
  // Another company's farm gives an empty list, not an error.
  expect(await answer(stranger, 'GET', programs)).toEqual([])
})

test.each(['/general-tasks', '/services'])(
  'a supervisor still sees the work that they assign in %s, and the assignee reports on it',
  async (path) => {
    // One body serves both paths. General tasks are dated by `due_date`, so `scheduled_date`
    // matters to services alone.
    const work = { title: 'زيارة', scheduled_date: '2031-03-01', branch_id: '' }
    const { id } = await answer(supervisor, 'POST', path, { ...work, assigned_to: engineer.userId })
    const lists = async (who: Person) => ids((await answer(who, 'GET', path)).data).includes(id)
    expect([await lists(supervisor), await lists(engineer), await lists(agent)]).toEqual([
      true,
      true,
      false,
    ])

    await answer(engineer, 'PATCH', `${path}/${id}`, { status: 'in_progress', images: [] })
    expect(await statusOf(engineer, 'PATCH', `${path}/${id}`, { title: 'أخرى' })).toBe(403)
    expect(await statusOf(engineer, 'DELETE', `${path}/${id}`)).toBe(403)
    // Work can't be assigned to somebody from another company.
    expect(
      await statusOf(supervisor, 'PATCH', `${path}/${id}`, { assigned_to: stranger.userId }),
    ).toBe(400)
    // The engineer could change this work until now. A late report is answered with the reason,
    // that the work is no longer assigned to them.
    await answer(supervisor, 'PATCH', `${path}/${id}`, { assigned_to: agent.userId })
    const late = await engineer.ask('PATCH', `/api${path}/${id}`, { status: 'completed' })
    expect(late.body.error).toBe('لم يعد هذا العمل مسندًا إليك')
    await answer(supervisor, 'DELETE', `${path}/${id}`)
    expect(await lists(admin)).toBe(false)
  },
)

test('a record without a branch gets that of its farm, its assignee or its client', async () => {
  const newBranch = async () => {
    const { code } = await answer(admin, 'GET', '/branches/next-code')
    return (await answer(admin, 'POST', '/branches', { code, name: code })).id
  }
  // The farm will belong to the north and the people to the south, so the branch of a new record
  // tells where it was taken from.
  const [north, south] = [await newBranch(), await newBranch()]
  // The same details make an employee and a customer, hence the two codes.
  const person = {
    full_name: 'سعاد',
    branch_id: south,
    employee_code: 'S-1',
    customer_code: 'S-1',
  }
  const { id: assigned_to } = await answer(admin, 'POST', '/employees', person)
  const { id: client_id } = await answer(admin, 'POST', '/customers', person)
  const farm_id = await newFarm()
  await answer(admin, 'PATCH', `/farms/${farm_id}`, { branch_id: north })

  const work = { title: 'زيارة', scheduled_date: '2031-03-01', start_date: '2031-03-01' }
  const create = (path: string, more: object) =>
    answer(admin, 'POST', path, { ...work, branch_id: '', ...more })
  const branchOf = async (path: string, more: object) => (await create(path, more)).branch_id
  const service = await create('/services', { farm_id, assigned_to })
  // With both a farm and an assignee given, the farm's branch wins.
  expect(service.branch_id).toBe(north)
  expect(await branchOf('/general-tasks', { assigned_to })).toBe(south)
  expect(await branchOf('/contracts', { client_id })).toBe(south)
  expect(await branchOf('/contracts', {})).toBeNull()
  // A service that loses its farm keeps the branch it has, though its assignee belongs to another.
  const moved = await answer(admin, 'PATCH', `/services/${service.id}`, { farm_id: null })
  expect(moved.branch_id).toBe(north)

  await answer(admin, 'DELETE', `/branches/${north}`)
  // An archived branch isn't used, whether it is asked for or comes from the farm, so the
  // assignee's is next in turn.
  expect(await branchOf('/services', { branch_id: north, farm_id, assigned_to })).toBe(south)
})

test('the services of an archived farm are hidden until it is restored', async () => {
  const farm_id = await newFarm()
  const service = { title: 'تحليل تربة', scheduled_date: '2031-04-01', farm_id }
  const { id } = await answer(admin, 'POST', '/services', {
    ...service,
    assigned_to: engineer.userId,
  })
  // This one is deleted on its own before the farm is archived, to tell it apart from a service
  // that is merely hidden along with its farm.
  const { id: deleted } = await answer(admin, 'POST', '/services', service)
  await answer(admin, 'DELETE', `/services/${deleted}`)
  // Looks in four places: the table itself as the admin may read it, the lists of admin and
  // engineer, and the engineer's dashboard.
  const shown = async () => {
    const { data } = await admin.client.from('agricultural_services').select('id').eq('id', id)
    return [
      data!.length,
      ids((await answer(admin, 'GET', '/services')).data).includes(id),
      ids((await answer(engineer, 'GET', '/services')).data).includes(id),
      ids((await answer(engineer, 'GET', '/employee/dashboard')).services).includes(id),
    ]
  }
  expect(await shown()).toEqual([1, true, true, true])
  await answer(admin, 'DELETE', `/farms/${farm_id}`)
  expect(await shown()).toEqual([0, false, false, false])
  const restore = { type: 'agricultural_services', id: deleted }
  // A service can't come back while its farm is archived, so the farm has to be restored first.
  expect(await statusOf(admin, 'POST', '/trash/restore', restore)).toBe(409)

  await answer(admin, 'POST', '/trash/restore', { type: 'farms', id: farm_id })
  await answer(admin, 'POST', '/trash/restore', restore)
  expect(await shown()).toEqual([1, true, true, true])
})

test('a service that is reopened loses its day of completion', async () => {
  const work = { title: 'تقليم', scheduled_date: '2031-03-01', assigned_to: engineer.userId }
  const { id } = await answer(admin, 'POST', '/services', work)
  const dayAfter = async (who: Person, change: object) =>
    (await answer(who, 'PATCH', `/services/${id}`, change)).completion_date
  const done = { status: 'completed', completion_date: '2031-03-02' }
  // The calls run one after another, as each is awaited in its place. Editing the notes keeps the
  // day, and only the return to pending removes it.
  expect([
    await dayAfter(engineer, done),
    await dayAfter(admin, { notes: 'ممتاز' }),
    await dayAfter(admin, { status: 'pending' }),
  ]).toEqual(['2031-03-02', '2031-03-02', null])
})

test('a supervisor can notify an assignee, and another company can’t', async () => {
  const notice = (task_title: string) => ({ assignee_id: engineer.userId, task_title })
  await answer(supervisor, 'POST', '/task-assignment-notify', notice('من المشرف'))
  // This request succeeds as well: the insert finds no profile in the stranger's own company and
  // adds no row. Only the engineer's notifications can show the difference.
  await answer(stranger, 'POST', '/task-assignment-notify', notice('من غريب'))
  const { notifications } = await answer(engineer, 'GET', '/notifications')
  const texts = notifications.map(({ body }: { body: string }) => body)
  expect(texts).toContain('من المشرف')
  expect(texts).not.toContain('من غريب')
})

test('a task without an assignee reaches the company’s field staff, who report on it', async () => {
  const { id } = await answer(admin, 'POST', '/general-tasks', {
    title: 'جرد',
    due_date: '2031-05-01',
  })
  const has = (rows: { id: string }[]) => ids(rows).includes(id)
  // Asks the dashboard and the calendar separately, so each can be seen to agree. The calendar is
  // asked for the due day alone.
  const reaches = async (who: Person) => [
    has((await answer(who, 'GET', '/employee/dashboard')).tasks),
    has((await answer(who, 'GET', '/employee/calendar?from=2031-05-01&to=2031-05-01')).events),
  ]
  expect(has((await answer(engineer, 'GET', '/general-tasks')).data)).toBe(true)
  expect(await reaches(engineer)).toEqual([true, true])
  // Neither place may show the task, and for the admin that holds within the same company:
  // unassigned work is meant for field staff.
  for (const other of [admin, agent, stranger]) expect(await reaches(other)).not.toContain(true)

  const report = (status: string) => statusOf(engineer, 'PATCH', `/general-tasks/${id}`, { status })
  const reported = [await report('in_progress'), await report('completed')]
  // Only going back to pending reopens closed work, not a late report of its progress.
  reported.push(await report('in_progress'), await report('pending'))
  // After completion, `in_progress` is refused with 409, but `pending` is accepted because general
  // tasks name it as the status that reopens them.
  expect(reported).toEqual([200, 200, 409, 200])
  expect(await statusOf(engineer, 'PATCH', `/general-tasks/${id}`, { title: 'أخرى' })).toBe(403)
  // Once somebody is assigned, the task is no longer open to all field staff and leaves the
  // engineer's lists.
  await answer(admin, 'PATCH', `/general-tasks/${id}`, { assigned_to: supervisor.userId })
  expect(await reaches(engineer)).not.toContain(true)
})

test('only planners insert care into the table, and an investor can’t log it', async () => {
  // Inserts with the person's own client and not through the API, so the rules of the table
  // decide.
  const plan = async ({ client }: Person, farm_id: string) =>
    (await client.from('monthly_care_tasks').insert({ farm_id, title: 'ري' })).error?.code
  // Takes the first live farm that this person can see, which keeps a farm out of sight from being
  // the cause of a refusal.
  const farmOf = async ({ client }: Person) =>
    (await client.from('farms').select('id').is('archived_at', null)).data?.[0]?.id
  expect(await plan(supervisor, await farmOf(supervisor))).toBeUndefined()
  // PostgreSQL reports 42501 for insufficient privilege, which includes a row that a policy
  // rejects.
  expect(await plan(engineer, await farmOf(engineer))).toBe('42501')

  const investor = await signedIn(server, 'investor')
  // The task lies on a farm that the investor can see, so the 403 comes from their role and not
  // from a missing task.
  const task = await planCare(await farmOf(investor), 'رش')
  const log = { task_id: task.id, status: 'completed' }
  expect(await statusOf(investor, 'POST', '/task-logs', log)).toBe(403)
})
