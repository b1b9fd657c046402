import { within } from '@/lib/api/time-limits'
import type { Role } from '@/lib/roles'
import { getSupabase } from '@/lib/supabase'
import { secureStore } from '@/platform/secure-store'

/** The signed-in person's row of `profiles`. */
export type Profile = {
  id: string
  full_name: string
  email: string | null
  phone: string | null
  avatar_url: string | null
  role: Role | null
  branch_id: string | null
  subscription_id: string | null
  /** Modules chosen for this person alone; null for those of the role. */
  custom_modules: string[] | null
  is_active: boolean | null
  updated_at: string | null
}

const TIMEOUT_MS = 8000

const KEPT_PROFILE_KEY = 'tarvio_profile_v1'

/**
 * Reads the person's row. No row and no error mean that there is no such person. So the request
 * names the person's own token: without one, the server returns no row for anybody.
 */
export async function readProfile(
  userId: string,
): Promise<{ profile: Profile | null; error: string | null }> {
  const read = async () => {
    const { data: current } = await getSupabase().auth.getSession()
    if (current.session?.user.id !== userId) throw new Error('NO_VALID_SESSION')
    const { data, error } = await getSupabase()
      .from('profiles')
      .select('*')
      .eq('id', userId)
      .setHeader('Authorization', `Bearer ${current.session.access_token}`)
      .maybeSingle<Profile>()
    return { profile: data, error: error?.message ?? null }
  }

  return within(TIMEOUT_MS, read(), () => {
    throw new Error('PROFILE_TIMEOUT')
  })
}

/** The last row that was read. The app opens with it when the server can't be reached. */
export async function readKeptProfile(userId: string): Promise<Profile | null> {
  try {
    const profile = JSON.parse((await secureStore.getItem(KEPT_PROFILE_KEY)) ?? 'null')
    return profile?.id === userId ? profile : null
  } catch {
    return null
  }
}

export const keepProfile = (profile: Profile): Promise<void> =>
  secureStore.setItem(KEPT_PROFILE_KEY, JSON.stringify(profile)).catch(() => undefined)

export const removeKeptProfile = (): Promise<void> =>
  secureStore.removeItem(KEPT_PROFILE_KEY).catch(() => undefined)
