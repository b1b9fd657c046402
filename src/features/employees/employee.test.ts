import { apiGet } from '@/lib/api'
import { makeBrokenAnswerError, makeTimeoutError } from '@/lib/api/errors'
import {
  daysOfService,
  type Employee,
  readTogether,
  serviceLength,
  summariesRead,
  summaryFigures,
} from './employee'

jest.mock('@/lib/api')

test.each([
  [20, '0 شهر'],
  [45, '1 شهر'],
  [362, '11 شهر'],
  [394, '1 سنة'],
  [400, '1 سنة و 1 شهر'],
  [730, '2 سنة'],
])('%i days of service read %s', (days, text) => expect(serviceLength(days)).toBe(text))

test('service is counted only from a day that has come', () => {
  const joined = ['2026-03-01', '2026-03-09', '2026-03-10', 'قريباً', null]
  expect(joined.map((day) => daysOfService(day, '2026-03-09'))).toEqual([8, 0, null, null, null])
})

test('a figure that was not read is unknown; one that the answer lacks is 0', () => {
  expect(summaryFigures(undefined).completed.value).toBe('—')
  expect(summaryFigures({}).completed.value).toBe(0)
})

test('figures are read for twenty employees at a time, without those the server does not know', () => {
  const listed = Array.from({ length: 45 }, (_, index) => ({ id: `e${index}` }) as Employee)
  const rows = [{ ...listed[0]!, id: 'new', waiting: 'creation' as const }, ...listed]
  expect(readTogether(rows, 'e19')).toEqual(listed.slice(0, 20).map(({ id }) => id))
  expect(readTogether(rows, 'e40')).toEqual(['e40', 'e41', 'e42', 'e43', 'e44'])
})

test('a server that tells the figures one by one is asked once for several', async () => {
  const asked = jest.mocked(apiGet).mockRejectedValueOnce(makeTimeoutError())
  const { read } = summariesRead(['a', 'b'])
  await expect(read()).rejects.toThrow()
  asked.mockRejectedValueOnce(makeBrokenAnswerError(404))
  expect([await read(), await read()]).toEqual([null, null])
  expect(asked.mock.calls).toEqual(Array(2).fill(['/employees/summaries?id=a&id=b']))
})
