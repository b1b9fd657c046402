/*
 * Lets generated runs write to a server over HTTP. Each account signs in once, and the function
 * returned after that makes a `Server` for a run from its mark. All those servers share the
 * sessions and one counter of arrivals. `answer` turns a call into a request for a new farm, and
 * `readBooked` finds the run's farms again by their mark.
 */
import { DEMO_PASSWORD } from '../../server/seed/demo-password'
import { accountOf, type Call, REFUSAL, type Server } from './fake-server'

type Session = { access_token: string; user: { id: string } }
type FarmRow = { farm_code: string; created_by: string }

/**
 * Taken when the module loads, because `makePhone` puts a function in `globalThis.fetch` that
 * knows only the host names of phones.
 */
const realFetch = globalThis.fetch

/** Stores the writes of generated runs as new farms on the local server, each account with a real session. */
export async function connectRealServer(url: string, anonKey: string, accounts: string[]) {
  const request = async (path: string, init: RequestInit = {}) => {
    const headers = { 'Content-Type': 'application/json', apikey: anonKey, ...init.headers }
    const answer = await realFetch(url + path, { ...init, headers })
    const text = await answer.text()
    // An empty answer gives undefined, since `JSON.parse('')` would throw.
    return { status: answer.status, body: text ? JSON.parse(text) : undefined }
  }
  const bearer = (session: Session) => ({ Authorization: `Bearer ${session.access_token}` })

  const sessions = new Map<string, Session>()
  for (const account of accounts) {
    const { body } = await request('/auth/v1/token?grant_type=password', {
      method: 'POST',
      body: JSON.stringify({
        email: `${account}@tarvio.test`,
        password: DEMO_PASSWORD,
      }),
    })
    sessions.set(account, body)
  }
  // An unknown user's id is returned as it is, so that such a farm still appears in the result.
  const nameOf = (userId: string) =>
    accounts.find((account) => sessions.get(account)!.user.id === userId) ?? userId

  let arrivals = 0

  /** The server of one run, whose farms have its mark in their codes. */
  return (mark: string): Server => ({
    async answer(call: Call) {
      const session = sessions.get(accountOf(call) ?? '')
      if (!session) return { status: 401, body: {} }
      const { value, refused } = JSON.parse(call.body!)
      const farm = {
        // Another code each time, so that only the key can prevent a second farm.
        farm_code: `${mark}-${value}-${++arrivals}`,
        name: `مزرعة ${value}`,
        flow_type: 'manage',
        status: 'under_management',
        area_total: refused ? 'كبيرة' : '12.5',
      }
      const { status, body } = await request('/api/farms', {
        method: 'POST',
        headers: { ...bearer(session), 'Idempotency-Key': call.headers['Idempotency-Key']! },
        body: JSON.stringify({ farm, projects: [], infrastructure: null }),
      })
      // Every 4xx gets the same error text, whatever the server wrote. Other answers, such as a
      // 500, pass unchanged.
      return status >= 400 && status < 500 ? { status, body: { error: REFUSAL } } : { status, body }
    },
    async readBooked() {
      const [reader] = sessions.values()
      // With the mark `m`, the code `m-3-17` gives the value 3 below. A hyphen in the mark would
      // shift the parts.
      const query = `farm_code=like.${mark}-*&select=farm_code,created_by&order=created_at,id`
      const { body } = await request(`/rest/v1/farms?${query}`, { headers: bearer(reader!) })
      return (body as FarmRow[]).map(({ farm_code, created_by }) => ({
        account: nameOf(created_by),
        path: '/farms',
        value: Number(farm_code.split('-')[1]),
      }))
    },
  })
}
