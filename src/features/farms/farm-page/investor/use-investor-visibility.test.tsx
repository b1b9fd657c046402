/*
 * Checks the two promises of the farm's switches: a save keeps the other keys of the stored map,
 * and a failed save puts the switch back. The API and the alert are mocked, so the test decides
 * what the server holds and when a request fails.
 */
import { act, renderHook } from '@testing-library/react-native'
import type { ReactNode } from 'react'
import { DEFAULT_INVESTOR_VISIBILITY, type Farm } from '@/features/farm-records'
import { apiGet, apiPatch } from '@/lib/api'
import { RecordsProvider } from '@/lib/records'
import { showAlert } from '@/platform/alert'
import { useFarmVisibility } from './use-investor-visibility'

jest.mock('@/lib/api')
jest.mock('@/platform/alert')

/**
 * Only `tasks` is set, so `documents` counts as visible by default; the rollback at the end relies
 * on that.
 */
const farm = { id: 'f1', investor_visibility: { tasks: true } } as unknown as Farm
const wrapper = ({ children }: { children: ReactNode }) => (
  <RecordsProvider>{children}</RecordsProvider>
)

test('a switch changes only its own key in the stored map, and goes back if that fails', async () => {
  const { result } = await renderHook(() => useFarmVisibility(farm, DEFAULT_INVESTOR_VISIBILITY), {
    wrapper,
  })
  // Somebody else may have changed the map since this page was read, or emptied it.
  const stored = { equipment: false, _farm_costs: false }
  // With `stored`, its two false keys must survive next to `tasks: false`. With null, spreading
  // adds nothing, so the defaults and the flipped key are all that is sent.
  for (const investor_visibility of [stored, null]) {
    jest.mocked(apiGet).mockResolvedValueOnce({ investor_visibility })
    await act(() => result.current.setVisible('tasks', false))
    expect(jest.mocked(apiPatch).mock.lastCall?.slice(0, 2)).toEqual([
      '/farms/f1',
      {
        investor_visibility: {
          ...DEFAULT_INVESTOR_VISIBILITY,
          ...investor_visibility,
          tasks: false,
        },
      },
    ])
  }

  jest.mocked(apiGet).mockResolvedValue({})
  let fail = (_: Error) => {}
  // Keeping `reject` in `fail` holds the request open, so the state during a save can be checked
  // before it fails.
  jest.mocked(apiPatch).mockReturnValue(new Promise((_, reject) => (fail = reject)))
  let flipped = Promise.resolve()
  // The promise is stored, not awaited: it can't settle until `fail` is called, and awaiting it
  // here would hang the test.
  await act(async () => {
    flipped = result.current.setVisible('documents', false)
  })
  expect([result.current.isVisible('documents'), result.current.savingKey]).toEqual([
    false,
    'documents',
  ])
  await act(async () => {
    fail(new Error('لا يوجد اتصال بالإنترنت'))
    await flipped
  })
  // The saved value was never in `farm`, so dropping the pending flip is enough to bring back
  // true.
  expect([result.current.isVisible('documents'), result.current.savingKey]).toEqual([true, null])
  expect(jest.mocked(showAlert).mock.lastCall?.slice(0, 2)).toEqual([
    'خطأ',
    'فشل حفظ الإعداد، حاول مجدداً\nلا يوجد اتصال بالإنترنت',
  ])
})
