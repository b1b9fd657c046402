/*
 * Loads a person's profile into the session state, keeps a copy on the phone and tells the logs
 * whose role it is. A first attempt that brings no profile schedules a second; only the second
 * settles the outcome as failed or as an unknown person.
 */
import { dlog, flushRemoteLogs, setLogContext } from '@/lib/log'
import { appVersion } from '@/platform/app-info'
import { messageOf } from '../message-of'
import { keepProfile, readProfile } from './profile'
import { changeSession, setProfile } from './session-state'
import { isStillHere } from './sign-out'

const RETRY_MS = 3000

const loading = new Set<string>()
/**
 * One timer for everybody: a load that starts cancels whichever retry is pending.
 */
let retry: ReturnType<typeof setTimeout> | undefined

/**
 * Reads the person's row into the session, one load at a time for each person, and once more after
 * a failure. Changes nothing once the person has signed out.
 */
export async function loadProfile(userId: string, attempt: 1 | 2 = 1): Promise<void> {
  if (loading.has(userId) || !isStillHere(userId)) return
  loading.add(userId)
  clearTimeout(retry)
  changeSession({ isProfileLoading: true })
  dlog('FETCH_PROFILE_START', { userId, attempt })

  let reason: string | undefined
  let isUnknown = false
  try {
    const { profile, error } = await readProfile(userId)
    // The person may have signed out during the read. `finally` still frees the id on this return.
    if (!isStillHere(userId)) return
    if (profile) {
      dlog('FETCH_PROFILE_DONE', { role: profile.role, userId })
      setProfile(profile)
      changeSession({ profileAnswer: 'known', isProfileLoading: false })
      void keepProfile(profile)
      setLogContext(userId, profile.role, appVersion ?? undefined)
      void flushRemoteLogs()
      return
    }
    // Only an answer without row and without error means an unknown person; a thrown failure
    // leaves this false.
    isUnknown = !error
    dlog('FETCH_PROFILE_ERROR', { msg: error ?? 'no_such_profile', userId })
  } catch (failure) {
    reason = messageOf(failure)
    dlog('FETCH_PROFILE_EXCEPTION', { msg: reason })
  } finally {
    loading.delete(userId)
  }

  if (!isStillHere(userId)) return
  if (attempt === 1) {
    dlog('FETCH_PROFILE_RETRY_SCHEDULED', { userId, reason })
    // `isProfileLoading` stays true during these 3 seconds, so the wait still shows as loading.
    retry = setTimeout(() => void loadProfile(userId, 2), RETRY_MS)
  } else {
    changeSession({
      isProfileLoading: false,
      ...(isUnknown && { profile: null, profileAnswer: 'unknown person' }),
    })
  }
}
