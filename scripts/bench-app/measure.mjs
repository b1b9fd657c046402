/*
 * Compares the app with an empty Expo app, in the time until the first screen can be read and in
 * the size of the Android bytecode. Both web builds are served from this process and opened by
 * turns in one browser, each time in a new context. The medians of those times give a ratio, which
 * alone decides the exit status. The sizes are measured afterwards and just printed.
 */
import { spawnSync } from 'node:child_process'
import { createServer } from 'node:http'
import { readdirSync, statSync } from 'node:fs'
import { join } from 'node:path'
import { chromium } from '@playwright/test'
import 'tsx'
import { buildApp } from '../build-app.mjs'
import { localSettings } from '../local-settings.mjs'

const root = join(import.meta.dirname, '..', '..')
const emptyApp = join(import.meta.dirname, 'empty-app')
const builds = join(root, '.cache', 'bench')
const OPENINGS = 15
const LIMIT = 1.5

/**
 * Waits for the export to end. Its output is captured rather than shown, so the error has to carry
 * it.
 */
function exportApp(folder, platform, output) {
  const { status, stdout, stderr } = spawnSync(
    process.execPath,
    [join(root, 'node_modules/expo/bin/cli'), 'export', '-p', platform, '--output-dir', output],
    { cwd: folder, encoding: 'utf8', env: { ...process.env, ...localSettings, CI: '1' } },
  )
  if (status !== 0) throw new Error(`${folder} could not be built\n${stdout}\n${stderr}`)
  return output
}

/** Serves a built app's files as the local server does, but none of its REST paths. */
async function serve(folder) {
  const { appFiles } = await import('../../server/http/app-files.ts')
  const app = appFiles(folder)
  const server = createServer((request, response) => app.request(request, response))
  // Port 0 lets the system pick a free one, so the two servers can't collide; the address is known
  // once `listen` has called back.
  await new Promise((resolve) => server.listen(0, '127.0.0.1', resolve))
  return { address: `http://127.0.0.1:${server.address().port}`, close: () => server.close() }
}

/**
 * Runs in the page at each frame. Returns the page's time once the text is there and every word can
 * be read: the browser hides words until their typeface is loaded.
 */
function timeWhenReadable(text) {
  if (!document.body?.textContent.includes(text)) return false
  const words = [...document.querySelectorAll('#root *')].filter(
    (element) => element.childElementCount === 0 && /\p{L}/u.test(element.textContent),
  )
  const hasTypeface = (element) =>
    document.fonts.check(`1em ${getComputedStyle(element).fontFamily}`)
  // Gives `false` until all words are ready, which makes Playwright ask again, then the
  // milliseconds since the navigation began. The clock is the page's own, so the way back to this
  // process isn't counted.
  return words.every(hasTypeface) && performance.now()
}

/** From opening the address until the first screen can be read, in a browser new to the app. */
async function open(browser, address, text) {
  // A new context has an empty cache; with a shared one, later rounds would skip the downloads.
  const context = await browser.newContext({ viewport: { width: 360, height: 780 } })
  const page = await context.newPage()
  await page.goto(address, { waitUntil: 'commit' })
  const time = await page.waitForFunction(timeWhenReadable, text)
  const milliseconds = await time.jsonValue()
  await context.close()
  return milliseconds
}

/**
 * Takes a value from the sorted copy without interpolating: of 15 values, a share of 0.25 gives
 * index 3, the fourth smallest, and 0.5 gives index 7, the middle one. The share must stay below
 * 1.
 */
const quantile = (values, share) =>
  values.toSorted((a, b) => a - b)[Math.floor(values.length * share)]
const median = (values) => quantile(values, 0.5)

async function measureOpening() {
  const tarvio = await serve(buildApp())
  const empty = await serve(exportApp(emptyApp, 'web', join(builds, 'empty-web')))
  const browser = await chromium.launch({ executablePath: process.env.CHROME_PATH })
  const times = { tarvio: [], empty: [] }
  // In turns, so that both meet the same machine; the first round only warms it up.
  for (let opening = 0; opening <= OPENINGS; opening++) {
    const login = await open(browser, tarvio.address, 'أدخل بياناتك للوصول إلى حسابك')
    const first = await open(browser, empty.address, 'First screen')
    if (opening === 0) continue
    times.tarvio.push(login)
    times.empty.push(first)
  }
  await browser.close()
  tarvio.close()
  empty.close()
  const [login, first] = [median(times.tarvio), median(times.empty)]
  const ratio = login / first
  // Pairs the two times of the same round, so this spread shows how steady the comparison was. The
  // ratio that is judged comes from the medians instead.
  const ratios = times.tarvio.map((time, round) => time / times.empty[round])
  const [low, high] = [0.25, 0.75].map((share) => quantile(ratios, share).toFixed(2))
  console.log(
    `Opening until the login form can be read: ${login.toFixed(0)} ms; an empty app’s first ` +
      `screen: ${first.toFixed(0)} ms; ratio ${ratio.toFixed(2)} (limit ${LIMIT}; the middle ` +
      `half of the rounds: ${low} to ${high})`,
  )
  return ratio <= LIMIT
}

function bytecodeSize(folder, name) {
  // Exports anew on each call, then adds up the `.hbc` files in all subfolders.
  const output = exportApp(folder, 'android', join(builds, name))
  return readdirSync(output, { recursive: true })
    .filter((file) => file.endsWith('.hbc'))
    .reduce((sum, file) => sum + statSync(join(output, file)).size, 0)
}

const isFastEnough = await measureOpening()
const megabytes = (bytes) => `${(bytes / 1e6).toFixed(1)} MB`
console.log(
  `Android bytecode: ${megabytes(bytecodeSize(root, 'android'))}; an empty app’s: ` +
    megabytes(bytecodeSize(emptyApp, 'empty-android')),
)
process.exitCode = isFastEnough ? 0 : 1
