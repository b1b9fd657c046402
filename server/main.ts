import { createServer } from 'node:http'
import { join } from 'node:path'
import { getRequestListener } from '@hono/node-server'
import { Hono } from 'hono'
import { claimFolder } from './claim-folder'
import { openDatabase } from './database'
import { proxyTo } from './proxy'
import { readSigningSecret } from './secret'
import { seed } from './seed'

const dataFolder = process.env.TARVIO_DATA ?? join(import.meta.dirname, '..', '.data')
const port = Number(process.env.PORT ?? 4600)

const release = await claimFolder(dataFolder)
const secret = readSigningSecret(dataFolder)
const database = await openDatabase({ folder: join(dataFolder, 'database'), secret })
if (database.isNew) await seed(database.sql)

const app = new Hono()
app.get('/api/healthz', (context) => context.json({ status: 'ok' }))
app.all('/auth/v1/*', (context) =>
  database.exclusive(() => database.project.fetch(context.req.raw)),
)
app.all('/rest/v1/*', (context) =>
  database.exclusive(() => database.project.fetch(context.req.raw)),
)

const listener = getRequestListener(app.fetch)
const bundler = proxyTo(Number(process.env.BUNDLER_PORT ?? 4601))
const isOurs = (path: string) =>
  /^\/(api|_api|auth\/v1|rest\/v1|realtime\/v1|files)(\/|$|\?)/.test(path)

const server = createServer((request, response) => {
  if (isOurs(request.url ?? '/')) void listener(request, response)
  else bundler.request(request, response)
})
server.on('upgrade', (request, socket, head) => bundler.upgrade(request, socket, head))
server.listen(port, '127.0.0.1', () => console.log(`Tarvio: http://localhost:${port}`))

async function stop() {
  server.closeAllConnections()
  server.close()
  await database.exclusive(() => database.project.connection.close())
  release()
  process.exit(0)
}
process.on('SIGINT', stop)
process.on('SIGTERM', stop)
