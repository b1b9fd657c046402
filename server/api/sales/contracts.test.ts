/*
 * Tests the contract routes over HTTP, from the first draft to signature, payment, files and
 * archiving. The tests share one server with its seeded data, and `officer` and `client` stay
 * signed in throughout, while other roles sign in where they are needed. `newContract` gives a
 * test a contract of its own; the tests on CNT-008 and CNT-001 use seeded ones, and archiving
 * CNT-001 stays in effect for whatever runs after it.
 */
import { startLocalServer } from '../../../testing/server/local-server'
import { signedIn } from '../../../testing/server/signed-in'
import { seedId } from '../../seed/rows'

type Ask = Awaited<ReturnType<typeof signedIn>>['ask']

let server: Awaited<ReturnType<typeof startLocalServer>>
let officer: Ask
let client: Ask
const as = async (account: string) => (await signedIn(server, account)).ask
beforeAll(async () => {
  server = await startLocalServer()
  officer = await as('contracts_officer')
  client = await as('client')
})
afterAll(() => server.stop())

const entered = { title: 'توريد شتلات', type: 'supply', start_date: '2026-01-01' }
const read = async (path: string) => (await officer('GET', path)).body
/**
 * Takes the unawaited answer, so that a request can be written inside the call.
 */
const statusOf = async (answer: ReturnType<Ask>) => (await answer).status

/** A contract of the demonstration client, taken through these statuses. */
async function newContract(...statuses: string[]) {
  const contract = { ...entered, client_id: seedId('customer mona') }
  const path = `/api/contracts/${(await officer('POST', '/api/contracts', contract)).body.id}`
  // One after the other, because each step is judged by the status that the previous one stored.
  // The answers aren't checked here: a refused step shows up only in the test that relies on it.
  for (const status of statuses) await officer('PATCH', path, { status })
  return path
}

async function upload(ask: Ask, contract: string) {
  // `/api/contracts/<id>` becomes the folder `contracts/<id>`, and the clock's nanoseconds keep
  // two uploads to it apart.
  const storagePath = `${contract.replace('/api/', '')}/${process.hrtime.bigint()}_a.pdf`
  const file = { bucket: 'contract-files', storagePath, mimeType: 'application/pdf' }
  await ask('POST', '/_api/file.php', { ...file, base64: btoa('%PDF') })
  return { storagePath, filename: 'عقد.pdf' }
}

test('the office writes contracts; the server numbers them and begins with a draft', async () => {
  const worth = { value: 1250.125, currency: 'KWD' }
  // The last three fields are the server's to set, so the answer must not show the values sent
  // here.
  const forged = {
    ...entered,
    ...worth,
    contract_number: 'X',
    status: 'active',
    signed_at: '2026-01-01',
  }
  const { body } = await (await as('sales_agent'))('POST', '/api/contracts', forged)
  expect(body).toMatchObject({ ...worth, status: 'draft', signed_at: null })
  expect(body.contract_number).toMatch(/^CNT-\d+$/)

  for (const ask of [client, await as('engineer')])
    expect(await statusOf(ask('POST', '/api/contracts', entered))).toBe(403)
  // The second change ends the contract on its start date, which is refused because the end must
  // be later than the start.
  for (const changes of [
    { client_id: seedId('customer oasis investor') },
    { end_date: '2026-01-01' },
  ])
    expect(await statusOf(officer('PATCH', `/api/contracts/${body.id}`, changes))).toBe(400)
})

test('a contract changes its status step by step, and keeps the time of its signature', async () => {
  const contract = await newContract()
  const signed_at = '2026-02-03T08:00:00.000Z'
  // Each step starts from the status that the one before left. The second `active` is accepted as
  // no change, but its later `signed_at` must be ignored, which the last line of the test checks.
  const steps = [
    [{ status: 'active' }, 409],
    [{ status: 'pending_signature' }, 200],
    [{ status: 'active', signed_at }, 200],
    [{ status: 'active', signed_at: '2026-05-05T08:00:00.000Z' }, 200],
    [{ status: 'expired' }, 200],
    [{ status: 'cancelled' }, 409],
  ] as const
  // The body is part of the comparison so that a failure shows which step it was.
  for (const [body, status] of steps)
    expect([body, await statusOf(officer('PATCH', contract, body))]).toEqual([body, status])
  // Compared as points in time, so the format in which the server writes them doesn't matter.
  expect(Date.parse((await read(contract)).signed_at)).toBe(Date.parse(signed_at))
})

