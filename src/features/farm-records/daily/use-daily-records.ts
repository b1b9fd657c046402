import { apiDelete, apiGet, apiPost } from '@/lib/api'
import {
  createdRow,
  type RecordKind,
  useRecordList,
  useWrite,
  type Waiting,
  type UnseenWrite,
  WEEK,
  withChange,
} from '@/lib/records'
import { formatNumber } from '@/ui/format'
import { enteredRecordOf, withNewRevenue } from './entered-records'
import { type DailyRecord, MAX_DAILY_RECORDS, newestFirst, toDailyRecord } from './daily-record'
import { type ProjectWithEntries, withProjectEntries } from '../project/project-data-entries'
import { useFarmRights } from '../farm/use-farm-rights'

type Project = { id: string; farm_id: string }

/** Shown beside totals of an answer that may lack the oldest records. */
export const NEWEST_ONLY_NOTE = `الإجماليات لأحدث ${formatNumber(MAX_DAILY_RECORDS)} سجل فقط، وقد توجد سجلات أقدم`

export const dailyRecordKind: RecordKind<DailyRecord> = {
  path: '/daily-records',
  fallbacks: { read: 'فشل تحميل السجلات', save: 'فشل الحفظ', archive: 'فشل الحذف' },
  readPage: async (_, scope) => ({ rows: await readDailyRecords(scope as Scope), hasMore: false }),
  offlineCopy: ({ farm_id, project_id }) => ({
    key: `daily_records:${project_id ?? farm_id}`,
    seconds: WEEK,
  }),
  applyWriteFor: (scope) => withWaitingRecord(scope as Scope),
}

/** The kind for changes to the records of one project. */
export const recordKindOf = (project: Project) => ({
  ...dailyRecordKind,
  storedIn: (id: string) => ({
    table: 'daily_records',
    id,
    path: recordsPath({ farm_id: project.farm_id, project_id: project.id }),
  }),
})

const recordsPath = (query: Record<string, string>, limit = MAX_DAILY_RECORDS) =>
  `${dailyRecordKind.path}?${new URLSearchParams({ ...query, limit: String(limit) })}`

type Scope = { farm_id: string; project_id?: string }
type Row = Waiting<DailyRecord>

/** The records of one project, the newest first. All its tabs share one answer. */
export const useDailyRecords = (project: Project) =>
  useRecordsOf({ farm_id: project.farm_id, project_id: project.id })

/** The records of one project together with the project's entries. */
export function useAllRecords(project: ProjectWithEntries) {
  const list = useDailyRecords(project)
  const { isReadOnly } = useFarmRights()
  const rows = list.isKnown ? withProjectEntries(list.rows, [project], isReadOnly) : list.rows
  return { ...list, rows }
}

/** The records of all of a farm's projects and its general entries, the newest first. */
export const useFarmDailyRecords = (farmId: string) => useRecordsOf({ farm_id: farmId })

function useRecordsOf(scope: Scope) {
  const list = useRecordList(dailyRecordKind, scope)
  return {
    ...list,
    /** False without an answer: totals would then be 0, although nobody knows them. */
    isKnown: !list.loading && list.error === null,
    mayLackOldest: list.rows.length >= MAX_DAILY_RECORDS,
  }
}

export async function readDailyRecords(query: Scope & { animal_id?: string }, limit?: number) {
  const answer = await apiGet<{ records?: DailyRecord[] } | null>(recordsPath(query, limit))
  return (answer?.records ?? []).map(toDailyRecord)
}

/** Where a new record is looked for before it is sent again: the newest 50, for slow connections. */
export const newRecordIn = ({ id, farm_id }: Project) => ({
  path: recordsPath({ farm_id, project_id: id }, 50),
  keyIn: 'extra_data',
})

/** `about` gives lists and stock the project's name until the server answers. */
export const useRecordCreation = (project: Project & NonNullable<DailyRecord['project']>) => {
  const { name, project_type } = project
  const options = { about: { project: { name, project_type } }, storedIn: newRecordIn(project) }
  return useWrite((body: object) => apiPost(dailyRecordKind.path, body, options), {
    fallback: dailyRecordKind.fallbacks.save,
  })
}

/** From `about`, stock and totals know how much to take back. */
export const useRecordDeletion = () =>
  useWrite(
    (record: DailyRecord) =>
      apiDelete(`${dailyRecordKind.path}/${record.id}`, undefined, { about: record }),
    {
      record: ({ id }) => id,
      fallback: dailyRecordKind.fallbacks.archive,
    },
  )

export const withWaitingRecord = (scope: Scope) => (rows: Row[], write: UnseenWrite) => {
  const entered = enteredRecordOf(write)
  if (entered) {
    const isHere =
      entered.farm_id === scope.farm_id &&
      (!scope.project_id || entered.project_id === scope.project_id)
    if (!isHere) return rows
    // The server answers the other paths with something else than the record.
    const stored = write.path === dailyRecordKind.path ? write.answer : undefined
    const [row] = createdRow(rows, write, entered, { stored })
    return row ? newestFirst([toDailyRecord(row), ...rows]) : rows
  }

  const stored = rows.find(({ id }) => write.path === `${dailyRecordKind.path}/${id}`)
  if (!stored) return rows
  if (write.method === 'DELETE') return rows.filter((row) => row !== stored)
  const changes = write.body as Partial<DailyRecord>
  const changed: Row = withNewRevenue(toDailyRecord(withChange(stored, write, changes)), changes)
  return newestFirst(rows.map((row) => (row === stored ? changed : row)))
}
