import { currentUserId } from '@/lib/account'
import { deviceIsOffline } from '@/lib/api/connection'
import {
  makeBrokenAnswerError,
  makeOfflineError,
  makeTimeoutError,
  makeUnansweredError,
  NetworkError,
  SESSION_ENDED,
} from '@/lib/api/errors'
import { PASSING_STATUSES } from '@/lib/api/retry'
import { withTimeout } from '@/lib/api/time-limits'
import { messageOf } from '@/lib/message-of'
import { settings } from '@/lib/settings'
import { noteRefresh, refusedRenewal } from './refresh-state'
import { readStoredSession } from './session-storage'

const TIMEOUT_MS = 30_000
const REFRESH_TIMEOUT_MS = 15_000
/** Short, because the next sign-in waits for the answer to a sign-out. */
const SIGN_OUT_TIMEOUT_MS = 5000

/** How the client's requests are sent. */
export const clientFetch: typeof fetch = async (input, init) => {
  const address = String(input)
  if (address.includes('/rest/v1/')) return askTable(address, init)
  if (address.includes('grant_type=refresh_token')) return refresh(address, init)
  if (address.includes('/auth/v1/logout')) return fetchWhole(SIGN_OUT_TIMEOUT_MS, address, init)
  if (address.includes('/auth/v1/user') && init?.method === 'PUT') return fetchChange(address, init)
  const answer = await fetchWhole(TIMEOUT_MS, address, init)
  return address.includes('grant_type=') ? withLifetime(answer) : answer
}

/**
 * The client has no time limits: on a dead connection one request, or the rest of one answer, would
 * block all others. And it would take a proxy's page for a refusal by the project.
 */
async function fetchWhole(limit: number, address: string, init?: RequestInit) {
  const [{ ok, status, headers }, text] = await withTimeout(limit, async (timeUp) => {
    try {
      const signal = init?.signal ?? timeUp
      const answer = await fetch(address, { ...init, signal, redirect: 'error' })
      return [answer, await answer.text()] as const
    } catch (failure) {
      throw new NetworkError(messageOf(failure))
    }
  })
  const isHead = init?.method === 'HEAD'
  // On Android an answer that is cut off after its headers seems complete and empty: no rows.
  const isCutOff = ok && !text && !isHead
  // After a `NetworkError` the client repeats a read, three times at most. That also helps when a
  // gateway fails for a moment.
  if (isTableRead(address, init) && (isCutOff || PASSING_STATUSES.includes(status))) {
    throw new NetworkError(`API error ${status}`)
  }
  const needsBody = !ok && !isHead
  const isJson = headers.get('Content-Type')?.includes('json')
  if ((text || needsBody) && !isJson) throw makeBrokenAnswerError(status)
  return new Response(text || null, { status, headers })
}

/** Once a change has left the phone, a missing answer leaves open whether it was made. */
const fetchChange = (address: string, init?: RequestInit) =>
  fetchWhole(TIMEOUT_MS, address, init).catch((failure: unknown) => {
    throw makeUnansweredError(failure)
  })

async function refresh(address: string, init?: RequestInit) {
  noteRefresh(true)
  try {
    const answer = await fetchWhole(REFRESH_TIMEOUT_MS, address, init)
    // The client would take these for a refusal, and drop the session.
    if ([408, 429].includes(answer.status) || answer.status >= 500) throw makeTimeoutError()
    if (!answer.ok) refusedRenewal.change({ token: JSON.parse(String(init?.body)).refresh_token })
    const session = await withLifetime(answer)
    noteRefresh(answer.ok)
    return session
  } catch (failure) {
    noteRefresh(false)
    throw failure
  }
}

/**
 * A new session also names the time of its end. A phone whose clock is an hour ahead would renew it
 * for every request, so the client gets its duration alone and counts from now.
 */
async function withLifetime(answer: Response) {
  if (!answer.ok) return answer
  const session = await answer.json()
  return new Response(JSON.stringify({ ...session, expires_at: undefined }), answer)
}

async function askTable(address: string, init?: RequestInit) {
  try {
    if (await deviceIsOffline()) throw makeOfflineError()
    if (currentUserId() && isAnonymous(init) && !address.includes('/app_diagnostic_logs')) {
      return await answerForMissingSession()
    }
    return await (isTableRead(address, init)
      ? fetchWhole(TIMEOUT_MS, address, init)
      : fetchChange(address, init))
  } catch (failure) {
    // The client repeats a read after any failure but an abort. That helps only after a
    // `NetworkError`, so all others look like an abort.
    const { name } = failure as Error
    throw name === 'NetworkError' ? failure : Object.assign(failure as Error, { code: 'ABORT_ERR' })
  }
}

const isTableRead = (address: string, init?: RequestInit) =>
  address.includes('/rest/v1/') && ['GET', 'HEAD'].includes(init?.method ?? 'GET')

/** Without a session the client asks under the public key. */
const isAnonymous = (init?: RequestInit) =>
  new Headers(init?.headers).get('Authorization') === `Bearer ${settings.anonKey}`

/**
 * Without a session a table returns no rows and changes none. A signed-in person would believe
 * that.
 */
async function answerForMissingSession() {
  // The session is stored, but its renewal got no answer.
  if (await readStoredSession()) throw makeTimeoutError()
  const refusal = { code: 'PGRST301', message: SESSION_ENDED }
  return new Response(JSON.stringify(refusal), { status: 401 })
}
