import { spawnSync } from 'node:child_process'
import { mkdirSync, readFileSync, rmSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import { findChromium } from './chromium.mjs'
import { localSettings } from './local-settings.mjs'
import { installPackages } from './packages.mjs'

const root = fileURLToPath(new URL('..', import.meta.url))
const results = `${root}.cache/test-results`
const counts = { passed: 0, failed: 0 }

installPackages()
const chromium = await findChromium()
rmSync(results, { recursive: true, force: true })
mkdirSync(results, { recursive: true })

/** Jest gives its workers half a second to end, which is less than some need to free their memory. */
const endingAtOnce = '--require ./testing/end-at-once.js'

function run(title, program, ...options) {
  console.log(`\n— ${title}`)
  const { status } = spawnSync(process.execPath, [`node_modules/${program}`, ...options], {
    cwd: root,
    stdio: ['ignore', 'inherit', 'inherit'],
    env: {
      ...process.env,
      ...localSettings,
      ...(program.startsWith('jest') && { NODE_OPTIONS: endingAtOnce }),
      CHROME_PATH: chromium,
      PLAYWRIGHT_JSON_OUTPUT_NAME: `${results}/journeys.json`,
    },
  })
  return status === 0
}

function count(passed, failed) {
  counts.passed += passed
  counts.failed += failed
}

/** A check of the sources counts as one test. */
function check(...command) {
  if (run(...command)) count(1, 0)
  else count(0, 1)
}

/** Adds a runner's own count; one that failed without a failed test (or a report) counts as failed. */
function test(report, read, ...command) {
  const succeeded = run(...command)
  let numbers = [0, 0]
  try {
    numbers = read(JSON.parse(readFileSync(`${results}/${report}.json`, 'utf8')))
  } catch {
    console.error(`No report of the ${report} tests.`)
  }
  const [passed, failed] = numbers
  count(passed, Math.max(failed, succeeded && passed > 0 ? 0 : 1))
}

check('Types', 'typescript/bin/tsc', '--noEmit')
check('Style and import rules', 'eslint/bin/eslint.js', '--max-warnings=0', '.')
check('Format', 'prettier/bin/prettier.cjs', '--check', '--log-level=warn', '.')
run('Demonstration data', 'tsx/dist/cli.mjs', 'testing/warm-up.ts')
test(
  'unit',
  (report) => [report.numPassedTests, report.numFailedTests + report.numRuntimeErrorTestSuites],
  'Units and the core',
  'jest/bin/jest.js',
  '--json',
  `--outputFile=${results}/unit.json`,
)
test(
  'journeys',
  ({ stats }) => [stats.expected + stats.flaky, stats.unexpected],
  'Journeys in the browser',
  '@playwright/test/cli.js',
  'test',
  '--reporter=list,json',
)

console.log(`\n${counts.passed} passed, ${counts.failed} failed`)
process.exit(counts.failed > 0 ? 1 : 0)
