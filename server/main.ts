import { createHash } from 'node:crypto'
import { readdirSync, rmSync } from 'node:fs'
import { join, resolve } from 'node:path'
import { parseArgs } from 'node:util'
import { appFiles } from './app-files'
import { claimFolder, CLAIM } from './claim-folder'
import { createFileStore } from './file-store'
import { openDatabase, readSchema } from './open-database'
import { proxyTo } from './proxy'
import { readSigningSecret } from './secret'
import { demoAccounts } from './seed/accounts'
import { fillWithFarms } from './seed/many-farms'
import { startServer } from './start-server'

/** The local server as people start it: `--fresh` begins anew, `--farms 5000` fills the company. */
const { values: options } = parseArgs({
  options: { fresh: { type: 'boolean' }, farms: { type: 'string' } },
})
const { PORT = '4600', DATA_FOLDER = '.data', APP_FOLDER, BUNDLER_PORT = '4601' } = process.env
const folder = resolve(import.meta.dirname, '..', DATA_FOLDER)

const giveBack = await claimFolder(folder)
process.on('exit', giveBack)
if (options.fresh)
  for (const name of readdirSync(folder))
    if (name !== CLAIM) rmSync(join(folder, name), { recursive: true })

// A changed schema begins a new database; the old one is there again with the old version.
const schema = createHash('sha256').update(readSchema().join()).digest('hex').slice(0, 8)
const database = await openDatabase({
  folder: join(folder, `database-${schema}`),
  secret: readSigningSecret(folder),
})
if (options.farms) await fillWithFarms(database.sql, Number(options.farms))

const server = await startServer({
  database,
  files: createFileStore(join(folder, 'files')),
  port: Number(PORT),
  app: APP_FOLDER ? appFiles(APP_FOLDER) : proxyTo(Number(BUNDLER_PORT)),
})

console.log(`\nTarvio: http://localhost:${server.port}\n`)
for (const { email, label } of demoAccounts) console.log(`  ${email.padEnd(32)}${label}`)
console.log(
  `\n  Password: ${process.env.DEMO_PASSWORD ? 'as set in DEMO_PASSWORD' : 'tarvio-demo'}\n`,
)

async function stop() {
  await server.stop()
  process.exit(0)
}
process.on('SIGINT', stop)
process.on('SIGTERM', stop)
