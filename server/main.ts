import { createHash } from 'node:crypto'
import { join } from 'node:path'
import { claimFolder } from './claim-folder'
import { createFileStore } from './file-store'
import { openDatabase, readSchema } from './open-database'
import { proxyTo } from './proxy'
import { readSigningSecret } from './secret'
import { startServer } from './start-server'

const folder = join(import.meta.dirname, '..', '.data')
// A changed schema begins a new database; the old one is there again with the old version.
const schema = createHash('sha256').update(readSchema().join()).digest('hex').slice(0, 8)

const giveBack = await claimFolder(folder)
const database = await openDatabase({
  folder: join(folder, `database-${schema}`),
  secret: readSigningSecret(folder),
})
const server = await startServer({
  database,
  files: createFileStore(join(folder, 'files')),
  port: Number(process.env.PORT ?? 4600),
  app: proxyTo(Number(process.env.BUNDLER_PORT ?? 4601)),
})
console.log(`Tarvio: http://localhost:${server.port}`)

async function stop() {
  await server.stop()
  giveBack()
  process.exit(0)
}
process.on('SIGINT', stop)
process.on('SIGTERM', stop)
