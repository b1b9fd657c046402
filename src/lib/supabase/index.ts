import { createClient, isAuthRetryableFetchError, type SupabaseClient } from '@supabase/supabase-js'
import { settings } from '@/lib/settings'
import { watchAppState } from '@/platform/app-state'
import { clientFetch } from './client-fetch'
import { clientStorage, SESSION_KEY } from './session-storage'

let client: SupabaseClient | null = null

/** The one client of the process for sign-in, tables and realtime. */
export const getSupabase = (): SupabaseClient => (client ??= makeClient())

function makeClient() {
  const made = createClient(settings.projectUrl, settings.anonKey, {
    auth: { storage: clientStorage, storageKey: SESSION_KEY, detectSessionInUrl: false },
    global: { fetch: clientFetch },
  })
  forgetMissingAnswers(made.auth)
  // Timers stop in the background, so the client's refreshing starts again at each return.
  watchAppState((state) => {
    void (state === 'active' ? made.auth.startAutoRefresh() : made.auth.stopAutoRefresh())
  })
  return made
}

type RefreshFailure = { result: { error: unknown } } | null

/**
 * For a minute after a failed refresh the client answers from memory that it failed. That spares a
 * server that refused; on a weak connection it would be a minute without access, so a refresh that
 * got no answer is not remembered.
 */
function forgetMissingAnswers(auth: SupabaseClient['auth']) {
  let remembered: RefreshFailure = null
  Object.defineProperty(auth, 'lastRefreshFailure', {
    get: () => remembered,
    set: (failure: RefreshFailure) => {
      remembered = isAuthRetryableFetchError(failure?.result.error) ? null : failure
    },
  })
}
