/*
 * Drives the subscription routes over HTTP against one local server, started once, so all these
 * tests share its data. Many of them make a company of their own through `company`, act as its
 * manager or as the operator's `admin`, and check the effect by asking or signing in again. A name
 * can't be reused while its login exists, because it becomes the login's address. The last test
 * deletes the seeded subscriber company, which earlier tests sign in to, so it has to stay at the
 * end.
 */
import { startLocalServer } from '../../../testing/server/local-server'
import { askWith, signedIn } from '../../../testing/server/signed-in'
import { DEMO_PASSWORD as password } from '../../seed/demo-password'

let server: Awaited<ReturnType<typeof startLocalServer>>
let admin: Awaited<ReturnType<typeof signedIn>>
beforeAll(async () => {
  server = await startLocalServer()
  admin = await signedIn(server, 'admin')
})
afterAll(() => server.stop())

/**
 * Turns a sign-in into true or false. Any rejection counts as false, so a test that expects false
 * should also see the same login succeed at some point.
 */
const maySignIn = (name: string) => signedIn(server, name).then(Boolean, () => false)

/**
 * `more` is spread last, so a test can replace a default, such as the role or the password, to
 * provoke a refusal.
 */
const create = (name: string, more = {}) =>
  admin.ask('POST', '/api/subscriptions', {
    flow: 'create_new_account',
    new_user_email: `${name}@tarvio.test`,
    new_user_password: password,
    new_user_full_name: name,
    new_user_role: 'farm_manager',
    ...more,
  })

/**
 * Makes a company with a new login and signs that login in at once. The `manager` session
 * therefore dates from before whatever the test does next, and can show whether old sessions
 * survive it.
 */
async function company(name: string) {
  const { id, linked_user_id: login } = (await create(name)).body.data
  return { id, login, path: `/api/subscriptions/${id}`, manager: await signedIn(server, name) }
}

/**
 * The search text is encoded because one test searches for a bare `%`, which would be a malformed
 * escape in a URL.
 */
const find = async (search: string) =>
  (await admin.ask('GET', `/api/subscriptions?search=${encodeURIComponent(search)}`)).body.data

test("only the operator's own administrators reach the subscriber companies", async () => {
  // The id is the seeded company's, while the first caller below manages a different company and
  // the second is the operator's own farm manager. Neither may pass, although both have the same
  // role.
  const [{ id }] = await find('subscriber@')
  const { manager } = await company('other')
  for (const { ask } of [manager, await signedIn(server, 'farm_manager')])
    for (const [method, path, body] of [
      ['GET', '/subscriptions'],
      ['GET', `/subscriptions/${id}/farms`],
      ['DELETE', `/subscriptions/${id}`],
      ['POST', `/subscriptions/${id}/reset-password`, { new_password: password }],
      ['GET', `/employees/next-code?for_subscription_id=${id}`],
      ['POST', '/employees', { full_name: 'دخيل', employee_code: 'X', for_subscription_id: id }],
      ['GET', `/sections?for_subscription=${id}`],
    ] as const)
      expect([path, (await ask(method, `/api${path}`, body)).status]).toEqual([path, 403])
})

test('pages count from 1, and the search finds an account by each of its values', async () => {
  // With two rows to a page, pages 1 and 2 must give rows 1 to 4 of the full list. If pages
  // counted from 0, they would give rows 3 to 6.
  const page = async (number: number) =>
    (await admin.ask('GET', `/api/subscriptions?page=${number}&page_size=2`)).body.data
  expect([...(await page(1)), ...(await page(2))]).toEqual((await find('')).slice(0, 4))

  const [oasis] = await find('SUBSCRIBER@')
  const { id, notes, linked_user_info: login, customer_info: customer } = oasis
  // Each value has to find this company and no other, and the first eight characters of the id are
  // enough.
  for (const text of [id.slice(0, 8), notes, login.full_name, customer.full_name, customer.phone])
    expect(await find(text)).toEqual([oasis])
  // As an SQL pattern `%` would match every account, so an empty result shows that it is taken
  // literally.
  expect(await find('%')).toEqual([])
})

