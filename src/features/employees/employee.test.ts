/*
 * Checks how service length is worded, which join dates count, and how unread figures differ from
 * missing ones.
 */
import { daysOfService, serviceLength, summaryFigures } from './employee'

jest.mock('@/lib/api')

// Years have 365 days and months 30, rounded down: 394 leaves 29 days, so no month is added.
test.each([
  [20, '0 شهر'],
  [45, '1 شهر'],
  [362, '11 شهر'],
  [394, '1 سنة'],
  [400, '1 سنة و 1 شهر'],
  [730, '2 سنة'],
])('%i days of service read %s', (days, text) => expect(serviceLength(days)).toBe(text))

// The current day is passed in, so the results do not depend on the clock.
test('a join date that is missing, invalid or still to come gives no days of service', () => {
  const joined = ['2026-03-01', '2026-03-09', '2026-03-10', 'قريباً', null]
  expect(joined.map((day) => daysOfService(day, '2026-03-09'))).toEqual([8, 0, null, null, null])
})

test('figures are dashes until they are read; one that the answer lacks is 0', () => {
  expect(summaryFigures(undefined).completed.value).toBe('—')
  expect(summaryFigures({}).completed.value).toBe(0)
})
