/*
 * Plays generated runs in which several people or writes meet on the same records, against
 * simulated servers. The first test gives `checkRuns` a single target; the other two go through
 * their seeds themselves, because their runs return a result that is compared here.
 */
import type { Target } from '../../../testing/offline-runs/booked-once-run'
import { checkRuns, runsOf } from '../../../testing/offline-runs/check-runs'
import { makeFakeServer } from '../../../testing/offline-runs/fake-server'
import { herdSaleRun } from '../../../testing/offline-runs/herd-sale-run'
import { FIRST_SEED } from '../../../testing/offline-runs/random'
import { sharedListRun } from '../../../testing/offline-runs/shared-list-run'

const RUNS = runsOf(0.5)

test(`changes to one record keep their order in ${RUNS} runs from seed ${FIRST_SEED}`, async () => {
  const target: Target = { path: '/farms/1', methods: ['apiPost', 'apiPatch'] }
  await checkRuns(RUNS, ['amal', 'badr'], [target], makeFakeServer)
}, 600000)

const SHARED = runsOf(0.1)

test(`a colleague’s photos and the own ones are stored once in ${SHARED} runs from seed ${FIRST_SEED}`, async () => {
  for (let seed = FIRST_SEED; seed < FIRST_SEED + SHARED; seed++) {
    const { stored, wanted } = await sharedListRun(seed)
    // The seed is on both sides, so it can't cause a failure itself; it shows in the message which
    // run to repeat.
    expect({ seed, images: stored }).toEqual({ seed, images: wanted })
  }
}, 600000)

test(`each animal that two people sell or lose is paid for once in ${SHARED} runs from seed ${FIRST_SEED}`, async () => {
  // With a first seed of 100 and 3 runs, the seeds are 100, 101 and 102; the first one with a
  // problem ends the test.
  for (let seed = FIRST_SEED; seed < FIRST_SEED + SHARED; seed++) {
    const { problems, story } = await herdSaleRun(seed)
    if (problems.length) throw new Error([`Seed ${seed}`, ...problems, '', ...story].join('\n'))
  }
}, 600000)
