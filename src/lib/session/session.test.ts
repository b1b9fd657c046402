/*
 * Runs the session code as a whole against a local server, with a fake connection and fake phone
 * storage. A further startApp within a test acts as a new launch on the same phone, because the
 * stored texts and secrets stay until the next test begins. Tests bring about a failure by
 * changing the connection, by editing the stored records or by answering one address in the
 * server's place. Much of the work goes on after a call has returned, so they wait with `until`
 * for its effect.
 */
import { DEMO_PASSWORD } from '../../../server/seed/demo-password'
import {
  answeredAddresses,
  answerInstead,
  setConnection,
} from '../../../testing/phone/fake-connection'
import { startLocalServer } from '../../../testing/server/local-server'
import { storedTexts } from '../../../testing/phone/platform/key-value'
import type * as SecureStore from '../../../testing/phone/platform/secure-store'
import { storedSecrets } from '../../../testing/phone/platform/secure-store'
import {
  offline,
  online,
  untilStarted,
  startApp,
  startSignedIn,
  stopApp,
  until,
} from '../../../testing/phone/started-app'
import type * as AppState from '../../../testing/phone/platform/app-state'
import type * as LoadProfile from './load-profile'
import type * as State from './session-state'

const SESSION = 'tarvio_session'
/**
 * Has to equal BACKUP_KEY in session-backup.ts, which isn't exported.
 */
const BACKUP = 'tarvio_session_backup_v1'
const EMAIL = 'admin@tarvio.test'

let server: Awaited<ReturnType<typeof startLocalServer>>

beforeAll(async () => {
  server = await startLocalServer()
})
afterAll(() => server.stop())

beforeEach(() => {
  storedTexts.clear()
  storedSecrets.clear()
  setConnection('open')
  jest.spyOn(console, 'info').mockImplementation()
  // The client reports every request that gets no answer.
  jest.spyOn(console, 'error').mockImplementation()
})
afterEach(stopApp)

const wait = (milliseconds: number) =>
  new Promise<void>((resolve) => setTimeout(resolve, milliseconds))

/** Makes the session on the phone one that has expired long ago. */
function letSessionExpire() {
  // Needs both records to be there, so call it before deleting one. It changes the noted expiry
  // but not the tokens, so the server can still accept them.
  for (const key of [SESSION, BACKUP]) {
    const record = JSON.parse(storedSecrets.get(key)!)
    storedSecrets.set(key, JSON.stringify({ ...record, expires_at: 1_700_000_000 }))
  }
}

test('signing in takes the right password and gives session, profile and account', async () => {
  const app = startApp(server)
  await untilStarted(app)
  expect(app.state().session).toBeNull()
  expect(await app.signIn(EMAIL, 'wrong')).toEqual({
    error: 'البريد الإلكتروني أو كلمة المرور غير صحيحة',
  })
  // Without an answer the message must speak of the connection, not blame the password.
  setConnection('cut')
  expect((await app.signIn(EMAIL, DEMO_PASSWORD)).error).toMatch(/^تعذّر الوصول إلى الخادم/)
  setConnection('open')
  expect(await app.signIn(EMAIL, DEMO_PASSWORD)).toEqual({ error: null })
  // signIn can return before the profile is there, because the session event loads it in a later
  // task.
  await until(() => app.state().profile)
  expect(app.state()).toMatchObject({ isProfileLoading: false, profile: { role: 'admin' } })
  expect(app.currentUserId()).toBe(app.state().profile!.id)
  // The log may hold neither address nor password, nor a token: `eyJ` is how an encoded JWT
  // begins.
  expect(JSON.stringify(await app.log.getLogs())).not.toMatch(
    new RegExp(`tarvio\\.test|${DEMO_PASSWORD}|eyJ`),
  )
})

