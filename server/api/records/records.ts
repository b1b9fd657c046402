import { isRecord } from '../../../src/lib/json'
import { isCalendarDate } from '../../../src/lib/dates'
import { readNumber } from '../../../src/lib/text/numbers'
import { searchPattern } from '../../../src/lib/text/search'
import type { ApiContext, Caller, Db } from '../request/context'
import { refuse } from '../request/context'

/** A kind of record, for the functions below. Its texts become SQL: none may come from a request. */
export type Kind = {
  table: string
  /** A view to read in place of the table; the query gives it the table's name. */
  view?: string
  /** The list after SQL's `select`; by default, all columns of the table. */
  select?: string
  /** Removes from a row what the caller may not see. */
  redact?: (row: Fields, caller: Caller) => Fields
  /** The columns that `search` looks through. */
  search?: readonly string[]
  /** The query parameters that filter the list, each by the column of its name. */
  filters?: readonly string[]
  /** The SQL that a filter compares in place of the column of its name. */
  filterSql?: Record<string, string>
  /** By default, the newest first. */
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
    // `select` may look up names in other tables: the outer query does so for this page alone.
    `select ${select} from (
       select * from ${view} ${table} where ${conditions.join(' and ')} order by ${order}
       limit ${placeholder(query.limit ?? null)} offset ${placeholder(query.offset ?? 0)}
     ) ${table} order by ${order}`,
    values,
  )
  return redact ? rows.map((row) => redact(row, caller)) : rows
}

/** A condition that compares these columns with the query's first values: `$1`, `$2` and so on. */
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

/** The stored row, before a write to it or to something under it. An archived one is refused. */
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

/** Refuses a new link to a record of another company, which a foreign key alone would allow. */
async function checkLinks(db: Db, links: Kind['links'] = {}, values: Fields, stored: Fields = {}) {
  for (const [column, table] of Object.entries(links)) {
    if (values[column] == null || values[column] === stored[column]) continue
    const linked = await db.row(
      // The company is checked here too, because `withoutPolicies` skips the table's policies.
      `select from ${table} where id = $1 and subscription_id is not distinct from my_subscription()`,
      [values[column]],
    )
    if (!linked) refuse(400, 'السجل المرتبط غير موجود')
  }
}

/** Changes the given fields alone; null empties one. An archived record is refused. */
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
  const parameters = [...Object.values(where), JSON.stringify(values)]
  return db.requireRow<T>(
    `update ${table} set ${names.map((name) => `${name} = given.${name}`).join(', ')}
     from jsonb_populate_record(null::${table}, $${parameters.length}) given
     where ${equalTo(table, where)} returning ${table}.*`,
    parameters,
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

/** The next free code of a company, such as FM-007. Archived and hidden records count too. */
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

/** The body of a request. With `fields`, the log names each sent field that is none of them. */
export async function bodyOf({ req }: ApiContext, fields?: readonly string[]): Promise<Fields> {
  const body: unknown = await req.json().catch(() => undefined)
  if (!isRecord(body)) return refuse(400, 'محتوى الطلب غير صالح')
  // Phones also send these two, which the server sets by itself.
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

/**
 * The known fields of a body. Forms send texts: numbers are read from them, and an empty one becomes
 * null, except where the column is a text itself.
 */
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
