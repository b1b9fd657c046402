/*
 * Builds the lists of a person's own work: farm care, general tasks and services. They share one
 * list component, and a constant `WorkKind` tells it the labels, searched texts and facts of a
 * kind. A tab joins that constant with the rows from its hook and with a `ProgressSheet` for the
 * chosen row. What the sheet passes to `save` goes, with the id of the work, to the write function
 * of that kind. The sheet is also built while no row is chosen, so the tabs must cope with a
 * missing one.
 */
import { StyleSheet, View } from 'react-native'
import {
  CARE_TASK_TYPE_LABELS,
  carePhotoFolder,
  type CareTask,
  useMyTasks,
  useUpdateTaskStatus,
} from '@/features/care'
import {
  type AgriculturalService,
  SERVICE_TYPE_LABELS,
  servicePhotoFolder,
  useServices,
  useServiceWrites,
} from '@/features/services'
import {
  GENERAL_TASK_TYPE_LABELS,
  type GeneralTask,
  useGeneralTasks,
  useGeneralTaskWrites,
} from '@/features/tasks'
import { dateOfWork, isLate, ProgressSheet, type Work, WORK_STATUS_LABELS } from '@/features/work'
import { optionsOf } from '@/lib/labels'
import { useSyncStatus } from '@/lib/offline/sync-status'
import { formatDate } from '@/ui/format'
import { type Fact, Facts } from '@/ui/record-card'
import { statusOptions, type StatusTable } from '@/ui/status-badge'
import { GREEN, OwnWorkList, RED, type WorkKind } from './own-work'

/**
 * Care tasks and general tasks share these words through `anyTask`. Care also takes its status
 * options from here, so a status added to this table turns up there too, while general tasks list
 * theirs separately.
 */
const TASK_STATUS: StatusTable = {
  pending: { label: 'معلقة', variant: 'muted' },
  in_progress: { label: 'قيد التنفيذ', variant: 'accent' },
  completed: { label: 'تم التنفيذ', variant: 'success' },
  overdue: { label: 'متأخرة', variant: 'danger' },
  cancelled: { label: 'غير منفذة', variant: 'muted' },
}

const SERVICE_STATUS: StatusTable = {
  pending: { label: 'معلقة', variant: 'warning' },
  scheduled: { label: 'مجدولة', variant: 'muted' },
  in_progress: { label: 'جارية', variant: 'accent' },
  completed: { label: 'منجزة', variant: 'success' },
  cancelled: { label: 'ملغاة', variant: 'muted' },
}

/**
 * The due date goes before the scheduled one. Open work due on 3 May turns red from 4 May;
 * finished work stays uncoloured however old it is.
 */
const dateFact = (work: Work): Fact => ({
  icon: 'calendar',
  text: dateOfWork(work) && formatDate(dateOfWork(work)),
  color: isLate(work) ? RED : undefined,
})

/**
 * For a status other than `completed` the text is `false`, even if the record still carries a
 * completion date.
 */
const doneFact = ({ status }: Work, text: Fact['text']): Fact => ({
  icon: 'check-circle',
  text: status === 'completed' && text,
  color: GREEN,
})

/**
 * Spread first into both kinds of task, so that a kind can replace a field by naming it
 * afterwards.
 */
const anyTask = {
  name: 'المهام',
  counted: { open: 'قيد التنفيذ', done: 'تم التنفيذ' },
  statuses: TASK_STATUS,
  textOf: (task: CareTask | GeneralTask) => task.description,
}

/**
 * The steps that can be reported. `pending` is not among them, so the sheet offers no way back to
 * it.
 */
const taskProgress = {
  statuses: optionsOf({
    in_progress: 'قيد التنفيذ',
    completed: 'تم التنفيذ',
    cancelled: 'غير منفذة',
  }),
  notes: { placeholder: 'إضافة ملاحظات (اختياري)' },
}

/**
 * The words for finished care stand alone when `completed_at` is missing; otherwise the date
 * follows them after a dash.
 */
const careTasks: WorkKind<CareTask> = {
  ...anyTask,
  statusOptions: statusOptions(TASK_STATUS),
  types: CARE_TASK_TYPE_LABELS,
  empty: { icon: 'map', title: 'لا توجد مزارع', description: 'لم يتم تعيين مزارع لك بعد' },
  searched: ({ title }) => [title],
  factsOf: (task) => [
    { icon: 'map-pin', text: task.farm_name, color: 'primary' },
    dateFact(task),
    { icon: 'repeat', text: task.is_recurring && 'متكرر' },
    doneFact(task, `تم التنفيذ${task.completed_at ? ` — ${formatDate(task.completed_at)}` : ''}`),
  ],
}

/**
 * The sheet is given `in_progress` whatever status the task has, and a title joined with the
 * farm's name, or with a general word if that is empty. `save` takes the id from the work it is
 * handed, not from `task`, which may be missing.
 */
