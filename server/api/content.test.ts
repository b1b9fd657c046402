/*
 * Checks through a local server which accounts may read the sections and change the media. One
 * server serves the whole run, so what a test creates or deletes stays for the tests after it.
 * Requests go through `ask`, signed in as the administrator, or through a function that `as`
 * returns for another account.
 */
import { startLocalServer } from '../../testing/server/local-server'
import { signedIn } from '../../testing/server/signed-in'
import { seedId } from '../seed/rows'

let server: Awaited<ReturnType<typeof startLocalServer>>
let ask: Awaited<ReturnType<typeof signedIn>>['ask']
// The hook runs after the whole module has been evaluated, so it may call `as`, which is declared
// below it.
beforeAll(async () => {
  server = await startLocalServer()
  ask = await as('admin')
})
afterAll(() => server.stop())

const as = async (account: string) => (await signedIn(server, account)).ask

type Item = { id: string; source: string; name: string; url: string; mimeType: string }
const readMedia = async (): Promise<Item[]> => (await ask('GET', '/api/media/all')).body

test('a section reaches the roles that read like a chosen one, and all who edit sections', async () => {
  // The keys serve as titles, the values as the chosen roles; null chooses none. No list names the
  // investor, yet the investor is expected to read what was chosen for `client`.
  const audiences = {
    all: null,
    clients: ['client'],
    managers: ['farm_manager'],
    staff: ['employee'],
  }
  for (const [title, visible_roles] of Object.entries(audiences))
    await ask('POST', '/api/sections', {
      type: 'notice',
      title,
      page_target: 'calendar',
      visible_roles,
    })

  // The lists are compared in order, so the sections have to come back in the order in which they
  // were posted.
  const seen = {
    investor: ['all', 'clients'],
    engineer: ['all', 'managers'],
    sales_agent: ['all', 'staff'],
    field_supervisor: ['all'],
    branch_manager: Object.keys(audiences),
    subscriber: [],
  }
  for (const [account, titles] of Object.entries(seen)) {
    const { body } = await (await as(account))('GET', '/api/sections?page=calendar')
    // The account stands in the compared pair so that a failure shows whose list was wrong.
    expect([account, body.map(({ title }: { title: string }) => title)]).toEqual([account, titles])
  }
})

test('drafts and the sections of other farms reach those alone who edit sections', async () => {
  const farm = { name: 'مزرعة', farm_code: 'T-SECTIONS' }
  const other = (await ask('POST', '/api/farms', { farm })).body.id
  const own = seedId('farm مزرعة الوفاء')
  // A missing second entry means visible: `everywhere` is posted with `is_visible` true, the two
  // drafts with false.
  const places: Record<string, [page_target: string, is_visible?: boolean]> = {
    everywhere: ['farm_files'],
    draft: ['farm_files', false],
    'on the own farm': [`farm_files_manage_${own}`],
    'draft on the own farm': [`farm_files_${own}`, false],
    'on another farm': [`farm_files_${other}`],
    'on another managed farm': [`farm_files_manage_${other}`],
  }
  for (const [title, [page_target, is_visible = true]] of Object.entries(places))
    await ask('POST', '/api/sections', { type: 'notice', title, page_target, is_visible })

  const ownAlone = ['everywhere', 'on the own farm']
  // The sales agent reads the sections of both farms but neither draft; the farm manager reads all
  // six.
  const readers = {
    investor: ownAlone,
    employee: ownAlone,
    sales_agent: [...ownAlone, 'on another farm', 'on another managed farm'],
    farm_manager: Object.keys(places),
    subscriber: [],
  }
  const pages = Object.values(places).map(([page]) => page)
  // Without a query, and with the six targets joined by commas, the same titles must come back.
  for (const [account, titles] of Object.entries(readers))
    for (const query of ['', `?page=${pages}`]) {
      const { body } = await (await as(account))('GET', `/api/sections${query}`)
      const read = body.map(({ title }: { title: string }) => title)
      // Filtering the known titles ignores the order of the answer and any section that was there
      // before.
      expect([account, Object.keys(places).filter((title) => read.includes(title))]).toEqual([
        account,
        titles,
      ])
    }
})

test("a section entered from a subscriber's farm reaches that company's farms alone", async () => {
  const subscriber = await as('subscriber')
  const [{ subscription_id }] = (await subscriber('GET', '/api/farms')).body.data
  const page_target = 'farm_overview_manage'
  await ask('POST', '/api/sections', { type: 'notice', title: 'ري', page_target, subscription_id })
  const titles = async (by: typeof ask) =>
    (await by('GET', `/api/sections?page=${page_target}`)).body.map(
      ({ title }: { title: string }) => title,
    )
  expect(await titles(subscriber)).toContain('ري')
  // Even the administrator who posted the section doesn't get it in this list.
  expect(await titles(ask)).not.toContain('ري')
})

test('the demonstration files open', async () => {
  const media = await readMedia()
  // With an empty list the loop below would check nothing and the test would pass.
  expect(media.length).toBeGreaterThan(0)
  for (const { url, mimeType } of media)
    expect((await fetch(url)).headers.get('Content-Type')).toBe(mimeType)
})

test('only administrators add to the library and delete files, each under its own farm', async () => {
  const media = await readMedia()
  const own = `/api/media/${media.find(({ source }) => source === 'cms')!.id}`
  const permit = media.find(({ name }) => name === 'well-permit.pdf')!
  // The farm varies while the file stays the same, so a path can name a farm that the file doesn't
  // belong to.
  const under = (farm: string) => `/api/farms/${seedId(`farm ${farm}`)}/files/${permit.id}`
  const file = {
    bucket: 'farm-images',
    storagePath: 'media/1_a.png',
    base64: 'AAAA',
    name: 'أ.png',
  }

  const manager = await as('farm_manager')
  for (const [method, path] of [
    ['POST', '/_api/file.php'],
    ['POST', '/api/media'],
    ['DELETE', own],
    ['DELETE', under('مزرعة الوفاء')],
  ] as const)
    expect([path, (await manager(method, path, file)).status]).toEqual([path, 403])
  // A 403 or a 404 will do here, but a 400 would mean that the request itself was malformed.
  expect((await (await as('subscriber'))('DELETE', under('مزرعة الوفاء'))).status).toBeGreaterThan(
    400,
  )
  expect((await ask('DELETE', under('مزرعة الأمل'))).status).toBe(404)
  // None of the refused requests may have added or removed anything.
  expect(await readMedia()).toEqual(media)

  expect((await ask('DELETE', under('مزرعة الوفاء'))).status).toBe(204)
  expect((await ask('DELETE', own)).status).toBe(204)
  expect(await readMedia()).toHaveLength(media.length - 2)
  // The file itself has to go too, not just its entry in the list.
  expect((await fetch(permit.url)).status).toBe(404)
})
