import { Hono } from 'hono'
import { type Env, refuse } from '../request/context'
import { bodyOf } from '../records/records'
import { fileUrl, type StoredFile } from './stored-file'

/** The picture of the caller's own account, once it is uploaded. */
export const avatar = new Hono<Env>().post('/register', async (context) => {
  const { db, caller } = context.var
  const { storagePath } = await bodyOf(context)
  if (!String(storagePath).startsWith(`${caller.id}/`)) refuse(403, 'هذه الصورة ليست لحسابك')
  const file = await db.requireRow<StoredFile>(
    `select * from files where bucket = 'avatars' and path = $1`,
    [storagePath],
  )
  // A new picture has the path of the old one: without the version, phones would show the old one.
  const url = `${fileUrl(context, file)}?v=${Date.parse(file.updated_at)}`
  await db.rows(`update profiles set avatar_url = $1 where id = $2`, [url, caller.id])
  return context.json({ url })
})