test('the session comes back from the client, and from the backup when the client lost it', async () => {
  const userId = (await startSignedIn(server, 'admin')).currentUserId()
  const second = startApp(server)
  await untilStarted(second)
  expect(second.state()).toMatchObject({
    session: { user: { id: userId } },
    profile: { id: userId },
  })

  // With the client's record gone and the phone online, findSession gets as far as the backup. The
  // client then stores its own record again, which the last check of this part shows.
  storedSecrets.delete(SESSION)
  const third = startApp(server)
  await untilStarted(third)
  expect(third.state().session?.user.id).toBe(userId)
  expect(storedSecrets.has(SESSION)).toBe(true)

  storedSecrets.delete(SESSION)
  const backup = JSON.parse(storedSecrets.get(BACKUP)!)
  // 31 days is one more than the backup's 30, so readSessionBackup removes it and nobody is signed
  // in.
  const month = 31 * 24 * 60 * 60 * 1000
  storedSecrets.set(BACKUP, JSON.stringify({ ...backup, saved_at: Date.now() - month }))
  const fourth = startApp(server)
  await untilStarted(fourth)
  expect(fourth.state().session).toBeNull()
  expect(storedSecrets.has(BACKUP)).toBe(false)
})

test('without a connection an expired session opens the app at once, and is renewed later', async () => {
  await startSignedIn(server, 'admin')
  letSessionExpire()
  setConnection('cut')
  const app = startApp(server, offline)
  // 1500 ms is less than the 2500 ms that restoreSession grants a renewal, so the app has to open
  // without using up that limit.
  await untilStarted(app, 1500)
  const { session, profile } = app.state()
  expect(session?.user.email).toBe(EMAIL)
  expect(profile).toMatchObject({ role: 'admin', email: EMAIL })

  setConnection('open')
  app.setNetwork(online)
  await until(() => app.state().profileAnswer === 'known')
  // `expires_at` is in seconds and Date.now() in milliseconds.
  expect(app.state().session!.expires_at! * 1000).toBeGreaterThan(Date.now())
  // The very same object, not just an equal one: setProfile ignores an equal row, so nothing that
  // depends on it starts again.
  expect(app.state().profile).toBe(profile)
})

test('where the phone has a signal but gets no answer, the app opens all the same', async () => {
  await startSignedIn(server, 'admin')
  letSessionExpire()
  // The renewal hangs here instead of failing, so it is the 2500 ms limit in restoreSession that
  // opens the app with the kept session.
  setConnection('dead')
  const app = startApp(server)
  await untilStarted(app)
  expect(app.state()).toMatchObject({
    session: { user: { email: EMAIL } },
    profile: { email: EMAIL },
  })
})

test('signing out leaves nothing on the phone, even offline, and ends the session on the server', async () => {
  const first = await startSignedIn(server, 'admin')
  // Any source but 'user_action' is refused, so the session stays.
  await first.signOut({ source: 'somebody' })
  expect(first.state().session).not.toBeNull()

  setConnection('cut')
  first.setNetwork(offline)
  await first.signOut({ source: 'user_action', reason: 'more_screen_button' })
  expect(first.state()).toMatchObject({ session: null, profile: null, isLoading: false })
  expect(first.currentUserId()).toBeNull()
  // Session, backup and kept profile must all be gone, though the server could not be told.
  expect(storedSecrets.size).toBe(0)
  setConnection('open')
  const second = startApp(server)
  await untilStarted(second)
  expect(second.state().session).toBeNull()

  const third = await startSignedIn(server, 'admin')
  // Taken before the sign-out, which clears the state. Later it shows that the server no longer
  // renews this session.
  const { refresh_token } = third.state().session!
  await third.signOut({ source: 'user_action' })
  // signOut doesn't wait for the server, so the request may come after it has returned.
  await until(() => answeredAddresses.some((address) => address.includes('/logout?scope=global')))
  const { error } = await third.client.auth.refreshSession({ refresh_token })
  expect(error).not.toBeNull()
})

test('a new sign-in waits until the last sign-out has ended the old sessions', async () => {
  const app = await startSignedIn(server, 'admin')
  let end = (_: Response) => {}
  // The sign-out on the server hangs until the test calls `end`.
  const restore = answerInstead('/logout', () => new Promise((resolve) => (end = resolve)))
  await app.signOut({ source: 'user_action' })
  const requests = jest.spyOn(globalThis, 'fetch')
  // Not awaited, because it can't finish before `end` is called below.
  const signingIn = app.signIn(EMAIL, DEMO_PASSWORD)
  // Gives a sign-in that fails to wait the time to send its request, which the next check would
  // find.
  await wait(100)
  const asked = requests.mock.calls.map(([address]) => String(address))
  expect(asked.filter((address) => address.includes('grant_type=password'))).toEqual([])
  requests.mockRestore()
  end(new Response(null, { status: 204 }))
  expect(await signingIn).toEqual({ error: null })
  restore()
})

