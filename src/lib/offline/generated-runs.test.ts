import { startLocalServer } from '../../../testing/local-server'
import { openBooks, type Server } from '../testing/books'
import { generatedRun, type Target } from '../testing/generated-run'
import { openLocalBooks } from '../testing/local-books'

/**
 * Whatever the app called saved or queued must be on the server exactly once, under its account and
 * in its order. `SEED=… RUNS=1 npx jest generated-runs` repeats one run.
 */
const RUNS = Number(process.env.RUNS ?? 1000)
const REAL_RUNS = Math.ceil(RUNS / 40)
const FIRST_SEED = Number(process.env.SEED ?? Date.now() % 1e9)

async function check(
  runs: number,
  accounts: string[],
  targets: Target[],
  open: (run: string) => Server,
) {
  for (let seed = FIRST_SEED; seed < FIRST_SEED + runs; seed++) {
    const { problems, story } = await generatedRun(seed, {
      server: open(`R${seed}`),
      accounts,
      targets,
    })
    if (problems.length) throw new Error([`Seed ${seed}`, ...problems, '', ...story].join('\n'))
  }
}

test(`nothing is lost, doubled or misplaced in ${RUNS} runs from seed ${FIRST_SEED}`, async () => {
  const methods: Target['methods'] = ['apiPost', 'apiPatch', 'apiPut', 'apiDelete']
  const paths = ['/farms/1', '/farms/2', '/farms/1/expenses']
  const targets = paths.map((path) => ({ path, methods }))
  await check(RUNS, ['amal', 'badr', 'salma'], targets, openBooks)
}, 600000)

test(`nor in ${REAL_RUNS} runs against the local server`, async () => {
  const accounts = ['admin', 'engineer', 'branch_manager']
  const server = await startLocalServer()
  try {
    const open = await openLocalBooks(server.url, server.anonKey, accounts)
    await check(REAL_RUNS, accounts, [{ path: '/farms', methods: ['apiPost'] }], open)
  } finally {
    await server.stop()
  }
}, 600000)
