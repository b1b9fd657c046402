import { createServer, type IncomingMessage, type ServerResponse } from 'node:http'
import type { AddressInfo } from 'node:net'
import type { Duplex } from 'node:stream'
import { getRequestListener } from '@hono/node-server'
import { Hono } from 'hono'
import type { Database } from './open-database'

/** What answers everything that is not a service: the built app, or its development server. */
export type AppSource = {
  request(request: IncomingMessage, response: ServerResponse): void
  upgrade?(request: IncomingMessage, socket: Duplex, head: Buffer): void
}

const services = /^\/(api|_api|files|auth\/v1|rest\/v1|realtime\/v1)(\/|\?|$)/

/** Serves everything on one origin, bound to the loopback address. */
export async function startServer(database: Database, port: number, app: AppSource) {
  const routes = new Hono()
  routes.get('/api/healthz', (context) => context.json({ status: 'ok' }))
  for (const path of ['/auth/v1/*', '/rest/v1/*'])
    routes.all(path, async (context) => {
      const request = await received(context.req.raw)
      return database.exclusive(() => database.project.fetch(request))
    })

  const listener = getRequestListener(routes.fetch)
  const server = createServer((request, response) => {
    if (services.test(request.url ?? '/')) void listener(request, response)
    else app.request(request, response)
  })
  server.on('upgrade', (request, socket, head) => {
    if (app.upgrade) app.upgrade(request, socket, head)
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
      await database.exclusive(() => database.project.connection.close())
    },
  }
}

/** The request with its body at hand: nobody waits for the database while a body still arrives. */
async function received(request: Request) {
  if (!request.body) return request
  return new Request(request.url, {
    method: request.method,
    headers: request.headers,
    body: await request.arrayBuffer(),
  })
}
