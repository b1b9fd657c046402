import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { cpSync, existsSync, mkdirSync, renameSync, rmSync, statSync, utimesSync } from 'node:fs'
import { dirname } from 'node:path'
import { setTimeout as wait } from 'node:timers/promises'
import { build } from 'esbuild'

/** Makes the folder that the command line names, with all that a test server starts from. */
const folder = process.argv[2]
const unfinished = `${folder}.unfinished`
mkdirSync(dirname(folder), { recursive: true })

// Several tests may need it at once: one makes it, the others wait.
while (!existsSync(folder) && !begin()) await wait(100)
if (existsSync(folder)) {
  rmSync(unfinished, { recursive: true, force: true })
  process.exit(0)
}

function begin() {
  try {
    mkdirSync(unfinished)
    return true
  } catch {
    const begun = statSync(unfinished, { throwIfNoEntry: false })
    // Its maker touches the folder every five seconds; after a minute without, it was stopped.
    if (begun && Date.now() - begun.mtimeMs > 60_000) rmSync(unfinished, { recursive: true })
    return false
  }
}

const touching = setInterval(() => utimesSync(unfinished, new Date(), new Date()), 5000)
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
cpSync('server/seed/demo-files', `${unfinished}/demo-files`, { recursive: true })
const saving = spawn(
  process.execPath,
  ['--import', 'tsx', 'server/testing/save-copy.ts', `${unfinished}/database.tar`],
  { stdio: 'inherit' },
)
const [status] = await once(saving, 'exit')
clearInterval(touching)

if (status === 0) renameSync(unfinished, folder)
else rmSync(unfinished, { recursive: true, force: true })
process.exitCode = status ?? 1
