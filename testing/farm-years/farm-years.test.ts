/*
 * Plays random entries on one farm after another against a local server and compares the screens
 * with the expected figures as it goes. The seed settles each farm's random choices, and a failure
 * lists the seed, the differences and the writes sent so far.
 */
import { startLocalServer } from '../server/local-server'
import { FIRST_SEED } from '../offline-runs/random'
import { signedIn } from '../server/signed-in'
import { ENTRIES } from './entries'
import { createFarm } from './farm'
import { findFaults } from './screens'

// These only draw screens, and the test needs nothing but figures.
jest.mock('@/ui/photos/photo-strip', () => ({}))
jest.mock('@/features/stock', () => ({}))

const RUNS = Number(process.env.RUNS ?? 12)

let server: Awaited<ReturnType<typeof startLocalServer>>
beforeAll(async () => {
  server = await startLocalServer()
})
afterAll(() => server.stop())

test(`every screen shows what was entered, on ${RUNS} farms from seed ${FIRST_SEED}`, async () => {
  const people = [await signedIn(server, 'admin'), await signedIn(server, 'engineer')] as const
  const investor = await signedIn(server, 'investor')
  for (let seed = FIRST_SEED; seed < FIRST_SEED + RUNS; seed++) {
    const sent: string[] = []
    const check = (faults: string[]) => {
      if (faults.length === 0) return
      throw new Error([`Seed ${seed}`, ...faults, '', ...sent].join('\n'))
    }
    const farm = await createFarm(seed, people, investor)
    for (let step = farm.random.between(15, 40); step >= 0; step--) {
      const write = await farm.random.one(ENTRIES)(farm)
      if (write) {
        const { method = 'POST', path, body } = write
        // Null fields are left out to keep the list of writes short.
        const filled = JSON.stringify(body, (_, value) => value ?? undefined)
        // Noted before it is sent, so a refused write is the last one in the list.
        sent.push(`${method} ${path} ${filled}`)
        await farm.send(write).catch(({ message }) => check([message]))
      }
      // Counting down to 0 ensures a check after the last step: from 23, checks come at 20, 10 and
      // 0.
      if (step % 10 === 0) check(await findFaults(farm))
    }
    // Otherwise the company's key figures would take longer with each farm.
    await farm.send({ method: 'DELETE', path: `/farms/${farm.id}` })
  }
}, 1_800_000)
