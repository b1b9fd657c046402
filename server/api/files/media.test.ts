/*
 * Checks that the seeded media files can be opened and that deleting them follows the caller's
 * role and the file's farm. Requests go through the administrator's `ask` unless a test signs in
 * as somebody else.
 */
import { startLocalServer } from '../../../testing/server/local-server'
import { signedIn } from '../../../testing/server/signed-in'
import { seedId } from '../../seed/rows'

let server: Awaited<ReturnType<typeof startLocalServer>>
let ask: Awaited<ReturnType<typeof signedIn>>['ask']
beforeAll(async () => {
  server = await startLocalServer()
  ask = await as('admin')
})
afterAll(() => server.stop())

const as = async (account: string) => (await signedIn(server, account)).ask

type Item = { id: string; source: string; name: string; url: string; mimeType: string }
const readMedia = async (): Promise<Item[]> => (await ask('GET', '/api/media/all')).body

test('the demonstration files open', async () => {
  const media = await readMedia()
  expect(media.length).toBeGreaterThan(0)
  for (const { url, mimeType } of media)
    expect((await fetch(url)).headers.get('Content-Type')).toBe(mimeType)
})

test('only administrators add to the library and delete files, a farm’s file through that farm alone', async () => {
  const media = await readMedia()
  const libraryFile = `/api/media/${media.find(({ source }) => source === 'cms')!.id}`
  const permit = media.find(({ name }) => name === 'well-permit.pdf')!
  const under = (farm: string) => `/api/farms/${seedId(`farm ${farm}`)}/files/${permit.id}`
  // One body serves both upload routes, and the deletions carry it along too.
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
    ['DELETE', libraryFile],
    ['DELETE', under('مزرعة الوفاء')],
  ] as const)
    expect([path, (await manager(method, path, file)).status]).toEqual([path, 403])
  // Accepts 403 as well as 404, since either turns the subscriber away.
  expect((await (await as('subscriber'))('DELETE', under('مزرعة الوفاء'))).status).toBeGreaterThan(
    400,
  )
  expect((await ask('DELETE', under('مزرعة الأمل'))).status).toBe(404)
  // Proves that the refused requests neither added nor removed a file; the real deletions follow
  // after it because they change the list.
  expect(await readMedia()).toEqual(media)

  expect((await ask('DELETE', under('مزرعة الوفاء'))).status).toBe(204)
  expect((await ask('DELETE', libraryFile)).status).toBe(204)
  expect(await readMedia()).toHaveLength(media.length - 2)
  // The address was read before the deletion, so this shows that the content is gone too, not just
  // the entry in the list.
  expect((await fetch(permit.url)).status).toBe(404)
})
