import type { Session } from '@supabase/supabase-js'
import { readStoredSession } from '@/lib/supabase/session-storage'
import { readKeptProfile } from './profile'
import { readSessionBackup } from './session-backup'

/**
 * The session on the phone, even if it has expired: that of supabase-js, otherwise the backup. The app
 * opens with it when the server can't be reached.
 */
export async function readKeptSession(): Promise<Session | null> {
  try {
    return (await readStoredSession()) ?? (await sessionFromBackup())
  } catch {
    return null
  }
}

async function sessionFromBackup(): Promise<Session | null> {
  const backup = await readSessionBackup()
  if (!backup) return null
  const { access_token, refresh_token, expires_at, user_id } = backup
  const profile = await readKeptProfile(user_id)
  return {
    access_token,
    refresh_token,
    expires_at,
    expires_in: 0,
    token_type: 'bearer',
    user: {
      id: user_id,
      email: profile?.email ?? undefined,
      aud: 'authenticated',
      created_at: '',
      app_metadata: {},
      user_metadata: {},
    },
  }
}
