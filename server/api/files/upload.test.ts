/*
 * Tests uploads over HTTP against a local server that the tests share. Signed-in people post
 * Base64 files, and the answers or the returned public address show what was stored, how it is
 * served and what is refused.
 */
import { startLocalServer } from '../../../testing/server/local-server'
import { signedIn } from '../../../testing/server/signed-in'

let server: Awaited<ReturnType<typeof startLocalServer>>
beforeAll(async () => {
  server = await startLocalServer()
})
afterAll(() => server.stop())

const file = (content: string | Buffer, storagePath: string, bucket = 'task-images') => ({
  bucket,
  storagePath,
  mimeType: 'image/png',
  base64: Buffer.from(content).toString('base64'),
})

test('a file can be read at its address, and replaced by its owner alone', async () => {
  const employee = await signedIn(server, 'employee')
  const engineer = await signedIn(server, 'engineer')
  // Both people send to the same path, so the second sender meets the row of the first instead of
  // creating another.
  const upload = ({ ask }: typeof employee, content: string) =>
    ask('POST', '/_api/file.php', file(content, 'tasks/1/photo.png'))
  const { publicUrl } = (await upload(employee, 'first')).body
  const read = async () => (await fetch(publicUrl)).text()
  expect(await read()).toBe('first')
  expect((await upload(engineer, 'foreign')).status).toBeGreaterThanOrEqual(400)
  expect((await upload(employee, 'second')).status).toBe(200)
  expect(await read()).toBe('second')
})

test.each([
  ['text/html', 'application/octet-stream', 'attachment'],
  // The browser runs no script of an SVG picture.
  ['image/svg+xml', 'image/svg+xml', 'inline'],
])('a file of the type %s is served as %s, %s', async (mimeType, served, disposition) => {
  const { ask } = await signedIn(server, 'employee')
  // The content is the same script in both cases, so the declared type alone decides how it is
  // served.
  const page = { ...file('<script>alert(1)</script>', 'tasks/1/page'), mimeType }
  const { publicUrl } = (await ask('POST', '/_api/file.php', page)).body
  const { headers } = await fetch(publicUrl)
  expect(headers.get('Content-Type')).toBe(served)
  expect(headers.get('Content-Disposition')).toBe(disposition)
  expect(headers.get('Content-Security-Policy')).toMatch(/^default-src 'none';.* sandbox$/)
})

test('a file that is too large is refused, and so is one outside the folders of its sender', async () => {
  const { ask, userId } = await signedIn(server, 'employee')
  const upload = async (...given: Parameters<typeof file>) =>
    (await ask('POST', '/_api/file.php', file(...given))).status
  // This is exactly 21 MiB, the largest content accepted. One byte more adds only four Base64
  // letters, which fit in the room that limitBody leaves, so the 413 comes from readContent.
  const largest = Buffer.alloc(22_020_096)
  expect(await upload(largest, 'tasks/1/large.png')).toBe(200)
  expect(await upload(Buffer.concat([largest, Buffer.alloc(1)]), 'tasks/1/larger.png')).toBe(413)

  expect(await upload('x', `${userId}/avatar.png`, 'avatars')).toBe(200)
  // The first two fail because a folder consists only of dots, the next three because of a
  // character or leading slash that plainPath excludes. The rest are well formed but name an
  // unknown bucket, another person's folder or a farm that isn't found.
  const refused: [path: string, bucket?: string][] = [
    ['../secret.png'],
    ['tasks/../../secret.png'],
    ['/etc/passwd'],
    ['tasks\\..\\x.png'],
    ['tasks/%2e%2e/x.png'],
    ['tasks/1/x.png', 'elsewhere'],
    ['00000000-0000-4000-8000-000000000000/avatar.png', 'avatars'],
    ['farm-docs/00000000-0000-4000-8000-000000000000/x.png', 'farm-documents'],
  ]
  const answers = await Promise.all(refused.map(([path, bucket]) => upload('x', path, bucket)))
  expect(answers.filter((status) => status < 400)).toEqual([])
})
