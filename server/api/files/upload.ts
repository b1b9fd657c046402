/*
 * Takes files as Base64 in JSON and stores them. Both routes go through receiveFile, which decodes
 * the content, checks that the caller may write to the place, and lets keepFile write the row and
 * then the bytes. One route takes bucket and path from the sender, the other builds them itself.
 * Each check ends the request through refuse, so nothing is stored unless they all pass.
 */
import { randomUUID } from 'node:crypto'
import { Hono } from 'hono'
import { bodyLimit } from 'hono/body-limit'
import { ADMIN_ROLES } from '../../../src/lib/roles'
import { FILE_TOO_LARGE, MAX_FILE_BYTES } from '../../../src/lib/text/stored-files'
import { requireRole, isCustomer, refuse, type ApiContext, type Env } from '../request/context'
import { type Fields, bodyOf } from '../records/records'
import { fileUrl, type StoredFile } from './stored-file'

/** A file travels as Base64 inside JSON: four letters for three bytes, and some room for the rest. */
export const limitBody = bodyLimit({
  maxSize: Math.ceil(MAX_FILE_BYTES / 3) * 4 + 10_000,
  // The answer is the same as that of readContent, so the sender can't tell which of the two
  // limits was met.
  onError: (context) => context.json({ error: FILE_TOO_LARGE }, 413),
})

export const uploads = new Hono<Env>().post('/file.php', async (context) => {
  const stored = await receiveFile(context, await bodyOf(context))
  return context.json({ publicUrl: fileUrl(context, stored), storagePath: stored.path })
})

/** The attachment of a note or a request, in a folder whose name nobody can guess. */
export const requestAttachments = new Hono<Env>().post('/', async (context) => {
  const { filename, ...file } = await bodyOf(context)
  // Bucket and path come after the spread, so values in the body can't replace them. The random
  // folder gives each attachment its own path, even when names repeat; the name itself must still
  // pass allowedPlace.
  const stored = await receiveFile(context, {
    ...file,
    bucket: 'request-attachments',
    storagePath: `attachments/${context.var.caller.id}/${randomUUID()}/${String(filename || 'file')}`,
  })
  return context.json({ url: fileUrl(context, stored) })
})

async function receiveFile(context: ApiContext, { bucket, storagePath, mimeType, base64 }: Fields) {
  // The content is checked first, so a broken file costs no database query.
  const content = readContent(base64)
  const place = await allowedPlace(context, bucket, storagePath)
  return keepFile(context, place, String(mimeType || 'application/octet-stream'), content)
}

export function readContent(base64: unknown) {
  if (typeof base64 !== 'string') refuse(400, 'لا يوجد محتوى للملف')
  const content = Buffer.from(base64, 'base64')
  const letters = base64.replace(/=+$/, '').length
  // Buffer.from skips letters that aren't Base64 instead of failing, so the length shows whether
  // any were lost. "aGk=" has 3 letters without padding and gives floor(9 / 4) = 2 bytes, as
  // expected. "a*Gk" counts 4 letters and should give 3 bytes, but decodes to 2 and is refused.
  if (content.length !== Math.floor((letters * 3) / 4)) refuse(400, 'محتوى الملف غير صالح')
  if (content.length > MAX_FILE_BYTES) refuse(413, FILE_TOO_LARGE)
  return content
}

type Place = { bucket: string; path: string; farmId?: string }

/**
 * At least one folder is required, and empty parts are impossible: "photo.png", "/a/b" and "a//b"
 * all fail. Dots are allowed, so ".." passes here and needs the check on folders below.
 */
const plainPath = /^[A-Za-z0-9._-]+(\/[A-Za-z0-9._-]+)+$/

/**
 * Everybody may store files in their own folders and under contracts that they see. Staff may also store
 * documents under farms that they see, and pictures; those of the library are for administrators.
 */
async function allowedPlace(context: ApiContext, bucket: unknown, path: unknown): Promise<Place> {
  const { caller, db } = context.var
  const isStaff = !isCustomer(caller)
  if (typeof path !== 'string' || path.length > 400 || !plainPath.test(path))
    refuse(400, 'مسار الملف غير صالح')
  const folders = path.split('/')
  if (folders.some((name) => /^\.+$/.test(name))) refuse(400, 'مسار الملف غير صالح')

  const [first, owner = ''] = folders
  // Only the shape is checked, which keeps other text out of the queries by id.
  const isId = /^[0-9a-f-]{36}$/.test(owner)
  switch (bucket) {
    case 'avatars':
      if (first === caller.id) return { bucket, path }
      break
    case 'request-attachments':
      if (first === 'attachments' && owner === caller.id) return { bucket, path }
      break
    case 'contract-files':
      if (first === 'contracts' && isId) {
        await db.requireRow(`select id from contracts where id = $1`, [owner])
        return { bucket, path }
      }
      break
    case 'farm-documents':
      if (isStaff && first === 'farm-docs' && isId) {
        await db.requireRow(`select id from farms where id = $1`, [owner])
        // The farm's id goes into the row, and by it the full media list finds the document.
        return { bucket, path, farmId: owner }
      }
      break
    case 'farm-images':
    case 'task-images':
      if (first === 'media') requireRole(context, ADMIN_ROLES)
      if (isStaff) return { bucket, path }
      break
    default:
      refuse(400, 'وجهة الملف غير معروفة')
  }
  // A known bucket with the wrong folder or role ends here with 403, while an unknown bucket got
  // 400 above.
  return refuse(403, 'ليست لديك صلاحية لحفظ الملف هنا')
}

/** Only the person who stored a file can replace it. */
export async function keepFile(context: ApiContext, place: Place, type: string, content: Buffer) {
  const { db, caller, files } = context.var
  // If the path is taken by somebody else, the condition on uploaded_by stops the update and no
  // row is returned, which leads to the 409. A replacement keeps the id, name and farm of the
  // first upload.
  const stored = await db.row<StoredFile>(
    `insert into files (bucket, path, name, mime_type, size, farm_id, uploaded_by)
     values ($1, $2, $3, $4, $5, $6, $7)
     on conflict (bucket, path) do update
       set mime_type = excluded.mime_type, size = excluded.size
       where files.uploaded_by = excluded.uploaded_by
     returning *`,
    [
      place.bucket,
      place.path,
      place.path.slice(place.path.lastIndexOf('/') + 1),
      type,
      content.length,
      place.farmId ?? null,
      caller.id,
    ],
  )
  if (!stored) refuse(409, 'يوجد ملف آخر بالاسم نفسه')
  // The content is stored under the row's id, so the row must exist first; a replacement writes
  // over the same id.
  await files.write(stored.id, content)
  return stored
}
