import type { Session, User } from '@supabase/supabase-js'
import { createContext, use } from 'react'
import type { Role } from '@/lib/roles'
import type { Profile } from './profile'

export type SignOutRequest = { source?: string; reason?: string }

type SessionContext = {
  session: Session | null
  user: User | null
  /** The person's row, with the changes of support mode. */
  profile: Profile | null
  role: Role | null
  /** True until it is known whether somebody is signed in. */
  isLoading: boolean
  isProfileLoading: boolean
  /** The server has said that it knows no such person. */
  isProfileMissing: boolean
  isAuthenticated: boolean
  /** The server refuses to renew the session: writes wait for the next sign-in. */
  isSessionEnded: boolean
  signIn(email: string, password: string): Promise<{ error: string | null }>
  /** Does nothing unless `source` is 'user_action'. */
  signOut(request?: SignOutRequest): Promise<void>
  refreshProfile(): Promise<void>
  setProfileOverride(override: Partial<Profile> | null): void
}

const outsideProvider: SessionContext = {
  session: null,
  user: null,
  profile: null,
  role: null,
  isLoading: true,
  isProfileLoading: false,
  isProfileMissing: false,
  isAuthenticated: false,
  isSessionEnded: false,
  signIn: async () => ({ error: null }),
  signOut: async () => {},
  refreshProfile: async () => {},
  setProfileOverride: () => {},
}

export const AuthContext = createContext(outsideProvider)

export const useAuth = (): SessionContext => use(AuthContext)
