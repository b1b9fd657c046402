/*
 * Reads, keeps for offline use and writes a farm's monthly care programs and their tasks. One hook
 * lists the programs and creates them; the other takes a farm and a month and gives that month's
 * tasks, sorted, together with their writes. New tasks and changed tasks go to different paths, so
 * two record kinds describe them and the month's list has to know both.
 */
import { byDate, type Progress } from '@/features/work'
import { apiGet, apiPost } from '@/lib/api'
import {
  isOnServer,
  readRows,
  type RecordKind,
  useRecordList,
  useRecordWrites,
  useWrite,
  type Waiting,
  WEEK,
  withWaitingWrite,
} from '@/lib/records'
import type { StatusTable } from '@/ui/status-badge'
import { CARE_TASK_STATUSES, type BaseCareTask } from '../care-task'
import type { MonthArchive } from '../use-care-tasks'

/** The plan of one farm's care in one month. */
export type CareProgram = { id: string; year_month: string; title: string; status?: string }

/**
 * Both fields are filled from `executionOf` and may be missing or null, so a reader needs a
 * fallback.
 */
export type CareProgramTask = BaseCareTask & {
  execution_date?: string | null
  execution_notes?: string | null
}

/**
 * `program` can be null and `tasks` can be left out; `readTasks` turns both cases into a list.
 */
type CareProgramMonth = { program: CareProgram | null; tasks?: CareProgramTask[] }

/**
 * Keys after the spread win, so these three entries replace shared ones of the same name and the
 * other statuses stay.
 */
export const PROGRAM_TASK_STATUS = {
  ...CARE_TASK_STATUSES,
  pending: { label: 'لم تنفذ', variant: 'muted' },
  in_progress: { label: 'قيد التنفيذ', variant: 'accent' },
  completed: { label: 'تم التنفيذ', variant: 'success' },
} satisfies StatusTable

/** A report of progress, as the fields of a program's task. */
export const executionOf = ({ status, date, notes, images }: Progress) => ({
  status,
  execution_date: date,
  execution_notes: notes,
  images,
})

export function useCarePrograms(farmId: string) {
  const path = `/care-programs/${farmId}`
  const kind: RecordKind<CareProgram> = {
    path,
    fallbacks: { read: 'فشل تحميل البرامج', save: 'فشل إنشاء البرنامج' },
    readPage: () => readRows(path),
    offlineCopy: () => ({ key: `farm:${farmId}:care_programs`, seconds: WEEK }),
  }
  const creation = useWrite(
    (month: string) => apiPost(path, { year_month: month, title: `برنامج ${month}` }),
    { fallback: kind.fallbacks.save },
  )
  return { ...useRecordList(kind), creation }
}

const taskKind: RecordKind<CareProgramTask> = {
  path: '/care-programs/tasks',
  fallbacks: { read: 'فشل تحميل المهام', save: 'فشل تحديث المهمة', archive: 'فشل حذف المهمة' },
}

/** The path of a new task names its month; a change needs only the task's id. */
export const addedTaskKind = (farmId: string, month: string): RecordKind<CareProgramTask> => ({
  ...taskKind,
  path: `/care-programs/${farmId}/${month}/tasks`,
  fallbacks: { save: 'فشل إضافة المهمة' },
})

/** The tasks of one month by their date, with the writes to them. */
export function useProgramMonth(farmId: string, month: string, program?: Waiting<CareProgram>) {
  const path = `/care-programs/${farmId}/${month}`
  const addedKind = addedTaskKind(farmId, month)
  // A null answer gives an empty list, so a month without a program reads as empty and not as a
  // failure.
  const readTasks = async () => (await apiGet<CareProgramMonth | null>(path))?.tasks ?? []
  const { archive: remove, ...list } = useRecordList(
    {
      ...taskKind,
      readPage: async () => ({ rows: await readTasks(), hasMore: false }),
      offlineCopy: () => ({ key: `farm:${farmId}:care_program:${month}`, seconds: WEEK }),
      // Each waiting write passes through both kinds, because an added task and a changed one have
      // different paths. With one kind left out, its writes would have nothing here to match them.
      applyWriteFor: () => (rows, write) =>
        withWaitingWrite(taskKind)(withWaitingWrite(addedKind)(rows, write), write),
    },
    { farmId, month },
    // A program that still waits on the phone has no tasks to read.
    { enabled: !program || isOnServer(program) },
  )
  const { update } = useRecordWrites({ ...taskKind, storedIn: (id) => ({ path, id }) })
  // Kept out of the queue: the caller reports the counts in the answer, which a waiting write
  // couldn't give.
  const archiving = useWrite(() => apiPost<MonthArchive>(`${path}/archive`, {}, { queue: false }), {
    fallback: 'فشل أرشفة البرنامج',
  })
  // Sorts a copy, because `sort` works in place and would reorder the rows that the list holds.
  return { ...list, rows: [...list.rows].sort(byDate), update, remove, archiving }
}
