import { join } from 'node:path'
import { claimFolder } from './claim-folder'
import { openDatabase } from './open-database'
import { proxyTo } from './proxy'
import { readSigningSecret } from './secret'
import { startServer } from './start-server'

const folder = join(import.meta.dirname, '..', '.data')
const giveBack = await claimFolder(folder)
const database = await openDatabase({
  folder: join(folder, 'database'),
  secret: readSigningSecret(folder),
})
const app = proxyTo(Number(process.env.BUNDLER_PORT ?? 4601))
const server = await startServer(database, Number(process.env.PORT ?? 4600), app)
console.log(`Tarvio: http://localhost:${server.port}`)

async function stop() {
  await server.stop()
  giveBack()
  process.exit(0)
}
process.on('SIGINT', stop)
process.on('SIGTERM', stop)
