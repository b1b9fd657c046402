/*
 * Tours the whole app as its users would, against a local server. One app stays mounted through
 * all tests, so they run in order and each continues from the screen and account the last one
 * left. The routes come from the route files and are shared out among the roles, and each screen
 * is opened together with its first record and its tabs. `person` and `place` follow the tour, so
 * that a console error can name where it arose; any such error fails the test it came in. The last
 * group changes what `fetch` does to try photos on a bad connection and after a restart.
 */
import '@testing-library/react-native/dont-cleanup-after-each'
import { format } from 'node:util'
import { act, fireEvent, screen } from '@testing-library/react-native'
import { type Href, router } from 'expo-router'
import { store } from 'expo-router/build/global-state/router-store'
import type { TestInstance } from 'test-renderer'
import { ROLE_MODULES } from '@/lib/roles'
import { showAlert } from '@/platform/alert'
import { takePhoto } from '@/platform/pickers'
import { getRoleDefaultRoute, SEGMENT_MODULES } from '@/shell/navigation/landing-routes'
import { mayOpenScreen } from '@/shell/navigation/route-access'
import { DEMO_PASSWORD } from '../server/seed/demo-password'
import { seedId } from '../server/seed/rows'
import {
  inSight,
  launchApp,
  named,
  ofRole,
  press,
  routeFiles,
  settled,
  topSheet,
  until,
} from './android-app'
import { startLocalServer } from './server/local-server'

jest.mock('@/platform/alert', () => ({ showAlert: jest.fn() }))
jest.mock('@/platform/post-with-progress', () =>
  jest.requireActual('./phone/platform/post-with-progress'),
)
jest.mock('@/platform/files', () => ({
  ...jest.requireActual('@/platform/files'),
  readFileSize: async () => 2,
  readFileAsBase64: async () => 'aGk=',
}))
jest.mock('@/platform/pickers', () => ({
  askForCameraAccess: async () => true,
  takePhoto: jest.fn(),
}))
jest.mock('@/platform/kept-photos', () => ({
  keepPhoto: async ({ uri }: { uri: string }) => uri.replace('cache', 'documents'),
  deletePhoto: () => {},
  deleteOtherPhotos: () => {},
  readPendingPhoto: async () => 'file:///cache/pending.jpg',
}))

// Ten minutes, for each test and each hook.
jest.setTimeout(600_000)

/** Such as "/(app)/farms". */
const routes = routeFiles
  .keys()
  .map((file) => file.slice(1).replace(/(\/index)?\.tsx?$/, '') || '/')
  .filter((route) => !route.endsWith('/_layout'))

const isSignedInRoute = (route: string) => route.startsWith('/(app)/')

/** The records that these screens show. */
const PARAMETERS: Record<string, string> = {
  '/(app)/branch-detail': `?branchId=${seedId('branch riyadh')}`,
  '/(app)/investor-farm-detail': `?farmId=${seedId('farm مزرعة الوفاء')}`,
}

/** These roles see shared screens differently, so each opens all of its own. The others open what is left. */
const MAIN_ROLES = ['super_admin', 'employee', 'investor']

/** A screen without a module belongs to the administrator, and to the role in its name. */
function isFor(role: string, route: string) {
  const name = route.replace('/(app)/', '')
  // The server answers this page only to the farm's owner.
  if (name === 'investor-farm-detail') return role === 'investor'
  // With a module, the app's own access rule decides. Without one, the name does: a name that
  // begins with `employee` is for that role and the administrator.
  return name in SEGMENT_MODULES
    ? mayOpenScreen(route, role, null)
    : role === 'super_admin' || name.startsWith(role)
}

const routesOf = (role: string) =>
  routes.filter((route) => isSignedInRoute(route) && isFor(role, route))

const tours = MAIN_ROLES.map((role) => ({ role, routes: routesOf(role) }))
// `tours` grows during the loop, so a route left over by the main roles goes to the first other
// role that may open it, and to no later one.
for (const role of Object.keys(ROLE_MODULES)) {
  const left = routesOf(role).filter((route) => !tours.some(({ routes }) => routes.includes(route)))
  if (left.length > 0) tours.push({ role, routes: left })
}

let server: Awaited<ReturnType<typeof startLocalServer>>
let app: Awaited<ReturnType<typeof launchApp>>
let person: string
let place = 'the start'
const errors: string[] = []

beforeAll(async () => {
  // The place is noted when the error arises, because the tour has often moved on by the time the
  // test ends.
  jest.spyOn(console, 'error').mockImplementation((...words) => {
    errors.push(`${place}: ${format(...words)}`)
  })
  jest.spyOn(console, 'info').mockImplementation()
  server = await startLocalServer()
  app = await launchApp(server)
})
afterEach(() => {
  // Otherwise the mocks of native code would keep the arguments of every call in memory.
  jest.clearAllMocks()
  // `splice` empties the list as it reads it, so an error fails one test and not all those after
  // it.
  expect(errors.splice(0)).toEqual([])
})
afterAll(async () => {
  await app.end()
  await server.stop()
})

