import { spawnSync } from 'node:child_process'
import { existsSync, lstatSync, readFileSync } from 'node:fs'

const root = new URL('..', import.meta.url)

const packagesOf = (lockFile) => {
  const file = new URL(lockFile, root)
  return existsSync(file) ? JSON.parse(readFileSync(file, 'utf8')).packages : {}
}

/** Whether the installed packages are those of the lock file. Optional ones may be missing. */
function isInstalled() {
  const installed = packagesOf('node_modules/.package-lock.json')
  const { '': _project, ...wanted } = packagesOf('package-lock.json')
  return Object.keys({ ...installed, ...wanted }).every((path) =>
    installed[path]
      ? installed[path].version === wanted[path]?.version &&
        installed[path].integrity === wanted[path].integrity
      : wanted[path].optional,
  )
}

/** Installs the packages when they are missing or differ from the lock file. */
export function installPackages() {
  if (isInstalled()) return
  if (lstatSync(new URL('node_modules', root), { throwIfNoEntry: false })?.isSymbolicLink()) {
    console.error(
      'node_modules is a link to the packages of another project, and this one needs others. ' +
        'Remove the link, then start again.',
    )
    process.exit(1)
  }
  console.log('Installing packages …')
  const { status } = spawnSync('npm', ['ci', '--no-audit', '--no-fund', '--loglevel=error'], {
    cwd: root,
    stdio: 'inherit',
    shell: process.platform === 'win32',
  })
  if (status !== 0) process.exit(status ?? 1)
}
