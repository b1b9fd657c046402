import { isImageFile } from './stored-files'

test.each([
  ['Photo.JPG', true],
  ['scan.heic', true],
  ['archive.tar.png', true],
  ['report.pdf', false],
  ['jpg.pdf', false],
])('%s is a picture: %s', (name, expected) => {
  expect(isImageFile(name)).toBe(expected)
})
