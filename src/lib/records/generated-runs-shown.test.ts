/*
 * Runs generated scenarios with consecutive seeds, one after another, and stops at the first that
 * reports problems.
 */
import { runsOf } from '../../../testing/offline-runs/check-runs'
import { FIRST_SEED } from '../../../testing/offline-runs/random'
import { shownOnceRun } from '../../../testing/offline-runs/shown-once-run'

const RUNS = runsOf(0.3)

test(`every list shows every write once in ${RUNS} runs from seed ${FIRST_SEED}`, async () => {
  for (let seed = FIRST_SEED; seed < FIRST_SEED + RUNS; seed++) {
    const { problems, story } = await shownOnceRun(seed)
    // The seed tells which run failed, and the story follows its problems.
    if (problems.length) throw new Error([`Seed ${seed}`, ...problems, '', ...story].join('\n'))
  }
}, 600000)
