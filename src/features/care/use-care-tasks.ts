import { byDate, type Progress } from '@/features/work'
import { apiPatch, apiPost, isQueued } from '@/lib/api'
import { deviceIsOffline } from '@/lib/api/connection'
import { pagedSelect } from '@/lib/fetch'
import { enqueueMutation } from '@/lib/offline/store'
import {
  readRows,
  type RecordKind,
  usePagedRecords,
  useRecordWrites,
  useWrite,
  type Waiting,
  withWaitingWrite,
} from '@/lib/records'
import { useAuth } from '@/lib/session'
import { getSupabase } from '@/lib/supabase'
import { useSupportMode } from '@/lib/support-mode'
import { platformAlert } from '@/ui/dialogs'
import type { CareTask } from './care-task'

const careTaskKind: RecordKind<CareTask> = {
  path: '/care-tasks',
  named: ['title', 'scheduled_date'],
  fallbacks: { read: 'خطأ في تحميل المهام', save: 'فشل تحديث المهمة', archive: 'فشل أرشفة المهمة' },
}

/** Lays a waiting change or deletion over a list of care tasks. */
const withWaitingCareTask = withWaitingWrite(careTaskKind)

/** The open care tasks of all farms that the person may see. */
export const readOpenCareTasks = async () => (await readRows<CareTask>('/care-tasks/pending')).rows

const readFarmTasks = (farmId: string) =>
  pagedSelect<CareTask>(() =>
    getSupabase()
      .from('monthly_care_tasks')
      .select<string, CareTask>('*, assigned_employee:profiles!assigned_to(id,full_name)')
      .eq('farm_id', farmId)
      .is('archived_at', null)
      .order('scheduled_date'),
  )

/** A farm's care tasks by their date. In support mode the open ones alone can be read. */
export function useCareTasks(farmId: string, farmName: string) {
  const { user } = useAuth()
  const { isSupportMode } = useSupportMode()
  const path = `/farms/${farmId}/care-tasks`
  const withWaitingCreation = withWaitingWrite({ ...careTaskKind, path })
  const list = usePagedRecords<Waiting<CareTask>>({
    key: [path],
    page: async () => ({
      rows: isSupportMode
        ? (await readOpenCareTasks()).filter((task) => task.farm_id === farmId)
        : await readFarmTasks(farmId),
      hasMore: false,
    }),
    enabled: farmId !== '',
    offlineCopy: { key: `care_tasks_${farmId}`, seconds: 3600 },
    waiting: (rows, write) => withWaitingCareTask(withWaitingCreation(rows, write), write),
  })

  const creation = useWrite(
    async (fields: Partial<CareTask>) => {
      const task = await apiPost<CareTask>(path, { ...fields, created_by: user?.id })
      if (fields.assigned_to && fields.assigned_to !== user?.id) {
        sendAside('/task-assignment-notify', {
          assignee_id: fields.assigned_to,
          task_title: fields.title,
          farm_name: farmName,
          task_id: isQueued(task) ? undefined : task.id,
        })
      }
    },
    { fallback: 'فشل إنشاء المهمة' },
  )
  const archiving = useWrite(
    (yearMonth: string) =>
      apiPost<MonthArchive>(`${path}/archive-month`, { yearMonth }, { queue: false }),
    { record: (month) => month, fallback: 'فشل أرشفة الشهر' },
  )
  const { update, archive } = useRecordWrites(careTaskKind)

  return {
    ...list,
    rows: [...list.rows].sort(byDate),
    createTask: creation.run,
    updateTask: update,
    archiveTask: archive,
    archiveMonth: archiving.run,
    isArchiving: archiving.isRunning,
  }
}

export type MonthArchive = { archived: number; created: number; next_month?: string }

/** The care tasks that the server lists for the person at the phone. */
export function useMyTasks() {
  const userId = useAuth().user?.id
  return usePagedRecords<Waiting<CareTask>>({
    key: ['/my-tasks'],
    page: () => readRows('/my-tasks'),
    offlineCopy: { key: `my_tasks_${userId}`, seconds: 3600 },
    waiting: withWaitingCareTask,
  })
}

/** Reports how a care task went, also without a connection. */
export function useUpdateTaskStatus() {
  const userId = useAuth().user?.id
  const { run } = useWrite(
    async ({ id, status, notes, images }: Progress & { id: string }) => {
      const now = new Date().toISOString()
      const completion = status === 'completed' && { completed_at: now, completed_by: userId }
      const patch = { status, ...completion, notes, images }
      if (await deviceIsOffline()) {
        // Under its table's name the replay notices when somebody else changed the task meanwhile.
        await enqueueMutation('monthly_care_tasks', 'update', id, { ...patch, updated_at: now })
        return platformAlert('تم الحفظ', 'ستتم مزامنة التحديث عند عودة الاتصال')
      }
      await apiPatch(`${careTaskKind.path}/${id}`, patch)
      sendAside('/task-logs', { task_id: id, employee_id: userId, status, notes: notes ?? null })
    },
    { record: ({ id }) => id, fallback: 'فشل تحديث الحالة' },
  )
  return (id: string, progress: Progress) => run({ id, ...progress })
}

/** What follows a write, which neither waits for it nor fails with it. */
function sendAside(path: string, body: object) {
  apiPost(path, body).catch((error: unknown) => console.warn(`POST ${path} failed`, error))
}