test('a company whose login is refused is not created', async () => {
  // The whole list is compared before and after, since a refused login must not leave a company
  // without one behind. The three refusals are a taken address, a password of seven characters and
  // an administrator's role.
  const before = await find('')
  expect((await create('admin')).status).toBe(409)
  expect((await create('short', { new_user_password: '1234567' })).status).toBe(400)
  expect((await create('mighty', { new_user_role: 'admin' })).status).toBe(403)
  expect(await find('')).toEqual(before)
})

test('a login is locked while it is unlinked, and not every login can be linked', async () => {
  const { path, login, manager } = await company('linked')
  const { path: another } = await company('another')
  const link = (linked_user_id: unknown) => admin.ask('PATCH', path, { linked_user_id })
  expect((await link((await signedIn(server, 'super_admin')).userId)).status).toBe(403)
  // The seeded subscriber's login already has another company, so it is a conflict and not a
  // forbidden role.
  expect((await link((await signedIn(server, 'subscriber')).userId)).status).toBe(409)
  // `linkLogin` switches off the former login before it checks the new one. The manager still gets
  // an answer here, so the refused requests must have undone that step.
  expect((await manager.ask('GET', '/api/farms')).status).toBe(200)

  await link(null)
  expect((await manager.ask('GET', '/api/farms')).status).toBe(401)
  // Unlinking leaves `unlinked_from` set, and nobody else claims this login. It therefore can't be
  // activated by hand, nor linked to another company below; its former company alone can take it
  // back.
  expect((await admin.ask('PATCH', `/api/users/${login}`, { is_active: true })).status).toBe(403)
  expect((await admin.ask('PATCH', another, { linked_user_id: login })).status).toBe(409)
  expect(await maySignIn('linked')).toBe(false)
  await link(login)
  // The empty list matters as much as the sign-in: a login that counted as the operator's would
  // see the operator's farms.
  expect((await (await signedIn(server, 'linked')).ask('GET', '/api/farms')).body.data).toEqual([])
})

// These two accounts have an employee or customer record of the operator, so they don't count as
// orphaned and may be opened by hand after the unlinking.
test("the operator's own people can be linked by mistake, unlinked, and then find their farms again", async () => {
  for (const account of ['engineer', 'investor']) {
    const { path } = await company(`mistaken-${account}`)
    const { ask, userId: id } = await signedIn(server, account)
    const farms = (await ask('GET', '/api/farms')).body.data
    await admin.ask('PATCH', path, { linked_user_id: null })
    for (const linked_user_id of [id, null])
      expect((await admin.ask('PATCH', path, { linked_user_id })).status).toBe(200)
    // Unlinking switches off every login, even the operator's own, until somebody activates it.
    expect([account, await maySignIn(account)]).toEqual([account, false])
    await admin.ask('PATCH', `/api/users/${id}`, { is_active: true })
    const again = await signedIn(server, account)
    // Linking clears the branch of a login that comes from outside the company, and unlinking
    // takes it from the employee record again. Without that step an employee could find other
    // farms than before.
    expect((await again.ask('GET', '/api/farms')).body.data).toEqual(farms)
  }
})

/**
 * `path` and `record` are left out for a login that nobody claims. The test reads a missing `path`
 * as the sign that the login must stay locked and go with the company.
 */
type Place = { role: string; path?: string; record?: object }

/** What the operator enters for a login after it was unlinked from its company. */
const NEXT_PLACES: Record<string, Place> = {
  none: { role: 'farm_manager' },
  'an employee': { role: 'employee', path: 'employees', record: { employee_code: 'T-HIRED' } },
  'a customer': { role: 'client', path: 'customers', record: { customer_code: 'T-BOUGHT' } },
}

