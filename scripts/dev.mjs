/*
 * Runs Expo's bundler and the local server side by side for development, the server restarting
 * when its files change. Both ports, such as 4600 and 4601, must be free before anything starts.
 * The two children share one environment and one fate: when either exits, the other is stopped.
 */
import { spawn } from 'node:child_process'
import { fileURLToPath } from 'node:url'
import { localSettings } from './local-settings.mjs'
import { installPackages } from './packages.mjs'
import { port, requireFree } from './ports.mjs'

installPackages()

const bundlerPort = port + 1
for (const each of [port, bundlerPort]) await requireFree(each)

const root = fileURLToPath(new URL('..', import.meta.url))
const environment = {
  ...process.env,
  ...localSettings,
  CI: 'false',
  PORT: String(port),
  BUNDLER_PORT: String(bundlerPort),
}

function run(program, ...options) {
  const child = spawn(process.execPath, [`node_modules/${program}`, ...options], {
    cwd: root,
    env: environment,
    stdio: ['ignore', 'inherit', 'inherit'],
  })
  child.on('exit', stop)
  return child
}

const children = [
  run('expo/bin/cli', 'start', '--localhost', '--port', String(bundlerPort)),
  run('tsx/dist/cli.mjs', 'watch', '--clear-screen=false', 'server/main.ts'),
]

// Ctrl-C reaches the children by itself. A second signal would interrupt the closing of the
// database.
let isEnding = false
// Having a listener also keeps Node from ending this process at once, so it stays until the
// children have closed.
process.on('SIGINT', () => {
  isEnding = true
})
process.on('SIGTERM', stop)

function stop() {
  if (!isEnding) for (const child of children) child.kill()
  isEnding = true
}
