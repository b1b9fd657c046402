/*
 * Follows a farm's visibility switch through a save that works, one that fails, and one that is
 * stored but cannot be read back. The hook runs inside a real `RecordsProvider`, while the API and
 * the alert are mocks, so each test decides how the server answers and then looks at what the
 * switch shows.
 */
import { act, renderHook } from '@testing-library/react-native'
import type { ReactNode } from 'react'
import type { Farm } from '@/features/farm-records'
import { apiPatch } from '@/lib/api'
import { bodyOver, type Changes } from '@/lib/own-changes'
import { RecordsProvider } from '@/lib/records'
import { showAlert } from '@/platform/alert'
import { useFarmVisibility } from './use-investor-visibility'

// Jest lifts these calls above the imports, so the hook already gets the mocked modules.
jest.mock('@/lib/api')
jest.mock('@/platform/alert')

/**
 * Only `tasks` is stored; `documents` is missing and therefore counts as visible.
 */
const farm = { id: 'f1', investor_visibility: { tasks: true } } as unknown as Farm
const wrapper = ({ children }: { children: ReactNode }) => (
  <RecordsProvider>{children}</RecordsProvider>
)

test('a switch changes its own key alone, and goes back when that fails', async () => {
  const { result } = await renderHook(
    () => useFarmVisibility(farm, async () => ({ error: null })),
    { wrapper },
  )

  await act(() => result.current.setVisible('tasks', false))
  const [, changes, options] = jest.mocked(apiPatch).mock.lastCall!
  expect(options).toMatchObject({ storedIn: { path: '/farms/f1' } })
  // Somebody else may have changed the map since this page was read.
  const investor_visibility = { equipment: false, _farm_costs: false }
  // The changes are applied to a newer map than the one the hook was given. Both keys in it must
  // survive, and only `tasks` is added.
  expect(bodyOver<Farm>(changes as Changes<Farm>, { investor_visibility })).toEqual({
    investor_visibility: { equipment: false, _farm_costs: false, tasks: false },
  })

  // Keeps the reject function of the pending save, so that the test can look at the switch before
  // the save fails.
  let fail = (_: Error) => {}
  jest.mocked(apiPatch).mockReturnValue(new Promise((_, reject) => (fail = reject)))
  let flipped = Promise.resolve()
  // The promise is stored and not awaited here: the save is still open, and waiting for it would
  // never end.
  await act(async () => {
    flipped = result.current.setVisible('documents', false)
  })
  expect([result.current.isVisible('documents'), result.current.savingKey]).toEqual([
    false,
    'documents',
  ])
  // Rejecting and then awaiting `flipped` inside `act` lets the hook finish its way back before
  // the state is read.
  await act(async () => {
    fail(new Error('لا يوجد اتصال بالإنترنت'))
    await flipped
  })
  expect([result.current.isVisible('documents'), result.current.savingKey]).toEqual([true, null])
  expect(jest.mocked(showAlert).mock.lastCall?.slice(0, 2)).toEqual([
    'خطأ',
    'فشل حفظ الإعداد، حاول مجدداً\nلا يوجد اتصال بالإنترنت',
  ])
})

test('a saved switch stays when only the reading after it fails, until an answer speaks', async () => {
  // Gives `apiPatch` a new answer in place of the rejected promise that the test before set up.
  jest.mocked(apiPatch).mockResolvedValue({})
  const { result, rerender } = await renderHook(
    (shown: Farm) => useFarmVisibility(shown, async () => ({ error: 'تعذّر' })),
    { wrapper, initialProps: farm },
  )
  await act(() => result.current.setVisible('tasks', false))
  expect(result.current.isVisible('tasks')).toBe(false)
  // The farm first comes back with `false`, which agrees with the flip and lets the hook forget
  // it. Only then can the `true` of the next render show; without this step the remembered flip
  // would still win.
  await rerender({ ...farm, investor_visibility: { tasks: false } })
  await rerender(farm)
  expect(result.current.isVisible('tasks')).toBe(true)
})
