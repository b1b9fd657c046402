import { apiDelete, apiGet, apiPatch, apiPost, type WriteOptions } from '../api'
import { OFFLINE } from '../api/errors'
import type { Changes } from '../own-changes'
import { searchFilter } from '../text/search'
import { useAuth } from '../session'
import { getSupabase } from '../supabase'
import { answerOf, isUnknownColumn } from '../tables/answer-of'
import type { Waiting } from './own-rows'
import type { Page } from './pages'
import { activeFilters, type Filters, type RecordKind, withWaitingWrite } from './record-kind'
import { useReadsForSubscriber } from './use-account'
import { useAddedAt } from './use-filter'
import { usePagedRecords } from './use-paged-records'
import { useWrite } from './use-write'

/** The rows at an address, whose answer is a page of them or a bare list of all. */
export async function readRows<Row>(address: string): Promise<Page<Row>> {
  const answer = await apiGet<Row[] | { data?: Row[]; hasMore?: boolean } | null>(address)
  return Array.isArray(answer)
    ? { rows: answer, hasMore: false }
    : { rows: answer?.data ?? [], hasMore: answer?.hasMore ?? false }
}

export const readListPage = <Row>(path: string, page: number, filters: Filters) =>
  readRows<Row>(`${path}?${new URLSearchParams({ page: String(page), ...filters })}`)

const TABLE_PAGE = 20

async function readTablePage<Row>(
  kind: RecordKind<Row>,
  page: number,
  filters: Filters,
  company: string | null | undefined,
) {
  const { name, filtersByCompany, withNames = (rows: Row[]) => rows } = kind.table!
  const { search, ...equal } = filters
  const live = getSupabase()
    .from(name)
    .select('*')
    .is('archived_at', null)
    .match({ ...equal, ...(filtersByCompany && company && { subscription_id: company }) })
  const found = search ? live.or(searchFilter(kind.searched!.map(String), search)) : live
  // One row more than a page shows whether another follows.
  const { data } = await answerOf(
    found
      .order('created_at', { ascending: false })
      .order('id', { ascending: false })
      .range(page * TABLE_PAGE, (page + 1) * TABLE_PAGE),
  )
  return {
    rows: await withNames(data.slice(0, TABLE_PAGE) as Row[]),
    hasMore: data.length > TABLE_PAGE,
  }
}

function offlineCopyOf<Row>(kind: RecordKind<Row>, filters: Filters) {
  if (kind.offlineCopy) return kind.offlineCopy(filters)
  return Object.keys(filters).length === 0
    ? { key: `list:${kind.path}`, seconds: 86_400 }
    : undefined
}

/** The records of a kind, page by page, with this phone's writes applied to them. */
export function useRecordList<Row extends { id: string }>(
  kind: RecordKind<Row>,
  wanted: Filters = {},
  { enabled = true } = {},
) {
  const filters = activeFilters(wanted)
  const company = useAuth().profile?.subscription_id
  const readsTable = !!kind.table && !(kind.table.operatorOnly && company)
  const notInSupportMode = useReadsForSubscriber() && readsTable
  const { error, ...list } = usePagedRecords<Waiting<Row>>({
    key: [kind.path, filters],
    page: (page) =>
      readsTable
        ? readTablePage(kind, page, filters, company).catch((error) => {
            // A table that doesn't name the company can't tell which rows are the subscriber's.
            if (kind.table?.filtersByCompany && isUnknownColumn(error))
              return { rows: [], hasMore: false }
            throw error
          })
        : (kind.readPage?.(page, filters) ?? readListPage<Row>(kind.path, page, filters)),
    enabled: enabled && !notInSupportMode,
    offlineCopy: offlineCopyOf(kind, filters),
    applyWrite: kind.applyWriteFor?.(filters) ?? withWaitingWrite(kind, filters),
  })
  const writes = useRecordWrites(kind)
  const { read, offline } = kind.fallbacks
  return {
    ...list,
    addedAt: useAddedAt(kind),
    /** In support mode a table would give the operator's rows, so it is not read. */
    notInSupportMode,
    error:
      error === OFFLINE && offline ? offline : error && [read, error].filter(Boolean).join(': '),
    archive: writes.archive,
    /** Whether a row is just being changed or archived: its card fades. */
    isBusy: writes.isBusy,
  }
}

/**
 * Creates, changes and archives records of a kind. Each call resolves once its write is booked,
 * waits or failed.
 */
export function useRecordWrites<Row>({ path, created, fallbacks, storedIn }: RecordKind<Row>) {
  const creation = useWrite(
    (values: Partial<Row>) => apiPost<Row>(path, created?.body?.(values) ?? values),
    { fallback: fallbacks.create ?? fallbacks.save },
  )
  const change = useWrite(
    ({ id, changes, options }: { id: string; changes: Changes<Row>; options: [WriteOptions?] }) =>
      apiPatch<Row>(`${path}/${id}`, changes, {
        ...(storedIn && { storedIn: storedIn(id) }),
        ...options[0],
      }),
    { record: ({ id }) => id, fallback: fallbacks.update ?? fallbacks.save },
  )
  const archiving = useWrite((id: string) => apiDelete(`${path}/${id}`), {
    record: (id) => id,
    fallback: fallbacks.archive,
  })
  return {
    create: creation.run,
    update: (id: string, changes: Changes<Row>, ...options: [WriteOptions?]) =>
      change.run({ id, changes, options }),
    archive: archiving.run,
    isBusy: (id: string) => change.isRunning(id) || archiving.isRunning(id),
  }
}
