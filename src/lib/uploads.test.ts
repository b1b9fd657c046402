import fs from 'node:fs'
import os from 'node:os'
import path from 'node:path'
import { makePhone, type Phone } from './testing/phone'
import { startVirtualTime } from './testing/virtual-time'

const time = startVirtualTime()
const MEGABYTE = 1024 * 1024
const folder = fs.mkdtempSync(path.join(os.tmpdir(), 'uploads-'))
const photo = path.join(folder, 'photo.jpg')

let phone: Phone
let bodies: Record<string, string>[]
let answer: () => Response

beforeEach(() => {
  bodies = []
  fs.writeFileSync(photo, 'hello')
  phone = makePhone('phone', async (url, init) => {
    expect(url.pathname).toBe('/_api/file.php')
    bodies.push(JSON.parse(init.body as string))
    return answer()
  })
  phone.signIn('amal')
})
afterEach(() => phone.dispose())
afterAll(() => {
  fs.rmSync(folder, { recursive: true })
  time.stop()
})

const upload = (uri = photo) => phone.core.uploads.uploadFile(uri, 'avatars', 'a/b.jpg')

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
})

test('takes files up to 21 MB', async () => {
  answer = () => Response.json({})
  fs.truncateSync(photo, 21 * MEGABYTE)
  await upload()
  fs.truncateSync(photo, 21 * MEGABYTE + 1)
  await expect(upload()).rejects.toThrow('حجم الملف كبير جداً — الحد الأقصى 21 ميغابايت')
  expect(bodies).toHaveLength(1)
})

test('says what went wrong', async () => {
  answer = () => Response.json({ error: 'نوع الملف غير مسموح' }, { status: 415 })
  await expect(upload()).rejects.toThrow('نوع الملف غير مسموح')
  answer = () => new Response('<html>', { status: 502 })
  await expect(upload()).rejects.toThrow('HTTP 502')
  answer = () => new Response('{"publicUrl":"http')
  await expect(upload()).rejects.toThrow('The answer is no JSON')
  jest.spyOn(console, 'warn').mockImplementation(() => {})
  await expect(upload(`${photo}x`)).rejects.toThrow('تعذّر قراءة الملف')
  phone.core.api.setSupportToken('support')
  await expect(upload()).rejects.toThrow('وضع الدعم للقراءة فقط')
  phone.signOut()
  await expect(upload()).rejects.toThrow('تعذّر رفع الملف بعد عدة محاولات')
  expect(bodies).toHaveLength(3)
})
