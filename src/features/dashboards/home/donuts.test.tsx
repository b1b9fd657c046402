/*
 * Checks that the donuts of three figure builders put no item in two slices, with the table counts
 * replaced by fixed numbers.
 */
import { fetchContractsOfficerKPIs } from './office-figures'
import { adminFigures, fetchBranchManagerKPIs } from './work-figures'

/**
 * Jest lifts the mocks above the imports and lets their factories use outer variables whose names
 * begin with "mock".
 */
let mockCounts: Record<string, number>
/**
 * Whatever method is called on it returns the same object, so a filter chain of any length works.
 */
const mockQuery: object = new Proxy(() => {}, { get: () => () => mockQuery })
jest.mock('@/lib/log', () => ({ dlog() {} }))
jest.mock('./counts', () => ({
  countEach: async () => mockCounts,
  taskCounts: () => ({}),
  countQuery: () => mockQuery,
}))

const served = { open_tasks: 3, completed_tasks: 2, overdue_tasks: 5 }

test.each([
  [
    'late tasks are taken out of the pending ones and those in progress',
    () => fetchBranchManagerKPIs('riyadh'),
    { pending: 6, latePending: 4, inProgress: 2, lateInProgress: 1, completed: 2, late: 5 },
    { معلقة: 2, 'قيد التنفيذ': 1, منجزة: 2, متأخرة: 5 },
  ],
  [
    'contracts that end soon are taken out of the active ones',
    fetchContractsOfficerKPIs,
    { active: 7, ending: 5, drafts: 1, completed: 2 },
    { نشطة: 2, مسودة: 1, مكتملة: 2, 'تنتهي قريباً': 5 },
  ],
  [
    'the server counts late tasks apart from the open ones',
    async () => adminFigures(served as never),
    {},
    { معلقة: 3, منجزة: 2, متأخرة: 5 },
  ],
])('%s, so that none is in two slices', async (_, build, counts, slices) => {
  // Must be set before build(), which reads it through countEach. In the first case 6 - 4 = 2 and
  // 2 - 1 = 1, and 2 + 1 + 2 + 5 gives the centre 10. Without the subtractions it would be 15.
  mockCounts = counts
  const { donut } = await build()
  expect(Object.fromEntries(donut!.slices.map(({ label, value }) => [label, value]))).toEqual(
    slices,
  )
  expect(donut!.centerLabel).toBe('10')
})
