/*
 * Links a file that the caller uploaded earlier to a farm, after checking in turn the caller, the
 * file's address and the farm.
 */
import { Hono } from 'hono'
import { isOutsider, refuse, type Env } from '../context'
import { placeOf } from '../files/stored-file'
import { bodyOf } from '../records'

/** Files that the caller has uploaded before, entered under their farm. */
export const farmFiles = new Hono<Env>().post('/', async (context) => {
  const { db, caller } = context.var
  if (isOutsider(caller)) refuse(403, 'ليست لديك صلاحية لهذا الإجراء')
  const { file_url, file_name } = await bodyOf(context)
  const place = placeOf(file_url) ?? refuse(400, 'عنوان الملف غير صالح')
  const farm = await db.found<{ id: string }>(`select id from farms where id = $1`, [
    context.req.param('farm'),
  ])
  // Matching uploaded_by keeps callers from moving a colleague's file to their farm. Without a new
  // name, coalesce keeps the present one.
  const file = await db.found(
    `update files set farm_id = $1, name = coalesce($2, name)
     where bucket = $3 and path = $4 and uploaded_by = $5 returning id, name, farm_id`,
    [farm.id, file_name ?? null, place.bucket, place.path, caller.id],
  )
  return context.json(file, 201)
})
