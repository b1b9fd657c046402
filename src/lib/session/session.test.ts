import { beginProcess } from '../../../testing/app-process'
import { answerInstead, setLine } from '../../../testing/line'
import { startLocalServer } from '../../../testing/local-server'
import type * as Network from '../../../testing/platform/network'
import { storedTexts } from '../../../testing/platform/key-value'
import { storedSecrets } from '../../../testing/platform/secure-store'

const SESSION = 'tarvio_session'
const BACKUP = 'tarvio_session_backup_v1'
const EMAIL = 'admin@tarvio.test'

let server: Awaited<ReturnType<typeof startLocalServer>>
let stopApp = () => {}

beforeAll(async () => {
  server = await startLocalServer()
})
afterAll(() => server.stop())

beforeEach(() => {
  storedTexts.clear()
  storedSecrets.clear()
  setLine('open')
  jest.spyOn(console, 'info').mockImplementation()
  // The client reports every request that gets no answer.
  jest.spyOn(console, 'error').mockImplementation()
})
afterEach(() => stopApp())

const online = { connected: true, reachable: true }
const offline = { connected: false, reachable: false }

/** Starts the app anew on the same phone. */
function startApp(network = online) {
  stopApp()
  jest.resetModules()
  const { url, anonKey } = server
  jest.doMock('@/lib/settings', () => ({
    settings: { apiUrl: `${url}/api`, uploadUrl: `${url}/_api`, projectUrl: url, anonKey },
  }))
  const load = <T extends object>(path: string) => jest.requireActual<T>(path)
  const endProcess = beginProcess()
  const { setNetwork } = load<typeof Network>('../../../testing/platform/network')
  setNetwork(network)
  const app = {
    setNetwork,
    stop: load<typeof import('./start-session')>('./start-session').startSession(),
    state: load<typeof import('./session-state')>('./session-state').sessionState,
    client: load<typeof import('../supabase')>('../supabase').getSupabase(),
    currentUserId: load<typeof import('../account')>('../account').currentUserId,
    getLogs: load<typeof import('../log')>('../log').getLogs,
    signIn: load<typeof import('./sign-in')>('./sign-in').signIn,
    signOut: load<typeof import('./sign-out')>('./sign-out').signOut,
  }
  stopApp = () => {
    app.stop()
    endProcess()
    void app.client.auth.dispose()
    void app.client.realtime.disconnect()
  }
  return app
}

type App = ReturnType<typeof startApp>

async function until(holds: () => unknown, limit = 4000) {
  const end = Date.now() + limit
  while (!holds()) {
    if (Date.now() > end) throw new Error(`Not within ${limit} ms: ${holds}`)
    await new Promise((resolve) => setTimeout(resolve, 10))
  }
}

const opened = (app: App, limit?: number) => until(() => !app.state().isLoading, limit)

async function startSignedIn() {
  const app = startApp()
  await opened(app)
  expect(await app.signIn(EMAIL, 'tarvio-demo')).toEqual({ error: null })
  await until(() => app.state().profileAnswer === 'known' && storedSecrets.size === 3)
  return app
}

/** Turns the session on the phone into one whose token has lapsed long ago. */
function letSessionLapse() {
  for (const key of [SESSION, BACKUP]) {
    const record = JSON.parse(storedSecrets.get(key)!)
    storedSecrets.set(key, JSON.stringify({ ...record, expires_at: 1_700_000_000 }))
  }
}

test('signing in takes the right password and gives session, profile and account', async () => {
  const app = startApp()
  await opened(app)
  expect(app.state().session).toBeNull()
  expect(await app.signIn(EMAIL, 'wrong')).toEqual({
    error: 'البريد الإلكتروني أو كلمة المرور غير صحيحة',
  })
  expect(await app.signIn(EMAIL, 'tarvio-demo')).toEqual({ error: null })
  await until(() => app.state().profile)
  expect(app.state()).toMatchObject({ isProfileLoading: false, profile: { role: 'admin' } })
  expect(app.currentUserId()).toBe(app.state().profile!.id)
  expect(JSON.stringify(await app.getLogs())).not.toMatch(/tarvio\.test|tarvio-demo|eyJ/)
})

