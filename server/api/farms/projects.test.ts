/*
 * Checks, against a local server, who may change a farm's projects and which figures an investor
 * gets to read. The administrator's session prepares the projects, and other accounts then try
 * their requests on them. The tests share one server and one seeded farm, so a change to the farm
 * itself has to be undone.
 */
import { startLocalServer } from '../../../testing/server/local-server'
import { signedIn } from '../../../testing/server/signed-in'
import { seedId } from '../../seed/rows'

let server: Awaited<ReturnType<typeof startLocalServer>>
let admin: Awaited<ReturnType<typeof signedIn>>
beforeAll(async () => {
  server = await startLocalServer()
  admin = await signedIn(server, 'admin')
})
afterAll(() => server.stop())

const projects = `/api/farms/${seedId('farm مزرعة الوفاء')}/projects`

/**
 * Creates the project as administrator, whatever account the test is about, and returns its path
 * for later requests.
 */
async function newProject(project_type: string, more = {}) {
  const { body } = await admin.ask('POST', projects, { name: 'تجربة', project_type, ...more })
  return `${projects}/${body.id}`
}

test('an employee changes a project’s data and a herd’s fields, but neither adds or deletes projects nor shows their money to investors', async () => {
  const { ask } = await signedIn(server, 'employee')
  const [house, herd] = [await newProject('greenhouse'), await newProject('sheep')]
  // The tries run in order on the same two projects. The third fails because `name` goes beyond
  // `data` on a greenhouse, whereas the fourth may change the name of a herd.
  const tries: [method: string, path: string, body: object | undefined, status: number][] = [
    ['PATCH', house, { data: { variety: 'بريما' } }, 200],
    ['PATCH', house, { data: [] }, 400],
    ['PATCH', house, { data: {}, name: 'آخر' }, 403],
    ['PATCH', herd, { name: 'آخر', quantity: 4 }, 200],
    ['PATCH', herd, { show_costs_to_investor: true }, 403],
    ['POST', projects, { data: {} }, 403],
    ['DELETE', herd, undefined, 403],
  ]
  // Method and body are compared along with the status so that a failure shows which try it was.
  for (const [method, path, body, status] of tries)
    expect([method, body, (await ask(method, path, body)).status]).toEqual([method, body, status])
})

test('those who see a project see its changes, and an investor no hidden money', async () => {
  const data = { direct_cost: '900', hens: 3, production_entries: [{ quantity: '4', price: '7' }] }
  const herd = await newProject('chicken', { data })
  // This change also gives the log its second entry, which is expected first because the newest
  // leads.
  await admin.ask('PATCH', herd, { show_costs_to_investor: false, show_revenue_to_investor: false })

  const { ask } = await signedIn(server, 'investor')
  const { activities } = (await ask('GET', `${herd}/activity`)).body
  expect(activities).toMatchObject([{ action: 'update' }, { action: 'create' }])
  expect((await ask('GET', `${herd}/sync-livestock`)).body.data).toEqual({
    hens: 3,
    production_entries: [{ quantity: '4', price: null }],
  })
  const stranger = await signedIn(server, 'subscriber')
  expect((await stranger.ask('GET', `${herd}/activity`)).status).toBe(404)

  // If the farm hides its production, its investor still reads the money that a harvest has earned.
  const farm = herd.split('/projects')[0]!
  await admin.ask('PATCH', farm, { investor_visibility: { production: false } })
  const entriesOf = async () =>
    (await ask('GET', `${herd}/sync-livestock`)).body.data.production_entries
  // With revenue and production both hidden, the entries disappear entirely.
  expect(await entriesOf()).toBeUndefined()
  await admin.ask('PATCH', herd, { show_revenue_to_investor: true })
  // 4 × 7 = 28: the amount remains, without quantity and price.
  expect(await entriesOf()).toEqual([{ amount: 28 }])
  // Gives the shared farm its open visibility back.
  await admin.ask('PATCH', farm, { investor_visibility: null })
})

test('the next code of a herd follows the highest', async () => {
  await newProject('goat', { data: { livestock_code: 'LVS-140' } })
  expect((await admin.ask('GET', '/api/livestock/next-code')).body).toEqual({ code: 'LVS-141' })
})