/**
 * The router's path leaves out the group, so `/farms` becomes `/(app)/farms` and can be compared
 * with `routes`.
 */
const currentRoute = () => `/(app)${store.getRouteInfo().pathname}`

async function signInAs(role: string) {
  person = role
  place = `signing in as ${role}`
  await app.signOut()
  // The fields exist only once signing out has led to the login page.
  await until(() => store.getRouteInfo().pathname === '/login')
  await fireEvent.changeText(screen.getByLabelText(/^البريد الإلكتروني/), `${role}@tarvio.test`)
  await fireEvent.changeText(screen.getByLabelText(/^كلمة المرور/), DEMO_PASSWORD)
  await press(screen.getByRole('button', { name: 'تسجيل الدخول' }))
  // Tabs in sight show that the signed-in part of the app has opened.
  await until(() => inSight(ofRole('tab')).length > 0)
  await settled()
}

async function open(route: string) {
  place = route
  // The parameters go only to the router; `place` and the comparisons use the bare route.
  await act(() => router.push((route + (PARAMETERS[route] ?? '')) as Href))
  await settled()
}

/** Many screens lead to a farm's page, but each person opens the same tabs only once. */
const passedBars = new Set<string>()

/** Opens every visible tab, and the tabs within them. Returns their names. */
async function openTabs(): Promise<string[]> {
  const from = place
  const nameOf = (tab: TestInstance): string => tab.props.accessibilityLabel
  // The tabs are collected before any is pressed, since pressing one changes what is in sight.
  const tabs = inSight(ofRole('tablist')).flatMap((bar) => {
    const own = inSight(ofRole('tab'), bar)
    const key = `${person} ${own.map(nameOf)}`
    // The bar at the bottom leads to other screens; it alone does not scroll.
    if (bar.type === 'View' || passedBars.has(key)) return []
    // Marked before its tabs are pressed. Otherwise the call for the first tab would find the same
    // bar again and never end.
    passedBars.add(key)
    return own
  })
  const names = []
  for (const tab of tabs) {
    place = `${from} › ${nameOf(tab)}`
    await press(tab)
    // After each press the search starts again, and finds only the bars that this tab has brought
    // into sight.
    names.push(nameOf(tab), ...(await openTabs()))
  }
  place = from
  return names
}

/** Only a card is a button without a label, because its texts name it. */
const cards = () => inSight(ofRole('button')).filter(({ props }) => !props.accessibilityLabel)

/** Opens the first record of a list and its tabs, and closes it with the phone's back key. */
async function openRecord() {
  // An empty list is no failure: there is just nothing to open.
  const [card] = cards()
  if (!card) return []
  const from = place
  place += ' › a record'
  await press(card)
  const tabs = await openTabs()
  const sheet = topSheet()
  // A record may open as a page instead of a sheet. Then nothing is closed here, and the caller
  // has to check where it is.
  if (sheet) await fireEvent(sheet, 'requestClose')
  await until(() => !topSheet())
  place = from
  return tabs
}

// Guards the tours themselves: a new screen that no role's tour includes fails here instead of
// going untested.
test('every route is open to some role', () => {
  const toured = tours.flatMap(({ routes }) => routes)
  expect(routes.filter((route) => isSignedInRoute(route) && !toured.includes(route))).toEqual([])
})

// These come before the groups below, whose hooks sign in, so nobody is signed in yet.
test.each(routes.filter((route) => !isSignedInRoute(route)))('%s before signing in', open)

describe('every tab of a farm', () => {
  beforeAll(() => signInAs('super_admin'))

  test.each([
    ['مزارع الإدارة', 'مزرعة الوفاء', 'الثروة الحيوانية'],
    ['مزارع التأسيس', 'مزرعة الفجر الجديد', 'البنية التحتية'],
  ])('%s', async (kind, farm, oneTab) => {
    await open('/(app)/farms')
    await press(inSight(named(kind))[0]!)
    await fireEvent.changeText(screen.getByPlaceholderText('بحث في المزارع...'), farm)
    // Waits until the search has narrowed the list to this farm, because `openRecord` takes
    // whichever card comes first.
    await until(() => cards().length === 1 && inSight(named(`تعديل ${farm}`)).length === 1)
    place = farm
    // The names include those of tabs within tabs, so the expected one may lie at any depth.
    expect(await openRecord()).toContain(oneTab)
  })
})

// Android ends a screen for mistakes that the browser forgives, such as a text outside `Text`.
describe.each(tours)('$role', ({ role, routes }) => {
  beforeAll(() => signInAs(role))

  test.each(routes)('%s', async (route) => {
    await open(route)
    const opened = currentRoute()
    // Whoever may not open a screen is sent to the first one of their role.
    if (route !== getRoleDefaultRoute(role)) expect(opened).not.toBe(getRoleDefaultRoute(role))
    await openRecord()
    // A card may have led to another screen.
    if (currentRoute() === opened) await openTabs()
  })
})

