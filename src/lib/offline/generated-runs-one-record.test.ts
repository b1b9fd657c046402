import type { Target } from '../../../testing/offline-runs/booked-once-run'
import { checkRuns, FIRST_SEED, runsOf } from '../../../testing/offline-runs/check-runs'
import { makeFakeServer } from '../../../testing/offline-runs/fake-server'

const RUNS = runsOf(0.5)

test(`changes to one record keep their order in ${RUNS} runs from seed ${FIRST_SEED}`, async () => {
  const target: Target = { path: '/farms/1', methods: ['apiPost', 'apiPatch'] }
  await checkRuns(RUNS, ['amal', 'badr'], [target], makeFakeServer)
}, 600000)
