/*
 * Changes a shared fake session and moves fake time, to test when the guard swaps its children for
 * the problem panel.
 */
import { act, render, screen } from '@testing-library/react-native'
import { Text } from 'react-native'
import { ProfileGuard } from './profile-guard'

jest.mock('@/lib/log', () => ({ dlog: () => {} }))
/**
 * Jest lifts `jest.mock` above this line and lets its factory use only outer names that begin with
 * "mock". The object is read at render time, when it exists.
 */
const mockSession = { role: 'employee' as string | null, profile: {} as object | null }
jest.mock('@/lib/session', () => ({ useAuth: () => mockSession }))

/**
 * Builds a new element each time; React could skip one that it has already rendered.
 */
const guarded = () => (
  <ProfileGuard>
    <Text>my screens</Text>
  </ProfileGuard>
)
const buttons = () =>
  screen.queryAllByRole('button').map((button) => button.props.accessibilityLabel)

test('when the role stays missing people can sign out, and the screens return with the role', async () => {
  jest.useFakeTimers()
  const { rerender } = await render(guarded())
  const pass = async (change: Partial<typeof mockSession>, seconds: number) => {
    Object.assign(mockSession, change)
    await rerender(guarded())
    await act(async () => jest.advanceTimersByTime(seconds * 1000))
  }

  // Twice 14 seconds without a role don't add up, because the role in between stops the timer. One
  // more second makes 15 in a row.
  await pass({ role: null }, 14)
  await pass({ role: 'employee' }, 20)
  await pass({ role: null }, 14)
  expect(screen.getByText('my screens')).toBeTruthy()
  await pass({}, 1)
  expect(buttons()).toEqual(['تسجيل الخروج'])

  // Without an answer about the person, asking again may help.
  await pass({ profile: null }, 0)
  expect(buttons()).toEqual(['إعادة المحاولة', 'تسجيل الخروج'])
  await pass({ role: 'employee', profile: {} }, 0)
  expect(screen.getByText('my screens')).toBeTruthy()
  jest.useRealTimers()
})