test.each(Object.entries(NEXT_PLACES))(
  'an unlinked login is deleted with its company, unless it belongs to somebody of the operator: %s',
  async (_, { role, path, record }) => {
    const name = `leaving-${role}`
    const { id } = await company(`left-${role}`)
    const login = { email: `${name}@tarvio.test`, password, full_name: name, role }
    const { body: made } = await admin.ask('POST', '/api/users', {
      ...login,
      for_subscription_id: id,
    })
    // Linking and then unlinking is what sets `unlinked_from`, by which the deletion later finds
    // this login although it is outside the company.
    for (const linked_user_id of [made.id, null])
      await admin.ask('PATCH', `/api/subscriptions/${id}`, { linked_user_id })
    if (path) {
      // The `user_id` on this record is what makes the login the operator's. It is added after the
      // unlinking, so the claim has to be looked up anew and not fixed when the login is unlinked.
      const person = { ...record, full_name: name, user_id: made.id }
      expect((await admin.ask('POST', `/api/${path}`, person)).status).toBe(201)
    }
    const open = () => admin.ask('PATCH', `/api/users/${made.id}`, { is_active: true })
    expect((await open()).status).toBe(path ? 200 : 403)
    expect((await admin.ask('DELETE', `/api/subscriptions/${id}`)).status).toBe(204)
    expect(await maySignIn(name)).toBe(!!path)
    // Making the same login again shows whether the old one still exists: 409 means that its
    // address is taken, 201 that it was deleted. A failed sign-in alone could also come from a
    // locked login.
    expect((await admin.ask('POST', '/api/users', login)).status).toBe(path ? 409 : 201)
  },
)

test('a login made for a company belongs to it before it is linked, and is found there', async () => {
  const { id, path } = await company('awaiting')
  const create = (name: string, role = 'farm_manager') =>
    admin.ask('POST', '/api/users', {
      email: `${name}@tarvio.test`,
      password,
      full_name: name,
      role,
      for_subscription_id: id,
    })
  expect((await create('above', 'admin')).status).toBe(403)
  const { body: made } = await create('unlinked')
  // Searches for the new login as the operator's admin. Without the company's id the result must
  // be empty, because a subscriber's logins don't belong among the operator's own.
  const found = async (more = '') =>
    (await admin.ask('GET', `/api/users?search=unlinked@&page=0${more}`)).body.data
  expect(await found()).toEqual([])
  expect(await found(`&for_subscription_id=${id}`)).toEqual([made])
  expect((await (await signedIn(server, 'unlinked')).ask('GET', '/api/farms')).body.data).toEqual(
    [],
  )
  expect((await admin.ask('PATCH', path, { linked_user_id: made.id })).status).toBe(200)

  // This login has been linked by now, so its request locks the whole company. A login made for
  // the company afterwards must start locked too, or it would get round the lock.
  await (await signedIn(server, 'unlinked')).ask('POST', '/api/subscriptions/request-deletion', {})
  await create('late')
  expect(await maySignIn('late')).toBe(false)
})

test('a deletion request locks the company if the linked login sends it, and only the sender if another farm manager does', async () => {
  const { id, manager } = await company('owner')
  const person = { email: 'second@tarvio.test', password, role: 'farm_manager' }
  await manager.ask('POST', '/api/users', person)
  // Reads the table through the client and not through a route. A member sees the row of their own
  // company, and the operator's admin gets no rows this way.
  const linkedLogins = async ({ client }: typeof manager) =>
    (await client.from('subscriptions').select('id, linked_user_id')).data
  const second = await signedIn(server, 'second')
  // The second manager can read who the linked login is, and so can tell that it is somebody else.
  expect(await linkedLogins(second)).toEqual([{ id, linked_user_id: manager.userId }])
  expect(await linkedLogins(admin)).toEqual([])
  const whoMay = () => Promise.all(['owner', 'second'].map(maySignIn))

  await second.ask('POST', '/api/subscriptions/request-deletion', {})
  expect(await whoMay()).toEqual([true, false])
  // The second login is opened again first, so that the final check shows the linked login's
  // request locking both and not a leftover of the earlier one.
  await manager.ask('PATCH', `/api/users/${second.userId}`, { is_active: true })
  await manager.ask('POST', '/api/subscriptions/request-deletion', {})
  expect(await whoMay()).toEqual([false, false])
})

