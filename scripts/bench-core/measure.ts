import '../../testing/setup-core'
import { startLocalServer } from '../../testing/local-server'

const WRITES = 1000
const LIMIT = 1.5

async function timed(work: () => Promise<unknown>) {
  const start = performance.now()
  await work()
  return performance.now() - start
}

const median = (times: number[]) => times.sort((a, b) => a - b)[Math.floor(times.length / 2)]!
const ms = (time: number) => `${time.toFixed(time < 10 ? 2 : 0)} ms`

/** Signs in to a server of its own; the core reads its settings when it is loaded. */
async function loadCore(url: string, anonKey: string) {
  Object.assign(process.env, {
    EXPO_PUBLIC_API_URL: `${url}/api`,
    EXPO_PUBLIC_PROJECT_URL: url,
    EXPO_PUBLIC_ANON_KEY: anonKey,
  })
  const { getSupabase } = await import('@/lib/supabase')
  const { data, error } = await getSupabase().auth.signInWithPassword({
    email: 'admin@tarvio.test',
    password: process.env.DEMO_PASSWORD ?? 'tarvio-demo',
  })
  if (error) throw error
  const { setCurrentUser } = await import('@/lib/account')
  setCurrentUser(data.user.id)
  return {
    token: data.session.access_token,
    ...(await import('@/lib/api')),
    ...(await import('@/lib/offline/store')),
    ...(await import('@/lib/offline/replay')),
    // What the paths of this program lead to in place of the phone's own.
    ...(await import('../../testing/platform/network')),
  }
}

type Core = Awaited<ReturnType<typeof loadCore>>

/** The same requests from the queue and by hand, in turns, so that both meet the same machine. */
async function measureReplay(core: Core) {
  const farms = await core.apiGet<{ data: { id: string }[] }>('/farms')
  const path = `/farms/${farms.data[0]!.id}`
  const send = (note: string) =>
    fetch(core.API_BASE + path, {
      method: 'PATCH',
      headers: {
        'Content-Type': 'application/json',
        'Idempotency-Key': note,
        Authorization: `Bearer ${core.token}`,
      },
      body: JSON.stringify({ notes: note }),
    }).then((answer) => answer.text())

  let replayed = 0
  let direct = 0
  const turns = 10
  for (let turn = 0; turn < turns; turn++) {
    const notes = Array.from({ length: WRITES / turns }, (_, index) => `${turn}-${index}`)
    core.setNetwork({ connected: false, reachable: false })
    for (const note of notes) await core.apiPatch(path, { notes: `queued ${note}` })
    core.setNetwork({ connected: true, reachable: true })
    replayed += await timed(core.replayMutations)
    direct += await timed(async () => {
      for (const note of notes) await send(`direct ${note}`)
    })
  }
  const left = (await core.getPendingMutationCount()) + (await core.getFailedMutationCount())
  if (left) throw new Error(`${left} writes were not sent`)
  const ratio = replayed / direct
  console.log(
    `Replay of ${WRITES} queued writes: ${ms(replayed)}; the same requests alone: ${ms(direct)}; ` +
      `ratio ${ratio.toFixed(2)} (limit ${LIMIT})`,
  )
  return ratio <= LIMIT
}

async function measureCache({ apiGet, cacheGet, cacheSet }: Core) {
  const { data } = await apiGet<{ data: object[] }>('/farms')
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
    const isFastEnough = await measureReplay(core)
    await measureCache(core)
    process.exitCode = isFastEnough ? 0 : 1
  } finally {
    await server.stop()
  }
}

measure().then(
  () => process.exit(),
  (error) => {
    console.error(error)
    process.exit(1)
  },
)
