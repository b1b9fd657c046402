import { matchesSearch, wantedText } from '../text/search'
import type { ApplyWrite, UnseenWrite } from './answer'
import { createdRow, type Waiting, withChange } from './own-rows'
import type { Page } from './pages'
import type { StoredIn } from '../offline/stored-record'
import type { OfflineCopy } from './read-answer'

/** What narrows a list: `search`, and columns with the value that they must have. */
export type Filters = Record<string, string | undefined>

/** What the shared hooks have to know of a kind of record. */
export type RecordKind<Row> = {
  /** Where the records are listed and created. Each one has the address `path/id`. */
  path: string
  /** The columns that the server's search looks through. */
  searched?: readonly (keyof Row)[]
  /** What to say of a failure; `offline` is for a list without a connection and without a copy. */
  fallbacks: {
    read?: string
    offline?: string
    /** For `create` and `update`, where these are missing. */
    save?: string
    create?: string
    update?: string
    archive?: string
  }
  /** For a list that is read from a table, the newest first; writes still go to `path`. */
  table?: {
    name: string
    /** Adds to a page the names of what its rows point to. */
    withNames?: (rows: Row[]) => Promise<Row[]>
    /** A subscriber company asks for its own rows, whatever the table would let it see. */
    filtersByCompany?: boolean
    /** Subscriber companies and support mode read `path` instead. */
    operatorOnly?: boolean
  }
  /** For a list that is read in another way than `readListPage` does it. */
  readPage?: (page: number, filters: Filters) => Promise<Page<Row>>
  /** Where one record is read as it is stored, for a kind whose changes may contain an `ownChange`. */
  storedIn?: (id: string) => StoredIn
  /** Which lists are stored on the phone; the unfiltered one when left out. */
  offlineCopy?: (filters: Filters) => OfflineCopy | undefined
  /** For a creation whose body contains the row as a part, or lacks what the server adds. */
  created?: { body?: (values: object) => unknown; row?: (body: never) => Partial<Row> }
  /** What a waiting change sets in its row, where it also changes fields that the server adds. */
  changesInRow?: (body: Partial<Row>, row: Row) => Partial<Row>
  /** Replaces `withWaitingWrite`, where writes to other paths create or change rows too. */
  applyWriteFor?: (filters: Filters) => ApplyWrite<Waiting<Row>[]>
}

type Identified = { id: string }
type Write = { method: string; path: string; body: unknown }

/** Leaves out a blank search and the choice "all", which filter nothing. */
export const activeFilters = (filters: Filters): Filters =>
  Object.fromEntries(
    Object.entries(filters)
      .map(([name, value = '']) => [name, name === 'search' ? wantedText(value) : value.trim()])
      .filter(([name, value]) => value && (name === 'search' || value !== 'all')),
  )

/** Whether a row fits the filters: the server's rule, for rows that it doesn't have yet. */
function fits<Row>({ searched = [] }: RecordKind<Row>, { search, ...columns }: Filters, row: Row) {
  return (
    Object.entries(columns).every(([name, value]) => String(row[name as keyof Row]) === value) &&
    (!search || matchesSearch(search, ...searched.map((column) => String(row[column] ?? ''))))
  )
}

/** The fields that were entered, if the write creates a record of this kind. */
export function enteredRow<Row>({ path, created }: RecordKind<Row>, write: Write) {
  if (write.method !== 'POST' || write.path !== path) return undefined
  return created?.row?.(write.body as never) ?? (write.body as Partial<Row>)
}

/** Applies a write to one record under `path`, if it changes that record. */
export const withWaitingChange = <Row extends Identified>(
  path: string,
  row: Row,
  write: UnseenWrite,
): Waiting<Row> =>
  (write.method === 'PATCH' || write.method === 'PUT') && write.path === `${path}/${row.id}`
    ? withChange(row, write, write.body as Partial<Row>)
    : row

/** Applies a creation, change or archiving to a list, as far as the filters fit. */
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
    const body = kind.changesInRow?.(write.body as Partial<Row>, row) ?? write.body
    const changed = withWaitingChange(kind.path, row, { ...write, body })
    // A row that didn't fit before stays: the server's search may have found it by a field that is missing here.
    if (fits(kind, filters, row) && !fits(kind, filters, changed)) return without()
    return rows.map((other) => (other === row ? changed : other))
  }