test("a deletion request of the operator's own farm manager locks their login, and no other", async () => {
  const person = { email: 'resigning@tarvio.test', password, role: 'farm_manager' }
  const { id } = (await admin.ask('POST', '/api/users', person)).body
  const resigning = await signedIn(server, 'resigning')
  expect((await resigning.ask('POST', '/api/subscriptions/request-deletion', {})).status).toBe(200)
  // The operator's logins all lack a company, so a request handled by company could lock every one
  // of them. The other farm manager still signs in, which rules that out.
  expect([await maySignIn('resigning'), await maySignIn('farm_manager')]).toEqual([false, true])
  await admin.ask('PATCH', `/api/users/${id}`, { is_active: true })
  expect(await maySignIn('resigning')).toBe(true)
})

test('a new address is checked, and a new password ends the sessions', async () => {
  const { path, manager } = await company('moving')
  const rename = async (email: string) =>
    (await admin.ask('PATCH', `${path}/account`, { email })).status
  // The second address differs from the admin's in its capital letter alone, and still counts as
  // taken.
  expect([await rename('none'), await rename('Admin@tarvio.test')]).toEqual([400, 409])
  // Spaces and capitals are dropped before the address is stored, so the plain lower-case form
  // signs in.
  await rename(' Moved@Tarvio.test')
  expect([await maySignIn('moving'), await maySignIn('moved')]).toEqual([false, true])

  // The password stays the same, so the old session ends because of the reset itself and not
  // because the password differs.
  await admin.ask('POST', `${path}/reset-password`, { new_password: password })
  expect((await manager.ask('GET', '/api/farms')).status).toBe(401)
})

test('only `restore` opens a company that asked to be deleted', async () => {
  const { path, login, manager } = await company('leaving')
  const hire = async (name: string) => {
    const person = { email: `${name}@tarvio.test`, password, role: 'employee' }
    return (await manager.ask('POST', '/api/users', person)).body.id
  }
  await hire('staying')
  // This login is switched off before the request, so it isn't among the `suspended_logins` and
  // must stay off after the restore.
  await manager.ask('PATCH', `/api/users/${await hire('dismissed')}`, { is_active: false })
  await manager.ask('POST', '/api/subscriptions/request-deletion', {})
  const whoMay = () => Promise.all(['leaving', 'staying', 'dismissed'].map(maySignIn))

  // Relinking normally activates a login. While a deletion is pending it must not, and neither may
  // the new password below.
  for (const linked_user_id of [null, login]) await admin.ask('PATCH', path, { linked_user_id })
  await admin.ask('POST', `${path}/reset-password`, { new_password: password })
  expect(await whoMay()).toEqual([false, false, false])
  const operator = await signedIn(server, 'super_admin')
  // The linked login is suspended, and support mode refuses to show a company through an inactive
  // login.
  expect((await operator.ask('POST', `${path}/support-token`, {})).status).toBe(409)

  await admin.ask('POST', `${path}/restore`, {})
  expect(await whoMay()).toEqual([true, true, false])
})

