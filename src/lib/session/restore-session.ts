import type { Session } from '@supabase/supabase-js'
import { within } from '../api/time-limits'
import { dlog } from '../log'
import { claimOlderWrites } from '../offline/store'
import { getSupabase } from '../supabase'
import { hasExpired, readStoredSession } from '../supabase/session-storage'
import { isOnline, readNetwork } from '@/platform/network'
import { readKeptSession } from './kept-session'
import { loadProfile } from './load-profile'
import { messageOf } from '../message-of'
import { readKeptProfile } from './profile'
import { restoreSessionFromBackup, saveSessionBackup } from './session-backup'
import { followSession } from './session-events'
import {
  changeSession,
  setProfile,
  setSession,
  sessionState,
  signedInUserId,
} from './session-state'
import { hasSignedOut } from './sign-out'

/** How long the app waits for an expired session's renewal before it opens with that session. */
const TIMEOUT_MS = 2500

/** Opens the app with the session on the phone. An expired one is renewed first if possible. */
export async function restoreSession(): Promise<void> {
  dlog('GET_SESSION_START')
  const kept = await readKeptSession()
  if (!kept) dlog('GET_SESSION_DONE', { hasSession: false })
  const found = kept && (await within(TIMEOUT_MS, findSession(), () => kept))
  if (found) await openWith(found)
  void claimOlderWrites(found && !hasSignedOut() ? found.user.id : null)
  changeSession({ isLoading: false })
}

async function openWith(found: Session) {
  const userId = found.user.id
  const profile = await readKeptProfile(userId)
  // A session event may have come first, with a newer session; or somebody has signed out already.
  if (!signedInUserId() && !hasSignedOut()) setSession(found)
  if (signedInUserId() !== userId) return
  if (profile && !sessionState().profile) setProfile(profile)
  if (!hasExpired(found)) {
    void saveSessionBackup(found)
    void loadProfile(userId)
  }
}

async function findSession(): Promise<Session | null> {
  try {
    const answer = getSupabase().auth.getSession()
    followSession()
    const { data } = await answer
    dlog('GET_SESSION_DONE', { hasSession: !!data.session, userId: data.session?.user.id })
    if (data.session) return data.session
  } catch (failure) {
    dlog('GET_SESSION_ERROR', { msg: messageOf(failure) })
  }
  // A refusal by the server removes the stored session. If it is still there, nobody refused it.
  const unrefused = await readStoredSession()
  if (unrefused) return unrefused
  if (!isOnline(await readNetwork())) return readKeptSession()
  // A backup that wasn't refused is still there, and opens the app.
  return (await restoreSessionFromBackup()) ?? readKeptSession()
}
