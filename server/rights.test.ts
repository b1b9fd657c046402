import { startLocalServer } from '../testing/local-server'
import { signedIn } from '../testing/signed-in'

let server: Awaited<ReturnType<typeof startLocalServer>>
beforeAll(async () => {
  server = await startLocalServer()
}, 60_000)
afterAll(() => server.stop())

const names = (farms: { name: string }[]) => farms.map(({ name }) => name).sort()

test('a company reads and changes its own rows alone, by its tables and by the REST paths', async () => {
  const operator = await signedIn(server, 'admin')
  const subscriber = await signedIn(server, 'subscriber')
  const { data: theirs = [] } = (await operator.ask('GET', '/api/farms?page=0')).body
  const { data: own = [] } = (await subscriber.ask('GET', '/api/farms?page=0')).body
  expect(own.length).toBeGreaterThan(0)
  expect(names(own).filter((name) => names(theirs).includes(name))).toEqual([])

  const table = await subscriber.client.from('farms').select('name')
  expect(names(table.data ?? [])).toEqual(names(own))

  const path = `/api/farms/${theirs[0].id}`
  expect((await subscriber.ask('GET', path)).status).toBe(404)
  expect((await subscriber.ask('PATCH', path, { name: 'مزرعتنا' })).status).toBe(404)
  expect((await subscriber.ask('GET', `${path}/phases`)).body).toEqual([])

  // Planned work goes straight to its table: it can't be slipped in among another company's.
  const task = { farm_id: own[0].id, title: 'ري', task_type: 'irrigation' }
  const planned = (subscription_id?: null) =>
    subscriber.client.from('monthly_care_tasks').insert({ ...task, subscription_id })
  expect((await planned()).error).toBeNull()
  expect((await planned(null)).error?.code).toBe('42501')
})

test('the tables refuse two filters of which they would keep only one', async () => {
  const { client } = await signedIn(server, 'admin')
  const others = () => client.from('farms').select('id').neq('status', 'active')
  expect((await others().neq('status', 'suspended')).status).toBe(400)
  expect((await others().eq('status', 'suspended')).status).toBe(200)
})

test('a role sees its part of the company and gives itself no other', async () => {
  const investor = await signedIn(server, 'investor')
  const customers = (await investor.client.from('customers').select('id, user_id')).data ?? []
  const farms = (await investor.client.from('farms').select('investor_id')).data ?? []
  expect(customers).toEqual([{ id: expect.any(String), user_id: investor.userId }])
  expect(farms.length).toBeGreaterThan(0)
  expect(farms.filter((farm) => farm.investor_id !== customers[0]?.id)).toEqual([])
  // What a project hides from investors is in no other place either.
  const projects = await investor.client.from('farm_projects').select('founding_capital')
  expect(projects.data).toEqual([])
  const created = await investor.ask('POST', '/api/farms', {
    farm: { farm_code: 'X', name: 'مزرعة' },
  })
  expect(created).toEqual({ status: 403, body: { error: expect.stringMatching(/صلاحية/) } })

  const employee = await signedIn(server, 'employee')
  const own = () =>
    employee.client.from('profiles').update({ role: 'admin' }).eq('id', employee.userId)
  expect((await own()).error?.code).toBe('42501')
})

test('colleagues are known to all staff, their pay to managers and to themselves', async () => {
  const manager = await signedIn(server, 'branch_manager')
  const employee = await signedIn(server, 'employee')
  type Colleague = { user_id: string | null; salary: number | null }
  const read = async ({ client, ask }: typeof manager) => {
    const table = (await client.from('permanent_employees').select('*').is('archived_at', null))
      .data as Colleague[]
    const path: Colleague[] = (await ask('GET', '/api/employees?limit=500')).body.data
    expect(path.map(({ salary }) => salary).sort()).toEqual(table.map((row) => row.salary).sort())
    return table
  }
  const known = await read(manager)
  const seen = await read(employee)
  expect(known.every(({ salary }) => salary)).toBe(true)
  expect(seen).toHaveLength(known.length)
  expect(seen.filter(({ salary }) => salary).map((row) => row.user_id)).toEqual([employee.userId])
})

test('people hear of their own new notifications', async () => {
  const manager = await signedIn(server, 'admin')
  const { client, userId } = await signedIn(server, 'employee')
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

  const others = await listen('others', `user_id=eq.${manager.userId}`, () => {})
  expect(others).toBe('CHANNEL_ERROR')

  let hear = (_: string) => {}
  const heard = new Promise<string>((resolve) => (hear = resolve))
  const own = await listen(`notifications:${userId}`, `user_id=eq.${userId}`, hear)
  expect(own).toBe('SUBSCRIBED')
  const notify = (user_id: string, title: string) =>
    manager.client.from('notifications').insert({ user_id, title, type: 'info' })
  await notify(manager.userId, 'لغيره')
  await notify(userId, 'له')
  expect(await heard).toBe('له')

  // The client would keep this process waiting for ten seconds after it has closed.
  jest.useFakeTimers()
  void client.realtime.disconnect()
  jest.useRealTimers()
})

test('whoever signs out everywhere is let in nowhere with the old session', async () => {
  const { client, ask } = await signedIn(server, 'engineer')
  expect((await ask('GET', '/api/theme')).status).toBe(200)
  await client.auth.signOut({ scope: 'global' })
  expect((await ask('GET', '/api/theme')).status).toBe(401)
})
