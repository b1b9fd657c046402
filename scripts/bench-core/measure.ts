/*
 * Measures the app's core against a local server started for this run: how long the replay of a
 * queue of offline writes takes beside the same requests sent directly, and how long a large
 * cached list takes to read beside parsing its JSON. The core is loaded after the server has
 * started, because it needs the server's address and key. All measurements share that one core,
 * its signed-in user and its network state. Just the two replay ratios decide the exit status.
 */
import '../../testing/jest/setup-core'
import { DEMO_PASSWORD } from '../../server/seed/demo-password'
import { startLocalServer } from '../../testing/server/local-server'

const WRITES = 1000
const LIMIT = 1.5

async function timed(work: () => Promise<unknown>) {
  const start = performance.now()
  await work()
  return performance.now() - start
}

/**
 * Sorts the given array in place, so callers that still need the order must pass a copy, as
 * `slice` does below. With an even length it takes the upper middle: index 50 of 100.
 */
const median = (times: number[]) => times.sort((a, b) => a - b)[Math.floor(times.length / 2)]!
const ms = (time: number) => `${time.toFixed(time < 10 ? 2 : 0)} ms`

/** Loads the core and signs in. The settings come first: the core reads them when it is loaded. */
async function loadCore(url: string, anonKey: string) {
  Object.assign(process.env, {
    EXPO_PUBLIC_API_URL: `${url}/api`,
    EXPO_PUBLIC_PROJECT_URL: url,
    EXPO_PUBLIC_ANON_KEY: anonKey,
  })
  const { getSupabase } = await import('@/lib/supabase')
  const { data, error } = await getSupabase().auth.signInWithPassword({
    email: 'admin@tarvio.test',
    password: DEMO_PASSWORD,
  })
  if (error) throw error
  const { setCurrentUser } = await import('@/lib/account')
  setCurrentUser(data.user.id)
  return {
    token: data.session.access_token,
    ...(await import('@/lib/api')),
    ...(await import('@/lib/offline/store')),
    ...(await import('@/lib/offline/replay')),
    // The `paths` of this folder's tsconfig.json replace the phone's own module with this one.
    ...(await import('../../testing/phone/platform/network')),
  }
}

type Core = Awaited<ReturnType<typeof loadCore>>

type Writes = {
  name: string
  method: 'POST' | 'PATCH'
  path: string
  bodyOf: (note: string) => object
}

/**
 * The same requests from one long queue and by hand. Half of those by hand go before the replay and
 * half after it, so that both meet the same machine and equally full tables.
 */
async function measureReplay(core: Core, { name, method, path, bodyOf }: Writes) {
  // The mark and the index make each body different, such as `queued 0` and `queued 1`, so each
  // write carries a new value.
  const bodies = (mark: string, length: number) =>
    Array.from({ length }, (_, index) => bodyOf(`${mark} ${index}`))
  const sendByHand = (mark: string) =>
    timed(async () => {
      for (const body of bodies(mark, WRITES / 2)) {
        // A new key for each request marks it as a write of its own, not as a repeat of an earlier
        // one.
        const headers = {
          'Content-Type': 'application/json',
          'Idempotency-Key': crypto.randomUUID(),
          Authorization: `Bearer ${core.token}`,
        }
        const request = { method, headers, body: JSON.stringify(body) }
        // Reading the answer to its end keeps the requests strictly one after another and counts
        // the whole exchange.
        await (await fetch(core.API_BASE + path, request)).text()
      }
    })

  const save = method === 'POST' ? core.apiPost : core.apiPatch
  const saves: number[] = []
  // While the network is off, the saves below go to the queue, and each is timed by itself to show
  // whether saving slows down as the queue grows. Switching it on again has to come before the
  // replay.
  core.setNetwork({ connected: false, reachable: false })
  for (const body of bodies('queued', WRITES)) saves.push(await timed(() => save(path, body)))
  core.setNetwork({ connected: true, reachable: true })
  const before = await sendByHand('before')
  const replayed = await timed(core.replayMutations)
  const direct = before + (await sendByHand('after'))

  // Writes still pending or failed would make the replay look faster than it was, so no ratio is
  // given then.
  const left = (await core.getPendingMutationCount()) + (await core.getFailedMutationCount())
  if (left) throw new Error(`${left} writes were not sent`)
  const ratio = replayed / direct
  console.log(
    `Replay of ${WRITES} queued ${name}: ${ms(replayed)}; the same requests alone: ${ms(direct)}; ` +
      `ratio ${ratio.toFixed(2)} (limit ${LIMIT}). One of the first hundred saves: ` +
      `${ms(median(saves.slice(0, 100)))}; of the last: ${ms(median(saves.slice(-100)))}`,
  )
  // Replaying in 3 s what takes 2 s directly gives 1.5, which still passes.
  return ratio <= LIMIT
}

async function measureReplays(core: Core) {
  const farms = await core.apiGet<{ data: { id: string }[] }>('/farms')
  const farm = `/farms/${farms.data[0]!.id}`
  // Both replays are awaited before their results are joined, so the second is measured and
  // printed even when the first is too slow.
  const changes = await measureReplay(core, {
    name: 'changes of one record',
    method: 'PATCH',
    path: farm,
    bodyOf: (notes) => ({ notes }),
  })
  const creations = await measureReplay(core, {
    name: 'creations on one path',
    method: 'POST',
    path: `${farm}/warehouse`,
    bodyOf: (name) => ({ name, category: 'feed', unit: 'bag', quantity: 20 }),
  })
  return changes && creations
}

async function measureCache({ apiGet, cacheGet, cacheSet }: Core) {
  const { data } = await apiGet<{ data: object[] }>('/farms')
  // Repeats the server's farms until there are 1,000: with 3 of them, entry 4 is a copy of farm 1,
  // told apart by its `index`.
  const farms = Array.from({ length: 1000 }, (_, index) => ({
    ...data[index % data.length],
    index,
  }))
  const text = JSON.stringify(farms)
  await cacheSet('farms', farms)
  const read: number[] = []
  const parsed: number[] = []
  for (let turn = 0; turn < 50; turn++) {
    read.push(await timed(() => cacheGet('farms')))
    parsed.push(await timed(async () => JSON.parse(text)))
  }
  console.log(
    `Cached list of 1,000 farms (${Math.round(text.length / 1024)} kB): ${ms(median(read))}; ` +
      `parsing its JSON alone: ${ms(median(parsed))}`,
  )
}

async function measure() {
  const server = await startLocalServer()
  try {
    const core = await loadCore(server.url, server.anonKey)
    const isFastEnough = await measureReplays(core)
    await measureCache(core)
    process.exitCode = isFastEnough ? 0 : 1
  } finally {
    // Runs after a failed measurement too, before the error reaches the handler below.
    await server.stop()
  }
}

// `process.exit()` without a status keeps the `exitCode` set above, and ends the process even if
// something still holds it open.
measure().then(
  () => process.exit(),
  (error) => {
    console.error(error)
    process.exit(1)
  },
)
