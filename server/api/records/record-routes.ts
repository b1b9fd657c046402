import { Hono } from 'hono'
import { enteredAt } from '../request/entered-at'
import { requireRole, type ApiContext, type Env } from '../request/context'
import {
  archiveRecord,
  bodyOf,
  changeRecord,
  createRecord,
  hasColumn,
  liveRecord,
  nextCode,
  readAll,
  readPage,
  readRecord,
  removeRecord,
  type Fields,
  type Code,
  type Kind,
} from './records'

export type RoutedKind = Kind & {
  /** The roles that create, change and archive. Without them the records are only read. */
  writers?: readonly string[]
  /** Adds the path `/next-code`. */
  code?: Code
  /**
   * The list answers `{ data, hasMore }` page by page, `{ data }` with all rows, or an array.
   * 'none' makes no list, because the records come with their parent's answer.
   */
  list?: 'paged' | 'unpaged' | 'array' | 'none'
  /**
   * The tables above this one, outermost first, by their parameter in the address:
   * `{ farm: 'farms' }` serves `/farms/:farm/…` by the column `farm_id`.
   */
  parentTables?: Record<string, string>
  /** Checks or completes the body of a creation, or of a change to the `stored` row. */
  prepare?: (body: Fields, context: ApiContext, stored?: Fields) => Fields | Promise<Fields>
  /** Runs after a write, in its transaction. A new row has no `before`, a removed one no `after`. */
  afterWrite?: (context: ApiContext, before: Fields | undefined, after?: Fields) => unknown
}

/**
 * The ordinary paths of a kind of record: list, next code, one record, create, change, and archive
 * (delete, where the table has no `archived_at`). An area adds its own paths before these, also to
 * replace one of them.
 */
export function recordRoutes(kind: RoutedKind) {
  const { table, code, writers, list = 'paged', prepare = (body) => body } = kind
  const routes = new Hono<Env>()
  const idsInAddress = (context: ApiContext) => ({
    ...parentsOf(context, kind),
    id: context.req.param('id'),
  })

  if (list !== 'none')
    routes.get('/', async (context) => {
      const parents = parentsOf(context, kind)
      if (list === 'paged') return context.json(await readPage(context, kind, parents))
      const data = await readAll(context, kind, parents)
      return context.json(list === 'array' ? data : { data })
    })
  if (code)
    routes.get('/next-code', async (context) => context.json(await nextCode(context, table, code)))
  routes.get('/:id', async (context) =>
    context.json(await readRecord(context, kind, idsInAddress(context))),
  )
  if (!writers) return routes

  return routes
    .post('/', async (context) => {
      requireRole(context, writers)
      const { db, caller } = context.var
      const serverFields = await liveParents(context, kind)
      if (await hasColumn(db, table, 'created_by')) serverFields.created_by = caller.id
      // A record that waited on a phone counts for the day on which it was entered.
      if (await hasColumn(db, table, 'created_at'))
        serverFields.created_at = new Date(enteredAt(context))
      const body = await prepare(await bodyOf(context, kind.fields), context)
      const created = await createRecord(db, kind, body, serverFields)
      await kind.afterWrite?.(context, undefined, created)
      return context.json(await readRecord(context, kind, { id: created.id }), 201)
    })
    .patch('/:id', async (context) => {
      requireRole(context, writers)
      const { db } = context.var
      await liveParents(context, kind)
      const where = idsInAddress(context)
      const stored = await liveRecord(db, table, where)
      const body = await prepare(await bodyOf(context, kind.fields), context, stored)
      const changed = await changeRecord(db, kind, where, body)
      await kind.afterWrite?.(context, stored, changed)
      return context.json(await readRecord(context, kind, where))
    })
    .delete('/:id', async (context) => {
      requireRole(context, writers)
      const { db } = context.var
      await liveParents(context, kind)
      const remove = (await hasColumn(db, table, 'archived_at')) ? archiveRecord : removeRecord
      const removed = await remove(db, kind, idsInAddress(context))
      await kind.afterWrite?.(context, removed)
      return context.body(null, 204)
    })
}

const parentsOf = (context: ApiContext, { parentTables = {} }: RoutedKind): Fields =>
  Object.fromEntries(
    Object.keys(parentTables).map((name) => [`${name}_id`, context.req.param(name)]),
  )

/**
 * The ids of the records above a written one, such as `farm_id`. Refuses the write unless the caller
 * sees all of them, none is archived, and each belongs to the one before it.
 */
export async function liveParents(context: ApiContext, { parentTables = {} }: RoutedKind) {
  const parents: Fields = {}
  let outer: Fields = {}
  for (const [name, table] of Object.entries(parentTables)) {
    const { id } = await liveRecord(context.var.db, table, {
      ...outer,
      id: context.req.param(name),
    })
    outer = { [`${name}_id`]: id }
    Object.assign(parents, outer)
  }
  return parents
}
