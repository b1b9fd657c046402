/*
 * Sends requests to one local server shared by the file, mostly as an admin, to check paging,
 * access through a parent farm, and archiving. The tests on phases and projects make their own
 * farms with `newFarm`, so neither relies on rows the other left.
 */
import { startLocalServer } from '../../../testing/server/local-server'
import { signedIn } from '../../../testing/server/signed-in'

let server: Awaited<ReturnType<typeof startLocalServer>>
let ask: Awaited<ReturnType<typeof signedIn>>['ask']
beforeAll(async () => {
  server = await startLocalServer()
  ask = (await signedIn(server, 'admin')).ask
})
afterAll(() => server.stop())

async function newFarm() {
  const { code } = (await ask('GET', '/api/farms/next-code')).body
  const { body } = await ask('POST', '/api/farms', { farm: { farm_code: code, name: 'مزرعة' } })
  return `/api/farms/${body.id}`
}

test.each(['customers', 'employees'])('pages of %s neither repeat nor miss a row', async (path) => {
  const all = (await ask('GET', `/api/${path}?limit=500`)).body
  const paged = []
  // Pages count from 0: seven rows would come as 3, 3 and 1, from the offsets 0, 3 and 6.
  for (let page = 0, hasMore = true; hasMore; page++) {
    const { body } = await ask('GET', `/api/${path}?limit=3&page=${page}`)
    paged.push(...body.data)
    hasMore = body.hasMore
  }
  expect(paged.length).toBeGreaterThan(3)
  expect(all).toEqual({ data: paged, hasMore: false })
  // `%25` decodes to a percent sign, which must be looked for as typed; as a wildcard it would
  // bring back rows.
  expect((await ask('GET', `/api/${path}?search=%25`)).body.data).toEqual([])
})

test('a phase is reached through its own farm alone, and written by those who may', async () => {
  // The second farm waits for the first: `next-code` reads the stored codes, so two calls at once
  // could get the same one.
  const [farm, other] = [await newFarm(), await newFarm()]
  const { body: phase } = await ask('POST', `${farm}/phases`, { title: 'السياج' })
  for (const method of ['GET', 'PATCH', 'DELETE']) {
    const body = method === 'PATCH' ? { notes: 'غريبة' } : undefined
    expect((await ask(method, `${other}/phases/${phase.id}`, body)).status).toBe(404)
  }
  const stranger = await signedIn(server, 'subscriber')
  expect((await stranger.ask('POST', `${farm}/phases`, { title: 'بئر' })).status).toBe(404)
  const investor = await signedIn(server, 'investor')
  expect((await investor.ask('DELETE', `${farm}/phases/${phase.id}`)).status).toBe(403)

  // Equality with the answer of the creation also shows that the refused edit changed nothing.
  expect((await ask('GET', `${farm}/phases`)).body).toEqual([phase])
  expect((await ask('DELETE', `${farm}/phases/${phase.id}`)).status).toBe(204)
  expect((await ask('GET', `${farm}/phases`)).body).toEqual([])
})

test('an archived record refuses changes, and so do the records under it', async () => {
  const farm = await newFarm()
  const newProject = () => ask('POST', `${farm}/projects`, { name: 'نخيل', project_type: 'palm' })
  const [live, archived] = [(await newProject()).body, (await newProject()).body]
  const rename = (path: string) => ask('PATCH', path, { name: 'اسم متأخر' })
  const refused = { status: 409, body: { error: expect.stringContaining('مؤرشف') } }

  await ask('DELETE', `${farm}/projects/${archived.id}`)
  expect(await rename(`${farm}/projects/${archived.id}`)).toEqual(refused)
  expect((await ask('GET', farm)).body.projects).toEqual([live])

  await ask('DELETE', farm)
  expect(await rename(farm)).toEqual(refused)
  // This project was never archived itself; the refusal comes from the farm above it, which
  // `liveParents` checks first.
  expect(await rename(`${farm}/projects/${live.id}`)).toEqual(refused)
  expect(await newProject()).toEqual(refused)
})
