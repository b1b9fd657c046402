import { createServer, type IncomingMessage, type ServerResponse } from 'node:http'
import type { AddressInfo } from 'node:net'
import type { Duplex } from 'node:stream'
import { getRequestListener } from '@hono/node-server'
import type { FileStore } from '../file-store'
import type { Mailer } from '../mail/mailer'
import { openMailQueue } from '../mail/queue'
import { startMailSender } from '../mail/sender'
import type { Database } from '../database/open-database'
import { withoutExtras } from './plain'
import { openRealtime } from './realtime'
import { createRoutes } from '../routes'

/** Answers every path that isn't the server's own: the built app, or its development server. */
export type AppSource = {
  request(request: IncomingMessage, response: ServerResponse): void
  upgrade?(request: IncomingMessage, socket: Duplex, head: Buffer): void
}

type Options = {
  database: Database
  files: FileStore
  mailer: Mailer
  port: number
  app: AppSource
}

/** Names that always mean this machine. */
const ownHost = /^(localhost|127\.0\.0\.1|\[::1\])(:\d+)?$/

/**
 * Any website that is open in the browser can send requests to this machine, also through a domain
 * that points to it. So only the app's own pages are answered.
 */
const isFromApp = ({ headers: { host = '', origin } }: IncomingMessage) =>
  ownHost.test(host) && (origin === undefined || origin === `http://${host}`)

const serverPaths = /^\/(api|_api|files|auth\/v1|rest\/v1|realtime\/v1)(\/|\?|$)/

/** Serves everything on one origin, bound to the loopback address. */
export async function startServer({ database, files, mailer, port, app }: Options) {
  const wakeSender = startMailSender(openMailQueue(database), mailer)
  const { fetch } = createRoutes(database, files, wakeSender)
  const listener = getRequestListener(process.env.PLAIN === '1' ? withoutExtras(fetch) : fetch)
  const realtime = await openRealtime(database)
  const server = createServer((request, response) => {
    if (!isFromApp(request)) response.writeHead(403).end('Open the app at http://localhost.')
    else if (serverPaths.test(request.url ?? '/')) void listener(request, response)
    else app.request(request, response)
  })
  // Node.js closes idle connections after 5 s, at times just as a client sends its next request.
  server.keepAliveTimeout = 300_000
  server.on('upgrade', (request, socket, head) => {
    if (!isFromApp(request)) socket.destroy()
    else if (request.url?.startsWith('/realtime/v1/')) realtime.upgrade(request, socket, head)
    else if (app.upgrade) app.upgrade(request, socket, head)
    else socket.destroy()
  })
  await new Promise<void>((resolve, reject) => {
    server.once('error', reject)
    server.listen(port, '127.0.0.1', resolve)
  })
  return {
    port: (server.address() as AddressInfo).port,
    async stop() {
      server.close()
      server.closeAllConnections()
      await database.exclusive(() => database.supabase.connection.close())
    },
  }
}
