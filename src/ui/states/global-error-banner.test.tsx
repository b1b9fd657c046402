/*
 * Checks how long the banner shows a global message, how it is replaced or closed, and that the
 * subscription belongs to the latest listener.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native'
import { GlobalErrorBanner } from './global-error-banner'
import { emitGlobalError, subscribeToGlobalErrors } from './global-errors'

jest.mock(
  'react-native-safe-area-context',
  () => jest.requireActual('react-native-safe-area-context/jest/mock').default,
)

const pass = (ms: number) => act(async () => jest.advanceTimersByTime(ms))
const tell = (message: string) => act(async () => emitGlobalError(message))

beforeEach(() => jest.useFakeTimers())
afterEach(() => jest.useRealTimers())

test('a newer message replaces the older one, and is shown for six seconds itself', async () => {
  // Sent before the banner is mounted, so it must be dropped and not shown later.
  await tell('لا أحد يسمع')
  await render(<GlobalErrorBanner />)
  expect(screen.queryByRole('alert')).toBeNull()

  await tell('الأولى')
  await pass(4000)
  await tell('الثانية')
  // This is 9900 ms after the first message, so the first one's timer must not hide the second.
  await pass(5900)
  expect(screen.getByText('الثانية')).toBeTruthy()
  expect(screen.queryByText('الأولى')).toBeNull()
  await pass(500)
  expect(screen.queryByRole('alert')).toBeNull()

  await tell('الثالثة')
  await fireEvent.press(screen.getByRole('button', { name: 'إغلاق' }))
  // Leaves time for the banner to disappear after the press.
  await pass(300)
  expect(screen.queryByRole('alert')).toBeNull()
})

test('an older listener that unsubscribes late does not remove the newer one', () => {
  const [older, newer] = [jest.fn(), jest.fn()]
  const leave = subscribeToGlobalErrors(older)
  subscribeToGlobalErrors(newer)
  // Called after the newer listener has subscribed, so it must leave that one in place.
  leave()
  emitGlobalError('خطأ')
  expect([older.mock.calls.length, newer.mock.calls.length]).toEqual([0, 1])
})
