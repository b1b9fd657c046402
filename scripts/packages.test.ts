/*
 * Checks in a separate process that `installPackages` accepts a linked `node_modules` that fits
 * the lock file, and otherwise refuses with status 1. Each case builds a small project in a
 * temporary folder: a copy of the script, a lock file, and a link to a folder whose own lock file
 * lists just `hono`.
 */
import { spawnSync } from 'node:child_process'
import { cpSync, mkdirSync, mkdtempSync, rmSync, symlinkSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'

/**
 * The space ends up in all the paths, and file URLs write it as `%20`, so the script's handling of
 * such paths is covered too.
 */
const folder = mkdtempSync(join(tmpdir(), 'packages '))
afterAll(() => rmSync(folder, { recursive: true }))

const hono = { version: '4.9.0', integrity: 'a' }
const REFUSAL = /^node_modules is a link to the packages of another project/

// `fsevents` isn't installed, but it is optional, so the first case must end silently with 0.
test.each([
  ['the same packages', { hono, fsevents: { ...hono, optional: true } }, /^$/, 0],
  ['another version', { hono: { ...hono, version: '4.9.1' } }, REFUSAL, 1],
  ['one that is missing', { hono, zod: hono }, REFUSAL, 1],
  ['one too many', {}, REFUSAL, 1],
])('nothing is installed through a linked folder: %s', (name, wanted, says, status) => {
  const project = join(folder, name)
  const linked = join(folder, `${name}, linked`)
  const writeLock = (path: string, packages: object) =>
    writeFileSync(
      path,
      JSON.stringify({
        packages: Object.fromEntries(
          Object.entries(packages).map(([key, entry]) => [`node_modules/${key}`, entry]),
        ),
      }),
    )
  mkdirSync(project)
  mkdirSync(linked)
  symlinkSync(linked, join(project, 'node_modules'))
  cpSync(join(__dirname, 'packages.mjs'), join(project, 'scripts/packages.mjs'))
  writeLock(join(linked, '.package-lock.json'), { hono })
  // Written last, it looks newer than what is installed.
  writeLock(join(project, 'package-lock.json'), wanted)

  const install = `import('./scripts/packages.mjs').then((packages) => packages.installPackages())`
  const ended = spawnSync(process.execPath, ['-e', install], { cwd: project, encoding: 'utf8' })
  // Both outputs are joined, so `/^$/` demands that neither stream says anything.
  expect([ended.stdout + ended.stderr, ended.status]).toEqual([expect.stringMatching(says), status])
})
