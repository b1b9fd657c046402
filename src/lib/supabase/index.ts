import { createClient, type SupabaseClient } from '@supabase/supabase-js'
import { settings } from '@/lib/settings'
import { secureStore } from '@/platform/secure-store'

let client: SupabaseClient | null = null

/** Always true: both settings are part of every build. */
export const isSupabaseConfigured = true

/** The one client of the process for sign-in, tables and realtime. */
export function getSupabase(): SupabaseClient {
  return (client ??= createClient(settings.projectUrl, settings.anonKey, {
    auth: { storage: secureStore, storageKey: 'tarvio_session', detectSessionInUrl: false },
  }))
}
