import { dayOf, isCalendarDate } from './dates'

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

test('the day of an instant is the day on this device', () => {
  expect(dayOf(new Date(2025, 0, 9, 23, 59))).toBe('2025-01-09')
  expect(dayOf(new Date(2025, 0, 9, 0, 0))).toBe('2025-01-09')
})
