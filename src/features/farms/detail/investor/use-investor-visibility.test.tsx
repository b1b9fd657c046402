import { act, renderHook } from '@testing-library/react-native'
import type { ReactNode } from 'react'
import { apiGet, apiPatch } from '@/lib/api'
import { RecordsProvider } from '@/lib/records'
import { platformAlert } from '@/ui/dialogs'
import type { Farm } from '../../records/farm'
import { useFarmVisibility } from './use-investor-visibility'

jest.mock('@/lib/api')
jest.mock('@/ui/dialogs')

const farm = { id: 'f1', investor_visibility: { tasks: true } } as unknown as Farm
const wrapper = ({ children }: { children: ReactNode }) => (
  <RecordsProvider>{children}</RecordsProvider>
)

test('a switch changes its own key alone, and goes back when that fails', async () => {
  // Somebody else changed the map since this page was read.
  jest
    .mocked(apiGet)
    .mockResolvedValue({ investor_visibility: { equipment: false, _farm_costs: false } })
  const { result } = await renderHook(() => useFarmVisibility(farm, async () => {}), { wrapper })

  await act(() => result.current.setVisible('tasks', false))
  expect(apiPatch).toHaveBeenCalledWith(
    '/farms/f1',
    {
      investor_visibility: expect.objectContaining({
        tasks: false,
        equipment: false,
        _farm_costs: false,
        documents: true,
      }),
    },
    { queue: false },
  )

  let fail = (_: Error) => {}
  jest.mocked(apiPatch).mockReturnValue(new Promise((_, reject) => (fail = reject)))
  let flipped = Promise.resolve()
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
  expect([result.current.isVisible('documents'), result.current.savingKey]).toEqual([true, null])
  expect(platformAlert).toHaveBeenCalledWith(
    'خطأ',
    'فشل حفظ الإعداد، حاول مجدداً\nلا يوجد اتصال بالإنترنت',
  )
})
