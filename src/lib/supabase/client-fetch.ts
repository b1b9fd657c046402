import { makeTimeoutError } from '@/lib/api/errors'
import { withTimeout } from '@/lib/api/time-limits'

const LIMIT_MS = 30_000
const REFRESH_LIMIT_MS = 15_000

let refreshing = false

/** From the sending of a refresh until the client has stored or given up what it brought. */
export const isRefreshing = () => refreshing

export const refreshEnded = () => {
  refreshing = false
}

/** The client sets itself no limits: on a dead connection one request would hold up all others. */
const fetchWithin = (limit: number, input: RequestInfo | URL, init?: RequestInit) =>
  init?.signal
    ? fetch(input, init)
    : withTimeout(limit, (signal) => fetch(input, { ...init, signal }))

export const clientFetch: typeof fetch = async (input, init) => {
  if (!String(input).includes('grant_type=refresh_token')) return fetchWithin(LIMIT_MS, input, init)
  refreshing = true
  try {
    const answer = await fetchWithin(REFRESH_LIMIT_MS, input, init)
    // The client would take "not now" for a refusal and drop the session.
    if (answer.status === 408 || answer.status === 429) throw makeTimeoutError()
    refreshing = answer.ok
    return answer
  } catch (failure) {
    refreshing = false
    throw failure
  }
}
