import { holdsSearch, wantedText } from '../text/search'
import type { ApplyWrite, UnseenWrite } from './answer'
import { createdRow, type Waiting, withChange } from './own-rows'
import type { Page } from './pages'
import type { StoredIn } from '../offline/stored-record'
import type { OfflineCopy } from './read-answer'

/** What narrows a list: `search`, and columns with the value that they must have. */
export type Filters = Record<string, string | undefined>

/** What the shared hooks have to know of a kind of record. */
export type RecordKind<Row> = {
  /** Where the records are listed and created; each one stands under its id. */
  path: string
  /** The columns that the server's search looks through. */
  searched?: readonly (keyof Row)[]
  /** What to say of a failure; `offline` is for a list without a connection and without a copy. */
  fallbacks: {
    read?: string
    offline?: string
    /** For both ways of saving, where `create` and `update` have no words of their own. */
    save?: string
    create?: string
    update?: string
    archive?: string
  }
  /** For a list that is read from a table, the newest first; writes still go to `path`. */
  table?: {
    name: string
    /** Adds to a page the names of what its rows point to. */
    completed?: (rows: Row[]) => Promise<Row[]>
    /** A subscriber company asks for its own rows, whatever the table would let it see. */
    namesCompany?: boolean
    /** Subscriber companies and support mode read `path` instead. */
    operatorOnly?: boolean
  }
  /** For a list that is read in another way than `readListPage` does it. */
  readPage?: (page: number, filters: Filters) => Promise<Page<Row>>
  /** Where one record is read as it is stored, for a kind whose changes may hold an `ownChange`. */
  storedIn?: (id: string) => StoredIn
  /** Which lists are kept on the phone; the unfiltered one when left out. */
  offlineCopy?: (filters: Filters) => OfflineCopy | undefined
  /** For a creation whose body holds the row inside, or lacks what the server adds. */
  created?: { body?: (values: object) => unknown; row?: (body: never) => Partial<Row> }
  /** What a waiting change lays over its row, where it also touches what the server adds. */
  changed?: (body: Partial<Row>, row: Row) => Partial<Row>
  /** In place of `withWaitingWrite`, for rows that writes to other paths make or change too. */
  applyWriteFor?: (filters: Filters) => ApplyWrite<Waiting<Row>[]>
}

type Identified = { id: string }
type Write = { method: string; path: string; body: unknown }

/** A blank search and the choice "all" ask for nothing. */
export const activeFilters = (filters: Filters): Filters =>
  Object.fromEntries(
    Object.entries(filters)
      .map(([name, value = '']) => [name, name === 'search' ? wantedText(value) : value.trim()])
      .filter(([name, value]) => value && (name === 'search' || value !== 'all')),
  )

/** The same question that the server answers, for rows that it does not know yet. */
function fits<Row>({ searched = [] }: RecordKind<Row>, { search, ...columns }: Filters, row: Row) {
  return (
    Object.entries(columns).every(([name, value]) => String(row[name as keyof Row]) === value) &&
    (!search || holdsSearch(search, ...searched.map((column) => String(row[column] ?? ''))))
  )
}

/** What a write entered, when it creates a record of this kind. */
export function enteredRow<Row>({ path, created }: RecordKind<Row>, write: Write) {
  if (write.method !== 'POST' || write.path !== path) return undefined
  return created?.row?.(write.body as never) ?? (write.body as Partial<Row>)
}

/** Lays a change over one record that stands under `path`, when it is that record's. */
export const withWaitingChange = <Row extends Identified>(
  path: string,
  row: Row,
  write: UnseenWrite,
): Waiting<Row> =>
  (write.method === 'PATCH' || write.method === 'PUT') && write.path === `${path}/${row.id}`
    ? withChange(row, write, write.body as Partial<Row>)
    : row

/** Lays a creation, change or archiving over a list, where its filters let it show. */
export const withWaitingWrite =
  <Row extends Identified>(kind: RecordKind<Row>, filters: Filters = {}) =>
  (rows: Waiting<Row>[], write: UnseenWrite): Waiting<Row>[] => {
    if (!write.path.startsWith(kind.path)) return rows
    const entered = enteredRow(kind, write)
    if (entered) {
      const [row] = createdRow(rows, write, entered)
      return row && fits(kind, filters, row) ? [row, ...rows] : rows
    }
    const id = write.path.slice(`${kind.path}/`.length)
    const row = rows.find((listed) => listed.id === id)
    if (!row) return rows
    const without = () => rows.filter((other) => other !== row)
    if (write.method === 'DELETE') return without()
    const body = kind.changed?.(write.body as Partial<Row>, row) ?? write.body
    const changed = withWaitingChange(kind.path, row, { ...write, body })
    // A search also finds rows by what only the server knows of them.
    if (fits(kind, filters, row) && !fits(kind, filters, changed)) return without()
    return rows.map((other) => (other === row ? changed : other))
  }
