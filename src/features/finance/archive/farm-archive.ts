/*
 * Loads one page of a farm's archive and completes it with what the server's answer lacks. The
 * filters and the page form the query, which is also part of the record's key, so each combination
 * is read separately. `withWaitingEntry` applies writes that the answer doesn't reflect yet; after
 * that, `withEntriesOfProjects` adds the money typed into projects. Both rely on `fitsFilters`, so
 * that rows and sums follow the same filters. `useFarmArchive` holds the filters, the page and the
 * parts to keep visible in one state, so that they change together.
 */
import { useState } from 'react'
import {
  type EnteredRecord,
  type DailyRecord,
  type FarmProject,
  moneyOf,
  newestFirst,
  toDailyRecord,
  useFarmRights,
  withProjectEntries,
  withWaitingRecord,
} from '@/features/farm-records'
import { type ProjectInventory, withWaitingStock } from '@/features/stock'
import { type Amount, amountOf } from '@/lib/amount'
import { apiGet } from '@/lib/api'
import { today } from '@/lib/dates'
import { isOnServer, type UnseenWrite, useRecord, type Waiting, WEEK } from '@/lib/records'
import { plus } from '../figure'
import { moneyChangeOf } from '../waiting-money'

export const PAGE_SIZE = 20

const thisYear = () => today().slice(0, 4)

/** A function, because the app may stay open over the new year. */
export const latestYears = () => [0, 1, 2].map((ago) => String(Number(thisYear()) - ago))

/** A record is of a type if one of the type's `figures` is above 0. */
export const OPERATION_TYPES = [
  { value: 'production', label: 'إنتاج', figures: ['production_quantity'] },
  { value: 'sale', label: 'مبيعات', figures: ['sale_quantity', 'total_revenue'] },
  { value: 'storage', label: 'تخزين', figures: ['stored_quantity'] },
  { value: 'costs', label: 'تكاليف', figures: ['costs_amount'] },
] as const

/**
 * Year and month are absent on purpose: merging this into the filters clears the others but keeps
 * the chosen period.
 */
export const CLEARED_FILTERS = { project_id: '', operation_type: '', employee_id: '' }
const firstFilters = () => ({ ...CLEARED_FILTERS, year: thisYear(), month: '' })

export type ArchiveFilters = ReturnType<typeof firstFilters>

export type ArchivedProgram = {
  id: string
  year_month: string
  title?: string | null
  status: string
  tasks_count?: number
  completed_count?: number
  created_at: string
}

export type FarmArchivePage = {
  records: Waiting<DailyRecord>[]
  total: number
  /** Money hidden from an investor is missing. */
  summary?: { total_records: number; total_revenue?: Amount; net_profit?: Amount }
  inventory: ProjectInventory[]
  programs: ArchivedProgram[]
  employees: { id: string; full_name: string }[]
}

/**
 * Empty values are left out of the query. A chosen month replaces the year, which it already
 * contains. The offset must be a text: '0' is truthy and stays on page 0, whereas the number 0
 * would be filtered out. Page 2 gives an offset of 40.
 */
function archiveQuery({ year, month, ...filters }: ArchiveFilters, page: number) {
  const pairs = {
    limit: String(PAGE_SIZE),
    offset: String(page * PAGE_SIZE),
    project_id: filters.project_id,
    ...(month ? { month } : { year }),
    operation_type: filters.operation_type,
    employee_id: filters.employee_id,
  }
  return String(new URLSearchParams(Object.entries(pairs).filter(([, value]) => value)))
}

async function readArchive(farmId: string, query: string): Promise<FarmArchivePage> {
  const answer = await apiGet<Partial<FarmArchivePage> | null>(`/farm-archive/${farmId}?${query}`)
  const records = (answer?.records ?? []).map(toDailyRecord)
  // The answer's fields replace the defaults, which thus serve only for fields that it lacks.
  // `records` comes last, or the raw rows would replace the converted ones.
  return { total: 0, inventory: [], programs: [], employees: [], ...answer, records }
}

/**
 * Compares the start of the text: '2026-03-14' fits both the month '2026-03' and the year '2026'.
 * A record without a date fits no period.
 */
const isOfPeriod = ({ month, year }: ArchiveFilters, { record_date }: EnteredRecord) =>
  !!record_date?.startsWith(month || year)

/**
 * Whether a waiting record or a project's entry fits the filters. None fits a chosen employee,
 * because what was entered doesn't say by whom.
 */
function fitsFilters(farmId: string, filters: ArchiveFilters, record: EnteredRecord) {
  const { project_id, employee_id, operation_type } = filters
  const type = OPERATION_TYPES.find(({ value }) => value === operation_type)
  return (
    !employee_id &&
    record.farm_id === farmId &&
    (!project_id || record.project_id === project_id) &&
    isOfPeriod(filters, record) &&
    (!type || type.figures.some((name) => amountOf(record[name]) > 0))
  )
}

