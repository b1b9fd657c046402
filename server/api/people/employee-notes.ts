/*
 * Reads the notes and requests that employees send, and gives administrators and field supervisors
 * an inbox to list, answer and delete them. One role check covers the whole inbox; answering has a
 * further check on who wrote the note.
 */
import { Hono } from 'hono'
import { ADMIN_LIKE_ROLES } from '../../../src/lib/roles'
import { requireRole, type ApiContext, type Env, refuse } from '../request/context'
import { absoluteUrl } from '../files/stored-file'
import {
  type Fields,
  bodyOf,
  changeRecord,
  type Kind,
  readAll,
  removeRecord,
} from '../records/records'

const noteKind: Kind = {
  table: 'employee_notes',
  // Without an employee's record, the name is that of the login account.
  select: `employee_notes.*, coalesce(
    (select jsonb_build_object('full_name', full_name, 'employee_code', employee_code)
      from employees where id = employee_id),
    (select jsonb_build_object('full_name', full_name) from profiles where id = user_id)
  ) as permanent_employees`,
  filters: ['type', 'status'],
  fields: ['status', 'response'],
}

/**
 * An empty attachment_url is passed on as it is; without the && a null would be turned into an
 * address ending in "null".
 */
export const readNotes = async (context: ApiContext, where?: Fields) =>
  (await readAll(context, noteKind, where)).map((note) => ({
    ...note,
    attachment_url: note.attachment_url && absoluteUrl(context, String(note.attachment_url)),
  }))

/** Everybody's notes and requests, for those who answer them. */
export const noteInbox = new Hono<Env>()
  .use((context, next) => {
    // Stands before the routes because Hono runs handlers in the order of registration.
    requireRole(context, [...ADMIN_LIKE_ROLES, 'field_supervisor'])
    return next()
  })
  .get('/', async (context) => context.json({ data: await readNotes(context) }))
  .patch('/:id', async (context) => {
    const { db, caller } = context.var
    const where = { id: context.req.param('id') }
    // The select names no columns: a match gives an empty row, which still counts as true. It goes
    // by the login that wrote the note, so a colleague of the same role may answer.
    const isOwn = await db.row(`select from employee_notes where id = $1 and user_id = $2`, [
      where.id,
      caller.id,
    ])
    if (isOwn) refuse(403, 'لا يمكنك الرد على طلبك بنفسك')
    return context.json(await changeRecord(db, noteKind, where, await bodyOf(context)))
  })
  .delete('/:id', async (context) => {
    await removeRecord(context.var.db, noteKind, { id: context.req.param('id') })
    return context.body(null, 204)
  })
