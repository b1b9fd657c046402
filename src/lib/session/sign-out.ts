import { invalidateTokenCache } from '@/lib/api'
import { callStackExcerpt, dlog, setLogContext } from '@/lib/log'
import { teardownNotificationSync } from '@/lib/notifications/delivery'
import { getSupabase } from '@/lib/supabase'
import { removeStoredSession } from '@/lib/supabase/session-storage'
import { blockNextSession } from './last-session'
import { removeKeptProfile } from './profile'
import { clearSessionBackup } from './session-backup'
import type { SignOutRequest } from './session-context'
import { hasSessionEnded, holdNobody, sessionState, signedInUserId } from './session-state'

let left = false

/** Whether the person has signed out and not asked to sign in again. */
export const hasSignedOut = () => left

/** Whether this person is signed in, and not on the way out either. */
export const isStillHere = (userId: string) => !left && signedInUserId() === userId

export const noteSignIn = () => {
  left = false
}

/**
 * Signs out when a person asked for it, and then for good, also without a connection: what the
 * phone keeps goes first, the server hears of it when it can.
 */
export async function signOut({ source = 'unknown', reason = '' }: SignOutRequest = {}) {
  const stack = callStackExcerpt()
  dlog('SIGN_OUT_REQUESTED', { source, reason, stack })
  if (source !== 'user_action') {
    dlog('SIGN_OUT_BLOCKED', { source, reason, stack })
    return
  }

  dlog('SIGN_OUT_ALLOWED', { source, reason })
  left = true
  // A session that is over must not end those which the person has begun elsewhere since.
  const token = hasSessionEnded() ? undefined : sessionState().session?.access_token
  invalidateTokenCache({ source, reason: reason || 'user_signout' })
  await Promise.all([clearSessionBackup(), removeKeptProfile(), removeStoredSession()])
  setLogContext(null, null)
  holdNobody()
  void teardownNotificationSync().catch(() => undefined)
  dlog('SESSION_CLEARED', { source, reason })

  void forgetInClient()
  if (token) void blockNextSession(endOnServer(token))
}

/** The client finds nothing stored any more: it asks no server and tells its listeners. */
export const forgetInClient = () => blockNextSession(forget())

async function forget() {
  try {
    const { auth } = getSupabase()
    await auth.initialize()
    if (!left) return
    await removeStoredSession()
    await auth.signOut({ scope: 'local' })
  } catch {
    // Nothing of the session lies on the phone any more.
  }
}

/** Ends all of the person's sessions; that takes no right but the person's own token. */
async function endOnServer(token: string) {
  await getSupabase()
    .auth.admin.signOut(token, 'global')
    .catch(() => undefined)
}
