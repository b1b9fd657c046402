import { byDate, type Progress } from '@/features/work'
import { apiPatch, apiPost, isQueued, type WriteOptions } from '@/lib/api'
import { deviceIsOffline } from '@/lib/api/connection'
import { pagedSelect } from '@/lib/tables'
import { enqueueMutation } from '@/lib/offline/store'
import { enteredValue } from '@/lib/own-changes'
import {
  readRows,
  type RecordKind,
  useRecordList,
  useRecordWrites,
  useWrite,
  type UnseenWrite,
  WEEK,
  withWaitingWrite,
} from '@/lib/records'
import { useAuth } from '@/lib/session'
import { getSupabase } from '@/lib/supabase'
import { tableOrServer } from '@/lib/tables/table-or-server'
import { platformAlert } from '@/ui/sheets/dialogs'
import type { CareTask } from './care-task'

const careTaskKind: RecordKind<CareTask> = {
  path: '/care-tasks',
  fallbacks: { read: 'خطأ في تحميل المهام', save: 'فشل تحديث المهمة', archive: 'فشل أرشفة المهمة' },
  storedIn: (id) => ({ table: 'monthly_care_tasks', id, path: '/my-tasks' }),
  applyWriteFor: (filters) => (rows, write) =>
    withWaitingWrite(careTaskKind, filters)(rows, asCareTaskWrite(write)),
}

/** The path that creates a care task. It captures the farm's id. */
export const NEW_CARE_TASK_PATH = /^\/farms\/([^/]+)\/care-tasks$/

/** Turns a farm's new care task into one under `/care-tasks`; returns other writes as they are. */
export function asCareTaskWrite(write: UnseenWrite): UnseenWrite {
  const farm_id = NEW_CARE_TASK_PATH.exec(write.path)?.[1]
  if (!farm_id) return write
  const body = { ...(write.body as object), ...(write.about as object), farm_id, status: 'pending' }
  return { ...write, path: careTaskKind.path, body }
}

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

/** A farm's care tasks by their date. In support mode only the open ones can be read. */
export function useCareTasks(farmId: string) {
  const { archive, ...list } = useRecordList(
    {
      ...careTaskKind,
      readPage: async () => ({
        rows: await tableOrServer(
          () => readFarmTasks(farmId),
          async () => (await readOpenCareTasks()).filter((task) => task.farm_id === farmId),
        ),
        hasMore: false,
      }),
      offlineCopy: () => ({ key: `care_tasks_${farmId}`, seconds: WEEK }),
    },
    { farm_id: farmId },
    { enabled: farmId !== '' },
  )
  const archiving = useWrite(
    (yearMonth: string) =>
      apiPost<MonthArchive>(
        `/farms/${farmId}/care-tasks/archive-month`,
        { yearMonth },
        { queue: false },
      ),
    { record: (month) => month, fallback: 'فشل أرشفة الشهر' },
  )
  const { update } = useRecordWrites(careTaskKind)

  return {
    ...list,
    rows: [...list.rows].sort(byDate),
    updateTask: update,
    archiveTask: archive,
    archiveMonth: archiving.run,
    isArchiving: archiving.isRunning,
  }
}

/** Creates a care task and notifies its assignee. */
export function useCreateCareTask(farmId: string, farmName: string | undefined) {
  const userId = useAuth().user?.id
  return useWrite(
    async (fields: Partial<CareTask>) => {
      const body = { ...fields, created_by: userId }
      const about = { farm_name: farmName }
      const path = `/farms/${farmId}/care-tasks`
      const task = await apiPost<CareTask>(path, body, { about })
      if (fields.assigned_to && fields.assigned_to !== userId) {
        const notice = {
          assignee_id: fields.assigned_to,
          task_title: fields.title,
          farm_name: farmName,
          task_id: isQueued(task) ? undefined : task.id,
        }
        sendInBackground('/task-assignment-notify', notice, { follows: path })
      }
      return task
    },
    { fallback: 'فشل إنشاء المهمة' },
  ).run
}

export type MonthArchive = { archived: number; created: number; next_month?: string }

/** The care tasks that the server lists for the signed-in person. */
export function useMyTasks() {
  const userId = useAuth().user?.id
  return useRecordList({
    ...careTaskKind,
    readPage: () => readRows<CareTask>('/my-tasks'),
    offlineCopy: () => ({ key: `my_tasks_${userId}`, seconds: WEEK }),
    // A new care task without an assignee is for everybody on the farm.
    applyWriteFor: () => (rows, write) => {
      const { assigned_to: assignee } = (write.body ?? {}) as Partial<CareTask>
      const isOthers = NEW_CARE_TASK_PATH.test(write.path) && assignee && assignee !== userId
      return isOthers ? rows : withWaitingWrite(careTaskKind)(rows, asCareTaskWrite(write))
    },
  })
}

/** Reports how a care task went, even without a connection. */
export function useUpdateTaskStatus() {
  const userId = useAuth().user?.id
  const { run } = useWrite(
    async ({ id, status, notes, images }: Progress & { id: string }) => {
      const now = new Date().toISOString()
      const completion = status.to === 'completed' && { completed_at: now, completed_by: userId }
      const patch = { status, ...completion, notes, images }
      if (await deviceIsOffline()) {
        // Queued under its table's name, because only then does the replay log a conflict.
        await enqueueMutation('monthly_care_tasks', 'update', id, { ...patch, updated_at: now })
        return platformAlert('تم الحفظ', 'ستتم مزامنة التحديث عند عودة الاتصال')
      }
      const path = `${careTaskKind.path}/${id}`
      const answer = await apiPatch(path, patch, { storedIn: careTaskKind.storedIn!(id) })
      // A waiting write may still be refused, so it gets no entry in the log.
      if (isQueued(answer)) return
      sendInBackground('/task-logs', {
        task_id: id,
        employee_id: userId,
        status: status.to,
        notes: enteredValue(notes) ?? null,
      })
    },
    { record: ({ id }) => id, fallback: 'فشل تحديث الحالة' },
  )
  return (id: string, progress: Progress) => run({ id, ...progress })
}

/** Sends what follows a write, which doesn't wait for this and is done even if this fails. */
function sendInBackground(path: string, body: object, options?: WriteOptions) {
  apiPost(path, body, options).catch((error: unknown) => console.warn(`POST ${path} failed`, error))
}
