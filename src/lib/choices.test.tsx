/*
 * Renders the customer choices with the table, REST answer, cache and session replaced, to see
 * which source the options come from. The path gives the same customer in each case, so only the
 * table's answer decides the outcome.
 */
import { renderHook, waitFor } from '@testing-library/react-native'
import { setCurrentUser } from './account'
import { ApiError, NetworkError } from './api/errors'
import { useCustomerChoices } from './choices'
import { RecordsProvider } from './records'

const mockTable = jest.fn()
const customer = { id: 'c1', full_name: 'ليلى', type: 'investor', phone: null }

jest.mock('@/lib/offline/own-writes', () => jest.requireActual('../../testing/phone/own-writes'))
jest.mock('./offline/cache', () => ({ cacheGet: async () => null, cacheSet: async () => {} }))
// Without a `subscription_id` the person isn't a subscriber's, so the table is read before the
// path.
jest.mock('./session', () => ({ useAuth: () => ({ profile: { subscription_id: null } }) }))
jest.mock('./tables', () => ({ pagedSelect: () => mockTable() }))
jest.mock('./api', () => ({
  ...jest.requireActual('./api'),
  apiGet: async () => ({ data: [customer] }),
}))

// A refusal counts as an empty table and leads on to the path. A missing answer is thrown on
// instead, so the path isn't read and the list stays empty with a failure.
test.each([
  ['hides its rows', async () => [], ['ليلى']],
  ['is closed', async () => Promise.reject(new ApiError('', '42501', 403)), ['ليلى']],
  ['gives no answer', async () => Promise.reject(new NetworkError('reset')), []],
])('the customers to choose from, when the table %s', async (_, table, names) => {
  mockTable.mockImplementation(table)
  setCurrentUser('amal')
  const { result } = await renderHook(useCustomerChoices, { wrapper: RecordsProvider })
  await waitFor(() => expect(result.current.loading).toBe(false))
  expect(result.current.options.map(({ label }) => label)).toEqual(names)
  expect(!!result.current.failure).toBe(names.length === 0)
})
