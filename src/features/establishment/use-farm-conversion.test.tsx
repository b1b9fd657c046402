import { act, renderHook } from '@testing-library/react-native'
import { apiPatch } from '@/lib/api'
import { showAlert } from '@/platform/alert'
import type { FarmPhase } from './phases'
import { useFarmConversion } from './use-farm-conversion'

const mockSave = jest.fn(async () => ({ error: null as string | null }))
jest.mock('@/lib/api')
jest.mock('@/platform/alert')
jest.mock('./use-checklist', () => ({
  useChecklist: () => ({ data: [{ id: 'i1', item_type: 'fencing', status: 'pending', cost: 5 }] }),
  useChecklistWrites: () => ({ save: mockSave }),
}))

test('a farm goes into operation once that is confirmed and its sections are completed', async () => {
  const phases = [{ phase_type: 'fencing', status: 'completed' }] as FarmPhase[]
  const onConverted = jest.fn()
  const { result } = await renderHook(() => useFarmConversion('f1', { phases, onConverted }))
  result.current()
  expect(mockSave).not.toHaveBeenCalled()

  const confirm = jest.mocked(showAlert).mock.calls[0]![2][1]!.onPress!
  mockSave.mockResolvedValueOnce({ error: 'لا اتصال' })
  await act(async () => confirm())
  expect(apiPatch).not.toHaveBeenCalled()
  expect(jest.mocked(showAlert).mock.lastCall![1]).toBe('فشل التحويل\nلا اتصال')

  jest.mocked(apiPatch).mockRejectedValueOnce(new Error('لا صلاحية'))
  await act(async () => confirm())
  expect(mockSave).toHaveBeenLastCalledWith(
    expect.objectContaining({ changes: { status: 'completed' } }),
  )
  expect(apiPatch).toHaveBeenCalledWith('/farms/f1', {
    flow_type: 'manage',
    status: 'under_management',
  })
  expect(jest.mocked(showAlert).mock.lastCall![1]).toBe('فشل التحويل\nلا صلاحية')
  expect(onConverted).not.toHaveBeenCalled()
})
