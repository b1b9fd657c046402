/*
 * Tests, against a local server started once for the file, that values which could never be stored
 * are refused with a 4xx status, and that a stored infinite time can still be read. The first test
 * writes through the API as an admin; the second goes through the `client` that `signedIn` gives.
 */
import { randomBytes } from 'node:crypto'
import { startLocalServer } from '../../testing/local-server'
import { signedIn } from '../../testing/signed-in'

let server: Awaited<ReturnType<typeof startLocalServer>>
beforeAll(async () => {
  server = await startLocalServer()
}, 60_000)
afterAll(() => server.stop())

/** The phone keeps what a server's fault stopped and sends it again; what is refused, it shows. */
test('what can never be stored is refused, not reported as a fault of the server', async () => {
  const { ask } = await signedIn(server, 'admin')
  // A case overrides the defaults. Repeating the code T-1 causes no 409, because a refused farm
  // leaves no row behind.
  const create = async (farm: object) =>
    (await ask('POST', '/api/farms', { farm: { farm_code: 'T-1', name: 'مزرعة', ...farm } })).status
  // `randomBytes(9000)` gives 18,000 random hex digits, which compression can't make short.
  const cases: [farm: object, status: number][] = [
    [{ name: 'مزرعة\u0000' }, 400],
    [{ farm_code: randomBytes(9000).toString('hex') }, 400],
    [{ farm_code: 'FM-001' }, 409],
    [{ area_total: 'كبيرة' }, 400],
    [{ area_total: { value: 5 } }, 400],
    [{ establishment_date: '2026-02-31' }, 400],
    [{ establishment_date: 'infinity' }, 400],
    [{ branch_id: 'الرياض' }, 400],
  ]
  for (const [farm, status] of cases) expect([farm, await create(farm)]).toEqual([farm, status])
  expect((await ask('POST', '/api/media', { storagePath: {} })).status).toBe(400)
})

test('a time without an end does not keep the other rows from being read', async () => {
  const { client } = await signedIn(server, 'admin')
  const { data: farms } = await client.from('farms').select('id').limit(1)
  const task = { farm_id: farms?.[0]?.id, title: 'ري', completed_at: 'infinity' }
  const stored = client.from('monthly_care_tasks').insert(task).select('completed_at').single()
  expect((await stored).data).toEqual({ completed_at: 'infinity' })
})
