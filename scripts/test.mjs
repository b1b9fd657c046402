import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { mkdirSync, readFileSync, rmSync } from 'node:fs'
import { availableParallelism } from 'node:os'
import { fileURLToPath } from 'node:url'
import { buildApp } from './build-app.mjs'
import { findChromium } from './chromium.mjs'
import { localSettings } from './local-settings.mjs'
import { installPackages } from './packages.mjs'

const root = fileURLToPath(new URL('..', import.meta.url))
const results = `${root}.cache/test-results`
const counts = { passed: 0, failed: 0 }

installPackages()
rmSync(results, { recursive: true, force: true })
mkdirSync(results, { recursive: true })

/** With `beside`, other programs run at the same time, so the output is printed only at the end. */
async function run(title, program, options, { beside = false, env = {} } = {}) {
  const output = beside ? 'pipe' : 'inherit'
  const running = spawn(process.execPath, [program, ...options], {
    cwd: root,
    stdio: ['ignore', output, output],
    env: { ...process.env, ...localSettings, ...env },
  })
  let lines = ''
  if (beside)
    for (const stream of [running.stdout, running.stderr])
      stream.setEncoding('utf8').on('data', (text) => (lines += text))
  else console.log(`\n— ${title}`)
  const [status] = await once(running, 'close')
  if (beside) console.log(`\n— ${title}\n${lines}`)
  return status === 0
}

function count(passed, failed) {
  counts.passed += passed
  counts.failed += failed
}

/** The checks of the sources count as one test. */
async function checkSources() {
  const succeeded = await run('Types and style', 'scripts/check.mjs', [], { beside: true })
  count(Number(succeeded), Number(!succeeded))
}

/** Adds a runner's counts. No report, or a failure without a failed test, counts as one failure. */
async function test(report, read, ...command) {
  const succeeded = await run(...command)
  let numbers = [0, 0]
  try {
    numbers = read(JSON.parse(readFileSync(`${results}/${report}.json`, 'utf8')))
  } catch {
    console.error(`No report of the tests «${report}».`)
  }
  const [passed, failed] = numbers
  count(passed, Math.max(failed, succeeded && passed > 0 ? 0 : 1))
}

const testUnits = (title, report, ...chosen) =>
  test(
    report,
    (result) => [result.numPassedTests, result.numFailedTests + result.numRuntimeErrorTestSuites],
    title,
    'node_modules/jest/bin/jest.js',
    ['--runInBand', '--json', `--outputFile=${results}/${report}.json`, ...chosen],
    { beside: true },
  )

const beside = [checkSources()]
await run('Demonstration data', 'node_modules/tsx/dist/cli.mjs', ['testing/server/warm-up.ts'])
// Jest complains of workers that need half a second to free their memory, so each process here does
// its share by itself. The tour of the whole app takes longer than a share.
const wholeApp = 'testing/whole-app'
const tour = testUnits('The whole app on Android', 'tour', wholeApp)
const shares = Math.max(1, availableParallelism() - 2)
for (let share = 1; share <= shares; share++)
  beside.push(
    testUnits(
      `Units and the core, ${share} of ${shares}`,
      `units-${share}`,
      `--shard=${share}/${shares}`,
      `^((?!${wholeApp}).)*$`,
    ),
  )
// Meanwhile this process prepares what the journeys need.
const chromium = await findChromium()
try {
  buildApp()
} catch {
  // The journeys build it again, and say what is wrong.
}
await Promise.all(beside)
await test(
  'journeys',
  ({ stats }) => [stats.expected + stats.flaky, stats.unexpected],
  'Journeys in the browser',
  'node_modules/@playwright/test/cli.js',
  ['test', '--reporter=list,json'],
  { env: { CHROME_PATH: chromium, PLAYWRIGHT_JSON_OUTPUT_NAME: `${results}/journeys.json` } },
)
await tour

console.log(`\n${counts.passed} passed, ${counts.failed} failed`)
process.exit(counts.failed > 0 ? 1 : 0)
