/*
 * Attaches uploaded files to a farm and deletes them from it. The upload itself happens earlier:
 * the POST finds the existing row by the bucket and path in the file's URL.
 */
import { Hono } from 'hono'
import { ADMIN_ROLES } from '../../../src/lib/roles'
import { requireRole, refuse, type Env, refuseCustomers } from '../request/context'
import { parseFileUrl } from './stored-file'
import { bodyOf } from '../records/records'

/** The files of a farm. Staff add what they uploaded; administrators delete any but the media library's. */
export const farmFiles = new Hono<Env>()
  .post('/', async (context) => {
    const { db, caller } = context.var
    refuseCustomers(context)
    const { file_url, file_name } = await bodyOf(context)
    const place = parseFileUrl(file_url) ?? refuse(400, 'عنوان الملف غير صالح')
    const farm = await db.requireRow<{ id: string }>(`select id from farms where id = $1`, [
      context.req.param('farm'),
    ])
    // The condition on `uploaded_by` means that a colleague's file isn't found. Without a
    // `file_name` the stored name stays.
    const file = await db.requireRow(
      `update files set farm_id = $1, name = coalesce($2, name)
     where bucket = $3 and path = $4 and uploaded_by = $5 returning id, name, farm_id`,
      [farm.id, file_name ?? null, place.bucket, place.path, caller.id],
    )
    return context.json(file, 201)
  })
  .delete('/:id', async (context) => {
    requireRole(context, ADMIN_ROLES)
    const { db, files, afterCommit } = context.var
    // Farm and library are tested within the delete itself, so a file of another farm gets 404 and
    // stays.
    const { id } = await db.requireRow<{ id: string }>(
      `delete from files where id = $1 and farm_id = $2 and not in_library returning id`,
      [context.req.param('id'), context.req.param('farm')],
    )
    afterCommit.push(() => files.remove(id))
    return context.body(null, 204)
  })
