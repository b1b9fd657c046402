import { act, fireEvent, render, screen } from '@testing-library/react-native'
import { reloadAppAsync } from 'expo'
import { Text } from 'react-native'
import { ErrorBoundary } from './error-boundary'

jest.mock('expo', () => ({ reloadAppAsync: jest.fn() }))
jest.mock('@/lib/log', () => ({ dlog: jest.fn() }))

test('what failed is drawn again when the app does not start anew within three seconds', async () => {
  jest.useFakeTimers()
  const complaints = jest.spyOn(console, 'error').mockImplementation(() => {})
  jest.mocked(reloadAppAsync).mockReturnValue(new Promise(() => {}))
  let broken = true
  const Part = () => {
    if (broken) throw new Error('broken')
    return <Text>المحتوى</Text>
  }
  const onError = jest.fn()
  await render(
    <>
      <Text>الجوار</Text>
      <ErrorBoundary onError={onError}>
        <Part />
      </ErrorBoundary>
    </>,
  )
  expect(onError).toHaveBeenCalledWith(new Error('broken'), expect.stringContaining('Part'))
  expect(screen.getByText('الجوار')).toBeTruthy()

  broken = false
  await fireEvent.press(screen.getByRole('button', { name: 'إعادة المحاولة' }))
  await act(async () => jest.advanceTimersByTime(2900))
  expect(screen.queryByText('المحتوى')).toBeNull()
  await act(async () => jest.advanceTimersByTime(200))
  expect(screen.getByText('المحتوى')).toBeTruthy()
  complaints.mockRestore()
  jest.useRealTimers()
})
