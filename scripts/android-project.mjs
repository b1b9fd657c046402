import { spawnSync } from 'node:child_process'
import { readdirSync, readFileSync, rmSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import { localSettings } from './local-settings.mjs'
import { installPackages } from './packages.mjs'

/**
 * Compiles the app to the bytecode that a phone runs and makes the native project around it: all of
 * an Android build that needs no Android SDK. With nothing set, the build speaks to a local server.
 */
const root = fileURLToPath(new URL('..', import.meta.url))
const EXPO = 'node_modules/expo/bin/cli'
const BUNDLE = '.cache/android-bundle'
/** What the project itself may ask of a phone; the libraries' own manifests add theirs in the build. */
const PERMISSIONS = ['INTERNET', 'VIBRATE', 'READ_EXTERNAL_STORAGE', 'WRITE_EXTERNAL_STORAGE']

/** With the company's own settings this is a release, and checked as one. */
const forCompany = process.env.EXPO_PUBLIC_API_URL ? { LOCAL_BUILD: '' } : {}

function expo(title, ...options) {
  const { status, stdout, stderr } = spawnSync(process.execPath, [EXPO, ...options], {
    cwd: root,
    encoding: 'utf8',
    env: { ...localSettings, ...forCompany, ...process.env, CI: '1' },
    maxBuffer: 1 << 28,
  })
  if (status === 0) return
  console.error(`${title} failed\n${stdout}\n${stderr}`)
  process.exit(1)
}

installPackages()
rmSync(`${root}${BUNDLE}`, { recursive: true, force: true })
expo('The Android bundle', 'export', '-p', 'android', '--output-dir', BUNDLE)
const scripts = readdirSync(`${root}${BUNDLE}`, { recursive: true }).filter((name) =>
  name.endsWith('.hbc'),
)
if (scripts.length === 0) throw new Error('The Android bundle holds no bytecode.')
console.log(`Android bytecode: ${scripts.join(', ')}`)

expo('The native project', 'prebuild', '-p', 'android', '--no-install', '--clean')
const strings = readFileSync(`${root}android/app/src/main/res/values/strings.xml`, 'utf8')
if (!/forcesRTL[^>]*>true</.test(strings))
  throw new Error('The native project does not force right-to-left.')
if (!/user_interface_style[^>]*>light</.test(strings))
  throw new Error('The native project does not keep the system’s dialogs light.')
const manifest = readFileSync(`${root}android/app/src/main/AndroidManifest.xml`, 'utf8')
const unwanted = [...manifest.matchAll(/<uses-permission [^>]*name="[\w.]*?(\w+)"[^>]*>/g)]
  .filter(([entry, name]) => !entry.includes('tools:node="remove"') && !PERMISSIONS.includes(name))
  .map(([, name]) => name)
if (unwanted.length > 0) throw new Error(`The native project asks for ${unwanted.join(', ')}.`)
console.log('Android project: made')
