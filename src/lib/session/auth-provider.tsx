/*
 * Joins the session state, held outside React, with the actions on it and provides both through
 * `AuthContext`. The provider keeps no state of its own: sign-in, profile loads and overrides
 * change the shared state, and the subscription renders it anew.
 */
import { useEffect, useSyncExternalStore, type ReactNode } from 'react'
import { refusedRenewal } from '@/lib/supabase/refresh-state'
import { AuthContext } from './session-context'
import { loadProfile } from './load-profile'
import {
  changeSession,
  effectiveProfile,
  hasSessionEnded,
  sessionState,
  signedInUserId,
  subscribeToSession,
} from './session-state'
import { signIn } from './sign-in'
import { signOut } from './sign-out'
import { startSession } from './start-session'

/**
 * Made once outside the component, so the functions stay the same from render to render.
 */
const actions = {
  signIn,
  signOut,
  refreshProfile: async () => {
    const userId = signedInUserId()
    if (userId) await loadProfile(userId)
  },
  setProfileOverride: (override: Parameters<typeof changeSession>[0]['override']) =>
    changeSession({ override }),
}

/** Provides the signed-in person to the whole app. */
export function AuthProvider({ children }: { children: ReactNode }) {
  const state = useSyncExternalStore(subscribeToSession, sessionState, sessionState)
  const isSessionEnded = useSyncExternalStore(refusedRenewal.subscribe, hasSessionEnded)
  // Runs once per mount; the function that `startSession` returns ends its work on unmount.
  useEffect(startSession, [])

  // Profile and role include an override, while `user` below remains the person of the session.
  const profile = effectiveProfile(state)
  return (
    <AuthContext
      value={{
        ...actions,
        session: state.session,
        user: state.session?.user ?? null,
        profile,
        role: profile?.role ?? null,
        isLoading: state.isLoading,
        isProfileLoading: state.isProfileLoading,
        isProfileMissing: state.profileAnswer === 'unknown person',
        isAuthenticated: state.session !== null,
        isSessionEnded,
      }}
    >
      {children}
    </AuthContext>
  )
}