test('a support token shows the subscriber company and changes nothing', async () => {
  const operator = await signedIn(server, 'super_admin')
  const subscriber = await signedIn(server, 'subscriber')
  const { data: farms } = (await subscriber.ask('GET', '/api/farms?page=0')).body
  const account = `/api/subscriptions/${farms[0].subscription_id}`
  expect((await subscriber.ask('POST', `${account}/support-token`)).status).toBe(403)

  const { token, target_user } = (await operator.ask('POST', `${account}/support-token`)).body
  const askInSupportMode = askWith(server.url, {
    Authorization: `Bearer ${token}`,
    'x-support-mode': 'true',
  })
  expect((await askInSupportMode('GET', '/api/farms?page=0')).body.data).toEqual(farms)
  const farm = `/api/farms/${farms[0].id}`
  expect(await askInSupportMode('PATCH', farm, { name: 'اسم آخر' })).toEqual({
    status: 403,
    body: { error: 'وضع الدعم للقراءة فقط' },
  })
  // Without the support header the token is no session at all. Otherwise leaving the header out
  // would lift the ban on changes.
  const asSession = askWith(server.url, { Authorization: `Bearer ${token}` })
  expect((await asSession('PATCH', farm, { name: 'اسم آخر' })).status).toBe(401)

  // The target's id has to be sent along, because a session is ended by operator, company and
  // target together.
  await operator.ask('POST', `${account}/end-support`, { target_user_id: target_user.id })
  expect((await askInSupportMode('GET', farm)).status).toBe(401)
})

test('a support session ends when its login leaves the company', async () => {
  const { path } = await company('viewed')
  const operator = await signedIn(server, 'super_admin')
  const { token } = (await operator.ask('POST', `${path}/support-token`, {})).body
  const askInSupportMode = askWith(server.url, {
    Authorization: `Bearer ${token}`,
    'x-support-mode': 'true',
  })
  // The session was never ended explicitly. It has to stop because its target no longer belongs to
  // the company.
  await admin.ask('PATCH', path, { linked_user_id: null })
  expect(await askInSupportMode('GET', '/api/farms')).toEqual({
    status: 401,
    body: { error: expect.stringContaining('انتهت جلسة الدعم') },
  })
})

test("what an administrator books on a subscriber's farm is the subscriber's", async () => {
  const subscriber = await signedIn(server, 'subscriber')
  const [{ id: farm_id }] = (await subscriber.ask('GET', '/api/farms?flow_type=manage')).body.data
  const entry = { farm_id, kind: 'cost', amount: 50, note: 'وقود' }
  const booked = await admin.ask('POST', '/api/general-daily-entry', entry)
  // The admin made the entry, yet it must appear in the subscriber's own history, so it takes the
  // farm's company and not that of its author.
  const { records } = (await subscriber.ask('GET', `/api/farm-history/${farm_id}?limit=500`)).body
  expect(records).toContainEqual(expect.objectContaining({ id: booked.body.id }))

  const colleague = await signedIn(server, 'farm_manager')
  // The answer is 404 and not 403, as if the farm did not exist for the operator's farm manager.
  expect((await colleague.ask('GET', `/api/farms/${farm_id}`)).status).toBe(404)
  const [{ id: branch_id }] = (await admin.ask('GET', '/api/branches')).body.data
  // The branch is the operator's, so it can't be set on a subscriber's farm.
  expect((await admin.ask('PATCH', `/api/farms/${farm_id}`, { branch_id })).status).toBe(400)
  expect((await admin.ask('DELETE', `/api/daily-records/${booked.body.id}`)).status).toBe(204)
})

test('a deleted company leaves its customer record, and neither login nor file', async () => {
  const [{ id, customer_id }] = await find('subscriber@')
  const subscriber = await signedIn(server, 'subscriber')
  const file = { bucket: 'task-images', storagePath: 'tasks/gone.png', base64: 'AAAA' }
  const { publicUrl } = (await subscriber.ask('POST', '/_api/file.php', file)).body
  const worker = { email: 'worker@tarvio.test', password, role: 'employee' }
  await subscriber.ask('POST', '/api/users', worker)

  expect((await admin.ask('DELETE', `/api/subscriptions/${id}`)).status).toBe(204)
  expect((await fetch(publicUrl)).status).toBe(404)
  expect((await admin.ask('GET', `/api/customers/${customer_id}`)).status).toBe(200)
  // Both addresses can be used again, so the deletion removed the linked login and also the
  // worker's, which was never linked.
  for (const name of ['subscriber', 'worker']) expect((await create(name)).status).toBe(201)
})
