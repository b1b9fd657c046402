/*
 * Pins that `formatPhaseCost` gives null for missing or unreadable costs, but formats 0.
 */
import { formatPhaseCost } from './phases'

test('a phase without a cost is not a phase that cost nothing', () => {
  expect([null, undefined, '', 'لاحقاً'].map(formatPhaseCost)).toEqual([null, null, null, null])
  expect(formatPhaseCost(0)).toBe('٠')
  expect(formatPhaseCost('1500.257')).toBe('١٬٥٠٠٫٢٦')
})