export function MyFarmsTab() {
  const updateTaskStatus = useUpdateTaskStatus()
  return (
    <>
      <OfflineBanner />
      <OwnWorkList
        kind={careTasks}
        list={useMyTasks()}
        sheet={(task, close) => (
          <ProgressSheet
            {...taskProgress}
            work={
              task && {
                ...task,
                title: `${task.title} • ${task.farm_name || 'مزرعة'}`,
                status: 'in_progress',
              }
            }
            title="تحديث حالة المهمة"
            photos={{ folder: carePhotoFolder(task) }}
            saveLabel="تحديث الحالة"
            save={(progress, { id }) => updateTaskStatus(id, progress)}
            onClose={close}
          />
        )}
      />
    </>
  )
}

/**
 * With 3 waiting updates the number 3 follows the words after a dash; with 0 the words stand
 * alone.
 */
function OfflineBanner() {
  const { isOnline, pendingCount } = useSyncStatus()
  if (isOnline) return null
  const text = `وضع عدم الاتصال${pendingCount > 0 ? ` — ${pendingCount} تحديث معلق` : ''}`
  return (
    <View style={styles.offline}>
      <Facts size={12} facts={[{ icon: 'wifi-off', text, color: '#92400e' }]} />
    </View>
  )
}

/**
 * `WORK_STATUS_LABELS` has no `overdue`, so it is added for the options. The other status words
 * still come from `TASK_STATUS`.
 */
const generalTasks: WorkKind<GeneralTask> = {
  ...anyTask,
  statusOptions: optionsOf({ ...WORK_STATUS_LABELS, overdue: 'متأخر' }),
  types: GENERAL_TASK_TYPE_LABELS,
  empty: {
    icon: 'check-circle',
    title: 'لا توجد مهام عامة',
    description: 'لم يتم تعيين مهام عامة لك بعد',
  },
  searched: ({ title, description }) => [title, description],
  factsOf: (task) => [dateFact(task), doneFact(task, 'تم التنفيذ')],
}

/**
 * Photos of task 7 go to `task-images/general/7`. While no task is chosen the path ends in `new`,
 * so that it never contains `undefined`.
 */
export function GeneralTasksTab({ initialFilter }: { initialFilter?: string }) {
  const { update } = useGeneralTaskWrites()
  return (
    <OwnWorkList
      kind={generalTasks}
      list={useGeneralTasks({ mine: true })}
      initialFilter={initialFilter}
      sheet={(task, close) => (
        <ProgressSheet
          {...taskProgress}
          work={task && { ...task, status: 'in_progress' }}
          title="تحديث المهمة العامة"
          photos={{ folder: `task-images/general/${task?.id ?? 'new'}` }}
          saveLabel="حفظ التحديث"
          save={(progress, { id }) => update(id, progress)}
          onClose={close}
        />
      )}
    />
  )
}

const services: WorkKind<AgriculturalService> = {
  name: 'الخدمات',
  counted: { open: 'جارية', done: 'منجزة' },
  statuses: SERVICE_STATUS,
  statusOptions: statusOptions(SERVICE_STATUS),
  types: SERVICE_TYPE_LABELS,
  statusAndTypeOnly: true,
  empty: { icon: 'tool', title: 'لا توجد خدمات', description: 'لم يتم تعيين خدمات زراعية لك بعد' },
  searched: ({ title, notes, location }) => [title, notes, location],
  // These are the notes on the service itself. The sheet below is given `completion_notes` in
  // their place.
  textOf: ({ notes }) => notes,
  factsOf: (service) => [
    dateFact(service),
    doneFact(service, service.completion_date && `تم ${formatDate(service.completion_date)}`),
    { icon: 'map-pin', text: service.location },
  ],
}

/**
 * Worded as actions to choose, whereas `SERVICE_STATUS` names the state that a service is in.
 */
const serviceSteps = optionsOf({
  in_progress: 'بدء التنفيذ',
  completed: 'إتمام الخدمة',
  cancelled: 'إلغاء الخدمة',
})

export function MyServicesTab() {
  const list = useServices({ mine: true })
  const { report } = useServiceWrites()
  // The type is repeated as `task_type`, the name under which the shared list can find it. The
  // rows are copies, so those held by the hook stay unchanged.
  const rows = list.rows.map((service) => ({ ...service, task_type: service.service_type }))
  return (
    <OwnWorkList
      kind={services}
      list={{ ...list, rows }}
      sheet={(service, close) => (
        <ProgressSheet
          work={service && { ...service, status: 'in_progress', notes: service.completion_notes }}
          title="تحديث حالة الخدمة"
          statuses={serviceSteps}
          detailsOnlyWith="completed"
          notes={{ label: 'ملاحظات الإتمام', placeholder: 'ملاحظات الإتمام (اختياري)' }}
          photos={{ folder: servicePhotoFolder(service), label: 'صور إثبات الإنجاز (اختياري)' }}
          saveLabel="تحديث الحالة"
          save={(progress, { id }) => report(id, progress)}
          onClose={close}
        />
      )}
    />
  )
}

const styles = StyleSheet.create({
  offline: { paddingHorizontal: 16, paddingVertical: 6, backgroundColor: '#92400e14' },
})
