/*
 * Drives the conversion through three confirmations that fail one step later each time: at reading
 * the checklist, at saving a section, and at patching the farm. Each error must reach the last
 * alert and stop the steps after it. The answers queued on the shared mocks are used up in turn,
 * so the order of the presses matters.
 */
import { act, renderHook } from '@testing-library/react-native'
import { apiPatch } from '@/lib/api'
import { showAlert } from '@/platform/alert'
import type { FarmPhase } from './phases/phases'
import { useFarmConversion } from './use-farm-conversion'

const mockSave = jest.fn(async () => ({ error: null as string | null }))
jest.mock('@/lib/api')
jest.mock('@/platform/alert')
/**
 * Its type is that of the completed phase below while its own status is open, so the conversion
 * has to complete it.
 */
const fence = { id: 'i1', item_type: 'fencing', status: 'pending', cost: 5 }
// The checklist isn't loaded yet, as if nobody had opened it.
const mockRefresh = jest.fn()
// Jest lifts this call above the imports, so its factory may name outer variables only if they
// begin with `mock`. They are read when the hooks run, by which time they are set.
jest.mock('./checklist/use-checklist', () => ({
  useChecklist: () => ({ data: undefined, refresh: mockRefresh }),
  useChecklistWrites: () => ({ save: mockSave }),
}))

test('a farm is converted only after a confirmation, and after its sections are completed', async () => {
  const phases = [{ phase_type: 'fencing', status: 'completed' }] as FarmPhase[]
  const onConverted = jest.fn()
  const { result } = await renderHook(() => useFarmConversion('f1', { phases, onConverted }))
  result.current()
  expect(mockSave).not.toHaveBeenCalled()

  // The alert's third argument is its list of buttons, and the second button confirms.
  const confirm = jest.mocked(showAlert).mock.calls[0]![2][1]!.onPress!
  const messageAfterPress = async () => {
    await act(async () => confirm())
    return jest.mocked(showAlert).mock.lastCall![1]
  }
  mockRefresh.mockResolvedValueOnce({ error: 'لا اتصال' })
  expect(await messageAfterPress()).toBe('فشل التحويل\nلا اتصال')
  mockRefresh.mockResolvedValue({ data: [fence], error: null })
  mockSave.mockResolvedValueOnce({ error: 'القسم مقفل' })
  expect(await messageAfterPress()).toBe('فشل التحويل\nالقسم مقفل')
  expect(apiPatch).not.toHaveBeenCalled()

  // The save succeeds again by its default answer, so this press gets as far as the farm itself.
  jest.mocked(apiPatch).mockRejectedValueOnce(new Error('لا صلاحية'))
  expect(await messageAfterPress()).toBe('فشل التحويل\nلا صلاحية')
  expect(mockSave).toHaveBeenLastCalledWith(
    expect.objectContaining({ item: fence, changes: { status: 'completed' } }),
  )
  expect(apiPatch).toHaveBeenCalledWith('/farms/f1', {
    flow_type: 'manage',
    status: 'under_management',
  })
  expect(onConverted).not.toHaveBeenCalled()
})
