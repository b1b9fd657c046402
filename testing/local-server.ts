import { execFileSync, fork } from 'node:child_process'
import { createHash } from 'node:crypto'
import { existsSync, readdirSync, readFileSync, rmSync, statSync } from 'node:fs'
import { join } from 'node:path'

const root = join(__dirname, '..')
const cache = join(root, '.cache')

type Started = { port: number; mailFolder: string }

/**
 * Starts a local server of its own for a test file, with the demonstration data. It keeps its data
 * in memory and ends with the test.
 */
export async function startLocalServer(settings: Record<string, string> = {}) {
  const prepared = prepareServer()
  const server = fork(join(prepared, 'server.mjs'), [join(prepared, 'database.tar')], {
    cwd: root,
    // No test writes to people through the mail server of this machine's settings.
    env: { ...process.env, SMTP_URL: '', ...settings },
    // It also notes every refusal that a test asks for: its log shows when it ends by itself.
    silent: true,
  })
  let log = ''
  server.stderr?.on('data', (text) => (log += text))
  const { port, mailFolder } = await new Promise<Started>((resolve, reject) => {
    server.once('message', (message) => resolve(message as Started))
    server.once('exit', () => reject(new Error(`The local server ended.\n${log}`)))
  })
  return {
    url: `http://127.0.0.1:${port}`,
    anonKey: 'local-development',
    mailFolder,
    stop: () =>
      new Promise<void>((resolve) => {
        server.once('exit', () => resolve())
        server.disconnect()
      }),
  }
}

/** What servers start from is made once for each state of their sources, and anew each day. */
function prepareServer() {
  const today = new Date().toDateString()
  const hash = createHash('sha256').update(`${today} ${process.env.DEMO_PASSWORD}`)
  const sources = readdirSync(join(root, 'server'), { recursive: true, encoding: 'utf8' })
    .filter((file) => /(?<!\.test)\.(ts|sql)$/.test(file))
    .sort()
  for (const file of sources) {
    const text = readFileSync(join(root, 'server', file), 'utf8')
    hash.update(file).update(text)
    // The app's own words and readers that the server shares.
    for (const [, shared] of text.matchAll(/from '[./]+\/(src\/[^']+)'/g))
      hash.update(readFileSync(join(root, `${shared}.ts`)))
  }

  const folder = join(cache, `test-server-${hash.digest('hex').slice(0, 16)}`)
  if (!existsSync(folder)) {
    execFileSync(process.execPath, [join(__dirname, 'prepare-server.mjs'), folder], {
      cwd: root,
      stdio: 'inherit',
    })
    removeOld()
  }
  return folder
}

function removeOld() {
  const dayAgo = Date.now() - 86_400_000
  for (const name of readdirSync(cache)) {
    const path = join(cache, name)
    if (name.startsWith('test-server-') && statSync(path).mtimeMs < dayAgo)
      rmSync(path, { recursive: true, force: true })
  }
}
