/*
 * Provides the three tabs of an employee's work: care tasks, general tasks and services. Each tab
 * loads its rows with a hook and passes them to `OwnWorkList` with a constant `WorkKind`, which
 * holds the labels, searched texts, facts and update sheet of that kind. The constants live
 * outside the components, so they stay the same objects between renders. Only the services need
 * their rows changed first, and only the care tasks get a banner for working offline.
 */
import { StyleSheet, View } from 'react-native'
import { type CareTask, useMyTasks } from '@/features/care'
import { type AgriculturalService, useServices } from '@/features/services'
import { type GeneralTask, useGeneralTasks } from '@/features/tasks'
import {
  CARE_TASK_TYPE_LABELS,
  dateOfWork,
  GENERAL_TASK_TYPE_LABELS,
  isLate,
  SERVICE_TYPE_LABELS,
  TASK_STATUS_LABELS,
  type Work,
} from '@/features/work'
import { useSyncStatus } from '@/lib/offline/sync-status'
import { HUES } from '@/ui/colors'
import { formatDate } from '@/ui/format'
import { type Fact, Facts } from '@/ui/record-card'
import { statusOptions, type StatusTable } from '@/ui/status-badge'
import { OwnWorkList, type WorkKind } from './own-work'
import { GeneralTaskUpdateSheet, ServiceUpdateSheet, UpdateStatusSheet } from './update-sheets'

/**
 * Used by care tasks and general tasks alike. `pending` must stay, because the card falls back to
 * it.
 */
const TASK_STATUS: StatusTable = {
  pending: { label: TASK_STATUS_LABELS.pending, variant: 'muted' },
  in_progress: { label: 'قيد التنفيذ', variant: 'accent' },
  completed: { label: 'تم التنفيذ', variant: 'success' },
  overdue: { label: 'متأخرة', variant: 'danger' },
  cancelled: { label: 'غير منفذة', variant: 'muted' },
}

/**
 * Unlike tasks, services can be `scheduled`, and there is no `overdue` entry. Here too, the card
 * needs `pending` as its fallback.
 */
const SERVICE_STATUS: StatusTable = {
  pending: { label: TASK_STATUS_LABELS.pending, variant: 'warning' },
  scheduled: { label: 'مجدولة', variant: 'muted' },
  in_progress: { label: TASK_STATUS_LABELS.in_progress, variant: 'accent' },
  completed: { label: 'منجزة', variant: 'success' },
  cancelled: { label: 'ملغاة', variant: 'muted' },
}

/**
 * Without a date, `text` takes over the empty value and `formatDate` is not called. The date turns
 * red when the work is late.
 */
const dateFact = (work: Work): Fact => ({
  icon: 'calendar',
  text: dateOfWork(work) && formatDate(dateOfWork(work)),
  color: isLate(work) ? HUES.red : undefined,
})

/**
 * `text` is false unless the work is completed, so callers may pass a text for any row without
 * checking the status themselves.
 */
const doneFact = ({ status }: Work, text: Fact['text']): Fact => ({
  icon: 'check-circle',
  text: status === 'completed' && text,
  color: HUES.green,
})

/**
 * What care tasks and general tasks share. It is spread first, so a kind can still replace any of
 * it.
 */
const anyTask = {
  name: 'المهام',
  counterLabels: { open: 'قيد التنفيذ', done: 'تم التنفيذ' },
  statuses: TASK_STATUS,
}

/**
 * Passes its own status options, made from the same table as the badges, so the filter uses the
 * same wording as the cards.
 */
const careTasks: WorkKind<CareTask> = {
  ...anyTask,
  statusOptions: statusOptions(TASK_STATUS),
  types: CARE_TASK_TYPE_LABELS,
  empty: { icon: 'map', title: 'لا توجد مزارع', description: 'لم يتم تعيين مزارع لك بعد' },
  searched: ({ title }) => [title],
  // The completion text is built for each task, but `doneFact` drops it unless the status is
  // `completed`. A completed task without `completed_at` shows the words alone, without dash and
  // date.
  factsOf: (task) => [
    { icon: 'user', text: task.assigned_name },
    dateFact(task),
    { icon: 'repeat', text: task.is_recurring && 'متكرر' },
    doneFact(task, `تم التنفيذ${task.completed_at ? ` — ${formatDate(task.completed_at)}` : ''}`),
  ],
  UpdateSheet: UpdateStatusSheet,
}

/**
 * The banner stands outside the list, so it shows whatever state the list is in.
 */
export function MyFarmsTab() {
  return (
    <>
      <OfflineBanner />
      <OwnWorkList kind={careTasks} list={useMyTasks()} />
    </>
  )
}

/**
 * Gives the number of waiting updates only if there are some: with `pendingCount` 3 the text ends
 * in a dash and the 3, with 0 it says only that there is no connection.
 */
function OfflineBanner() {
  const { isOnline, pendingCount } = useSyncStatus()
  if (isOnline) return null
  const text = `وضع عدم الاتصال${pendingCount > 0 ? ` — ${pendingCount} تحديث معلق` : ''}`
  return (
    <View style={styles.offline}>
      <Facts size={12} facts={[{ icon: 'wifi-off', text, color: HUES.brown }]} />
    </View>
  )
}

/**
 * Gives no `statusOptions`, so the filter offers the usual ones. The search also covers the
 * description, unlike that of care tasks.
 */
const generalTasks: WorkKind<GeneralTask> = {
  ...anyTask,
  types: GENERAL_TASK_TYPE_LABELS,
  empty: {
    icon: 'check-circle',
    title: 'لا توجد مهام عامة',
    description: 'لم يتم تعيين مهام عامة لك بعد',
  },
  searched: ({ title, description }) => [title, description],
  factsOf: (task) => [dateFact(task), doneFact(task, 'تم التنفيذ')],
  UpdateSheet: GeneralTaskUpdateSheet,
}

/**
 * `initialFilter` is a status. It sets the filter once, when the list mounts.
 */
export function GeneralTasksTab({ initialFilter }: { initialFilter?: string }) {
  const list = useGeneralTasks({ mine: true })
  return <OwnWorkList kind={generalTasks} list={list} initialFilter={initialFilter} />
}

/**
 * Limits the filters to status and type.
 */
const services: WorkKind<AgriculturalService> = {
  name: 'الخدمات',
  counterLabels: { open: 'جارية', done: 'منجزة' },
  statuses: SERVICE_STATUS,
  statusOptions: statusOptions(SERVICE_STATUS),
  types: SERVICE_TYPE_LABELS,
  statusAndTypeOnly: true,
  empty: { icon: 'tool', title: 'لا توجد خدمات', description: 'لم يتم تعيين خدمات زراعية لك بعد' },
  searched: ({ title, notes, location }) => [title, notes, location],
  factsOf: (service) => [
    dateFact(service),
    doneFact(service, service.completion_date && `تم ${formatDate(service.completion_date)}`),
    { icon: 'map-pin', text: service.location },
  ],
  UpdateSheet: ServiceUpdateSheet,
}

export function MyServicesTab() {
  const list = useServices({ mine: true })
  // The card reads the type from `task_type`, whereas a service keeps it in `service_type`.
  // Without this copy, the type badge would be missing. The rest of `list` is passed on as it is,
  // so loading and failures still show.
  const rows = list.rows.map((service) => ({ ...service, task_type: service.service_type }))
  return <OwnWorkList kind={services} list={{ ...list, rows }} />
}

const styles = StyleSheet.create({
  offline: { paddingHorizontal: 16, paddingVertical: 6, backgroundColor: `${HUES.brown}14` },
})
