/*
 * Checks what the records functions store, refuse and log, by requests to one local server shared
 * by the file. An admin signs in for the tests of values and of the activity log, and a subscriber
 * beside an admin for the links between companies. Two tests also reach tables through `client`,
 * one to store a time and one to read the log.
 */
import { randomBytes } from 'node:crypto'
import { startLocalServer } from '../../../testing/server/local-server'
import { signedIn } from '../../../testing/server/signed-in'

let server: Awaited<ReturnType<typeof startLocalServer>>
beforeAll(async () => {
  server = await startLocalServer()
})
afterAll(() => server.stop())

/** After a fault of the server, phones send a write again and again; after a refusal, they give it up. */
test('a value that can never be stored is refused, not answered as a fault of the server', async () => {
  const { ask } = await signedIn(server, 'admin')
  const create = async (farm: object) =>
    (await ask('POST', '/api/farms', { farm: { farm_code: 'T-1', name: 'مزرعة', ...farm } })).status
  // The database would accept some of these: 'infinity' is a valid date in PostgreSQL, and
  // `jsonb_populate_record` turns an object into text for a text column. So `readValue` has to
  // refuse them before the insert.
  const cases: [farm: object, status: number][] = [
    [{ name: 'مزرعة\u0000' }, 400],
    [{ farm_code: randomBytes(9000).toString('hex') }, 400],
    [{ farm_code: 'FM-001' }, 409],
    [{ area_total: 'كبيرة' }, 400],
    [{ area_total: { value: 5 } }, 400],
    [{ name: { ar: 'مزرعة' } }, 400],
    [{ establishment_date: '2026-02-31' }, 400],
    [{ establishment_date: 'infinity' }, 400],
    [{ branch_id: 'الرياض' }, 400],
  ]
  for (const [farm, status] of cases) expect([farm, await create(farm)]).toEqual([farm, status])
  expect((await ask('POST', '/api/media', { storagePath: {} })).status).toBe(400)
})

test('neither a new record nor an edit can link to a record of another company', async () => {
  const operator = await signedIn(server, 'admin')
  const { ask } = await signedIn(server, 'subscriber')
  // The ids come from the admin's lists, since the cases need records that the subscriber's
  // company doesn't own.
  const first = async (path: string) => (await operator.ask('GET', `/api/${path}`)).body.data[0].id
  const [branch_id, investor_id, assigned_engineer_id] = await Promise.all(
    ['branches', 'customers', 'employees'].map(first),
  )
  const farm = { farm_code: 'T-2', name: 'مزرعة' }
  // The records to be edited are the subscriber's own, so that the refusal of an edit is about its
  // link.
  const task = (await ask('POST', '/api/general-tasks', { title: 'جرد' })).body
  const ownFarm = (await ask('POST', '/api/farms', { farm: { ...farm, farm_code: 'T-3' } })).body
  const cases: [method: string, path: string, body: object][] = [
    ['POST', 'farms', { farm: { ...farm, branch_id } }],
    ['POST', 'farms', { farm: { ...farm, investor_id } }],
    ['PATCH', `farms/${ownFarm.id}`, { assigned_engineer_id }],
    ['POST', 'assets', { asset_code: 'T-1', name: 'جرار', branch_id }],
    ['PATCH', `general-tasks/${task.id}`, { branch_id }],
  ]
  // The body stands on both sides so that a failure shows which case it was.
  for (const [method, path, body] of cases)
    expect([body, await ask(method, `/api/${path}`, body)]).toEqual([
      body,
      { status: 400, body: { error: 'السجل المرتبط غير موجود' } },
    ])
})

test('a row with the time "infinity" can be read', async () => {
  const { client } = await signedIn(server, 'admin')
  const { data: farms } = await client.from('farms').select('id').limit(1)
  const task = { farm_id: farms?.[0]?.id, title: 'ري', completed_at: 'infinity' }
  const stored = client.from('monthly_care_tasks').insert(task).select('completed_at').single()
  // JavaScript's `Date` has no infinite value, so the text itself has to come back.
  expect((await stored).data).toEqual({ completed_at: 'infinity' })
})

test('the activity log names the kind of each record, and lists no edit that changed nothing', async () => {
  const { ask, client } = await signedIn(server, 'admin')
  const items = [{ description: 'سياج', quantity: 1, unit_price: 5 }]
  const invoice = (await ask('POST', '/api/offers', { type: 'invoice', items })).body
  const opportunity = (await ask('POST', '/api/sales', { request_type: 'إدارة' })).body
  const { id } = (await ask('POST', '/api/daily-workers', { full_name: 'رفيق', daily_rate: 5 }))
    .body
  // Sends the name that is already stored. If this were logged, it would take the first of the
  // three places read below and push the invoice out.
  await ask('PATCH', `/api/daily-workers/${id}`, { full_name: 'رفيق' })
  const { data } = await client
    .from('audit_logs')
    .select('entity_type, entity_label')
    .order('created_at', { ascending: false })
    .limit(3)
  // Newest first, so the reverse of the order of creation.
  expect(data).toEqual([
    { entity_type: 'daily_worker', entity_label: 'رفيق' },
    { entity_type: 'opportunity', entity_label: opportunity.opportunity_code },
    { entity_type: 'invoice', entity_label: invoice.offer_number },
  ])
})
