import { spawn } from 'node:child_process'
import { localSettings } from './local-settings.mjs'
import { installPackages } from './packages.mjs'
import { requireFree } from './ports.mjs'

installPackages()

const port = Number(process.env.PORT || 4600)
await requireFree(port)
const bundlerPort = port + 1
const environment = {
  ...process.env,
  ...localSettings,
  CI: 'false',
  PORT: String(port),
  BUNDLER_PORT: String(bundlerPort),
}

function run(program, ...options) {
  const path = new URL(`../node_modules/${program}`, import.meta.url).pathname
  const child = spawn(process.execPath, [path, ...options], {
    cwd: new URL('..', import.meta.url),
    env: environment,
    stdio: ['ignore', 'inherit', 'inherit'],
  })
  child.on('exit', stop)
  return child
}

const children = [
  run('expo/bin/cli', 'start', '--port', String(bundlerPort)),
  run('tsx/dist/cli.mjs', 'watch', '--clear-screen=false', 'server/main.ts'),
]

function stop() {
  for (const child of children) child.kill()
}
process.on('SIGINT', stop)
process.on('SIGTERM', stop)
