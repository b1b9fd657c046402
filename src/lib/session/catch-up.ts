import { dlog } from '@/lib/log'
import { getSupabase } from '@/lib/supabase'
import { isOnline, readNetwork, watchNetwork } from '@/platform/network'
import { readKeptSession } from './kept-session'
import { loadProfile } from './load-profile'
import { restoreSessionFromBackup } from './session-backup'
import { sessionState, signedInUserId, subscribeToSession } from './session-state'
import { signOut } from './sign-out'

const RESOLUTION_MS = 15_000

/** Renews what the app opened with from the phone: the session, then the profile. */
async function catchUp() {
  const userId = signedInUserId()
  if (!userId || !isOnline(await readNetwork())) return
  const { data } = await getSupabase().auth.getSession()
  if (!data.session && signedInUserId() === userId) await restoreSessionFromBackup()
  if (sessionState().profileAnswer === 'none') await loadProfile(userId)
}

const quietly = (work: Promise<void>) => void work.catch(() => undefined)

function catchUpWhenOnline() {
  let wasOnline = true
  return watchNetwork((state) => {
    const online = isOnline(state)
    if (online && !wasOnline) quietly(catchUp())
    wasOnline = online
  })
}

/**
 * While the server has not said who the person is, it is asked again. A person whom it says it does
 * not know is signed out; no answer signs nobody out.
 */
function resolveProfile() {
  let timer: ReturnType<typeof setTimeout> | undefined
  let watched = ''

  const resolve = async () => {
    const { profile, profileAnswer, session } = sessionState()
    if (!profile) dlog('PROFILE_RESOLUTION_TIMEOUT', { userId: session?.user.id })
    if (profileAnswer === 'unknown person') {
      return signOut({ source: 'user_action', reason: 'profile_load_timeout' })
    }
    await catchUp()
    // With nothing left to sign in with there is nothing more to ask.
    if (await readKeptSession()) watch(true)
  }

  const watch = (anew = false) => {
    const { isLoading, session, profile, profileAnswer } = sessionState()
    const now = [isLoading, session?.access_token, !!profile, profileAnswer].join()
    if (now === watched && !anew) return
    watched = now
    clearTimeout(timer)
    if (isLoading || !session || profileAnswer === 'known') return
    timer = setTimeout(() => quietly(resolve()), RESOLUTION_MS)
  }

  const unsubscribe = subscribeToSession(() => watch())
  return () => {
    unsubscribe()
    clearTimeout(timer)
  }
}

/** Keeps session and profile from staying as old as they were at the start; returns its end. */
export function keepCatchingUp() {
  const ends = [catchUpWhenOnline(), resolveProfile()]
  return () => ends.forEach((end) => end())
}
