import { act, renderHook } from '@testing-library/react-native'
import { setCurrentUser } from '../account'
import { apiGet, apiPost } from '../api'
import { useAppTheme } from './app-theme'

jest.mock('../api', () => ({ apiGet: jest.fn(), apiPost: jest.fn(async () => ({})) }))

test('a theme that never loaded is not saved over; one that did is replaced whole', async () => {
  setCurrentUser('amal')
  jest.mocked(apiGet).mockRejectedValue(new Error('لا يوجد اتصال بالإنترنت'))
  const { result } = await renderHook(useAppTheme)
  const save = () => result.current.updateTheme({ primary_color: '#123456' })

  await act(() => expect(save()).rejects.toThrow('لا يوجد اتصال بالإنترنت'))
  jest.mocked(apiGet).mockResolvedValue({ card_style: 'flat' })
  await act(() => expect(save()).rejects.toThrow('راجعه ثم احفظ من جديد'))
  expect(apiPost).not.toHaveBeenCalled()
  expect(result.current.theme).toEqual({ card_style: 'flat' })

  await act(save)
  expect(apiPost).toHaveBeenCalledWith('/theme', { primary_color: '#123456' }, { queue: false })
  expect(result.current.theme).toEqual({ primary_color: '#123456' })
})
