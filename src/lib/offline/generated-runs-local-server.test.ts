/*
 * Checks the generated offline runs against a real local server, where three accounts create farms
 * with `apiPost`.
 */
import { startLocalServer } from '../../../testing/server/local-server'
import { checkRuns, runsOf } from '../../../testing/offline-runs/check-runs'
import { FIRST_SEED } from '../../../testing/offline-runs/random'
import { connectRealServer } from '../../../testing/offline-runs/real-server'

const RUNS = runsOf(0.025)

test(`the local server has every write once in ${RUNS} runs from seed ${FIRST_SEED}`, async () => {
  const accounts = ['admin', 'engineer', 'branch_manager']
  const server = await startLocalServer()
  try {
    const open = await connectRealServer(server.url, server.anonKey, accounts)
    await checkRuns(RUNS, accounts, [{ path: '/farms', methods: ['apiPost'] }], open)
  } finally {
    // Stops the server after a failed run too. The start is outside the `try`, so a failed start
    // skips this.
    await server.stop()
  }
}, 600000)
