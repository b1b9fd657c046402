import { act, renderHook } from '@testing-library/react-native'
import { apiPatch } from '@/lib/api'
import { platformAlert, platformConfirm } from '@/ui/dialogs'
import { useFarmConversion } from './use-farm-conversion'

jest.mock('@/lib/api')
jest.mock('@/ui/dialogs')

test('a farm goes into operation once that is confirmed, and a refusal is told', async () => {
  const { result } = await renderHook(() => useFarmConversion('f1'))
  result.current()
  expect(apiPatch).not.toHaveBeenCalled()

  jest.mocked(apiPatch).mockRejectedValueOnce(new Error('لا صلاحية'))
  const confirm = jest.mocked(platformConfirm).mock.calls[0]![2]
  await act(async () => confirm())
  expect(apiPatch).toHaveBeenCalledWith('/farms/f1', {
    flow_type: 'manage',
    status: 'under_management',
  })
  expect(platformAlert).toHaveBeenCalledWith('خطأ', 'فشل التحويل\nلا صلاحية')
})
