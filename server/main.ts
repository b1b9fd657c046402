import { createHash } from 'node:crypto'
import { rmSync } from 'node:fs'
import { join, resolve } from 'node:path'
import { parseArgs } from 'node:util'
import { appFiles } from './http/app-files'
import { claimFolder } from './database/claim-folder'
import { createFileStore } from './file-store'
import { createMailer } from './mail/mailer'
import { openDatabase, readSchema } from './database/open-database'
import { proxyTo } from './http/proxy'
import { readSigningSecret } from './database/secret'
import { demoAccounts } from './seed/accounts'
import { DEMO_PASSWORD } from './seed/demo-password'
import { fillLarge } from './seed/large'
import { startServer } from './http/start-server'

/** The local server as people start it: `--fresh` begins anew, `--large` fills the company to measure it. */
const { values: options } = parseArgs({
  options: { fresh: { type: 'boolean' }, large: { type: 'boolean' } },
})
const { PORT, DATA_FOLDER, APP_FOLDER, BUNDLER_PORT } = process.env
// A folder of its own, because `--fresh` deletes it: what else is in DATA_FOLDER stays.
const folder = resolve(import.meta.dirname, '..', DATA_FOLDER || '.data', 'tarvio-server')

const mailer = createMailer(process.env, join(folder, 'mail'))

await claimFolder(folder)
if (options.fresh) rmSync(folder, { recursive: true, force: true })

// A changed schema begins a new database. An older version of the server finds its own again.
const schema = createHash('sha256').update(readSchema().join()).digest('hex').slice(0, 8)
const database = await openDatabase({
  folder: join(folder, `database-${schema}`),
  secret: readSigningSecret(folder),
})
if (options.large) await fillLarge(database.sql)

const server = await startServer({
  database,
  files: createFileStore(join(folder, 'files')),
  mailer,
  port: Number(PORT || 4600),
  app: APP_FOLDER ? appFiles(APP_FOLDER) : proxyTo(Number(BUNDLER_PORT || 4601)),
})

let stopping = false
async function stop() {
  // Ctrl-C arrives twice: from the terminal and through npm.
  if (stopping) return
  stopping = true
  await server.stop()
  process.exit(0)
}
process.on('SIGINT', stop)
process.on('SIGTERM', stop)

console.log(`\nTarvio: http://localhost:${server.port}\n`)
for (const { email, label } of demoAccounts) console.log(`  ${email.padEnd(32)}${label}`)
console.log(
  `\n  Password: ${process.env.DEMO_PASSWORD ? 'as set in DEMO_PASSWORD' : DEMO_PASSWORD}\n`,
)
console.log(`  E-mails are ${mailer.destination}\n`)
