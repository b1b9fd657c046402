import { isCalendarDate } from '../../src/lib/dates'
import { readNumber } from '../../src/lib/numbers'
import type { ApiContext, Db } from './context'
import { refuse } from './context'

/** What an ordinary kind of record needs said about it. Every name here is SQL of our own. */
export type Kind = {
  table: string
  /** What a row answers; its own columns when left out. */
  answer?: string
  /** The columns that `search` looks through. */
  search?: readonly string[]
  /** The query parameters that name a column. */
  filters?: readonly string[]
  order?: string
  /** The columns that a body may set. */
  fields?: readonly string[]
}

const PAGE = 20
const LONGEST_PAGE = 500

/** One page of the live records that the caller may read, with the filters of the address. */
export async function readPage<T>(context: ApiContext, kind: Kind) {
  const { table, answer = `${table}.*`, search = [], filters = [] } = kind
  const { order = `${table}.created_at desc` } = kind
  const asked = (name: string) => context.req.query(name)?.trim() || undefined

  const values: unknown[] = []
  const value = (given: unknown) => `$${values.push(given)}`
  const conditions = [`${table}.archived_at is null`]
  for (const name of filters)
    if (asked(name)) conditions.push(`${table}.${name} = ${value(asked(name))}`)
  const text = asked('search')
  if (text) {
    const pattern = value(matching(text))
    conditions.push(
      `(${search.map((column) => `${table}.${column} ilike ${pattern}`).join(' or ')})`,
    )
  }

  const size = Math.min(wholeNumber(asked('limit')) || PAGE, LONGEST_PAGE)
  const start = wholeNumber(asked('page')) * size
  const rows = await context.var.db.rows<T>(
    // What a row answers is looked up for the rows of this page alone.
    `select ${answer} from (
       select * from ${table} where ${conditions.join(' and ')}
       order by ${order}, ${table}.id desc limit ${value(size + 1)} offset ${value(start)}
     ) ${table} order by ${order}, ${table}.id desc`,
    values,
  )
  return { data: rows.slice(0, size), hasMore: rows.length > size }
}

/** The pattern of texts that hold what was typed, sign for sign. */
export const matching = (typed = '') => `%${typed.trim().replace(/[%_\\]/g, '\\$&')}%`

export const wholeNumber = (text = '0') => (/^\d{1,9}$/.test(text) ? Number(text) : 0)

export async function createRecord<T = Record<string, unknown>>(
  db: Db,
  { table, fields = [] }: Kind,
  body: Body,
  own: Body = {},
) {
  const values = { ...(await readBody(db, table, fields, body)), ...own }
  const columns = Object.keys(values).join(', ')
  return db.found<T>(
    `insert into ${table} (${columns})
     select ${columns} from jsonb_populate_record(null::${table}, $1) returning *`,
    [JSON.stringify(values)],
  )
}

/** Changes the given fields alone; null empties one. */
export async function changeRecord<T = Record<string, unknown>>(
  db: Db,
  { table, fields = [] }: Kind,
  where: Body,
  body: Body,
) {
  const values = await readBody(db, table, fields, body)
  const names = Object.keys(values)
  if (names.length === 0) refuse(400, 'لا يوجد ما يُحفظ')
  const keys = Object.keys(where)
  return db.found<T>(
    `update ${table} set ${names.map((name) => `${name} = given.${name}`).join(', ')}
     from jsonb_populate_record(null::${table}, $1) given
     where ${keys.map((key, index) => `${table}.${key} = $${index + 2}`).join(' and ')}
     returning ${table}.*`,
    [JSON.stringify(values), ...Object.values(where)],
  )
}

export const archiveRecord = (db: Db, { table }: Kind, id: string) =>
  db.found(
    `update ${table} set archived_at = now() where id = $1 and archived_at is null returning id`,
    [id],
  )

export const removeRecord = (db: Db, table: string, id: string, farmId: string) =>
  db.found(`delete from ${table} where id = $1 and farm_id = $2 returning id`, [id, farmId])

/** The next free code of a company, such as FM-007, over all its records, seen or archived. */
export async function nextCode(
  { var: { db, caller } }: ApiContext,
  kind: Kind,
  column: string,
  prefix: string,
) {
  const { last } = await db.trusted(() =>
    db.found<{ last: number }>(
      `select coalesce(max(substring(${column} from '^${prefix}-(\\d{1,9})$')::int), 0) as last
       from ${kind.table} where subscription_id is not distinct from $1`,
      [caller.subscriptionId],
    ),
  )
  return { code: `${prefix}-${String(last + 1).padStart(3, '0')}` }
}

export type Body = Record<string, unknown>

export async function bodyOf(context: ApiContext): Promise<Body> {
  const body: unknown = await context.req.json().catch(() => undefined)
  return isBody(body) ? body : refuse(400, 'محتوى الطلب غير صالح')
}

export const isBody = (value: unknown): value is Body =>
  typeof value === 'object' && value !== null && !Array.isArray(value)

const columnTypes = new Map<string, string>()

/** The known fields of a body. Forms send text: an empty one is no value, and amounts are read. */
async function readBody(db: Db, table: string, fields: readonly string[], body: Body) {
  if (columnTypes.size === 0)
    for (const { name, type } of await db.rows<{ name: string; type: string }>(
      `select table_name || '.' || column_name as name, data_type as type
       from information_schema.columns where table_schema = 'public'`,
    ))
      columnTypes.set(name, type)

  const known = fields.filter((name) => body[name] !== undefined)
  return Object.fromEntries(
    known.map((name) => [name, readValue(body[name], columnTypes.get(`${table}.${name}`))]),
  )
}

function readValue(value: unknown, type: string | undefined) {
  if (typeof value !== 'string' || type === 'text') return value
  if (type === 'numeric' || type === 'integer') {
    const reading = readNumber(value)
    return reading.ok ? reading.value : refuse(400, `«${value}» ليس رقمًا`)
  }
  if (value.trim() === '') return null
  return type !== 'date' || isCalendarDate(value) ? value : refuse(400, 'التاريخ غير صالح')
}
