/*
 * Checks the rows of a month's grid, and the titles after a step across the end of a month or
 * year.
 */
import { type CalendarView, periodOf, periodTitle, stepped, weeksOf } from './period'

// February 2025 starts on a Saturday and its 28 days fill four rows; August starts on a Friday, so
// 6 blanks and 31 days need six.
test.each([
  ['2025-02-10', 4, 0],
  ['2025-08-10', 6, 6],
])('the month of %s has %i rows and %i blank cells before its first day', (day, rows, blanks) => {
  const weeks = weeksOf(periodOf({ view: 'month', day }))
  expect([weeks.length, weeks[0]!.findIndex(Boolean)]).toEqual([rows, blanks])
})

test.each<[CalendarView, string, number, string]>([
  ['month', '2027-01-31', 1, 'فبراير 2027'],
  ['month', '2027-01-15', -1, 'ديسمبر 2026'],
  ['week', '2026-12-25', 1, '26 ديسمبر – 1 يناير'],
  ['week', '2026-12-26', -1, '19 – 25 ديسمبر 2026'],
  ['day', '2028-02-28', 1, '29 فبراير 2028'],
])('the %s of %s, stepped by %i, is «%s»', (view, day, steps, title) => {
  expect(periodTitle(stepped({ view, day }, steps))).toBe(title)
})
