import { ownWork, WORK_STATUS_LABELS } from '@/features/work'
import { pagedSelect, readNames } from '@/lib/tables'
import { type Changes, enteredValue } from '@/lib/own-changes'
import {
  readRows,
  type RecordKind,
  useRecordList,
  useRecordWrites,
  WEEK,
  withWaitingWrite,
} from '@/lib/records'
import { getSupabase } from '@/lib/supabase'
import { tableOrServer } from '@/lib/tables/table-or-server'
import type { StatusTable } from '@/ui/status-badge'

export type GeneralTask = {
  id: string
  branch_id?: string | null
  farm_id?: string | null
  task_type: string
  title: string
  description?: string | null
  priority: string
  status: string
  due_date?: string | null
  notes?: string | null
  /** The id of a login account or an employee's record. A task without it is everybody's. */
  assigned_to?: string | null
  images?: string[] | null
  created_by?: string | null
  created_at?: string
  completed_at?: string | null
  farm_name?: string | null
  assigned_name?: string | null
}

export const GENERAL_TASK_STATUS = {
  pending: { label: WORK_STATUS_LABELS.pending },
  in_progress: { label: WORK_STATUS_LABELS.in_progress, variant: 'info' },
  completed: { label: WORK_STATUS_LABELS.completed, variant: 'success' },
  cancelled: { label: WORK_STATUS_LABELS.cancelled, variant: 'danger' },
} satisfies StatusTable

export const generalTaskKind: RecordKind<GeneralTask> = {
  path: '/general-tasks',
  fallbacks: {
    read: 'خطأ في تحميل المهام',
    create: 'فشل إنشاء المهمة',
    update: 'فشل تحديث المهمة',
    archive: 'فشل حذف المهمة',
  },
  readPage: async (_, { mine }) => {
    const askServer = () => readRows<GeneralTask>('/general-tasks')
    const askTable = async () => ({ rows: await readTable(), hasMore: false })
    return mine
      ? ownWork(await askServer(), { includeUnassigned: true })
      : tableOrServer(askTable, askServer)
  },
  storedIn: (id) => ({ table: 'general_tasks', id, path: '/general-tasks' }),
  offlineCopy: ({ mine }) =>
    mine
      ? { key: 'general_tasks_mine', seconds: WEEK }
      : { key: 'general_tasks_list', seconds: 1800 },
  changesInRow: (task) => ('assigned_to' in task ? { ...task, assigned_name: null } : task),
  created: {
    row: (task: Partial<GeneralTask>) => ({
      status: 'pending',
      due_date: null,
      assigned_to: null,
      ...task,
    }),
  },
}

/** Applies a waiting change or deletion to a person's own tasks. A new task never fits `mine`. */
export const withWaitingGeneralTask = withWaitingWrite(generalTaskKind, { mine: 'true' })

/** All tasks that the person may see, newest first; with `mine`, those for them or for everybody. */
export const useGeneralTasks = ({ mine = false } = {}) =>
  useRecordList(generalTaskKind, mine ? { mine: 'true' } : {})

export function useGeneralTaskWrites() {
  const writes = useRecordWrites(generalTaskKind)
  return {
    ...writes,
    /** Sends the time of a completion, because the write may be sent much later. */
    update: (id: string, changes: Changes<GeneralTask>) =>
      writes.update(id, {
        ...changes,
        ...(enteredValue(changes.status) === 'completed' && {
          completed_at: new Date().toISOString(),
        }),
      }),
  }
}

/** Where a task's photos are stored: those of its form, of a report, and of the employee's dashboard. */
export const taskPhotoFolders = (id = 'new') => ({
  form: 'task-images/general',
  report: `task-images/general/${id}`,
  dashboard: `tasks/${id}`,
})

async function readTable() {
  const tasks = await pagedSelect<GeneralTask>(() =>
    getSupabase()
      .from('general_tasks')
      .select('*')
      .is('archived_at', null)
      .order('created_at', { ascending: false }),
  )
  const accounts = await readNames<{ id: string; full_name: string }>(
    'profiles',
    'id, full_name',
    tasks.map(({ assigned_to }) => assigned_to),
  )
  return tasks.map((task) => ({
    ...task,
    assigned_name: accounts.get(task.assigned_to ?? '')?.full_name,
  }))
}
