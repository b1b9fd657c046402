import { isRecord } from '../../../src/lib/json'
import { isCalendarDate } from '../../../src/lib/dates'
import { readNumber } from '../../../src/lib/text/numbers'
import { searchPattern } from '../../../src/lib/text/search'
import type { ApiContext, Caller, Db } from '../request/context'
import { refuse } from '../request/context'

/** What an ordinary kind of record needs said about it. Every name here is SQL of our own. */
export type Kind = {
  table: string
  /** A view that is read in the table's place, under the table's name. */
  view?: string
  /** What a row answers; its own columns when left out. */
  select?: string
  /** Takes from a row what the caller is not to see. */
  redact?: (row: Fields, caller: Caller) => Fields
  /** The columns that `search` looks through. */
  search?: readonly string[]
  /** The query parameters that name a column. */
  filters?: readonly string[]
  /** What a filter compares, where that is not simply its column. */
  filterSql?: Record<string, string>
  /** The newest first when left out. */
  order?: string
  /** The columns that a body may set. */
  fields?: readonly string[]
  /** Those of the `fields` that point to another record, each with that record's table. */
  links?: Record<string, string>
}

/** The column that numbers the records of a kind, and what its numbers begin with. */
export type Code = { column: string; prefix: string }

const PAGE_LENGTH = 20
const MAX_PAGE_LENGTH = 500

const parameter = (context: ApiContext, name: string) =>
  context.req.query(name)?.trim() || undefined

/** One page of what `readAll` gives, by `page` and `limit` of the address. */
export async function readPage(context: ApiContext, kind: Kind, where: Fields = {}) {
  const size = Math.min(wholeNumber(parameter(context, 'limit')) || PAGE_LENGTH, MAX_PAGE_LENGTH)
  const offset = wholeNumber(parameter(context, 'page')) * size
  const query = { ...queryOf(context, kind, where), limit: size + 1, offset }
  const rows = await readRows(context, kind, query)
  return { data: rows.slice(0, size), hasMore: rows.length > size }
}

/** The live records that the caller may read, with the search and the filters of the address. */
export const readAll = (context: ApiContext, kind: Kind, where: Fields = {}) =>
  readRows(context, kind, queryOf(context, kind, where))

export async function readRecord(context: ApiContext, kind: Kind, where: Fields) {
  const [row] = await readRows(context, kind, { where })
  return row ?? refuse(404, 'السجل غير موجود')
}

type Query = { where: Fields; text?: string; limit?: number; offset?: number }

function queryOf(context: ApiContext, { filters = [] }: Kind, where: Fields): Query {
  const filtered = filters
    .map((name) => [name, parameter(context, name)])
    .filter(([, value]) => value)
  return {
    where: { ...Object.fromEntries(filtered), ...where },
    text: parameter(context, 'search'),
  }
}

async function readRows({ var: { db, caller } }: ApiContext, kind: Kind, query: Query) {
  const { table, view = table, select = `${table}.*`, search = [], redact } = kind
  const order = `${kind.order ?? `${table}.created_at desc`}, ${table}.id desc`

  const values = Object.values(query.where)
  const placeholder = (given: unknown) => `$${values.push(given)}`
  const conditions = [equalTo(table, query.where, kind.filterSql), await isLive(db, table)]
  if (query.text && search.length > 0) {
    const pattern = placeholder(searchPattern(query.text))
    conditions.push(`(${search.map((column) => `${table}.${column} ~* ${pattern}`).join(' or ')})`)
  }

  const rows = await db.rows(
    // What a row answers is looked up for the rows of this page alone.
    `select ${select} from (
       select * from ${view} ${table} where ${conditions.join(' and ')} order by ${order}
       limit ${placeholder(query.limit ?? null)} offset ${placeholder(query.offset ?? 0)}
     ) ${table} order by ${order}`,
    values,
  )
  return redact ? rows.map((row) => redact(row, caller)) : rows
}

/** The condition that these columns hold the query's first values. */
const equalTo = (table: string, where: Fields, compared: Kind['filterSql'] = {}) =>
  Object.keys(where)
    .map((column, index) => `${compared[column] ?? `${table}.${column}`} = $${index + 1}`)
    .join(' and ') || 'true'

const isLive = async (db: Db, table: string) =>
  (await hasColumn(db, table, 'archived_at')) ? `${table}.archived_at is null` : 'true'

export const wholeNumber = (text = '0') => (/^\d{1,9}$/.test(text) ? Number(text) : 0)

export async function createRecord<T = Record<string, unknown>>(
  db: Db,
  { table, fields = [], links }: Kind,
  body: Fields,
  serverFields: Fields = {},
) {
  const given = await readBody(db, table, fields, body)
  await checkLinks(db, links, given)
  const values = { ...given, ...serverFields }
  const columns = Object.keys(values).join(', ') || refuse(400, 'لا يوجد ما يُحفظ')
  return db.requireRow<T>(
    `insert into ${table} (${columns})
     select ${columns} from jsonb_populate_record(null::${table}, $1) returning *`,
    [JSON.stringify(values)],
  )
}