/** Adds a waiting record to the first page and to the sums if it fits the filters. */
function withWaitingEntry(farmId: string, filters: ArchiveFilters, page: number) {
  const fits = (record: EnteredRecord) => fitsFilters(farmId, filters, record)
  const applyToRecords = withWaitingRecord({ farm_id: farmId, project_id: filters.project_id })
  return (archive: FarmArchivePage, write: UnseenWrite): FarmArchivePage => {
    const { total, summary } = archive
    // The same `fits` goes into the change of the sums and into the filter of the rows, so that
    // both judge a write by the same filters.
    const { records, revenue, net } = moneyChangeOf(write, fits)
    // The query has already filtered the rows that are on the server, so only their period is
    // checked again, as a waiting change may have moved the date. A row that isn't there yet must
    // fit all filters and appears on the first page only, or it would repeat on each page. The
    // sums change on every page.
    return {
      ...archive,
      records: applyToRecords(archive.records, write).filter((record) =>
        isOnServer(record) ? isOfPeriod(filters, record) : page === 0 && fits(record),
      ),
      total: total + records,
      summary: summary && {
        ...summary,
        total_records: summary.total_records + records,
        total_revenue: plus(summary.total_revenue, revenue),
        net_profit: plus(summary.net_profit, net),
      },
      inventory: withWaitingStock({ farm_id: farmId })(archive.inventory, write),
    }
  }
}

/** Adds the costs and harvests typed into projects, which the server's archive lacks. */
export function withEntriesOfProjects(
  archive: FarmArchivePage,
  entries: readonly DailyRecord[],
  filters: ArchiveFilters,
  page: number,
) {
  const { records, summary } = archive
  const fitting = entries.filter((record) => fitsFilters(record.farm_id, filters, record))
  const { revenue, net } = moneyOf(fitting)
  // `total` stays as it was, because the pager derives the server's pages from it; only the
  // summary's count grows. The first page may therefore hold more than `PAGE_SIZE` rows. Sums that
  // are hidden stay undefined through `plus`.
  return {
    ...archive,
    records: page === 0 ? newestFirst([...records, ...fitting]) : records,
    summary: summary && {
      total_records: summary.total_records + fitting.length,
      total_revenue: plus(summary.total_revenue, revenue),
      net_profit: plus(summary.net_profit, net),
    },
  }
}

/** The shown page of a farm's archive, with functions that turn pages and filter. */
export function useFarmArchive(farmId: string, projects: readonly FarmProject[]) {
  const [{ filters, page, lastShown }, setRequest] = useState(() => ({
    filters: firstFilters(),
    page: 0,
    /** The parts of the last answer that stay visible until the next one arrives. */
    lastShown: {} as Partial<FarmArchivePage>,
  }))
  const { isReadOnly } = useFarmRights()
  const query = archiveQuery(filters, page)
  // Only the first page of the current year without other filters has an offline copy. The copy's
  // key names just the farm and the year, so a filtered answer stored under it would later pass
  // for the whole year.
  const { data, loading, error, refresh } = useRecord({
    key: ['farm-archive', farmId, query],
    read: () => readArchive(farmId, query),
    offlineCopy:
      query === archiveQuery(firstFilters(), 0)
        ? { key: `farm_archive:${farmId}:${thisYear()}`, seconds: WEEK }
        : undefined,
    applyWrite: withWaitingEntry(farmId, filters, page),
  })
  // Starting from an empty list gives the projects' entries alone, ready to be filtered before
  // they join the server's records.
  const ownEntries = withProjectEntries([], projects, isReadOnly)
  const shown = data ? withEntriesOfProjects(data, ownEntries, filters, page) : lastShown
  const { inventory, employees } = shown
  return {
    ...shown,
    filters,
    page,
    state: { loading, error, refresh },
    // The sums, the total and the programs stay visible while the next page loads, but the records
    // belong to the old page and go. Copying from `shown` keeps these parts even if the page is
    // turned again before an answer arrives.
    turnTo: (page: number) =>
      setRequest({ filters, page, lastShown: { ...shown, records: undefined } }),
    // New filters start at the first page, since the old page number may not exist for them. The
    // old rows and sums no longer fit and go; the stock and the employees stay, so that their
    // parts of the header don't vanish meanwhile.
    filter: (changes: Partial<ArchiveFilters>) =>
      setRequest({
        filters: { ...filters, ...changes },
        page: 0,
        lastShown: { inventory, employees },
      }),
  }
}
