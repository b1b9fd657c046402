import { dlog } from '@/lib/log'
import { watchForeground } from '../async/foreground'
import { getSupabase } from '@/lib/supabase'
import { isOnline, readNetwork, watchNetwork } from '@/platform/network'
import { readKeptSession } from './kept-session'
import { loadProfile } from './load-profile'
import { restoreSessionFromBackup } from './session-backup'
import { sessionState, signedInUserId, subscribeToSession } from './session-state'
import { signOut } from './sign-out'

const RETRY_MS = 15_000

/** Renews the stored session and profile with which the app has opened. */
async function renew(userId: string) {
  const { data } = await getSupabase().auth.getSession()
  if (!data.session && signedInUserId() === userId) await restoreSessionFromBackup()
  if (sessionState().profileAnswer === 'none') await loadProfile(userId)
}

/** Somebody may have changed the person's role or account meanwhile. */
async function readProfileAnew() {
  const userId = signedInUserId()
  if (userId && isOnline(await readNetwork())) await loadProfile(userId)
}

/**
 * Keeps session and profile up to date: reads the profile when the app returns to the foreground,
 * and renews both when the connection returns, and every 15 seconds until the server has confirmed
 * the person. Signs out only when the server says that there is no such person, never for want of
 * an answer. Returns what ends this.
 */
export function keepCatchingUp(): () => void {
  let timer: ReturnType<typeof setTimeout> | undefined
  let wasOnline = true
  let lastSeen = ''

  const later = () => {
    clearTimeout(timer)
    timer = setTimeout(() => void catchUpOrSignOut().catch(() => undefined), RETRY_MS)
  }

  const catchUp = async () => {
    const userId = signedInUserId()
    if (!userId || !isOnline(await readNetwork())) return
    await renew(userId)
    // Without a session on the phone there is nothing left to renew.
    if (sessionState().profileAnswer === 'none' && (await readKeptSession())) later()
  }

  const catchUpOrSignOut = async () => {
    const { profile, profileAnswer, session } = sessionState()
    if (!profile) dlog('PROFILE_RESOLUTION_TIMEOUT', { userId: session?.user.id })
    if (profileAnswer !== 'unknown person') return catchUp()
    // `signOut` refuses any other source.
    await signOut({ source: 'user_action', reason: 'profile_load_timeout' })
  }

  const stopWatchingSession = subscribeToSession(() => {
    const { isLoading, session, profile, profileAnswer } = sessionState()
    const now = [isLoading, session?.access_token, !!profile, profileAnswer].join()
    if (now === lastSeen) return
    lastSeen = now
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
