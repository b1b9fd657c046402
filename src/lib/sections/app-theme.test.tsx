import { act, renderHook, waitFor } from '@testing-library/react-native'
import { setCurrentUser } from '../account'
import { apiGet, apiPost } from '../api'
import { RecordsProvider } from '../records'
import { useAppTheme } from './app-theme'

jest.mock('../api', () => ({
  apiGet: jest.fn(),
  apiPost: jest.fn(async () => ({})),
  isQueued: () => false,
}))
jest.mock('@/lib/offline/own-writes', () => jest.requireActual('../../../testing/own-writes'))

test('a theme that never loaded is not saved over; one that did is replaced whole', async () => {
  setCurrentUser('amal')
  jest.mocked(apiGet).mockRejectedValue(new Error('لا يوجد اتصال بالإنترنت'))
  const { result } = await renderHook(useAppTheme, { wrapper: RecordsProvider })
  const theme = { primary_color: '#123456' }
  const save = () => act(() => result.current.updateTheme.run(theme))

  await waitFor(() => expect(result.current.error).toBe('لا يوجد اتصال بالإنترنت'))
  expect((await save()).error).toMatch('لم يُحمَّل')
  expect(apiPost).not.toHaveBeenCalled()

  jest.mocked(apiGet).mockResolvedValue({ card_style: 'flat' })
  await act(result.current.refresh)
  await waitFor(() => expect(result.current.theme).toEqual({ card_style: 'flat' }))

  jest.mocked(apiGet).mockResolvedValue(theme)
  await save()
  expect(apiPost).toHaveBeenCalledWith('/theme', theme, { queue: false })
  await waitFor(() => expect(result.current.theme).toEqual(theme))
})
