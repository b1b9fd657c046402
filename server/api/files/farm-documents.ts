/*
 * Lists and deletes the documents in a farm's folder. Both routes work on rows of `files` in one
 * bucket; the stored content is removed separately, after the row.
 */
import { Hono } from 'hono'
import { FARM_MANAGE_ROLES } from '../../../src/features/farm-records/farm/farm-rights'
import { type Env, refuse } from '../request/context'
import { bodyOf } from '../records/records'
import { fileUrl, type StoredFile } from './stored-file'

const BUCKET = 'farm-documents'

/** The documents on a farm's page: all files in the folder that bears the farm's id. */
export const farmDocuments = new Hono<Env>()
  .get('/farm-image/list', async (context) => {
    const folder = context.req.query('folder') ?? ''
    // Exactly one level is allowed: 'farm-docs/7' passes, 'farm-docs/7/' and 'farm-docs/7/a'
    // don't.
    if (!/^farm-docs\/[^/]+$/.test(folder)) refuse(400, 'المجلد غير صالح')
    // The added slash keeps 'farm-docs/7' from also matching files in 'farm-docs/71'.
    const files = await context.var.db.rows<StoredFile>(
      `select * from files where bucket = $1 and starts_with(path, $2) order by created_at desc, id`,
      [BUCKET, `${folder}/`],
    )
    return context.json(
      files.map((file) => ({
        name: file.name,
        url: fileUrl(context, file),
        updated_at: file.updated_at,
      })),
    )
  })
  .delete('/farm-image', async (context) => {
    const { db, caller, files, afterCommit } = context.var
    const { path } = await bodyOf(context)
    if (typeof path !== 'string' || !path.startsWith('farm-docs/'))
      refuse(400, 'مسار الملف غير صالح')
    const file = await db.requireRow<{ id: string; uploaded_by: string | null }>(
      `select id, uploaded_by from files where bucket = $1 and path = $2`,
      [BUCKET, path],
    )
    // Uploaders may delete their own files. If `uploaded_by` is null, a managing role is needed.
    if (file.uploaded_by !== caller.id && !FARM_MANAGE_ROLES.includes(caller.role))
      refuse(403, 'ليست لديك صلاحية لحذف هذا الملف')
    await db.rows(`delete from files where id = $1`, [file.id])
    // Content can't be rolled back, so it goes after the commit.
    afterCommit.push(() => files.remove(file.id))
    return context.body(null, 204)
  })
