/*
 * Checks the size text, icon and label that are derived from a file's size and MIME type.
 */
import { documentLook, formatBytes } from './media-item'

test('a size changes its unit at 1024', () => {
  const sizes = [undefined, 0, -1, 1023, 1024, 1536, 1048576]
  expect(sizes.map(formatBytes)).toEqual(['—', '—', '—', '1023 B', '1.0 KB', '1.5 KB', '1.0 MB'])
})

// Both Office types contain 'document', so these cases also hold the order of the checks in place.
test.each([
  [undefined, 'file', 'ملف'],
  ['application/vnd.openxmlformats-officedocument.spreadsheetml.sheet', 'grid', 'Excel'],
  ['application/vnd.openxmlformats-officedocument.wordprocessingml.document', 'file-text', 'Word'],
  ['application/vnd.oasis.opendocument.text', 'file-text', 'ملف'],
])('a document of the type %s', (type, icon, label) => {
  expect(documentLook(type)).toEqual({ icon, label })
})
