import { spawnSync } from 'node:child_process'
import { fileURLToPath } from 'node:url'
import { findChromium } from './chromium.mjs'
import { localSettings } from './local-settings.mjs'
import { installPackages } from './packages.mjs'

/** Measures the core, then the app’s opening and size, each beside what it is compared with. */
installPackages()
const chromium = await findChromium()
const root = fileURLToPath(new URL('..', import.meta.url))

const results = ['scripts/bench-core.mjs', 'scripts/bench-app/measure.mjs'].map(
  (program) =>
    spawnSync(process.execPath, [program], {
      cwd: root,
      stdio: 'inherit',
      env: { ...process.env, ...localSettings, CHROME_PATH: chromium },
    }).status,
)
process.exitCode = results.every((status) => status === 0) ? 0 : 1
