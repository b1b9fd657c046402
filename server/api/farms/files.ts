import { Hono } from 'hono'
import { refuse, type Env } from '../context'
import { placeOf } from '../files/stored-file'
import { bodyOf } from '../records'

/** Files that the upload service has taken before, entered under their farm. */
export const farmFiles = new Hono<Env>().post('/', async (context) => {
  const { db } = context.var
  const { file_url, file_name } = await bodyOf(context)
  const place = placeOf(file_url) ?? refuse(400, 'عنوان الملف غير صالح')
  const farm = await db.found<{ id: string }>(`select id from farms where id = $1`, [
    context.req.param('farm'),
  ])
  const file = await db.found(
    `update files set farm_id = $1, name = coalesce($2, name)
     where bucket = $3 and path = $4 returning id, name, farm_id`,
    [farm.id, file_name ?? null, place.bucket, place.path],
  )
  return context.json(file, 201)
})
