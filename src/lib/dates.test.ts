/*
 * Checks the calendar arithmetic on day and month texts, mostly at the edges: leap years, month
 * ends, year ends and week starts.
 */
import {
  addDays,
  addMonths,
  daysBetween,
  isPast,
  lastDayOf,
  startOfWeek,
  dayOf,
  isCalendarDate,
  today,
} from './dates'

test.each([
  ['2025-03-05', true],
  ['2024-02-29', true],
  ['2025-02-29', false],
  ['2025-04-31', false],
  ['2025-13-01', false],
  ['2025-00-10', false],
  ['0000-01-01', false],
  ['2025-3-5', false],
  ['2025-03-05T10:00:00Z', false],
  ['', false],
])('%j is a calendar date: %s', (text, answer) => {
  expect(isCalendarDate(text)).toBe(answer)
})

// Both instants are built from local parts, so the result is the same in every time zone.
test('the day of an instant is the day on this device', () => {
  expect(dayOf(new Date(2025, 0, 9, 23, 59))).toBe('2025-01-09')
  expect(dayOf(new Date(2025, 0, 9, 0, 0))).toBe('2025-01-09')
})

// The last row moves a month without a day: 23 months back from January 2026 is February 2024, and
// no day is added.
test.each([
  ['2026-01-31', 1, '2026-02-28'],
  ['2028-03-31', -1, '2028-02-29'],
  ['2026-12-15', 1, '2027-01-15'],
  ['2026-01', -23, '2024-02'],
])('%s moved by %i months is %s', (from, months, to) => {
  expect(addMonths(from, months)).toBe(to)
})

// 25 December 2026 is a Friday, the last day of its week; the 26th is a Saturday and starts its
// own.
test('days are counted across months, years and changes of the clock', () => {
  expect(addDays('2026-12-31', 1)).toBe('2027-01-01')
  expect(daysBetween('2026-03-30', '2026-03-01')).toBe(-29)
  expect(lastDayOf('2028-02')).toBe('2028-02-29')
  expect(['2026-12-25', '2026-12-26'].map(startOfWeek)).toEqual(['2026-12-19', '2026-12-26'])
})

test('what is due today is not late yet', () => {
  expect([addDays(today(), -1), today(), null].map(isPast)).toEqual([true, false, false])
})
