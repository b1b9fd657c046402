import { openBooks } from '../testing/books'
import { generatedRun } from '../testing/generated-run'

/**
 * Whatever the app called saved or queued must be on the server exactly once, under its account and
 * in its order. `SEED=… RUNS=1 npx jest generated-runs` repeats one run.
 */
const RUNS = Number(process.env.RUNS ?? 1000)
const FIRST_SEED = Number(process.env.SEED ?? Date.now() % 1e9)

const methods = ['apiPost', 'apiPatch', 'apiPut', 'apiDelete'] as const
const targets = ['/farms/1', '/farms/2', '/farms/1/expenses'].map((path) => ({
  path,
  methods: [...methods],
}))

test(`nothing is lost, doubled or misplaced in ${RUNS} runs from seed ${FIRST_SEED}`, async () => {
  for (let seed = FIRST_SEED; seed < FIRST_SEED + RUNS; seed++) {
    const world = { server: openBooks(), accounts: ['amal', 'badr', 'salma'], targets }
    const { problems, story } = await generatedRun(seed, world)
    if (problems.length) throw new Error([`Seed ${seed}`, ...problems, '', ...story].join('\n'))
  }
}, 600000)
