/*
 * Runs the app's core without its screens, one run after another on the same phone. `startApp`
 * ends the run before, empties the module registry and loads the core again, so its module state
 * begins anew. What it returns belongs to that run alone, so a test must use the newest one. The
 * `until` helpers wait for the states that the core reaches by itself.
 */
import { DEMO_PASSWORD } from '../../server/seed/demo-password'
import type * as Account from '../../src/lib/account'
import type * as Log from '../../src/lib/log'
import type * as Delivery from '../../src/lib/notifications/delivery'
import type * as NotificationList from '../../src/lib/notifications/notification-list'
import type * as State from '../../src/lib/session/session-state'
import type * as SignIn from '../../src/lib/session/sign-in'
import type * as SignOut from '../../src/lib/session/sign-out'
import type * as Start from '../../src/lib/session/start-session'
import type * as Supabase from '../../src/lib/supabase'
import { beginProcess } from './app-process'
import './fake-connection'
import type * as Network from './platform/network'
import type * as Notices from './platform/notifications'

export const online = { connected: true, reachable: true }
export const offline = { connected: false, reachable: false }

let stop = () => {}

/** Ends the app as the system may end it at any moment; what the phone has stored stays. */
export const stopApp = () => stop()

/** Starts the app's core anew on the same phone. */
export function startApp({ url, anonKey }: { url: string; anonKey: string }, network = online) {
  // The run before ends first, because `stop` is replaced below and nothing else would end its
  // session.
  stopApp()
  jest.resetModules()
  // This must come before the loads, since a module keeps the settings it was loaded with. The
  // app's imports above are types only, so they load nothing early.
  jest.doMock('@/lib/settings', () => ({
    settings: { apiUrl: `${url}/api`, uploadUrl: `${url}/_api`, projectUrl: url, anonKey },
  }))
  const load = <T extends object>(path: string) => jest.requireActual<T>(path)

  const endProcess = beginProcess()
  const { setNetwork } = load<typeof Network>('./platform/network')
  // Set before the session starts, so that a start without a network is offline from its first
  // moment.
  setNetwork(network)
  const stopSession = load<typeof Start>('../../src/lib/session/start-session').startSession()
  const app = {
    setNetwork,
    shownNotices: load<typeof Notices>('./platform/notifications').shownNotices,
    state: load<typeof State>('../../src/lib/session/session-state').sessionState,
    signIn: load<typeof SignIn>('../../src/lib/session/sign-in').signIn,
    signOut: load<typeof SignOut>('../../src/lib/session/sign-out').signOut,
    client: load<typeof Supabase>('../../src/lib/supabase').getSupabase(),
    currentUserId: load<typeof Account>('../../src/lib/account').currentUserId,
    log: load<typeof Log>('../../src/lib/log'),
    delivery: load<typeof Delivery>('../../src/lib/notifications/delivery'),
    notifications: load<typeof NotificationList>('../../src/lib/notifications/notification-list'),
  }
  stop = () => {
    stopSession()
    endProcess()
    void app.client.auth.dispose()
    void app.client.realtime.disconnect()
  }
  return app
}

type StartedApp = ReturnType<typeof startApp>

/**
 * Checks at once, then about every 10 ms. `holds` must answer directly: a promise is truthy and
 * would end the wait immediately.
 */
export async function until(holds: () => unknown, limit = 8000) {
  const end = Date.now() + limit
  while (!holds()) {
    if (Date.now() > end) throw new Error(`Not within ${limit} ms: ${holds}`)
    await new Promise((resolve) => setTimeout(resolve, 10))
  }
}

export const untilStarted = (app: StartedApp, limit?: number) =>
  until(() => !app.state().isLoading, limit)

/** Starts the app on a phone without a session, and signs in with a demonstration account. */
export async function startSignedIn(server: { url: string; anonKey: string }, name: string) {
  const app = startApp(server)
  await untilStarted(app)
  expect(await app.signIn(`${name}@tarvio.test`, DEMO_PASSWORD)).toEqual({ error: null })
  await until(() => app.state().profileAnswer === 'known')
  return app
}
