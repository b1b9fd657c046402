import { spawnSync } from 'node:child_process'
import { existsSync, mkdirSync, renameSync, rmSync } from 'node:fs'
import { build } from 'esbuild'

/** Makes the folder that the command line names, with all that a test server starts from. */
const folder = process.argv[2]
const unfinished = `${folder}.${process.pid}`
mkdirSync(unfinished, { recursive: true })

await build({
  entryPoints: ['server/testing/test-server.ts'],
  outfile: `${unfinished}/server.mjs`,
  bundle: true,
  platform: 'node',
  format: 'esm',
  external: ['@electric-sql/pglite', '@electric-sql/pglite/*'],
  banner: {
    js: `import { createRequire } from 'node:module'; const require = createRequire(import.meta.url)`,
  },
  logLevel: 'error',
})
const { status } = spawnSync(
  process.execPath,
  ['--import', 'tsx', 'server/testing/save-copy.ts', `${unfinished}/database.tar`],
  { stdio: 'inherit' },
)

try {
  if (status === 0) renameSync(unfinished, folder)
} catch (error) {
  // Another test has just made the same.
  if (!existsSync(folder)) throw error
} finally {
  rmSync(unfinished, { recursive: true, force: true })
}
process.exitCode = status ?? 1