describe('photos from the camera', () => {
  // `carriesPhotos` decides whether uploads get through, and `saved` collects the bodies of the
  // PATCH requests.
  const connection = { carriesPhotos: true, saved: [] as object[] }
  // An uploaded photo has a web address; one that is only on the phone begins with `file:` and
  // would not match.
  const stored = expect.stringMatching(/^http.*\.jpg$/)

  beforeAll(async () => {
    await signInAs('employee')
    // Taken before the spy is set, since the spy would otherwise call itself.
    const send = globalThis.fetch
    jest.spyOn(globalThis, 'fetch').mockImplementation(async (address, request) => {
      // Only the upload fails, as it does without a connection; other requests still reach the
      // server.
      if (String(address).endsWith('/file.php') && !connection.carriesPhotos)
        throw new TypeError('Network request failed')
      if (request?.method === 'PATCH') connection.saved.push(JSON.parse(String(request.body)))
      return send(address, request)
    })
  })
  // Each test sees only its own saves. `carriesPhotos` is not reset, so a test that turns it off
  // must turn it on again.
  beforeEach(() => void (connection.saved = []))
  afterAll(() => jest.mocked(globalThis.fetch).mockRestore())

  const answer = async (text: string) => {
    // Answers the latest alert by the text of its button. Calls are cleared after each test, so an
    // alert must have come up in the same one.
    const [, , buttons] = jest.mocked(showAlert).mock.lastCall!
    await act(() => void buttons.find((button) => button.text === text)!.onPress!())
    await settled()
  }
  // What the camera gives must be set on `takePhoto` beforehand.
  const photograph = async () => {
    await press(inSight(named('إضافة صورة'))[0]!)
    await answer('التقاط صورة')
  }
  const report = async (notes: string) => {
    await open('/(app)/my-tasks')
    await press(inSight(named('تحديث الحالة'))[0]!)
    await fireEvent.changeText(inSight(named('ملاحظات'))[0]!, notes)
  }
  // Undefined while no such field is in sight, so it can be polled until the form is back.
  const notesInSight = () => inSight(named('ملاحظات'))[0]?.props.value

  test('a photo that fails to upload stays, and a save asks before it leaves the photo out', async () => {
    // Warnings stay silent from here on, but errors still fail the test.
    jest.spyOn(console, 'warn').mockImplementation()
    connection.carriesPhotos = false
    const photo = { uri: 'file:///cache/one.jpg', name: 'one.jpg', mimeType: null, size: null }
    jest.mocked(takePhoto).mockResolvedValueOnce(photo)
    await report('تم الري')
    await photograph()
    await press(inSight(named('تحديث الحالة'))[0]!)
    expect(jest.mocked(showAlert).mock.lastCall![0]).toBe('صور لم تُرفع')
    // The alert is still unanswered, and until then nothing may have been sent.
    expect(connection.saved).toEqual([])

    connection.carriesPhotos = true
    // Retrying uploads the photo that stayed in the form, so the next save goes through without
    // asking.
    await press(inSight(named('إعادة رفع الصورة 1'))[0]!)
    await press(inSight(named('تحديث الحالة'))[0]!)
    await until(() => !topSheet())
    // The lists must match in length too: exactly one save, with exactly one photo.
    expect(connection.saved).toMatchObject([{ notes: 'تم الري', images: [stored] }])
  })

  test('a form comes back with its photo after the phone ended the app', async () => {
    // The camera never answers, so the app ends while it still waits for the photo. After the
    // restart the photo can come only from `readPendingPhoto`.
    jest.mocked(takePhoto).mockReturnValueOnce(new Promise(() => {}))
    await report('تم التسميد')
    await photograph()
    await app.restart()
    expect(jest.mocked(showAlert).mock.lastCall![0]).toBe('نموذج لم يُحفظ')
    await answer('متابعة')
    // The notes must return as well, not just the form.
    await until(() => notesInSight() === 'تم التسميد')
    await settled()
    await press(inSight(named('تحديث الحالة'))[0]!)
    await until(() => !topSheet())
    // This test takes one photo but expects two, so it relies on the test before it, which saved
    // the other.
    expect(connection.saved).toMatchObject([{ notes: 'تم التسميد', images: [stored, stored] }])
  })

  test('the completion of a service comes back with its photo', async () => {
    jest.mocked(takePhoto).mockReturnValueOnce(new Promise(() => {}))
    await open('/(app)/employee-dashboard')
    // Compares only the beginning of the label, so whatever follows it does not matter.
    const services = ({ props }: TestInstance) =>
      /^الخدمات الزراعية/.test(String(props.accessibilityLabel))
    await press(inSight(services)[0]!)
    await press(inSight(named('زراعة مصدات رياح')).at(-1)!)
    await press(inSight(named('✓ إتمام الخدمة'))[0]!)
    await photograph()
    await app.restart()
    await answer('متابعة')
    // Here the form is a sheet without notes to compare, so its return is the sign to wait for.
    await until(() => !!topSheet())
    await settled()
    await press(inSight(named('تأكيد الإتمام'))[0]!)
    await until(() => !topSheet())
    expect(connection.saved).toMatchObject([{ status: 'completed', images: [stored] }])
  })
})
