/*
 * Keeps a second copy of the session's tokens in the secure store, for when the client has lost
 * the session it stores itself. Saving and clearing ignore a failing store, while a read that
 * fails ends in restore(), which logs it and gives null. The restore runs through
 * finishBeforeNextSession, like the clean-up after a sign-out.
 */
import { isAuthRetryableFetchError, type Session } from '@supabase/supabase-js'
import { dlog } from '@/lib/log'
import { getSupabase } from '@/lib/supabase'
import { refusedRenewal } from '@/lib/supabase/refresh-state'
import { secureStore } from '@/platform/secure-store'
import { finishBeforeNextSession } from './last-session'
import { messageOf } from '../message-of'

type SessionBackup = {
  access_token: string
  refresh_token: string
  /** Unix seconds; 0 when the session names none. */
  expires_at: number
  user_id: string
  /** Unix milliseconds. */
  saved_at: number
}

const BACKUP_KEY = 'tarvio_session_backup_v1'
const USABLE_MS = 30 * 24 * 60 * 60 * 1000

export async function saveSessionBackup(session: Session): Promise<void> {
  // An incomplete session is skipped, so it can't overwrite a usable backup.
  if (!session.access_token || !session.refresh_token || !session.user?.id) return
  const backup: SessionBackup = {
    access_token: session.access_token,
    refresh_token: session.refresh_token,
    expires_at: session.expires_at ?? 0,
    user_id: session.user.id,
    saved_at: Date.now(),
  }
  await secureStore.setItem(BACKUP_KEY, JSON.stringify(backup)).catch(() => undefined)
}

export const clearSessionBackup = (): Promise<void> =>
  secureStore.removeItem(BACKUP_KEY).catch(() => undefined)

/** The backup; removed if it is incomplete or older than 30 days. */
export async function readSessionBackup(): Promise<SessionBackup | null> {
  const text = await secureStore.getItem(BACKUP_KEY)
  if (text === null) return null
  const backup: Partial<SessionBackup> = JSON.parse(text)
  if (!backup.access_token || !backup.refresh_token) {
    await clearSessionBackup()
    return null
  }
  // A record without `saved_at` counts as saved at 0, so it is dropped as too old.
  if (Date.now() - (backup.saved_at ?? 0) > USABLE_MS) {
    dlog('SESSION_BACKUP_EXPIRED')
    await clearSessionBackup()
    return null
  }
  return backup as SessionBackup
}

/**
 * Gives the backup's tokens to the Supabase client. Only a refusal removes the backup, not a missing
 * answer.
 */
export const restoreSessionFromBackup = () => finishBeforeNextSession(restore())

async function restore(): Promise<Session | null> {
  try {
    const backup = await readSessionBackup()
    if (!backup) return null

    dlog('SESSION_BACKUP_RESTORE_ATTEMPT', { user_id: backup.user_id })
    // The client renews the session here if the access token has expired, so this may need the
    // network.
    const { data, error } = await getSupabase().auth.setSession(backup)
    if (data.session && !error) {
      dlog('SESSION_BACKUP_RESTORE_SUCCESS', { user_id: data.session.user.id })
      return data.session
    }

    const message = error?.message ?? 'no_session_returned'
    dlog('SESSION_BACKUP_RESTORE_FAILED', { msg: message.slice(0, 120) })
    // A retryable error means that the server gave no verdict, so the backup stays for the next
    // attempt.
    const isRefusal = error && !isAuthRetryableFetchError(error)
    if (isRefusal && /invalid|expired|not found|missing/i.test(message)) {
      // hasSessionEnded() compares the session's refresh token with this one, so an app that is
      // open with the same token learns that writes must wait.
      refusedRenewal.change({ token: backup.refresh_token })
      await clearSessionBackup()
    }
  } catch (failure) {
    dlog('SESSION_BACKUP_RESTORE_ERROR', { msg: messageOf(failure).slice(0, 120) })
  }
  return null
}
