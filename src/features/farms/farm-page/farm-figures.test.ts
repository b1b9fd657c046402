/*
 * Checks how project areas are added up and how file names are turned into storable ones and back.
 */
import { readableName, shownName, storedName } from '@/lib/text/stored-files'
import { splitArea } from './overview/area-split'

// 9.5 dunums and 500 square metres, which is 0.5, make 10 for plants; 30 without a unit counts as
// dunums. The unreadable area adds nothing, so the shares are 10 and 30 of 40.
test('the area of a farm falls on plants, animals and buildings', () => {
  const { total, parts } = splitArea([
    { project_type: 'wheat', area: '9.5', unit: 'dunum' },
    { project_type: 'tomato', area: 500, unit: 'sqm' },
    { project_type: 'tilapia', area: 30 },
    { project_type: 'nursery', area: 'واسعة' },
  ])
  expect(total).toBe(40)
  expect(parts.map(({ label, percent }) => [label, percent])).toEqual([
    ['نباتي', 25],
    ['حيواني', 75],
  ])
})

test('a stored file keeps what the storage can take of its name', () => {
  expect(storedName('عقد 12.pdf', 5)).toBe('5_____12.pdf')
  expect(storedName('../a/b.png', 5)).toBe('5_.._a_b.png')
})

test('a document of a farm is shown under the name that it had', () => {
  const now = 1798440301402
  for (const name of ['عقد الإيجار ٢٠٢٧.pdf', 'خطة', 'plan – ورقة.XLSX']) {
    expect(readableName(name, now)).toMatch(/^1798440301402-[\w-]+(\.\w+)?$/)
    expect(shownName(readableName(name, now))).toBe(name)
  }
  // The u flag makes the pattern match whole emoji, so shortening must not cut one in half.
  const long = readableName(`${'🌴'.repeat(80)}.pdf`, now)
  expect(long.length).toBeLessThan(200)
  expect(shownName(long)).toMatch(/^(🌴)+\.pdf$/u)

  expect(readableName('plan 1.pdf', now)).toBe(storedName('plan 1.pdf', now))
  // Names that do not follow the readable form come back unchanged.
  for (const name of [`${now}_____.pdf`, `${now}-plan.pdf`, '2027-report.pdf'])
    expect(shownName(name)).toBe(name)
  // The direction override and the line break are dropped from the shown name.
  expect(shownName(readableName('ملف\u202efdp\n.exe', now))).toBe('ملفfdp.exe')
})
