import { callStackExcerpt, dlog } from '../log'
import { getSupabase } from '../supabase'
import { isNetworkError, NoRenewalError } from './errors'
import { withSupabaseTimeout } from './time-limits'

const EXPIRY_MARGIN_S = 60
const FIRST_EVENT_MS = 3000
/** If the client starts without a session, the backup may bring one within this time. */
const BACKUP_RESTORE_MS = 2000
const SESSION_READ_MS = 5000
const REFRESH_MS = 8000

type Session = { access_token?: string; expires_at?: number; user?: { id: string } } | null
export type Token = { text: string | null; expiresAt: number; userId: string | null }

const noToken: Token = { text: null, expiresAt: 0, userId: null }

let cached = noToken
let coldRead: Promise<Token> | null = null
let refresh: Promise<Token> | null = null

let isReady = false
let signalReady = () => {}
const firstEvent = new Promise<void>((resolve) => {
  signalReady = () => {
    isReady = true
    resolve()
  }
})

const tokenOf = (session: Session): Token =>
  session?.access_token
    ? {
        text: session.access_token,
        expiresAt: session.expires_at ?? 0,
        userId: session.user?.id ?? null,
      }
    : { ...noToken }

/** Caches what was read, unless a session event has brought a newer token meanwhile. */
function keep(token: Token, before: Token) {
  if (cached === before) cached = token
}

const isUsable = ({ text, expiresAt }: Token, now: number) =>
  text !== null && (expiresAt === 0 || expiresAt > now + EXPIRY_MARGIN_S)

/** The signed-in person's token, with their id. */
export async function readToken(): Promise<Token> {
  const now = Math.floor(Date.now() / 1000)
  if (isUsable(cached, now)) return cached
  if (!isReady) {
    await Promise.race([firstEvent, new Promise((resolve) => setTimeout(resolve, FIRST_EVENT_MS))])
    if (isUsable(cached, now)) return cached
  }
  coldRead ??= readSession().finally(() => {
    coldRead = null
  })
  return coldRead
}

/** The access token to send, or none. */
export const getAuthToken = async () => (await readToken()).text

async function readSession() {
  const before = cached
  dlog('AUTH_TOKEN_COLD_GETSESSION')
  try {
    const { data } = await withSupabaseTimeout(SESSION_READ_MS, getSupabase().auth.getSession())
    keep(tokenOf(data.session), before)
  } catch {
    dlog('AUTH_TOKEN_COLD_TIMEOUT')
  }
  return cached
}

/**
 * Gets a new token after the server refused the given one. Calls that overlap share it. Its `text`
 * is null when the session has ended; without an answer this throws.
 */
export async function forceRefreshToken(refused: string | null): Promise<Token> {
  // Another request may have got a new token while this one was under way.
  if (cached.text !== null && cached.text !== refused) return cached
  refresh ??= refreshSession().finally(() => {
    refresh = null
  })
  return refresh
}

async function refreshSession() {
  const before = cached
  dlog('AUTH_TOKEN_FORCE_REFRESH_START')
  try {
    const { data, error } = await withSupabaseTimeout(
      REFRESH_MS,
      getSupabase().auth.refreshSession(),
    )
    if (isNetworkError(error)) throw error
    const token = tokenOf(data.session)
    if (token.text === null) {
      dlog('AUTH_TOKEN_FORCE_REFRESH_NULL')
      return noToken
    }
    keep(token, before)
    dlog('AUTH_TOKEN_FORCE_REFRESH_OK', { expiresAt: token.expiresAt })
    return token
  } catch (error) {
    const msg = error instanceof Error ? error.message : ''
    dlog('AUTH_TOKEN_FORCE_REFRESH_ERROR', { msg })
    throw new NoRenewalError(msg)
  }
}

/** Forgets the token, but only when the user signs out: other callers are refused, and logged. */
export function invalidateTokenCache({ source = 'unknown', reason = '' } = {}) {
  const stack = callStackExcerpt()
  dlog('AUTH_TOKEN_INVALIDATE_REQUESTED', { source, reason, stack })
  if (source !== 'user_action') {
    dlog('AUTH_TOKEN_INVALIDATE_BLOCKED', { source, reason, stack })
    return
  }
  dlog('AUTH_TOKEN_INVALIDATE_ALLOWED', { source, reason })
  cached = { ...noToken }
  coldRead = null
  dlog('AUTH_TOKEN_CACHE_INVALIDATED', { source, reason })
}

/** Updates the cached token with each session event, before the event's other listeners run. */
function subscribeAuthEvents() {
  try {
    getSupabase().auth.onAuthStateChange((event, session) => {
      cached = tokenOf(session)
      if (cached.text !== null) {
        dlog('AUTH_TOKEN_CACHE_UPDATED', { event, expiresAt: cached.expiresAt })
        signalReady()
      } else if (event === 'INITIAL_SESSION') setTimeout(signalReady, BACKUP_RESTORE_MS)
      else signalReady()
    })
  } catch {
    signalReady()
  }
}

subscribeAuthEvents()
