import { spawnSync } from 'node:child_process'
import { statSync } from 'node:fs'

const changedAt = (path) => statSync(path, { throwIfNoEntry: false })?.mtimeMs ?? 0

/** Installs the packages when they are missing or older than the lock file. */
export function installPackages() {
  const root = new URL('..', import.meta.url)
  const installed = changedAt(new URL('node_modules/.package-lock.json', root))
  if (installed >= changedAt(new URL('package-lock.json', root))) return
  console.log('Installing packages …')
  const { status } = spawnSync('npm', ['ci', '--no-audit', '--no-fund', '--loglevel=error'], {
    cwd: root,
    stdio: 'inherit',
    shell: process.platform === 'win32',
  })
  if (status !== 0) process.exit(status ?? 1)
}
