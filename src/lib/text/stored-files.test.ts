import { isImageFile, pictureFormat } from './stored-files'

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
