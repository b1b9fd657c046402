import { spawnSync } from 'node:child_process'
import { join } from 'node:path'

/** Measures the app's own core, with the phone's services replaced as in the tests. */
const folder = join(import.meta.dirname, 'bench-core')
const { status } = spawnSync(process.execPath, ['--import', 'tsx', join(folder, 'measure.ts')], {
  stdio: 'inherit',
  env: { ...process.env, TSX_TSCONFIG_PATH: join(folder, 'tsconfig.json') },
})
process.exitCode = status ?? 1
