/*
 * Runs the source checks one after another, each as a Node program from `node_modules`, and prints
 * a mark for each. A failure sets the exit status without ending the loop, so one run shows the
 * problems of all the checks.
 */
import { spawnSync } from 'node:child_process'
import { fileURLToPath } from 'node:url'
import { installPackages } from './packages.mjs'

const checks = [
  ['Types', 'typescript/bin/tsc', '--noEmit'],
  ['Style and import rules', 'eslint/bin/eslint.js', '--max-warnings=0', '.'],
  ['Format', 'prettier/bin/prettier.cjs', '--check', '--log-level=warn', '.'],
  // Its one hint is about `main`, which has no ending so that a browser gets index.web.js.
  ['Nothing unused', 'knip/bin/knip.js', '--no-progress', '--no-config-hints'],
]

installPackages()
const cwd = fileURLToPath(new URL('..', import.meta.url))
for (const [title, program, ...options] of checks) {
  const command = [`node_modules/${program}`, ...options]
  const { status } = spawnSync(process.execPath, command, { cwd, stdio: 'inherit' })
  console.log(`${status === 0 ? '✓' : '✕'} ${title}`)
  if (status !== 0) process.exitCode = 1
}
