/*
 * Pins the layout, file name and escaping of the log documents, with fixed times so that the clock
 * has no influence.
 */
import { logAsPage, logAsText, logFileName } from './log-document'

const now = new Date('2026-03-05T07:08:09.010Z')
const ts = '2026-03-05T07:00:00.123Z'

test('the text file lines its entries up under five header lines', () => {
  expect(logFileName(now)).toBe('tarvio_log_2026-03-05-07-08.txt')
  const lines = logAsText(
    [
      { ts, tag: 'APP_START', data: '{"a":1}' },
      { ts, tag: 'LONG'.repeat(10) },
    ],
    now,
  )
  // The title line is cut off first. `APP_START` has 9 characters, so 27 spaces fill it up to 36;
  // the tag of 40 characters is neither padded nor cut.
  expect(lines.split('\n').slice(1)).toEqual([
    '# Exported: 2026-03-05T07:08:09.010Z',
    '# Entries: 2',
    '# Format: [timestamp] TAG  {json_data}',
    `# ${'─'.repeat(41)}`,
    `[2026-03-05 07:00:00.123]  APP_START${' '.repeat(27)}  {"a":1}`,
    `[2026-03-05 07:00:00.123]  ${'LONG'.repeat(10)}`,
    '',
  ])
  // Without entries an empty line still follows the header.
  expect(logAsText([], now)).toMatch(/─\n\n$/)
})

test('nothing of the log becomes markup of the printed page', () => {
  const page = logAsPage([{ ts, tag: 'JS_ERROR', data: `"<img src=x onerror='a'>" & more` }], now)
  expect(page).toContain('&quot;&lt;img src=x onerror=&#39;a&#39;&gt;&quot; &amp; more')
  expect(page).toContain('<td style="color: #dc2626"><b>JS_ERROR</b></td>')
})
