/*
 * Brings the app onto the devices that adb reports as ready. It starts the local server unless one
 * already answers, makes the server's and the bundler's ports of this machine reachable from each
 * device, and then lets Expo build and open the app. When Expo ends, its status becomes the
 * script's, and a server started here is stopped, while one that was already running is left
 * alone.
 */
import { spawn, spawnSync } from 'node:child_process'
import { existsSync } from 'node:fs'
import { join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { localSettings } from './local-settings.mjs'
import { installPackages } from './packages.mjs'
import { port, requireFree } from './ports.mjs'

/** Runs the app on the connected phones and emulators, against the local server of this machine. */
const root = fileURLToPath(new URL('..', import.meta.url))
const bundlerPort = 8081
const origin = `http://localhost:${port}`

const sdk = process.env.ANDROID_HOME ?? process.env.ANDROID_SDK_ROOT ?? ''
const ownAdb = join(sdk, 'platform-tools', process.platform === 'win32' ? 'adb.exe' : 'adb')
const adb = (...options) =>
  spawnSync(sdk && existsSync(ownAdb) ? ownAdb : 'adb', options, { encoding: 'utf8' })

function end(text) {
  console.error(text)
  process.exit(1)
}

installPackages()

const { error, stdout } = adb('devices')
if (error) end('The Android SDK is missing: install it and set ANDROID_HOME.')
/**
 * Keeps just the serials of usable devices: `emulator-5554`, a tab and `device` gives
 * `emulator-5554`, while an `unauthorized` or `offline` phone doesn't match.
 */
const phones = [...stdout.matchAll(/^(\S+)\tdevice$/gm)].map(([, serial]) => serial)
if (phones.length === 0) end('No phone is connected. Allow USB debugging, or start an emulator.')

/**
 * An error status and a refused connection both count as not running; the port must then be free,
 * or the script ends.
 */
const isRunning = await fetch(`${origin}/api/healthz`).then(
  ({ ok }) => ok,
  () => false,
)
if (!isRunning) await requireFree(port)
const run = (options, settings = {}) =>
  spawn(process.execPath, options, {
    cwd: root,
    stdio: 'inherit',
    env: { ...process.env, ...localSettings, ...settings },
  })
const server = isRunning ? undefined : run(['--import', 'tsx', 'server/main.ts'])

// The phone's own localhost leads to this machine, so plain HTTP never leaves the cable.
for (const phone of phones)
  for (const each of [port, bundlerPort]) adb('-s', phone, 'reverse', `tcp:${each}`, `tcp:${each}`)

const app = run(['node_modules/expo/bin/cli', 'run:android', '--port', String(bundlerPort)], {
  EXPO_PUBLIC_API_URL: `${origin}/api`,
  EXPO_PUBLIC_UPLOAD_URL: `${origin}/_api`,
  EXPO_PUBLIC_PROJECT_URL: origin,
})
app.on('exit', (status) => {
  server?.kill()
  process.exitCode = status ?? 1
})
