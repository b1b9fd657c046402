/*
 * Checks how file names decide the kind of a picture, become storage names and turn back into the
 * names people gave. The coded names make a round trip through decodableName and shownName with
 * one fixed time.
 */
import { decodableName, isImageFile, pictureFormat, shownName, storedName } from './stored-files'

test.each([
  ['Photo.JPG', true],
  ['scan.heic', true],
  ['archive.tar.png', true],
  ['report.pdf', false],
  ['jpg.pdf', false],
])('%s is a picture: %s', (name, expected) => {
  expect(isImageFile(name)).toBe(expected)
})

test.each([
  ['a.b/IMG_1.HEIC', 'jpg', 'image/jpeg'],
  ['shot.PNG?v=1.2', 'png', 'image/png'],
  ['x.WebP', 'webp', 'image/jpeg'],
  ['no-ending', 'jpg', 'image/jpeg'],
])('the photo %s is stored as %s', (name, extension, mimeType) => {
  expect(pictureFormat(name)).toEqual({ extension, mimeType })
})

test('a stored file keeps what the storage can take of its name', () => {
  expect(storedName('عقد 12.pdf', 5)).toBe('5_____12.pdf')
  expect(storedName('../a/b.png', 5)).toBe('5_.._a_b.png')
})

test('a document of a farm is shown under the name that it had', () => {
  const now = 1798440301402
  for (const name of ['عقد الإيجار ٢٠٢٧.pdf', 'خطة', 'plan – ورقة.XLSX']) {
    expect(decodableName(name, now)).toMatch(/^1798440301402-[\w-]+(\.\w+)?$/)
    expect(shownName(decodableName(name, now))).toBe(name)
  }
  // The time with its dash and «.pdf» take 18 of the 199 characters. A palm is four bytes, so 33
  // palms make 176 base64url characters and fit, while 34 make 182 and don't. Whole palms are
  // dropped, never half of one.
  const long = decodableName(`${'🌴'.repeat(80)}.pdf`, now)
  expect(long.length).toBeLessThan(200)
  expect(shownName(long)).toMatch(/^(🌴)+\.pdf$/u)

  expect(decodableName('plan 1.pdf', now)).toBe(storedName('plan 1.pdf', now))
  // These must not be decoded: the first has «_» after the time, the bytes of «plan» are no valid
  // UTF-8, and 2027 is not 13 digits long.
  for (const name of [`${now}_____.pdf`, `${now}-plan.pdf`, '2027-report.pdf'])
    expect(shownName(name)).toBe(name)
  expect(shownName(decodableName('ملف\u202efdp\n.exe', now))).toBe('ملفfdp.exe')
})
