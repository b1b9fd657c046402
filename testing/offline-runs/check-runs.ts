import { bookedOnceRun, type Target } from './booked-once-run'
import type { Server } from './fake-server'
import { FIRST_SEED } from './random'

/** One test's share of all runs, which are 1,000 unless `RUNS` says otherwise. */
export const runsOf = (share: number) => Math.ceil(Number(process.env.RUNS ?? 1000) * share)

/**
 * In every run, each write that the app called saved or queued must be on the server exactly once, under
 * its account and in its order. A run that fails is named by its seed.
 */
export async function checkRuns(
  runs: number,
  accounts: string[],
  targets: Target[],
  open: (run: string) => Server,
) {
  for (let seed = FIRST_SEED; seed < FIRST_SEED + runs; seed++) {
    const { problems, story } = await bookedOnceRun(seed, {
      server: open(`R${seed}`),
      accounts,
      targets,
    })
    if (problems.length) throw new Error([`Seed ${seed}`, ...problems, '', ...story].join('\n'))
  }
}
