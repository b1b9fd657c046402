import { openBooks } from '../testing/books'
import { checkRuns, FIRST_SEED, runsOf } from '../testing/check-runs'
import type { Target } from '../testing/generated-run'

const RUNS = runsOf(0.5)

test(`changes to one record keep their order in ${RUNS} runs from seed ${FIRST_SEED}`, async () => {
  const target: Target = { path: '/farms/1', methods: ['apiPost', 'apiPatch'] }
  await checkRuns(RUNS, ['amal', 'badr'], [target], openBooks)
}, 600000)
