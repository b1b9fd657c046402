import { spawnSync } from 'node:child_process'
import { accessSync, constants } from 'node:fs'
import { delimiter, join } from 'node:path'

/** The first is made for tests: without windows of its own it takes a fifth less of the processors. */
const names = [
  'chromium-headless-shell',
  'chromium',
  'chromium-browser',
  'google-chrome-stable',
  'google-chrome',
  'chrome',
]

function isProgram(file) {
  try {
    accessSync(file, constants.X_OK)
    return true
  } catch {
    return false
  }
}

const onPath = () =>
  (process.env.PATH ?? '')
    .split(delimiter)
    .flatMap((folder) => names.map((name) => join(folder, name)))
    .find(isProgram)

const succeeds = (command, ...args) =>
  spawnSync(command, args, { stdio: ['ignore', 'inherit', 'inherit'] }).status === 0

/** Debian's own package where this machine allows it, else the test tool's download. */
async function install() {
  console.log('Installing Chromium for the browser tests …')
  const asRoot = process.getuid?.() === 0
  if (asRoot && isProgram('/usr/bin/apt-get')) {
    succeeds('apt-get', 'update', '-q')
    for (const name of ['chromium-headless-shell', 'chromium']) {
      const installed = succeeds('apt-get', 'install', '-qy', name) && onPath()
      if (installed) return installed
    }
  }
  const { chromium } = await import('@playwright/test')
  const downloaded = () => isProgram(chromium.executablePath()) && chromium.executablePath()
  if (downloaded()) return downloaded()
  succeeds(process.execPath, 'node_modules/@playwright/test/cli.js', 'install', 'chromium')
  return downloaded()
}

/** The browser that the tests drive: `CHROME_PATH`, else one from PATH, else one installed now. */
export async function findChromium() {
  const named = process.env.CHROME_PATH
  if (named && !isProgram(named)) throw new Error(`CHROME_PATH names no program: ${named}`)
  const found = named || onPath() || (await install())
  if (!found) throw new Error('No Chromium found: install one, or name it in CHROME_PATH')
  return found
}