test('a client signs their own contract once it is sent for signature, and changes nothing else', async () => {
  const [draft, waiting] = [await newContract(), await newContract('pending_signature')]
  const signature = { status: 'active', signed_at: new Date().toISOString() }
  expect(await statusOf(client('PATCH', draft, signature))).toBe(409)
  // Another customer gets 404 rather than 403: for them the contract doesn't exist.
  expect(await statusOf((await as('investor'))('PATCH', waiting, signature))).toBe(404)
  // One signature with a further field, one other status, and one change without a status: the
  // client may send a signature and nothing besides.
  for (const body of [{ ...signature, value: 1 }, { status: 'cancelled' }, { title: 'آخر' }])
    expect(await statusOf(client('PATCH', waiting, body))).toBe(403)
  expect(await statusOf(client('DELETE', waiting))).toBe(403)

  expect(await statusOf(client('PATCH', waiting, signature))).toBe(200)
  expect(await read(waiting)).toMatchObject({ status: 'active', signed_at: expect.any(String) })
})

test('an installment is paid once, under its own contract, and then refuses edits', async () => {
  const [contract, other] = [await newContract(), await newContract()]
  // The `paid` sent here must have no effect: an installment starts as pending and is paid through
  // `/pay`.
  const first = { name: 'الأولى', amount: 500, due_date: '2026-03-01', status: 'paid' }
  const { body: made } = await officer('POST', `${contract}/installments`, first)
  expect(made.status).toBe('pending')
  const installment = `${contract}/installments/${made.id}`

  expect(await statusOf(client('PATCH', `${installment}/pay`, {}))).toBe(403)
  // The installment exists, but under the first contract, so the address through the other one
  // must not reach it.
  expect(await statusOf(officer('PATCH', `${other}/installments/${made.id}/pay`, {}))).toBe(404)
  const paid_at = '2026-03-05T08:00:00.000Z'
  const { body: paid } = await officer('PATCH', `${installment}/pay`, { paid_at })
  expect(paid).toMatchObject({ status: 'paid', paid_at })
  // Paying again without a time answers with the same row, including the first `paid_at`.
  expect((await officer('PATCH', `${installment}/pay`, {})).body).toEqual(paid)
  expect(await statusOf(officer('PATCH', installment, { amount: 1 }))).toBe(409)
  expect((await (await as('investor'))('GET', `${contract}/installments`)).body).toEqual([])
})

test('a cancelled installment cannot be paid', async () => {
  const list = `/api/contracts/${seedId('contract CNT-008')}/installments`
  // Relies on the seed: the first installment listed for this contract must be the cancelled one.
  const [cancelled] = await read(list)
  expect(await statusOf(officer('PATCH', `${list}/${cancelled.id}/pay`, {}))).toBe(409)
})

test('a contract takes files from its own folder alone, and from its client only signed copies', async () => {
  const [contract, draft] = [await newContract('pending_signature'), await newContract()]
  const register = (ask: Ask, to: string, file: object, file_type = 'signed_by_client') =>
    ask('POST', `${to}/files`, { ...file, file_type })
  // Each copy lies in the folder of the contract it was uploaded for, so `elsewhere` fits the
  // draft and not `contract`.
  const [copy, elsewhere] = [await upload(client, contract), await upload(client, draft)]

  expect(await statusOf(register(client, contract, elsewhere))).toBe(400)
  // The folder is right this time; the refusal comes from the draft, for which a client can't hand
  // in a signed copy yet.
  expect(await statusOf(register(client, draft, elsewhere))).toBe(403)
  expect(await statusOf(register(client, contract, copy, 'uploaded_by_admin'))).toBe(403)
  const { body: file } = await register(client, contract, copy)
  expect(await read(`${contract}/files`)).toEqual([file])
  expect((await (await as('investor'))('GET', `${contract}/files`)).body).toEqual([])
  expect(await (await fetch(file.download_url)).text()).toBe('%PDF')

  expect(await statusOf(client('DELETE', `${contract}/files/${file.id}`))).toBe(403)
  expect(await statusOf(officer('DELETE', `${contract}/files/${file.id}`))).toBe(204)
  // Removing the entry also removes the stored file, so the address that worked above now leads
  // nowhere.
  expect((await fetch(file.download_url)).status).toBe(404)
})

test('an archived contract leaves the list, and its installments and files can still be read', async () => {
  const contract = `/api/contracts/${seedId('contract CNT-001')}`
  await officer('DELETE', contract)
  const { data } = await read('/api/contracts')
  expect(data).not.toContainEqual(expect.objectContaining({ contract_number: 'CNT-001' }))
  expect(await read(`${contract}/installments`)).toHaveLength(3)
  const [file] = await read(`${contract}/files`)
  expect(await (await fetch(file.download_url)).text()).toMatch(/^%PDF-/)
})
