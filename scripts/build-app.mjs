import { spawnSync } from 'node:child_process'
import { createHash } from 'node:crypto'
import {
  existsSync,
  readdirSync,
  readFileSync,
  renameSync,
  rmSync,
  statSync,
  writeFileSync,
} from 'node:fs'
import { join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { gzipSync } from 'node:zlib'
import { localSettings } from './local-settings.mjs'

const root = fileURLToPath(new URL('..', import.meta.url))
const sources = [
  'src',
  'assets',
  'public',
  'app.config.ts',
  'babel.config.js',
  'build-settings.ts',
  'index.js',
  'index.web.js',
  'metro.config.js',
  'package-lock.json',
  'package.json',
  'scripts/build-app.mjs',
]

/**
 * Reads each export once, not again at every use, which leaves a tenth less to run before the first
 * screen. No export may change later: the linter forbids it.
 */
const buildOptions = { EXPO_UNSTABLE_LIVE_BINDINGS: 'false' }

/** Every file under a path, the path itself when it is one. */
const filesOf = (path) =>
  statSync(path, { throwIfNoEntry: false })?.isDirectory()
    ? readdirSync(path)
        .sort()
        .flatMap((name) => filesOf(join(path, name)))
    : [path]

function hashSources() {
  const hash = createHash('sha256').update(JSON.stringify(localSettings))
  for (const file of sources.flatMap((name) => filesOf(join(root, name))))
    if (existsSync(file)) hash.update(file.slice(root.length)).update(readFileSync(file))
  return hash.digest('hex')
}

/** Throws if the pattern is missing, because an upgrade of Expo may write the page differently. */
function replaceIn(text, pattern, replacement) {
  if (text.search(pattern) < 0)
    throw new Error(`The built index.html has no ${pattern}, which scripts/build-app.mjs replaces.`)
  return text.replace(pattern, replacement)
}

/** Makes the page load at once what the login form needs, and nothing else. */
function hastenFirstScreen(folder) {
  // Code that later screens share is loaded with the first of them, by `index.web.js`.
  const sharedCode = /<script src="([^"]*\/__common-[^"]*)" defer><\/script>/
  // Left to itself, the browser asks for a typeface only when the code has drawn a text in it.
  const typefaces = filesOf(folder)
    .filter((file) => /Cairo_[^/\\]+\.ttf$/.test(file))
    .map((file) => file.slice(folder.length).replaceAll('\\', '/'))
    .map((address) => `<link rel="preload" as="font" href="${address}" crossorigin />`)
  const file = join(folder, 'index.html')
  const page = readFileSync(file, 'utf8')
  const lighter = replaceIn(page, sharedCode, '<meta name="shared-code" content="$1" />')
  writeFileSync(file, replaceIn(lighter, /<\/head>/, `${typefaces.join('')}</head>`))
}

/** Builds the app for the browser, when its sources changed since the last time. */
export function buildApp() {
  const folder = join(root, '.cache', 'web')
  const stamp = join(folder, '.sources')
  const hash = hashSources()
  if (existsSync(stamp) && readFileSync(stamp, 'utf8') === hash) return folder

  console.log('Building the app …')
  const unfinished = `${folder}.${process.pid}`
  const { status, stdout, stderr } = spawnSync(
    process.execPath,
    ['node_modules/expo/bin/cli', 'export', '-p', 'web', '--output-dir', unfinished],
    {
      cwd: root,
      encoding: 'utf8',
      env: { ...process.env, ...localSettings, ...buildOptions, CI: '1' },
    },
  )
  try {
    if (status !== 0) throw new Error(`The app could not be built.\n${stdout}\n${stderr}`)
    hastenFirstScreen(unfinished)
  } catch (error) {
    rmSync(unfinished, { recursive: true, force: true })
    throw error
  }
  // Compressed here, so that the server never has to do it while somebody waits.
  for (const file of filesOf(unfinished))
    if (/\.(js|css|json|wasm|ttf|svg)$/.test(file))
      writeFileSync(`${file}.gz`, gzipSync(readFileSync(file)))
  writeFileSync(join(unfinished, '.sources'), hash)
  rmSync(folder, { recursive: true, force: true })
  renameSync(unfinished, folder)
  return folder
}
