import { getRequestListener } from '@hono/node-server'
import { serveStatic } from '@hono/node-server/serve-static'
import { Hono } from 'hono'
import type { AppSource } from './start-server'

/** Serves the built app: its files, and its only page for every address that is no file. */
export function appFiles(folder: string): AppSource {
  const files = serveStatic({
    root: folder,
    precompressed: true,
    onFound: (path, context) =>
      // A file with a hash in its name never changes; the others are asked for each time.
      context.header(
        'Cache-Control',
        /[.-][0-9a-f]{32}\./.test(path) ? 'public, max-age=31536000, immutable' : 'no-cache',
      ),
  })
  const page = serveStatic({ root: folder, path: 'index.html' })
  const app = new Hono().get('*', files).get('*', async (context, next) => {
    if (/\.[a-z0-9]+$/i.test(context.req.path)) return context.notFound()
    context.header('Cache-Control', 'no-cache')
    return page(context, next)
  })
  const listener = getRequestListener(app.fetch)
  return { request: (request, response) => void listener(request, response) }
}
