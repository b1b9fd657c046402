/*
 * Checks when `runNotificationCheck` calls the server, both directly and on a return to the
 * foreground. The mocked project records each call under the current user, and the fake clock
 * moves only when the test moves it.
 */
import { setAppState } from '../../../testing/phone/platform/app-state'
import { storedTexts } from '../../../testing/phone/platform/key-value'
import { runNotificationCheck, subscribeNotificationCheckOnResume } from './scheduled-check'

/**
 * Jest lifts `jest.mock` above the imports and lets its factory use outer variables only if their
 * names begin with `mock`.
 */
const mockProject = { userId: 'amal', error: null as object | null, calls: [] as string[] }

jest.mock('@/lib/api', () => ({ getSupportToken: () => null }))
jest.mock('@/lib/supabase', () => ({
  getSupabase: () => ({
    auth: {
      getSession: async () => ({ data: { session: { user: { id: mockProject.userId } } } }),
    },
    rpc: async (name: string) => {
      mockProject.calls.push(`${mockProject.userId}: ${name}`)
      return { error: mockProject.error }
    },
  }),
}))

test('due notifications are requested at most hourly for each person, and a failed request doesn’t count', async () => {
  jest.useFakeTimers()
  const warn = jest.spyOn(console, 'warn').mockImplementation()
  const count = async (check: () => unknown) => {
    mockProject.calls.length = 0
    await check()
    // The resume listener doesn't hand back its promise, so this lets the pending steps finish
    // before the calls are counted.
    await jest.advanceTimersByTimeAsync(0)
    return mockProject.calls.length
  }

  mockProject.error = { message: 'busy' }
  expect(await count(runNotificationCheck)).toBe(1)
  expect(warn).toHaveBeenCalled()
  mockProject.error = null
  expect(await count(runNotificationCheck)).toBe(1)
  expect(await count(runNotificationCheck)).toBe(0)
  mockProject.userId = 'badr'
  expect(await count(runNotificationCheck)).toBe(1)

  const unsubscribe = subscribeNotificationCheckOnResume()
  // Exactly one period later the check is due again, since the age must be less than `PERIOD_MS`
  // to block it.
  jest.setSystemTime(Date.now() + 3_600_000)
  expect(await count(() => setAppState('background'))).toBe(0)
  expect(await count(() => setAppState('active'))).toBe(1)
  // A mark that isn't all digits counts as none. The app is active already, so only the direct
  // call below runs.
  storedTexts.set('notif_check_last_run:badr', 'soon')
  expect(await count(() => setAppState('active'))).toBe(0)
  expect(await count(runNotificationCheck)).toBe(1)
  unsubscribe()
  jest.setSystemTime(Date.now() + 3_600_000)
  setAppState('background')
  expect(await count(() => setAppState('active'))).toBe(0)
})
