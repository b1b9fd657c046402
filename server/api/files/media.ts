/*
 * Lists, adds and removes media entries, which are rows of the files table joined with the
 * uploader's and the farm's names. Both lists and the answer to an addition go through
 * readEntries, so they share one shape. An addition only marks a file that is already stored in
 * farm-images; its content comes from an upload made before.
 */
import { Hono } from 'hono'
import { ADMIN_ROLES } from '../../../src/lib/roles'
import { requireRole, type ApiContext, type Env } from '../request/context'
import { bodyOf } from '../records/records'
import { fileUrl, type StoredFile } from './stored-file'

type Entry = StoredFile & {
  in_library: boolean
  uploaded_by_name: string | null
  farm_name: string | null
}

/** The pictures and documents that content sections can use. */
export const media = new Hono<Env>()
  .get('/', async (context) => context.json(await readEntries(context, 'in_library')))
  .get('/all', async (context) =>
    context.json(await readEntries(context, '(in_library or files.farm_id is not null)')),
  )
  .post('/', async (context) => {
    requireRole(context, ADMIN_ROLES)
    const { storagePath, mimeType, name } = await bodyOf(context)
    // A name or type left out arrives as null, and coalesce then keeps the stored value.
    const { id } = await context.var.db.requireRow<{ id: string }>(
      `update files set in_library = true, name = coalesce($2, name), mime_type = coalesce($3, mime_type)
       where bucket = 'farm-images' and path = $1 returning id`,
      [storagePath, name ?? null, mimeType ?? null],
    )
    // The update returns only the id, so the entry is read again to get the joined names.
    const [entry] = await readEntries(context, 'files.id = $1', [id])
    return context.json(entry, 201)
  })
  .delete('/:id', async (context) => {
    requireRole(context, ADMIN_ROLES)
    const { db, files, afterCommit } = context.var
    const id = context.req.param('id')
    // Because of in_library, the id of a farm's own file matches no row here and that file stays.
    await db.requireRow(`delete from files where id = $1 and in_library returning id`, [id])
    afterCommit.push(() => files.remove(id))
    return context.body(null, 204)
  })

/**
 * The condition becomes part of the SQL text, so callers pass fixed strings and put request data
 * in values.
 */
async function readEntries(context: ApiContext, condition: string, values: unknown[] = []) {
  const entries = await context.var.db.rows<Entry>(
    `select files.*, full_name as uploaded_by_name, farms.name as farm_name from files
     left join profiles on profiles.id = uploaded_by left join farms on farms.id = files.farm_id
     where ${condition} order by files.created_at desc, files.id`,
    values,
  )
  return entries.map((entry) => ({
    id: entry.id,
    source: entry.in_library ? 'cms' : 'farm',
    sourceLabel: entry.in_library ? 'مكتبة التطبيق' : 'ملفات المزارع',
    url: fileUrl(context, entry),
    name: entry.name,
    mimeType: entry.mime_type,
    size: entry.size,
    createdAt: entry.created_at,
    uploadedByName: entry.uploaded_by_name ?? undefined,
    context: entry.farm_name ?? undefined,
    farmId: entry.farm_id ?? undefined,
  }))
}
