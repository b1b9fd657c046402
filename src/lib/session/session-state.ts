import type { Session } from '@supabase/supabase-js'
import { setCurrentUser, setViewedSubscription } from '@/lib/account'
import { setSupportToken } from '@/lib/api'
import { createState } from '../async/create-state'
import { dlog } from '@/lib/log'
import { refusedRenewal } from '@/lib/supabase/refresh-state'
import type { Profile } from './profile'

type SessionState = {
  session: Session | null
  /** The person's own row. */
  profile: Profile | null
  /** What support mode changes in the row. */
  override: Partial<Profile> | null
  /** Whether the server has confirmed the row, or said that there is none, in this session. */
  profileAnswer: 'none' | 'known' | 'unknown person'
  isLoading: boolean
  isProfileLoading: boolean
}

const nobody: SessionState = {
  session: null,
  profile: null,
  override: null,
  profileAnswer: 'none',
  isLoading: false,
  isProfileLoading: false,
}

const state = createState<SessionState>({ ...nobody, isLoading: true })
let lastRole: string | null = null

export const sessionState = state.get
export const subscribeToSession = state.subscribe

export const signedInUserId = () => state.get().session?.user.id ?? null

/** Whether the server refuses to renew the session: writes wait until the person signs in again. */
export const hasSessionEnded = () =>
  state.get().session?.refresh_token === refusedRenewal.get().token

export const effectiveProfile = ({ profile, override }: SessionState): Profile | null =>
  profile && override ? { ...profile, ...override } : profile

export function changeSession(change: Partial<SessionState>) {
  // Comes first, so that listeners of the change find the app acting for this person.
  if (change.session !== undefined) setCurrentUser(change.session?.user.id ?? null)
  state.change(change)

  const role = effectiveProfile(state.get())?.role ?? null
  if (role !== lastRole) dlog('ROLE_CHANGED', { from: lastRole, to: role })
  lastRole = role
}

const isSame = (one: unknown, other: unknown) => JSON.stringify(one) === JSON.stringify(other)

function endSupportMode() {
  setSupportToken(null)
  setViewedSubscription(null)
}

/** Sets the person's session, and removes all that belongs to another person. */
export function setSession(session: Session) {
  if (session.user.id !== signedInUserId()) {
    endSupportMode()
    changeSession({ ...nobody, isLoading: state.get().isLoading, session })
  } else if (!isSame(session, state.get().session)) {
    changeSession({ session })
  }
}

/** Ignores an equal row, so that nothing that depends on it starts again. */
export function setProfile(profile: Profile) {
  if (!isSame(profile, state.get().profile)) changeSession({ profile })
}

export function clearSession() {
  endSupportMode()
  changeSession(nobody)
}

/** Back to the state before the launch, for when the provider unmounts. */
export function resetSessionState() {
  changeSession({ ...nobody, isLoading: true })
}
