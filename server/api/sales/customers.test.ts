/*
 * Exercises the customer endpoints over HTTP against one local server, started once and stopped
 * after the last test. Requests go through `as`, which signs in with a seed account and returns
 * its `ask`. Both tests work on the same stored data, so what one changes stays changed for
 * whatever runs later.
 */
import { startLocalServer } from '../../../testing/server/local-server'
import { signedIn } from '../../../testing/server/signed-in'
import { seedId } from '../../seed/rows'

let server: Awaited<ReturnType<typeof startLocalServer>>
beforeAll(async () => {
  server = await startLocalServer()
})
afterAll(() => server.stop())

const as = async (account: string) => (await signedIn(server, account)).ask

test('a customer needs only code and name, and no two have the same code', async () => {
  const ask = await as('branch_manager')
  const { code } = (await ask('GET', '/api/customers/next-code')).body
  const customer = { customer_code: code, full_name: 'وائل' }
  expect((await ask('POST', '/api/customers', customer)).body).toMatchObject({
    ...customer,
    id: expect.any(String),
    type: 'customer',
    created_by: seedId('account branch_manager'),
  })
  // The first request stored this code, so sending the same body again conflicts, while a body
  // without a code is refused as incomplete.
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
  // The seed customer mona still holds the client's login, so badr can't have it until she is
  // archived below.
  expect(await link('admin', 'badr', 'client')).toBe(409)
  const ask = await as('admin')
  await ask('DELETE', `/api/customers/${seedId('customer mona')}`)
  expect(await link('admin', 'badr', 'client')).toBe(200)
  // The login now stands for badr, through whom it reads no contracts.
  expect((await (await as('client'))('GET', '/api/contracts')).body).toEqual({ data: [] })
})
