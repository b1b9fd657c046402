import { act, renderHook } from '@testing-library/react-native'
import { apiPatch } from '@/lib/api'
import { showAlert } from '@/platform/alert'
import { useFarmConversion } from './use-farm-conversion'

jest.mock('@/lib/api')
jest.mock('@/platform/alert')

test('a farm goes into operation once that is confirmed, and a refusal is told', async () => {
  const onConverted = jest.fn()
  const { result } = await renderHook(() => useFarmConversion('f1', { onConverted }))
  result.current()
  expect(apiPatch).not.toHaveBeenCalled()

  jest.mocked(apiPatch).mockRejectedValueOnce(new Error('لا صلاحية'))
  const confirm = jest.mocked(showAlert).mock.calls[0]![2][1]!.onPress!
  await act(async () => confirm())
  expect(apiPatch).toHaveBeenCalledWith('/farms/f1', {
    flow_type: 'manage',
    status: 'under_management',
  })
  expect(jest.mocked(showAlert).mock.lastCall![1]).toBe('فشل التحويل\nلا صلاحية')
  expect(onConverted).not.toHaveBeenCalled()
})
