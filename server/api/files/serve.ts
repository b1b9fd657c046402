/*
 * Answers requests for file content. A handler turns the address into bucket and path, finds the
 * row in the database, reads the content by the row's id and chooses headers by the stored type. A
 * missing row or missing content gives 404.
 */
import type { Handler } from 'hono'
import { readDemoFile } from '../../seed/demo-file'
import type { FileStore } from '../../file-store'
import type { Database } from '../../database/open-database'
import { parseFileUrl, type StoredFile } from './stored-file'

/** What a browser may show on the app's own origin; everything else it can only save. */
const SHOWN_TYPES = /^(image\/(png|jpeg|webp|gif|bmp|heic|heif|avif|svg\+xml)|application\/pdf)$/

export const serveDemoPicture: Handler = async (context) =>
  context.body(new Uint8Array(await readDemoFile(context.req.path)), 200, {
    'Content-Type': 'image/png',
    'Cache-Control': 'max-age=86400',
  })

/** Serves a stored file to anybody who has its address. */
export function serveFile({ sql, exclusive }: Database, files: FileStore): Handler {
  return async (context) => {
    const { bucket, path } = parseFileUrl(context.req.path) ?? {}
    const { rows } = await exclusive(() =>
      sql.query<StoredFile>(`select * from files where bucket = $1 and path = $2`, [bucket, path]),
    )
    const file = rows[0]
    // This runs only when the read from the store fails: a demonstration row falls back to its
    // demo file, while another row yields undefined and so ends in 404.
    const readDemoContent = () => (file?.is_demonstration ? readDemoFile(file.path) : undefined)
    const content = file && (await files.read(file.id).catch(readDemoContent))
    if (!file || !content) return context.json({ error: 'الملف غير موجود' }, 404)

    // Replacing a file keeps its address, so the tag must change with the row: size 5 and an
    // update one second after the epoch give "5-1000". With no-cache the browser asks again before
    // each reuse.
    const version = `"${file.size}-${Date.parse(file.updated_at)}"`
    const isShown = SHOWN_TYPES.test(file.mime_type)
    const headers = {
      'Content-Type': isShown ? file.mime_type : 'application/octet-stream',
      'Content-Disposition': isShown ? 'inline' : 'attachment',
      'Content-Security-Policy': "default-src 'none'; style-src 'unsafe-inline'; sandbox",
      'X-Content-Type-Options': 'nosniff',
      'Cache-Control': 'no-cache',
      ETag: version,
    }
    if (context.req.header('If-None-Match') === version) return context.body(null, 304, headers)
    return context.body(new Uint8Array(content), 200, headers)
  }
}
