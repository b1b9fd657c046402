/*
 * Checks who may create customers and opportunities, then follows one opportunity from creation
 * through change to deletion. Both tests talk to the same local server, with `as` signing in the
 * account that each request needs. The second test depends on its order: the later steps reuse the
 * id and the stored fields of the first answer.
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

// The numbers are the expected statuses for the customer and the opportunity, in that order.
test.each([
  ['farm_manager', 201, 201],
  ['sales_agent', 403, 201],
  ['contracts_officer', 403, 201],
  ['engineer', 403, 403],
  ['client', 403, 403],
])('%s gets %i for a new customer and %i for a new opportunity', async (account, ...expected) => {
  const ask = await as(account)
  // The account's name serves as the code, so that no row of the table gets a 409 from an earlier
  // one.
  const answers = [
    await ask('POST', '/api/customers', { customer_code: account, full_name: 'وائل' }),
    await ask('POST', '/api/sales', { request_type: 'استشارة' }),
  ]
  expect(answers.map(({ status }) => status)).toEqual(expected)
})

test('the server numbers an opportunity once, reads its typed amount, and hides it from other companies', async () => {
  const ask = await as('sales_agent')
  const sent = { request_type: 'استشارة', branch_id: '', estimated_value: '1250.5' }
  const { body: made } = await ask('POST', '/api/sales', { ...sent, opportunity_code: 'MINE' })
  expect(made).toMatchObject({ branch_id: null, estimated_value: 1250.5, status: 'new' })
  expect(made.opportunity_code).toMatch(/^SAL-\d+$/)

  const path = `/api/sales/${made.id}`
  const { body: changed } = await ask('PATCH', path, { status: 'won', opportunity_code: 'MINE' })
  // `made` includes the generated code, so this also proves that the second 'MINE' was ignored.
  expect(changed).toMatchObject({ ...made, status: 'won', updated_at: expect.any(String) })
  const foreign = { customer_id: seedId('customer oasis investor') }
  expect((await ask('PATCH', path, foreign)).status).toBe(400)
  // Another company's caller gets 404, as if the opportunity didn't exist.
  expect((await (await as('subscriber'))('DELETE', path)).status).toBe(404)

  await ask('DELETE', path)
  const { data } = (await ask('GET', '/api/sales?')).body
  expect(data.map(({ id }: { id: string }) => id)).not.toContain(made.id)
})
