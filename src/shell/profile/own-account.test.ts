/*
 * Runs the functions of `own-account` against a local server and cuts the connection to see how a
 * missing answer is reported. The tests share one server, its data and one client, so what a test
 * stores or whom it signs in as remains for the next. The name and password tests use the employee
 * signed in at the start, while the last test signs in as other people.
 */
import { DEMO_PASSWORD as password } from '../../../server/seed/demo-password'
import { setConnection } from '../../../testing/phone/fake-connection'
import { startLocalServer } from '../../../testing/server/local-server'
import { signedIn } from '../../../testing/server/signed-in'

const email = 'employee@tarvio.test'
const OFFLINE = 'لا يوجد اتصال بالإنترنت'

let server: Awaited<ReturnType<typeof startLocalServer>>
let supabase: ReturnType<(typeof import('@/lib/supabase'))['getSupabase']>
let account: typeof import('./own-account')

beforeAll(async () => {
  server = await startLocalServer()
  const { url, anonKey } = server
  // `doMock` is not hoisted as `jest.mock` is, so it can use the address and key of the server
  // that has just started. The modules under test have to be loaded after it, which is why the top
  // of the file takes only their types.
  jest.doMock('@/lib/settings', () => ({
    settings: { apiUrl: `${url}/api`, uploadUrl: `${url}/_api`, projectUrl: url, anonKey },
  }))
  account = jest.requireActual('./own-account')
  supabase = jest.requireActual<typeof import('@/lib/supabase')>('@/lib/supabase').getSupabase()
  await supabase.auth.signInWithPassword({ email, password })
})
// The client itself reports every request that fails.
beforeEach(() => jest.spyOn(console, 'error').mockImplementation())
// A test that fails between 'cut' and 'open' would otherwise leave the next one offline.
afterEach(() => setConnection('open'))
afterAll(async () => {
  // The client's refresh timer would otherwise keep running after the tests.
  await supabase.auth.stopAutoRefresh()
  await server.stop()
})

const storedNames = async () => {
  const { data } = await supabase.from('profiles').select('full_name').eq('email', email)
  return data
}

test('a name is stored on the person’s own row, or the error says why not', async () => {
  await account.saveOwnName('سعد')
  expect(await storedNames()).toEqual([{ full_name: 'سعد' }])

  setConnection('cut')
  await expect(account.saveOwnName('فهد')).rejects.toThrow(OFFLINE)
  setConnection('open')
  // The old name shows that the write made offline never reached the table.
  expect(await storedNames()).toEqual([{ full_name: 'سعد' }])
})

test('a password changes only with the current one, and a missing answer is not taken for a wrong one', async () => {
  const change = (current: string) =>
    account.changeOwnPassword({ email, current, next: 'another-12' })
  await expect(change('wrong')).rejects.toThrow('كلمة المرور الحالية غير صحيحة')
  // The password is right this time, so only the lost connection can cause the error.
  setConnection('cut')
  await expect(change(password)).rejects.toThrow(OFFLINE)
  setConnection('open')

  await change(password)
  const { auth } = supabase
  // The old password has to stop working; a change that merely reported success would fail here.
  expect((await auth.signInWithPassword({ email, password })).error).not.toBeNull()
  // Typed on a keyboard with Arabic digits.
  await account.changeOwnPassword({ email, current: 'another-١٢', next: 'a-third-one' })
  expect((await auth.signInWithPassword({ email, password: 'a-third-one' })).error).toBeNull()
})

test('what is deleted with an account follows from its place in the company; if that is unknown, the worst is assumed', async () => {
  // The subscriber creates a second farm manager, which gives the company a manager who is not its
  // linked login.
  const { ask } = await signedIn(server, 'subscriber')
  const second = { email: 'second@tarvio.test', password, role: 'farm_manager' }
  await ask('POST', '/api/users', second)
  const endingOf = async (name: string) => {
    await supabase.auth.signInWithPassword({ email: `${name}@tarvio.test`, password })
    const { data } = await supabase.from('profiles').select().eq('email', `${name}@tarvio.test`)
    // The same row is judged twice, so a difference between the two results can only come from the
    // connection.
    const ending = await account.endingOf(data![0])
    setConnection('cut')
    const unanswered = await account.endingOf(data![0])
    setConnection('open')
    return [ending, unanswered]
  }
  // The role alone decides here, so no query is made and the cut changes nothing.
  expect(await endingOf('engineer')).toEqual(['account', 'account'])
  // A null `subscription_id` settles it, again without a query.
  expect(await endingOf('farm_manager')).toEqual(['login', 'login'])
  expect(await endingOf('subscriber')).toEqual(['subscription', 'subscription'])
  // With an answer, the linked login is seen to be someone else's and only this account ends.
  // Without one, `endingOf` falls back to 'subscription'.
  expect(await endingOf('second')).toEqual(['account', 'subscription'])
})