test('a sign-out that gets no answer does not keep the next person out', async () => {
  const app = await startSignedIn(server, 'admin')
  // This answer never comes. signIn itself gives up with an error after 20 s, so a null error
  // shows that the wait for the last session ended sooner.
  const restore = answerInstead('/logout', () => new Promise(() => {}))
  await app.signOut({ source: 'user_action' })
  expect(await app.signIn('engineer@tarvio.test', DEMO_PASSWORD)).toEqual({ error: null })
  restore()
})

test('a role that was changed meanwhile applies once the app comes back to the foreground', async () => {
  const app = await startSignedIn(server, 'engineer')
  const { setAppState } = jest.requireActual<typeof AppState>('@/platform/app-state')
  // Just the answer changes, not the row on the server, so other tests still find an engineer.
  const changed = { ...app.state().profile!, role: 'farm_manager' }
  const restore = answerInstead('/rest/v1/profiles', () => Response.json([changed]))
  setAppState('background')
  setAppState('active')
  await until(() => app.state().profile?.role === 'farm_manager')
  restore()
})

test('a profile that arrives during a sign-out is not stored', async () => {
  const app = await startSignedIn(server, 'admin')
  const { profile } = app.state()
  const { secureStore } = jest.requireActual<typeof SecureStore>('@/platform/secure-store')
  const { loadProfile } = jest.requireActual<typeof LoadProfile>('./load-profile')
  // Taken before the spy replaces it; otherwise the mock would call itself.
  const { removeItem } = secureStore
  jest.spyOn(secureStore, 'removeItem').mockImplementation(async (key) => {
    await removeItem(key)
    // Keeps the removal under way for 200 ms more, so that the profile arrives in the middle of
    // the sign-out.
    await wait(200)
  })
  let signingOut: Promise<void> | undefined
  const restore = answerInstead('/rest/v1/profiles', () => {
    // Starts the sign-out at the moment when the profile request is being answered.
    signingOut = app.signOut({ source: 'user_action' })
    return Response.json([profile])
  })
  await loadProfile(profile!.id)
  await signingOut
  restore()
  // A profile stored after the removal would show up here as a leftover key.
  expect([...storedSecrets.keys()]).toEqual([])
})

test('only the server’s own refusal to renew a session ends it, not a proxy’s page', async () => {
  const app = await startSignedIn(server, 'admin')
  const { hasSessionEnded } = jest.requireActual<typeof State>('./session-state')
  const restore = answerInstead('grant_type=refresh_token', () => {
    // Steps aside after one answer, so a repeated request reaches the real server. The null error
    // below depends on that second attempt.
    restore()
    return new Response('<html>', { status: 403 })
  })
  expect((await app.client.auth.refreshSession()).error).toBeNull()
  expect(hasSessionEnded()).toBe(false)

  // Ends the session on the server without the app's signOut, so the app still holds it when the
  // real refusal comes.
  await app.client.auth.admin.signOut(app.state().session!.access_token, 'global')
  await app.client.auth.refreshSession()
  expect(hasSessionEnded()).toBe(true)
  await app.signOut({ source: 'user_action' })
  await app.signIn(EMAIL, DEMO_PASSWORD)
  // The new session has another refresh token than the refused one.
  expect(hasSessionEnded()).toBe(false)
})

