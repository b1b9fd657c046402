import { runInThisContext } from 'node:vm'
import { fireEvent, render, screen } from '@testing-library/react-native'
import { ExpoRoot } from 'expo-router'
import { getMockContext } from 'expo-router/build/testing-library/mock-config'
import type { TestInstance } from 'test-renderer'
import WebSocket from 'ws'
import type * as SignOut from '@/lib/session/sign-out'
import { settings } from '@/lib/settings'
import { setAppState } from './phone/platform/app-state'

jest.mock('@/platform/app-state', () => jest.requireActual('./phone/platform/app-state'))
jest.mock('@/platform/database', () => jest.requireActual('./phone/platform/database'))
jest.mock('@/platform/network', () => jest.requireActual('./phone/platform/network'))
jest.mock('@/platform/notifications', () => jest.requireActual('./phone/platform/notifications'))
jest.mock('@/platform/secure-store', () => jest.requireActual('./phone/platform/secure-store'))
jest.requireActual('react-native-gesture-handler/jestSetup')
jest.requireActual('@shopify/flash-list/jestSetup')
jest.mock('expo-linking', () => ({
  ...jest.requireActual('expo-linking'),
  createURL: (path: string) => `tarvio://${path}`,
}))

/** Only what is broken takes this long, however busy the machine is. */
const TIMEOUT_MS = 60_000

/** The route files, as the router gets them. */
export const routeFiles = getMockContext('src/app')

let underWay = 0
let hasEnded = false

/** The preset's `fetch` needs native code. That of Node.js is not among the test's own globals. */
export function connect() {
  const { fetch, Headers, Request, Response, AbortController }: typeof globalThis =
    runInThisContext('globalThis')
  const counted: typeof fetch = async (...request) => {
    if (hasEnded) return new Promise(() => {})
    underWay++
    try {
      const answer = await fetch(...request)
      await answer.clone().arrayBuffer()
      if (answer.status >= 500) console.error(`${request[0]} answers ${answer.status}`)
      return answer
    } finally {
      underWay--
    }
  }
  Object.assign(globalThis, { Headers, Request, Response, AbortController, WebSocket })
  globalThis.fetch = counted
}

/** Collects the app's timers, which would outlast the test. Returns a function that stops them all. */
function watchTimers() {
  const timers: ReturnType<typeof setTimeout>[] = []
  for (const name of ['setTimeout', 'setInterval'] as const) {
    const start = globalThis[name] as (...given: unknown[]) => (typeof timers)[number]
    const watched = (...given: unknown[]) => {
      const timer = start(...given)
      if (hasEnded) clearTimeout(timer)
      else timers.push(timer)
      return timer
    }
    Object.assign(globalThis, { [name]: watched })
  }
  return () => timers.forEach(clearTimeout)
}

/** Starts the whole app, as Android draws it, against a local server. */
export async function launchApp({ url, anonKey }: { url: string; anonKey: string }) {
  connect()
  const stopTimers = watchTimers()
  // `lib/api` reads its address as soon as it is imported, so no test may import it before.
  Object.assign(settings, {
    apiUrl: `${url}/api`,
    uploadUrl: `${url}/_api`,
    projectUrl: url,
    anonKey,
  })
  // Compiling takes long and stops everything: it must not count against the app's time limits.
  routeFiles.keys().forEach(routeFiles)
  // Otherwise React would warn of each answer, because none arrives within `act`.
  Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: false })
  const open = async () => {
    const { unmount } = await render(<ExpoRoot context={routeFiles} location="/" />)
    await settled()
    return unmount
  }
  let unmount = await open()
  const session = jest.requireActual<typeof SignOut>('@/lib/session/sign-out')
  const signOut = () => session.signOut({ source: 'user_action' })
  return {
    signOut,
    /** Removes the screens, as Android does in the background, and opens the app again. */
    async restart() {
      setAppState('background')
      await unmount()
      setAppState('active')
      unmount = await open()
    },
    async end() {
      await signOut()
      await until(() => underWay === 0)
      await unmount()
      hasEnded = true
      stopTimers()
    },
  }
}

type Wanted = (element: TestInstance) => boolean

export const named =
  (name: string): Wanted =>
  (element) =>
    element.props.accessibilityLabel === name
export const ofRole =
  (role: string): Wanted =>
  (element) =>
    element.props.accessibilityRole === role

function allIn(element: TestInstance, wanted: Wanted): TestInstance[] {
  if (element.props['aria-hidden']) return []
  const below = element.children.flatMap((child) =>
    typeof child === 'string' ? [] : allIn(child, wanted),
  )
  return wanted(element) ? [element, ...below] : below
}

export const topSheet = () => allIn(screen.container, ({ type }) => type === 'Modal').at(-1)

/** The elements that somebody sees: on the open sheet, or else on the screen. */
export const inSight = (wanted: Wanted, within = topSheet() ?? screen.container) =>
  allIn(within, wanted)

const pause = () => new Promise((resolve) => setTimeout(resolve, 15))

export async function until(holds: () => unknown) {
  const end = Date.now() + TIMEOUT_MS
  while (!holds()) {
    if (Date.now() > end) throw new Error(`Waited in vain for ${holds}`)
    await pause()
  }
}

const isLoading = () =>
  underWay > 0 || inSight(({ type }) => type === 'ActivityIndicator').length > 0

/** Waits until all is read and drawn. One answer may lead to the next request, a few turns later. */
export async function settled() {
  let calm = 0
  await until(() => (calm = isLoading() ? 0 : calm + 1) > 3)
  if (inSight(named('إعادة المحاولة الآن')).length > 0) console.error('Something failed to load.')
}

export async function press(control: TestInstance) {
  await fireEvent.press(control)
  await settled()
}