test('the session comes back from the client, and from the backup when the client lost it', async () => {
  const userId = (await startSignedIn()).currentUserId()
  const second = startApp()
  await opened(second)
  expect(second.state()).toMatchObject({
    session: { user: { id: userId } },
    profile: { id: userId },
  })

  storedSecrets.delete(SESSION)
  const third = startApp()
  await opened(third)
  expect(third.state().session?.user.id).toBe(userId)
  expect(storedSecrets.has(SESSION)).toBe(true)

  storedSecrets.delete(SESSION)
  const backup = JSON.parse(storedSecrets.get(BACKUP)!)
  const month = 31 * 24 * 60 * 60 * 1000
  storedSecrets.set(BACKUP, JSON.stringify({ ...backup, saved_at: Date.now() - month }))
  const fourth = startApp()
  await opened(fourth)
  expect(fourth.state().session).toBeNull()
  expect(storedSecrets.has(BACKUP)).toBe(false)
})

test('without a connection a lapsed session opens the app at once and is renewed later', async () => {
  await startSignedIn()
  letSessionLapse()
  setLine('cut')
  const app = startApp(offline)
  await opened(app, 300)
  const { session, profile } = app.state()
  expect(session?.user.email).toBe(EMAIL)
  expect(profile).toMatchObject({ role: 'admin', email: EMAIL })

  setLine('open')
  app.setNetwork(online)
  await until(() => app.state().profileAnswer === 'known')
  expect(app.state().session!.expires_at! * 1000).toBeGreaterThan(Date.now())
  expect(app.state().profile).toBe(profile)
})

test('where the phone has a signal but gets no answer, the app opens all the same', async () => {
  await startSignedIn()
  letSessionLapse()
  setLine('dead')
  const app = startApp()
  await opened(app, 3000)
  expect(app.state()).toMatchObject({
    session: { user: { email: EMAIL } },
    profile: { email: EMAIL },
  })
})

test('signing out leaves nothing on the phone, also offline, and ends the session on the server', async () => {
  const first = await startSignedIn()
  await first.signOut({ source: 'somebody' })
  expect(first.state().session).not.toBeNull()

  setLine('cut')
  first.setNetwork(offline)
  await first.signOut({ source: 'user_action', reason: 'more_screen_button' })
  expect(first.state()).toMatchObject({ session: null, profile: null, isLoading: false })
  expect(first.currentUserId()).toBeNull()
  expect(storedSecrets.size).toBe(0)
  setLine('open')
  const second = startApp()
  await opened(second)
  expect(second.state().session).toBeNull()

  const third = await startSignedIn()
  const { refresh_token } = third.state().session!
  await third.signOut({ source: 'user_action' })
  await new Promise((resolve) => setTimeout(resolve, 300))
  const { error } = await third.client.auth.refreshSession({ refresh_token })
  expect(error).not.toBeNull()
})

test('a session that the client dropped by itself is restored', async () => {
  const app = await startSignedIn()
  storedSecrets.set(SESSION, '{}')
  await app.client.auth.getSession()
  expect(storedSecrets.has(SESSION)).toBe(false)
  await until(() => storedSecrets.has(SESSION))
  expect(app.state()).toMatchObject({
    session: { user: { email: EMAIL } },
    profile: { email: EMAIL },
  })
})

test('only the answer that there is no such person signs somebody out', async () => {
  await startSignedIn()
  for (const [answer, staysSignedIn] of [
    [() => Response.json({ message: 'no time' }, { status: 503 }), true],
    [() => Response.json([]), false],
  ] as const) {
    const restore = answerInstead('/rest/v1/profiles', answer)
    jest.useFakeTimers({ advanceTimers: true, doNotFake: ['Date', 'nextTick', 'setImmediate'] })
    const app = startApp()
    await opened(app)
    await jest.advanceTimersByTimeAsync(40_000)
    jest.useRealTimers()
    expect(app.state().session !== null).toBe(staysSignedIn)
    restore()
  }
})