test('a session that is still being restored does not take the next person’s place', async () => {
  const app = await startSignedIn(server, 'admin')
  const { session } = app.state()
  letSessionExpire()
  // Leaves the backup as the one source, so the app has to restore from it.
  storedSecrets.delete(SESSION)
  let answer = (_: Response) => {}
  // The backup's access token is still good in itself, so setSession asks for its user instead of
  // renewing. Holding back that answer keeps the restore unfinished.
  const restore = answerInstead('/auth/v1/user', () => new Promise((resolve) => (answer = resolve)))
  // Going offline and online again makes the app look for its session.
  app.setNetwork(offline)
  app.setNetwork(online)
  await wait(100)
  await app.signOut({ source: 'user_action' })
  const signingIn = app.signIn('engineer@tarvio.test', DEMO_PASSWORD)
  // The sign-in may be waiting for the restore, which is waiting for `answer`. Awaiting it alone
  // could block for good, so the test goes on after a second at most.
  await Promise.race([signingIn, wait(1000)])
  answer(Response.json(session!.user))
  restore()
  expect(await signingIn).toEqual({ error: null })
  await until(() => app.state().profile)
  expect(app.state().profile).toMatchObject({ role: 'engineer' })
  // The late answer for the admin must not have replaced the engineer's stored session.
  expect(JSON.parse(storedSecrets.get(SESSION)!).user.email).toBe('engineer@tarvio.test')
})

test('a session that the client dropped by itself is restored', async () => {
  const app = await startSignedIn(server, 'admin')
  // The client takes this for a broken session, removes it and reports SIGNED_OUT, though nobody
  // signed out.
  storedSecrets.set(SESSION, '{}')
  await app.client.auth.getSession()
  expect(storedSecrets.has(SESSION)).toBe(false)
  // verifyAndSignOut looks after 800 ms and again 2000 ms later before it turns to the backup, so
  // this takes about three seconds.
  await until(() => storedSecrets.has(SESSION))
  expect(app.state()).toMatchObject({
    session: { user: { email: EMAIL } },
    profile: { email: EMAIL },
  })
})

test('a phone whose clock is wrong renews its session no more often than others', async () => {
  // Kept because the mock calls it; Date.now() inside the mock would call itself without end.
  const realNow = Date.now
  const clock = jest.spyOn(Date, 'now').mockImplementation(() => realNow() + 2 * 60 * 60 * 1000)
  const app = await startSignedIn(server, 'admin')
  // Forgets the requests of the sign-in, so that the check below sees just those of the table
  // read.
  answeredAddresses.length = 0
  expect((await app.client.from('farms').select('id')).data).not.toEqual([])
  expect(answeredAddresses.filter((address) => address.includes('refresh_token'))).toEqual([])
  clock.mockRestore()
})

test('without a session a table read fails, instead of returning no rows', async () => {
  const app = await startSignedIn(server, 'admin')
  const readFarms = async () => {
    const { data, error } = await app.client.from('farms').select('id')
    // An empty list gives false, so a read that silently returns no rows differs from both success
    // and an error.
    return error?.message ?? data!.length > 0
  }
  letSessionExpire()
  app.setNetwork(offline)
  expect(await readFarms()).toMatch('OfflineError')

  // A server that fails to renew a session has not refused it.
  app.setNetwork(online)
  // Fails one renewal; the next one reaches the real server and lets the read succeed.
  const restore = answerInstead('grant_type=refresh_token', () => {
    restore()
    return Response.json({}, { status: 500 })
  })
  expect(await readFarms()).toBe(true)

  storedSecrets.clear()
  expect(await readFarms()).toBe('انتهت الجلسة، يرجى تسجيل الدخول مجددًا')
})

test('the app signs somebody out only if the server says that there is no such person', async () => {
  await startSignedIn(server, 'admin')
  // The order matters: the second launch needs the session that the first has left on the phone.
  for (const [answer, staysSignedIn] of [
    [() => Response.json({ message: 'no time' }, { status: 503 }), true],
    [() => Response.json([]), false],
  ] as const) {
    const restore = answerInstead('/rest/v1/profiles', answer)
    // Date stays real, so the skipped time doesn't age the session, and the other two stay real
    // for the traffic with the local server.
    jest.useFakeTimers({ advanceTimers: true, doNotFake: ['Date', 'nextTick', 'setImmediate'] })
    const app = startApp(server)
    await untilStarted(app)
    // Lets 40 s of timers run at once, so that the app's repeated attempts happen within the test.
    await jest.advanceTimersByTimeAsync(40_000)
    jest.useRealTimers()
    expect(app.state().session !== null).toBe(staysSignedIn)
    restore()
  }
})
