/*
 * Drives the error view with fake timers and checks when it calls its retry handler: by itself
 * after the delay, on a press, or not at all.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native'
import { ErrorState } from './error-state'

/**
 * Runs inside act, so the state changes made by the timers are drawn before the next check.
 */
const pass = (ms: number) => act(async () => jest.advanceTimersByTime(ms))
/**
 * Shared by the tests, so its calls are cleared before each one.
 */
const retry = jest.fn()

beforeEach(() => {
  jest.useFakeTimers()
  retry.mockClear()
})
afterEach(() => jest.useRealTimers())

test('it counts down and tries again once by itself', async () => {
  await render(<ErrorState onRetry={retry} />)
  expect(screen.getByText('إعادة الاتصال تلقائياً خلال 30ث')).toBeTruthy()
  // 30 seconds less 12 leaves 18, which the next step uses up.
  await pass(12_000)
  expect(screen.getByText('إعادة الاتصال تلقائياً خلال 18ث')).toBeTruthy()
  await pass(18_000)
  expect(retry).toHaveBeenCalledTimes(1)
  await pass(60_000)
  expect(retry).toHaveBeenCalledTimes(1)
})

test('a press tries at once and ends the countdown', async () => {
  await render(<ErrorState onRetry={retry} />)
  await pass(18_000)
  await fireEvent.press(screen.getByRole('button', { name: 'إعادة المحاولة الآن' }))
  expect(screen.queryByText(/تلقائياً/)).toBeNull()
  // Long past the original 30 seconds, so a timer that survived the press would show up as a
  // second call.
  await pass(60_000)
  expect(retry).toHaveBeenCalledTimes(1)
})

test('without a countdown there is only the button, and without `onRetry` not even that', async () => {
  const view = await render(<ErrorState onRetry={retry} autoRetryMs={false} />)
  expect(screen.queryByText(/تلقائياً/)).toBeNull()
  expect(screen.getByRole('button')).toBeTruthy()
  await view.rerender(<ErrorState />)
  expect(screen.queryByRole('button')).toBeNull()
})
