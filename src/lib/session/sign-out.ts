import { invalidateTokenCache } from '@/lib/api'
import { callStackExcerpt, dlog, setLogContext } from '@/lib/log'
import { teardownNotificationSync } from '@/lib/notifications/delivery'
import { getSupabase } from '@/lib/supabase'
import { removeStoredSession } from '@/lib/supabase/session-storage'
import { finishBeforeNextSession } from './last-session'
import { removeKeptProfile } from './profile'
import { clearSessionBackup } from './session-backup'
import type { SignOutRequest } from './session-context'
import { hasSessionEnded, clearSession, sessionState, signedInUserId } from './session-state'

let isSignedOut = false

/** Whether the person has signed out and not asked to sign in again. */
export const hasSignedOut = () => isSignedOut

/** Whether this person is signed in, and isn't signing out. */
export const isStillHere = (userId: string) => !isSignedOut && signedInUserId() === userId

export const noteSignIn = () => {
  isSignedOut = false
}

/**
 * Signs out if `source` is 'user_action', even without a connection: first the phone removes all that
 * it has stored of the session, then the server ends it if it can be reached.
 */
export async function signOut({ source = 'unknown', reason = '' }: SignOutRequest = {}) {
  const stack = callStackExcerpt()
  dlog('SIGN_OUT_REQUESTED', { source, reason, stack })
  if (source !== 'user_action') {
    dlog('SIGN_OUT_BLOCKED', { source, reason, stack })
    return
  }

  dlog('SIGN_OUT_ALLOWED', { source, reason })
  isSignedOut = true
  // A session that has ended must not end the person's newer sessions on other phones.
  const token = hasSessionEnded() ? undefined : sessionState().session?.access_token
  invalidateTokenCache({ source, reason: reason || 'user_signout' })
  await Promise.all([clearSessionBackup(), removeKeptProfile(), removeStoredSession()])
  setLogContext(null, null)
  clearSession()
  void teardownNotificationSync().catch(() => undefined)
  dlog('SESSION_CLEARED', { source, reason })

  void forgetInClient()
  if (token) void finishBeforeNextSession(endOnServer(token))
}

/** Makes the client forget the session. It finds nothing stored, so it calls no server. */
export const forgetInClient = () => finishBeforeNextSession(forget())

async function forget() {
  try {
    const { auth } = getSupabase()
    await auth.initialize()
    if (!isSignedOut) return
    await removeStoredSession()
    await auth.signOut({ scope: 'local' })
  } catch {
    // The phone has removed the session already.
  }
}

/** Ends all of the person's sessions. It is in `auth.admin`, but their own token is enough. */
async function endOnServer(token: string) {
  await getSupabase()
    .auth.admin.signOut(token, 'global')
    .catch(() => undefined)
}
