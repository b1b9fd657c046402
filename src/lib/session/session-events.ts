import type { AuthChangeEvent, Session, Subscription } from '@supabase/supabase-js'
// Imported first, so that it has the new token before the listener below acts on a session event.
import '@/lib/api/auth-token'
import { dlog } from '@/lib/log'
import { initNotificationSync, registerWebPush } from '@/lib/notifications/delivery'
import { getSupabase } from '@/lib/supabase'
import { loadProfile } from './load-profile'
import { registerLocalPush } from '../notifications/local-push'
import { messageOf } from '../message-of'
import { restoreSessionFromBackup, saveSessionBackup } from './session-backup'
import { changeSession, setSession, signedInUserId } from './session-state'
import { forgetInClient, hasSignedOut, isStillHere } from './sign-out'

let subscription: Subscription | null = null

/** Not called before there may be a session, because making the client takes time. */
export function followSession() {
  subscription ??= getSupabase().auth.onAuthStateChange(onSessionEvent).data.subscription
}

export function stopFollowingSession() {
  subscription?.unsubscribe()
  subscription = null
}

/** The user for whom profile and notifications have been started. */
let begunFor: string | null = null

/** Runs work after the client's listener has returned: a listener must not call the client. */
const later = (work: () => Promise<void>) => void setTimeout(() => void work(), 0)

function onSessionEvent(event: AuthChangeEvent, session: Session | null) {
  const userId = session?.user?.id
  dlog('AUTH_STATE_CHANGED', { event, hasSession: !!session, userId })
  if (event === 'TOKEN_REFRESHED') dlog('AUTH_REFRESH_DONE', { hasSession: !!session })

  if (session && userId) {
    // A refresh or restore that was under way at the sign-out must not sign the person in again.
    if (hasSignedOut()) void forgetInClient()
    else takeSession(event, session)
  } else if (event === 'SIGNED_OUT') {
    begunFor = null
    if (hasSignedOut()) dlog('SIGNED_OUT_MANUAL')
    else later(verifyAndSignOut)
  }
  dlog('AUTH_CALLBACK_EXIT', { event })
}

function takeSession(event: AuthChangeEvent, session: Session) {
  const userId = session.user.id
  setSession(session)
  void saveSessionBackup(session)
  // After a refresh nothing has to be started, unless the session first appeared through it.
  if (event === 'TOKEN_REFRESHED' && begunFor === userId) return
  begunFor = userId
  changeSession({ isProfileLoading: true })
  later(async () => {
    dlog('AUTH_ASYNC_DEFERRED', { event, userId })
    await loadProfile(userId)
    changeSession({ isLoading: false })
    if (!isStillHere(userId)) return
    void registerLocalPush()
    void registerWebPush().catch(() => undefined)
    void initNotificationSync(userId).catch(() => undefined)
  })
}

const sleep = (milliseconds: number) =>
  new Promise<void>((resolve) => setTimeout(resolve, milliseconds))

let verifying = false

/** The client dropped a session, but nobody signed out. So this looks for it, and signs nobody out. */
async function verifyAndSignOut() {
  const userId = signedInUserId()
  if (verifying || !userId) return
  verifying = true
  dlog('VERIFY_SIGN_OUT_START')

  const probe = async (delay: number) => {
    await sleep(delay)
    const { data } = await getSupabase().auth.getSession()
    return data.session?.user ? data.session : null
  }
  const hasLeft = () => !isStillHere(userId)

  try {
    const first = await probe(800)
    if (hasLeft()) return
    if (first) {
      dlog('VERIFY_SIGN_OUT_PROBE1_VALID')
      return setSession(first)
    }
    dlog('VERIFY_SIGN_OUT_PROBE1_NULL')

    const second = await probe(2000)
    if (hasLeft()) return
    if (second) {
      dlog('VERIFY_SIGN_OUT_PROBE2_VALID')
      setSession(second)
      return void saveSessionBackup(second)
    }

    const restored = await restoreSessionFromBackup()
    if (hasLeft()) return
    if (restored) {
      dlog('VERIFY_SIGN_OUT_RESTORED_FROM_BACKUP', { user_id: restored.user.id })
      setSession(restored)
      return void saveSessionBackup(restored)
    }
    dlog('VERIFY_SIGN_OUT_WOULD_CLEAR_BUT_BLOCKED', {
      source: 'supabase_unsolicited_signed_out',
      reason: 'both_probes_null_and_backup_restore_failed',
    })
  } catch (failure) {
    dlog('VERIFY_SIGN_OUT_NET_ERROR', { msg: messageOf(failure) })
  } finally {
    verifying = false
  }
  // From now on `keepCatchingUp` asks for session and profile until the server confirms them.
  if (!hasLeft()) changeSession({ profileAnswer: 'none' })
}
