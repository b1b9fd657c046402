/*
 * Drives the session state by hand and checks what `useAuth` hands out while a profile override is
 * set: before the profile has come, once it is there, after the override is lifted, and after
 * another person signs in.
 */
import type { Session } from '@supabase/supabase-js'
import { act, renderHook } from '@testing-library/react-native'
import { AuthProvider, useAuth } from './index'
import type { Profile } from './profile'
import { changeSession, setProfile, setSession } from './session-state'

jest.mock('@/lib/supabase', () => ({
  getSupabase: () => {
    throw new Error('no server here')
  },
}))
// The provider uses the returned function as its effect's cleanup, so the fake has to return one
// too.
jest.mock('./start-session', () => ({ startSession: () => () => {} }))

const sessionOf = (id: string) => ({ access_token: id, user: { id } }) as Session
const profileOf = (id: string) => ({ id, full_name: id, role: 'super_admin' }) as Profile

test('support mode changes a profile but makes none, and ends when somebody else signs in', async () => {
  const { result } = await renderHook(useAuth, { wrapper: AuthProvider })
  expect(result.current).toMatchObject({ isLoading: true, isAuthenticated: false, role: null })

  await act(async () => {
    setSession(sessionOf('amal'))
    changeSession({ isLoading: false })
    result.current.setProfileOverride({ role: 'farm_manager', subscription_id: 'company' })
  })
  // The override has nothing to lay itself over yet, so the role stays null although the session
  // counts as authenticated.
  expect(result.current).toMatchObject({ isAuthenticated: true, profile: null, role: null })

  await act(async () => setProfile(profileOf('amal')))
  expect(result.current).toMatchObject({
    role: 'farm_manager',
    user: { id: 'amal' },
    profile: { id: 'amal', full_name: 'amal', subscription_id: 'company' },
  })
  await act(async () => result.current.setProfileOverride(null))
  expect(result.current.role).toBe('super_admin')

  await act(async () => {
    result.current.setProfileOverride({ role: 'client' })
    setSession(sessionOf('badr'))
    setProfile(profileOf('badr'))
  })
  // The override was set under amal; the session of badr drops it, so badr's own role shows.
  expect(result.current).toMatchObject({ role: 'super_admin', user: { id: 'badr' } })
})
