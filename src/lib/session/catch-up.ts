import { dlog } from '@/lib/log'
import { watchForeground } from '../async/foreground'
import { getSupabase } from '@/lib/supabase'
import { isOnline, readNetwork, watchNetwork } from '@/platform/network'
import { readKeptSession } from './kept-session'
import { loadProfile } from './load-profile'
import { restoreSessionFromBackup } from './session-backup'
import { sessionState, signedInUserId, subscribeToSession } from './session-state'
import { signOut } from './sign-out'

const RESOLUTION_MS = 15_000

/** Renews what the app may have opened with from the phone: the session, then the profile. */
async function renew(userId: string) {
  const { data } = await getSupabase().auth.getSession()
  if (!data.session && signedInUserId() === userId) await restoreSessionFromBackup()
  if (sessionState().profileAnswer === 'none') await loadProfile(userId)
}

/** A role or an account may have been changed while the person was elsewhere. */
async function readProfileAnew() {
  const userId = signedInUserId()
  if (userId && isOnline(await readNetwork())) await loadProfile(userId)
}

/**
 * Keeps session and profile from staying as old as they were at the start: reads the profile when
 * the app returns to the foreground, renews both when the connection returns, and every 15 seconds
 * until the server has said who the person is. Somebody whom it says it does not know is signed
 * out; no answer signs nobody out. Returns its end.
 */
export function keepCatchingUp(): () => void {
  let timer: ReturnType<typeof setTimeout> | undefined
  let wasOnline = true
  let watched = ''

  const later = () => {
    clearTimeout(timer)
    timer = setTimeout(() => void resolve().catch(() => undefined), RESOLUTION_MS)
  }

  const catchUp = async () => {
    const userId = signedInUserId()
    if (!userId || !isOnline(await readNetwork())) return
    await renew(userId)
    // With nothing left on the phone to sign in with there is nothing more to ask.
    if (sessionState().profileAnswer === 'none' && (await readKeptSession())) later()
  }

  const resolve = async () => {
    const { profile, profileAnswer, session } = sessionState()
    if (!profile) dlog('PROFILE_RESOLUTION_TIMEOUT', { userId: session?.user.id })
    if (profileAnswer !== 'unknown person') return catchUp()
    await signOut({ source: 'user_action', reason: 'profile_load_timeout' })
  }

  const stopWatchingSession = subscribeToSession(() => {
    const { isLoading, session, profile, profileAnswer } = sessionState()
    const now = [isLoading, session?.access_token, !!profile, profileAnswer].join()
    if (now === watched) return
    watched = now
    if (!isLoading && session && profileAnswer !== 'known') later()
    else clearTimeout(timer)
  })

  const stopWatchingNetwork = watchNetwork((network) => {
    const online = isOnline(network)
    if (online && !wasOnline) void catchUp().catch(() => undefined)
    wasOnline = online
  })
  const stopWatchingReturns = watchForeground(() => void readProfileAnew().catch(() => undefined))

  return () => {
    stopWatchingSession()
    stopWatchingNetwork()
    stopWatchingReturns()
    clearTimeout(timer)
  }
}
