/*
 * Renders the farm list and the staff hook together under a support token and checks that both
 * show what the mocked `apiGet` answers.
 */
import { renderHook, waitFor } from '@testing-library/react-native'
import { useFarms } from '@/features/farm-records'
import { setCurrentUser } from '@/lib/account'
import { apiGet, getSupportToken } from '@/lib/api'
import { RecordsProvider } from '@/lib/records'
import { useFarmEmployees } from './staff/farm-employees'

jest.mock('@/lib/api')
jest.mock('@/lib/session', () => ({ useAuth: () => ({ profile: { subscription_id: 's1' } }) }))

test('in support mode projects and staff come from the server, and a count that it lacks stays unknown', async () => {
  setCurrentUser('operator')
  // Set before rendering, because the hooks may read as soon as they mount.
  jest.mocked(getSupportToken).mockReturnValue('token')
  // Staff come as a bare array, farms wrapped in `data`. Farm f2 has no `project_count`, so the
  // expected list ends in undefined, not in 0.
  jest
    .mocked(apiGet)
    .mockImplementation(async (path) =>
      path.endsWith('/employees')
        ? [{ id: 'a1', employee_name: 'سالم' }]
        : { data: [{ id: 'f1', project_count: 3 }, { id: 'f2' }] },
    )
  const { result } = await renderHook(
    () => ({
      projects: useFarms().rows.map((farm) => farm.project_count),
      staff: useFarmEmployees('f1').data?.map((one) => one.employee_name),
    }),
    { wrapper: RecordsProvider },
  )
  await waitFor(() => expect(result.current).toEqual({ projects: [3, undefined], staff: ['سالم'] }))
})
