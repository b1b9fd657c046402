import type { Session } from '@supabase/supabase-js'
import { isOnline, readNetwork } from '@/platform/network'
import { secureStore } from '@/platform/secure-store'
import { isRefreshing, noteRefresh } from './refresh-state'

export const SESSION_KEY = 'tarvio_session'

/** The client refreshes a session this long before it expires. */
const REFRESH_MARGIN_MS = 90_000

const parseSession = (text: string | null): Session | null => {
  try {
    const session = JSON.parse(text ?? 'null')
    return session?.access_token && session.user ? session : null
  } catch {
    return null
  }
}

export const hasExpired = ({ expires_at }: Pick<Session, 'expires_at'>) =>
  expires_at !== undefined && expires_at * 1000 - Date.now() < REFRESH_MARGIN_MS

/** The session on the phone, even if it has expired. */
export const readStoredSession = async (): Promise<Session | null> =>
  parseSession(await secureStore.getItem(SESSION_KEY))

export const removeStoredSession = (): Promise<void> =>
  secureStore.removeItem(SESSION_KEY).catch(() => undefined)

/**
 * Where the client stores its session. Without a connection an expired session is hidden from the
 * client, which would otherwise try for half a minute to refresh it, while all other calls wait.
 * During a refresh it isn't hidden: the client stores the new session only if it finds the old one.
 */
export const clientStorage = {
  async getItem(key: string): Promise<string | null> {
    const text = await secureStore.getItem(key)
    if (key !== SESSION_KEY || isRefreshing()) return text
    const session = parseSession(text)
    const isOutOfReach = session && hasExpired(session) && !isOnline(await readNetwork())
    return isOutOfReach && !isRefreshing() ? null : text
  },
  async setItem(key: string, value: string) {
    await secureStore.setItem(key, value)
    if (key === SESSION_KEY) noteRefresh(false)
  },
  async removeItem(key: string) {
    await secureStore.removeItem(key)
    if (key === SESSION_KEY) noteRefresh(false)
  },
}