/** The stored row that is to be changed or to get something new; refused when it is archived. */
export async function liveRecord<T = Record<string, unknown>>(
  db: Db,
  table: string,
  where: Fields,
) {
  const row = await db.requireRow<T & { archived_at?: string | null }>(
    `select * from ${table} where ${equalTo(table, where)}`,
    Object.values(where),
  )
  if (row.archived_at) refuse(409, 'هذا السجل مؤرشف ولا يمكن تعديله')
  return row
}

/** A foreign key knows no companies: what is newly pointed to has to be one of the caller's own. */
async function checkLinks(db: Db, links: Kind['links'] = {}, values: Fields, stored: Fields = {}) {
  for (const [column, table] of Object.entries(links)) {
    if (values[column] == null || values[column] === stored[column]) continue
    const linked = await db.row(
      // Named although the table's rights hold it too, since trusted work passes those.
      `select from ${table} where id = $1 and subscription_id is not distinct from my_subscription()`,
      [values[column]],
    )
    if (!linked) refuse(400, 'السجل المرتبط غير موجود')
  }
}

/** Changes the given fields alone; null empties one. An archived record takes no change. */
export async function changeRecord<T = Record<string, unknown>>(
  db: Db,
  { table, fields = [], links }: Kind,
  where: Fields,
  body: Fields,
) {
  const values = await readBody(db, table, fields, body)
  const names = Object.keys(values)
  if (names.length === 0) refuse(400, 'لا يوجد ما يُحفظ')
  await checkLinks(db, links, values, await liveRecord(db, table, where))
  const given = [...Object.values(where), JSON.stringify(values)]
  return db.requireRow<T>(
    `update ${table} set ${names.map((name) => `${name} = given.${name}`).join(', ')}
     from jsonb_populate_record(null::${table}, $${given.length}) given
     where ${equalTo(table, where)} returning ${table}.*`,
    given,
  )
}

export const archiveRecord = (db: Db, { table }: Kind, where: Fields) =>
  db.requireRow(
    `update ${table} set archived_at = now()
     where ${equalTo(table, where)} and archived_at is null returning *`,
    Object.values(where),
  )

/** Deletes for good. */
export const removeRecord = (db: Db, { table }: Kind, where: Fields) =>
  db.requireRow(
    `delete from ${table} where ${equalTo(table, where)} returning *`,
    Object.values(where),
  )

/** The next free code of a company, such as FM-007, over all its records, seen or archived. */
export async function nextCode(
  { var: { db, caller } }: ApiContext,
  table: string,
  { column, prefix }: Code,
) {
  const { last } = await db.withoutPolicies(() =>
    db.requireRow<{ last: number }>(
      `select coalesce(max(substring(${column} from '^${prefix}-(\\d{1,9})$')::int), 0) as last
       from ${table} where subscription_id is not distinct from $1`,
      [caller.subscriptionId],
    ),
  )
  return { code: `${prefix}-${String(last + 1).padStart(3, '0')}` }
}

export type Fields = Record<string, unknown>

/** The body of a request. Given the `fields` that its route knows, the log names any other. */
export async function bodyOf({ req }: ApiContext, fields?: readonly string[]): Promise<Fields> {
  const body: unknown = await req.json().catch(() => undefined)
  if (!isRecord(body)) return refuse(400, 'محتوى الطلب غير صالح')
  // Phones also say who made a record and when it was changed, which the server notes by itself.
  const known = ['created_by', 'updated_at', ...(fields ?? Object.keys(body))]
  const unknown = Object.keys(body).filter((name) => !known.includes(name))
  if (unknown.length) console.warn(`${req.method} ${req.path} doesn't know: ${unknown.join(', ')}`)
  return body
}

/** A number of a body that has to be above zero. */
export function positiveNumber(value: unknown, refusal: string) {
  const number = readValue(value, 'numeric')
  return typeof number === 'number' && number > 0 ? number : refuse(400, refusal)
}

const columnTypes = new Map<string, string>()

async function typeOf(db: Db, table: string, column: string) {
  if (columnTypes.size === 0)
    for (const { name, type } of await db.rows<{ name: string; type: string }>(
      `select table_name || '.' || column_name as name, data_type as type
       from information_schema.columns where table_schema = 'public'`,
    ))
      columnTypes.set(name, type)
  return columnTypes.get(`${table}.${column}`)
}

export const hasColumn = async (db: Db, table: string, column: string) =>
  (await typeOf(db, table, column)) !== undefined

/** The known fields of a body. Forms send text: an empty one is no value, and amounts are read. */
async function readBody(db: Db, table: string, fields: readonly string[], body: Fields) {
  const values: Fields = {}
  for (const name of fields)
    if (body[name] !== undefined)
      values[name] = readValue(body[name], await typeOf(db, table, name))
  return values
}

function readValue(value: unknown, type: string | undefined) {
  if (typeof value === 'object' && value !== null && type !== 'jsonb' && type !== 'ARRAY')
    refuse(400, 'توجد قيمة غير صالحة')
  if (typeof value !== 'string' || type === 'text') return value
  if (type === 'numeric' || type === 'integer') {
    const reading = readNumber(value)
    return reading.ok ? reading.value : refuse(400, `«${value}» ليس رقمًا`)
  }
  if (value.trim() === '') return null
  return type !== 'date' || isCalendarDate(value) ? value : refuse(400, 'التاريخ غير صالح')
}
