import { startLocalServer } from '../../../testing/server/local-server'
import { signedIn } from '../../../testing/server/signed-in'
import { seedId } from '../../seed/rows'

let server: Awaited<ReturnType<typeof startLocalServer>>
beforeAll(async () => {
  server = await startLocalServer()
})
afterAll(() => server.stop())

const as = async (account: string) => (await signedIn(server, account)).ask

test('a customer needs only code and name, and a code is given once', async () => {
  const ask = await as('branch_manager')
  const { code } = (await ask('GET', '/api/customers/next-code')).body
  const customer = { customer_code: code, full_name: 'وائل' }
  expect((await ask('POST', '/api/customers', customer)).body).toMatchObject({
    ...customer,
    id: expect.any(String),
    type: 'customer',
    created_by: seedId('account branch_manager'),
  })
  expect((await ask('POST', '/api/customers', customer)).status).toBe(409)
  expect((await ask('POST', '/api/customers', { full_name: 'بلا رمز' })).status).toBe(400)
})

test("only an investor's or a client's login of the same company can be linked, to one customer", async () => {
  const link = async (caller: string, customer: string, account: string) => {
    const path = `/api/customers/${seedId(`customer ${customer}`)}`
    return (await (await as(caller))('PATCH', path, { user_id: seedId(`account ${account}`) }))
      .status
  }
  expect(await link('admin', 'badr', 'farm_manager')).toBe(400)
  expect(await link('subscriber', 'oasis investor', 'client')).toBe(400)
  expect(await link('admin', 'badr', 'client')).toBe(409)
  const ask = await as('admin')
  await ask('DELETE', `/api/customers/${seedId('customer mona')}`)
  expect(await link('admin', 'badr', 'client')).toBe(200)
  expect((await (await as('client'))('GET', '/api/contracts')).body).toEqual({ data: [] })
})

test.each([
  ['farm_manager', 201, 201],
  ['sales_agent', 403, 201],
  ['contracts_officer', 403, 201],
  ['engineer', 403, 403],
  ['client', 403, 403],
])('%s adds a customer with %i, an opportunity with %i', async (account, customer, opportunity) => {
  const ask = await as(account)
  const answers = [
    await ask('POST', '/api/customers', { customer_code: account, full_name: 'وائل' }),
    await ask('POST', '/api/sales', { request_type: 'استشارة' }),
  ]
  expect(answers.map(({ status }) => status)).toEqual([customer, opportunity])
})

test('the server numbers an opportunity once, reads its typed amount, and keeps it from others', async () => {
  const ask = await as('sales_agent')
  const sent = { request_type: 'استشارة', branch_id: '', estimated_value: '1250.5' }
  const { body: made } = await ask('POST', '/api/sales', { ...sent, opportunity_code: 'MINE' })
  expect(made).toMatchObject({ branch_id: null, estimated_value: 1250.5, status: 'new' })
  expect(made.opportunity_code).toMatch(/^SAL-\d+$/)

  const path = `/api/sales/${made.id}`
  const { body: changed } = await ask('PATCH', path, { status: 'won', opportunity_code: 'MINE' })
  expect(changed).toMatchObject({ ...made, status: 'won', updated_at: expect.any(String) })
  const foreign = { customer_id: seedId('customer oasis investor') }
  expect((await ask('PATCH', path, foreign)).status).toBe(400)
  expect((await (await as('subscriber'))('DELETE', path)).status).toBe(404)

  await ask('DELETE', path)
  const { data } = (await ask('GET', '/api/sales?')).body
  expect(data.map(({ id }: { id: string }) => id)).not.toContain(made.id)
})
