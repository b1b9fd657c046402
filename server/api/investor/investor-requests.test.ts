/*
 * Tests over a local server who may send, withdraw and delete a request, in which status, and that
 * requests outlive a change of login. Both tests share the server and its data. The second deletes
 * the investor's user, so a test that signs in as that investor has to come before it.
 */
import { startLocalServer } from '../../../testing/server/local-server'
import { signedIn } from '../../../testing/server/signed-in'
import { DEMO_PASSWORD } from '../../seed/demo-password'
import { seedId } from '../../seed/rows'

let server: Awaited<ReturnType<typeof startLocalServer>>
beforeAll(async () => {
  server = await startLocalServer()
})
afterAll(() => server.stop())

test('a request names its requester’s own farm, and is withdrawn by them alone, while it is open', async () => {
  const [investor, client, admin, subscriber] = await Promise.all([
    signedIn(server, 'investor'),
    signedIn(server, 'client'),
    signedIn(server, 'admin'),
    signedIn(server, 'subscriber'),
  ])
  const request = {
    request_type: 'field_visit',
    notes: 'زيارة',
    farm_id: seedId('farm مزرعة الوفاء'),
  }
  // The farm is the investor's; for another customer it is as if it didn't exist.
  expect((await client.ask('POST', '/api/investor/requests', request)).status).toBe(404)
  // The status sent along must be ignored: a new request starts as new.
  const { body } = await investor.ask('POST', '/api/investor/requests', {
    ...request,
    status: 'closed',
  })
  expect(body).toMatchObject({ status: 'new', customer_id: seedId('customer rashed') })

  // The first path is for the requester, the second for staff.
  const [own, inbox] = [
    `/api/investor-requests/${body.id}`,
    `/api/admin/investor-requests/${body.id}`,
  ]
  expect((await client.ask('DELETE', own)).status).toBe(404)
  expect((await subscriber.ask('DELETE', inbox)).status).toBe(404)
  // The refusals above need the request to exist still. From here on it is no longer open, so its
  // requester gets 409, while the admin can delete it in this status too.
  await admin.client.from('investor_requests').update({ status: 'in_progress' }).eq('id', body.id)
  expect((await investor.ask('DELETE', own)).status).toBe(409)
  expect((await investor.ask('DELETE', inbox)).status).toBe(403)
  expect((await admin.ask('DELETE', inbox)).status).toBe(204)
})

test('an investor’s requests follow them to another login', async () => {
  const [admin, former] = await Promise.all(
    ['admin', 'investor'].map((account) => signedIn(server, account)),
  )
  const request = { request_type: 'field_visit', notes: 'زيارة قديمة' }
  await former!.ask('POST', '/api/investor/requests', request)
  const login = { email: 'next@tarvio.test', password: DEMO_PASSWORD, role: 'investor' }
  const { id: user_id } = (await admin!.ask('POST', '/api/users', login)).body
  await admin!.ask('DELETE', `/api/users/${former!.userId}`)
  // The customer outlives the deleted user. Linking it to the new one has to bring the old request
  // along.
  await admin!.ask('PATCH', `/api/customers/${seedId('customer rashed')}`, { user_id })
  const { client } = await signedIn(server, 'next')
  const { data } = await client.from('investor_requests').select('notes').eq('user_id', user_id)
  expect(data).toContainEqual({ notes: request.notes })
})
