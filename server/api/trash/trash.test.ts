/*
 * Tests the bin over HTTP with one server and its seeded records, mostly as the operator's
 * `admin`. The tests run in order on shared data: the first needs a seeded archived record of each
 * kind, and the last empties the bin, so it has to stay last.
 */
import { today } from '../../../src/lib/dates'
import { startLocalServer } from '../../../testing/server/local-server'
import { signedIn } from '../../../testing/server/signed-in'
import { seedId } from '../../seed/rows'
import { TRASH_KINDS } from './kinds'

let server: Awaited<ReturnType<typeof startLocalServer>>
let ask: Awaited<ReturnType<typeof signedIn>>['ask']
beforeAll(async () => {
  server = await startLocalServer()
  ask = (await signedIn(server, 'admin')).ask
})
afterAll(() => server.stop())

/**
 * This farm is live at first, which is why purging it gives 404 in the first test. The last test
 * archives it.
 */
const farm = { type: 'farms', id: seedId('farm مزرعة الوفاء') }
const listed = async (): Promise<{ type: string; id: string; name: string; daysLeft: number }[]> =>
  (await ask('GET', '/api/trash')).body

test('managers alone reach the bin of their own company, and only archived records in it', async () => {
  const items = await listed()
  // Each kind has to occur in the list, so a wrong table or column in any of them would show here.
  expect(new Set(items.map(({ type }) => type)).size).toBe(TRASH_KINDS.length)
  const cases: [account: string, method: string, path: string, body: unknown, status: number][] = [
    ['engineer', 'GET', '', undefined, 403],
    ['farm_manager', 'DELETE', '/purge-expired', undefined, 403],
    ['subscriber', 'DELETE', '/purge', items[0], 404],
    ['subscriber', 'POST', '/restore', items[0], 404],
    ['admin', 'DELETE', '/purge', farm, 404],
    ['admin', 'DELETE', '/purge', { ...items[0], type: 'profiles' }, 400],
    ['subscriber', 'DELETE', '/purge-all', undefined, 200],
  ]
  // `items[0]` belongs to the operator, so a subscriber gets 404 for it. Their `purge-all`
  // succeeds, but the unchanged list below shows that it stayed within their own company.
  for (const [account, method, path, body, status] of cases) {
    const answer = await (await signedIn(server, account)).ask(method, `/api/trash${path}`, body)
    expect([account, path, answer.status]).toEqual([account, path, status])
  }
  expect(await listed()).toEqual(items)
  await ask('DELETE', '/api/trash/purge-expired')
  // Records with days left must survive. Those at 0 aren't compared, because the list counts
  // calendar days while the purge compares exact times: something archived at 18:00 shows 0 on the
  // tenth day from midnight on, but expires at 18:00.
  expect(await listed()).toEqual(
    expect.arrayContaining(items.filter(({ daysLeft }) => daysLeft > 0)),
  )
  expect((await listed()).map(({ name }) => name)).not.toContain('SAL-X1')
})

test('an employee whose login belongs to somebody else by now is restored without it', async () => {
  const [first, user_id] = [seedId('employee hassan'), seedId('account employee')]
  await ask('DELETE', `/api/employees/${first}`)
  // The new employee takes over the login while its former holder lies in the bin.
  await ask('POST', '/api/employees', { employee_code: 'T-1', full_name: 'خلف', user_id })
  const item = { type: 'permanent_employees', id: first }
  // Live records still name the archived employee, so the purge is refused and the record is there
  // to be restored.
  expect((await ask('DELETE', '/api/trash/purge', item)).status).toBe(409)
  await ask('POST', '/api/trash/restore', item)
  expect((await ask('GET', `/api/employees/${first}`)).body.user_id).toBeNull()
})

test('a former holder of an asset can’t be deleted for good before the asset is archived', async () => {
  const create = async (path: string, record: object) => (await ask('POST', path, record)).body.id
  const employee = { employee_code: 'T-2', full_name: 'أمين العهدة' }
  const holder = await create('/api/employees', employee)
  const pump = { asset_code: 'T-2', name: 'مضخة', asset_type: 'pump' }
  const asset = `/api/assets/${await create('/api/assets', pump)}`
  // The second transfer turns `holder` into a former holder, whom just the custody log still
  // names.
  for (const to_employee of [holder, seedId('employee hassan')])
    await ask('POST', `${asset}/custody-logs`, { to_employee, transfer_date: today() })

  await ask('DELETE', `/api/employees/${holder}`)
  const purge = async () =>
    (await ask('DELETE', '/api/trash/purge', { type: 'permanent_employees', id: holder })).status
  expect(await purge()).toBe(409)
  expect((await ask('GET', asset)).body.custody_logs[0].from_employee_name).toBe(employee.full_name)
  // Custody logs protect an employee while their asset is live, so archiving the asset is enough
  // to free the record.
  await ask('DELETE', asset)
  expect(await purge()).toBe(200)
})

test('a project with daily records is deleted only with its farm, and so are the farm’s documents', async () => {
  const [{ project_id }] = (
    await ask('GET', `/api/daily-records?farm_id=${farm.id}`)
  ).body.records.filter((record: { project_id: unknown }) => record.project_id)
  const project = { type: 'farm_projects', id: project_id }
  const storagePath = `farm-docs/${farm.id}/deed.pdf`
  const document = { bucket: 'farm-documents', storagePath, base64: 'AAAA' }
  const { publicUrl } = (await ask('POST', '/_api/file.php', document)).body

  await ask('DELETE', `/api/farms/${farm.id}/projects/${project_id}`)
  // Daily records protect their project whatever their own state, so the project can't go by
  // itself.
  expect((await ask('DELETE', '/api/trash/purge', project)).body.error).toContain('سجلات يومية')
  await ask('DELETE', `/api/farms/${farm.id}`)
  expect((await ask('POST', '/api/trash/restore', project)).body.error).toContain('المزرعة أولاً')

  // Farms come first in the purge, and the farm's daily records go with it. Nothing then protects
  // the project, which was refused before.
  expect((await ask('DELETE', '/api/trash/purge-all')).status).toBe(200)
  // A purge of everything skips protected records alone, so the one name left is such a record.
  expect((await listed()).map(({ name }) => name)).toEqual(['بدر العنزي'])
  expect((await fetch(publicUrl)).status).toBe(404)
})
