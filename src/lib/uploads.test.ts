/*
 * Runs the real upload code on a simulated phone whose server is a function in this test. Each
 * request is noted in `paths` and `bodies` and then answered by `answer`, which a test sets before
 * it uploads. Minutes of waiting pass in virtual time, while the photo is a real file in a
 * temporary folder.
 */
import fs from 'node:fs'
import os from 'node:os'
import path from 'node:path'
import { makePhone, type Phone } from '../../testing/offline-runs/phone'
import { startVirtualTime } from '../../testing/offline-runs/virtual-time'

const time = startVirtualTime()
const MEGABYTE = 1024 * 1024
const folder = fs.mkdtempSync(path.join(os.tmpdir(), 'uploads-'))
const photo = path.join(folder, 'photo.jpg')

let phone: Phone
let bodies: Record<string, string>[]
let paths: string[]
/**
 * Looked up anew for each request, so a test can change it while an earlier upload still hangs.
 * `moved` tells the phone that data has moved.
 */
let answer: (moved: () => void) => Response | Promise<Response>

beforeEach(() => {
  bodies = []
  paths = []
  // Written again before each test, because one of them stretches the file beyond the limit.
  fs.writeFileSync(photo, 'hello')
  phone = makePhone('phone', async (url, init) => {
    paths.push(url.pathname)
    bodies.push(JSON.parse(init.body as string))
    return answer((init as { moved: () => void }).moved)
  })
  phone.signIn('amal')
})
afterEach(() => phone.dispose())
afterAll(() => {
  fs.rmSync(folder, { recursive: true })
  time.stop()
})

const upload = (uri = photo, isWanted?: () => boolean) =>
  phone.core.uploads.uploadFile(uri, 'avatars', 'a/b.jpg', undefined, isWanted)

test('sends the whole file and gives its address', async () => {
  answer = () => Response.json({ publicUrl: 'http://files/b.jpg', storagePath: 'c' })
  expect(await upload()).toEqual({ publicUrl: 'http://files/b.jpg', storagePath: 'c' })
  answer = () => Response.json({})
  expect(await upload()).toEqual({ publicUrl: '', storagePath: 'a/b.jpg' })
  expect(bodies[0]).toEqual({
    bucket: 'avatars',
    storagePath: 'a/b.jpg',
    mimeType: 'application/octet-stream',
    base64: 'aGVsbG8=',
  })
  await phone.core.uploads.postFile('/logo', photo, (base64) => ({ base64 }))
  expect(bodies[2]).toEqual({ base64: 'aGVsbG8=' })
  // The first path equals the second, so it is left out. uploadFile goes to the upload service,
  // postFile to the REST API.
  expect(paths.slice(1)).toEqual(['/_api/file.php', '/api/logo'])
})

test('takes files up to 21 MB', async () => {
  answer = () => Response.json({})
  // Truncating to a greater length fills the file up with zeros. Exactly 21 MB still passes; one
  // byte more is refused before anything is sent, so only one body arrives.
  fs.truncateSync(photo, 21 * MEGABYTE)
  await upload()
  fs.truncateSync(photo, 21 * MEGABYTE + 1)
  await expect(upload()).rejects.toThrow('حجم الملف كبير جداً — الحد الأقصى 21 ميغابايت')
  expect(bodies).toHaveLength(1)
})

test('an upload goes on while data moves; after a minute without any, the next one starts', async () => {
  // Resolves with `moved` once the request has reached the server. The inner promise never
  // settles, so this upload gets no answer.
  const moving = new Promise<() => void>((start) => {
    answer = (moved) => new Promise(() => start(moved))
  })
  let failure: Error | undefined
  upload().catch((error: Error) => (failure = error))
  const moved = await moving
  // 15 times 59 seconds is almost a quarter of an hour, far beyond the 60 seconds of standstill.
  // It survives only because each `moved` starts the count again.
  for (let minute = 0; minute < 15; minute++) {
    await time.pass(59000)
    moved()
  }
  expect(failure).toBeUndefined()

  answer = () => Response.json({ publicUrl: 'next' })
  // Waits behind the hanging upload, since only one runs at a time. That it gets an answer shows
  // that the failed one gave its place free.
  const next = upload()
  await time.pass(60000)
  expect(failure?.name).toBe('TimeoutError')
  expect(await next).toMatchObject({ publicUrl: 'next' })
})

test('an upload that is no longer wanted ends when its next part was sent', async () => {
  const moving = new Promise<() => void>((start) => {
    answer = (moved) => new Promise(() => start(moved))
  })
  let isWanted = true
  const unwanted = upload(photo, () => isWanted).catch(({ name }: Error) => name)
  const moved = await moving
  // At this first movement the upload is still wanted, so it goes on. The second one, after
  // `isWanted` has changed, ends it without any time passing.
  moved()
  answer = () => Response.json({ publicUrl: 'next' })
  const next = upload()
  isWanted = false
  moved()
  expect(await unwanted).toBe('TimeoutError')
  expect(await next).toMatchObject({ publicUrl: 'next' })
})

test('says what went wrong', async () => {
  phone.setConnected(false)
  await expect(phone.core.uploads.postFile('/logo', photo, Object)).rejects.toThrow(
    /^لا يوجد اتصال بالإنترنت$/,
  )
  phone.setConnected(true)
  answer = () => Response.json({ error: 'نوع الملف غير مسموح' }, { status: 415 })
  await expect(upload()).rejects.toThrow('نوع الملف غير مسموح')
  answer = () => new Response('<html>', { status: 502 })
  await expect(upload()).rejects.toThrow('HTTP 502')
  answer = () => new Response('{"publicUrl":"http')
  await expect(upload()).rejects.toThrow('No answer of the server')
  jest.spyOn(console, 'warn').mockImplementation(() => {})
  // The missing file passes the size check, because a size that can't be read counts as unknown.
  // Reading the content then fails and logs a warning, which is silenced above.
  await expect(upload(`${photo}x`)).rejects.toThrow('تعذّر قراءة الملف')
  phone.core.api.setSupportToken('support')
  await expect(upload()).rejects.toThrow('وضع الدعم للقراءة فقط')
  phone.signOut()
  await expect(upload()).rejects.toThrow('تعذّر رفع الملف بعد عدة محاولات')
  // Only the answers 415, 502 and the cut-off JSON stand for requests. Without a connection, a
  // readable file, write access or a sign-in, nothing was sent.
  expect(bodies).toHaveLength(3)
})
