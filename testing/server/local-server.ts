import { execFileSync, fork } from 'node:child_process'
import { createHash } from 'node:crypto'
import { existsSync, readdirSync, readFileSync, rmSync, statSync } from 'node:fs'
import { dirname, join, relative } from 'node:path'

const root = join(__dirname, '..', '..')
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
    // Otherwise tests would send e-mails through the mail server in this machine's settings.
    env: { ...process.env, SMTP_URL: '', ...settings },
    // Its log also has each refusal that a test provokes, so it is shown only if the start fails.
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

/** Returns the folder that servers start from: a new one each day, and after each change to their sources. */
export function prepareServer() {
  const today = new Date().toDateString()
  const hash = createHash('sha256').update(`${today} ${process.env.DEMO_PASSWORD}`)
  for (const [file, text] of readSources()) hash.update(relative(root, file)).update(text)

  const folder = join(cache, `test-server-${hash.digest('hex').slice(0, 16)}`)
  if (!existsSync(folder)) {
    execFileSync(process.execPath, [join(__dirname, 'prepare-server.mjs'), folder], {
      cwd: root,
      stdio: 'inherit',
    })
    removeOldFolders()
  }
  return folder
}

/** The server's own files, and those of the app that they import, directly or indirectly. */
function readSources() {
  const files = new Set(
    readdirSync(join(root, 'server'), { recursive: true, encoding: 'utf8' })
      .filter((file) => /(?<!\.test)\.(ts|sql)$/.test(file))
      .sort()
      .map((file) => join(root, 'server', file)),
  )
  const sources = new Map<string, string>()
  // The loop also reaches files that are added to the set meanwhile.
  for (const file of files) {
    const text = readFileSync(file, 'utf8')
    sources.set(file, text)
    for (const [, name = ''] of text.matchAll(/(?:from|import) '((?:\.|@\/)[^']*)'/g)) {
      const path = name.startsWith('@/')
        ? join(root, 'src', name.slice(2))
        : join(dirname(file), name)
      const imported = [`${path}.ts`, join(path, 'index.ts')].find(existsSync)
      if (imported) files.add(imported)
    }
  }
  return sources
}

function removeOldFolders() {
  const dayAgo = Date.now() - 86_400_000
  for (const name of readdirSync(cache)) {
    const path = join(cache, name)
    if (name.startsWith('test-server-') && statSync(path).mtimeMs < dayAgo)
      rmSync(path, { recursive: true, force: true })
  }
}
