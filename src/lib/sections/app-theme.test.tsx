/*
 * Drives the theme hook against a mocked server, first with failing reads and then with working
 * ones. Saving reads the stored theme before it posts, so each mocked answer serves either the
 * screen or that read.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native'
import { setCurrentUser } from '../account'
import { apiGet, apiPost } from '../api'
import { ownChange } from '../own-changes'
import { RecordsProvider } from '../records'
import { useAppTheme } from './app-theme'

jest.mock('../api', () => ({
  apiGet: jest.fn(),
  apiPost: jest.fn(async () => ({})),
  isQueued: () => false,
}))
jest.mock('@/lib/offline/own-writes', () => jest.requireActual('../../../testing/phone/own-writes'))

test('a theme that can’t be read is not overwritten; a change is applied to what is stored now', async () => {
  setCurrentUser('amal')
  jest.mocked(apiGet).mockRejectedValue(new Error('لا يوجد اتصال بالإنترنت'))
  const { result } = await renderHook(useAppTheme, { wrapper: RecordsProvider })
  const save = () =>
    act(() => result.current.updateTheme.run(ownChange({}, { primary_color: '#123456' })))

  await waitFor(() => expect(result.current.error).toBe('لا يوجد اتصال بالإنترنت'))
  // The save fails at its own read, before it gets to the post.
  expect((await save()).error).toBe('لا يوجد اتصال بالإنترنت')
  expect(apiPost).not.toHaveBeenCalled()

  jest.mocked(apiGet).mockResolvedValue({ card_style: 'flat' })
  await act(result.current.refresh)
  await waitFor(() => expect(result.current.theme).toEqual({ card_style: 'flat' }))

  // The screen still holds `flat`, but the save reads `outlined`: the posted theme must keep the
  // newer style and change only the colour.
  const theme = { card_style: 'outlined', primary_color: '#123456' }
  // The first answer goes to the read inside the save, the later ones to the reload that follows
  // it.
  jest.mocked(apiGet).mockResolvedValueOnce({ card_style: 'outlined' }).mockResolvedValue(theme)
  await save()
  expect(apiPost).toHaveBeenCalledWith('/theme', theme, { queue: false })
  await waitFor(() => expect(result.current.theme).toEqual(theme))
})
