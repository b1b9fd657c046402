/*
 * Plays generated runs of several accounts against fake servers and expects each write to be
 * booked once and in its place. Two tests take a range of seeds through `checkRuns`; the last one
 * replays a single known run with `bookedOnceRun`.
 */
import { bookedOnceRun, type Target } from '../../../testing/offline-runs/booked-once-run'
import { checkRuns, runsOf } from '../../../testing/offline-runs/check-runs'
import { makeFakeServer, makeServerWithoutKeys } from '../../../testing/offline-runs/fake-server'
import { FIRST_SEED } from '../../../testing/offline-runs/random'

const RUNS = runsOf(0.5)

test(`nothing is lost, doubled or misplaced in ${RUNS} runs from seed ${FIRST_SEED}`, async () => {
  const methods: Target['methods'] = ['apiPost', 'apiPatch', 'apiPut', 'apiDelete']
  const paths = ['/farms/1', '/farms/2', '/farms/1/expenses']
  // All four methods go to each of the three paths, so a run can mix writes to a record with
  // writes to the list below it, as with `/farms/1` and `/farms/1/expenses`.
  const targets = paths.map((path) => ({ path, methods }))
  await checkRuns(RUNS, ['amal', 'badr', 'salma'], targets, makeFakeServer)
}, 600000)

const WITHOUT_KEYS = runsOf(0.1)

test(`a server that ignores keys has each new record once in ${WITHOUT_KEYS} runs from seed ${FIRST_SEED}`, async () => {
  const path = '/daily-records'
  const target: Target = { path, methods: ['apiPost'], storedIn: { path, keyIn: 'extra_data' } }
  await checkRuns(WITHOUT_KEYS, ['amal', 'badr'], [target], makeServerWithoutKeys)
}, 600000)

test('a waiting write does not overtake one that times out while the replay looks for the next', async () => {
  // The seed is fixed, so this case is tested whatever `FIRST_SEED` and the number of runs are.
  const { problems } = await bookedOnceRun(307789570, {
    server: makeFakeServer(),
    accounts: ['amal', 'badr', 'salma'],
    targets: [{ path: '/farms', methods: ['apiPost'] }],
  })
  expect(problems).toEqual([])
})
