import { TASK_STATUS_LABELS, WORK_STATUS_LABELS } from '@/features/work'
import { HUES } from '@/ui/colors'
import type { StatusTable } from '@/ui/status-badge'

/** The checklist of a farm that is being established. */
export const INFRA_STATUS: StatusTable = {
  pending: { label: 'غير مكتمل', color: HUES.grey },
  in_progress: { label: WORK_STATUS_LABELS.in_progress, color: HUES.amber },
  completed: { label: WORK_STATUS_LABELS.completed, color: HUES.green },
}

/** On a managed farm the same keys describe the state of what exists. */
export const INFRA_STATUS_MANAGE: StatusTable = {
  completed: { label: 'موجود', color: HUES.green },
  in_progress: { label: 'مضاف لاحقاً', color: HUES.azure },
  pending: { label: 'يحتاج صيانة', color: HUES.amber },
  not_present: { label: 'غير موجود', color: HUES.red },
}

/** Phases beside the checklist, on the establishment's own page. */
export const PHASE_STATUS: StatusTable = {
  ...INFRA_STATUS,
  cancelled: { label: WORK_STATUS_LABELS.cancelled, color: HUES.red },
}

/** Phases in the tab of a farm's page. */
export const PHASE_STATUS_LABELS: StatusTable = {
  pending: { label: TASK_STATUS_LABELS.pending, color: HUES.grey, icon: 'circle' },
  in_progress: { label: TASK_STATUS_LABELS.in_progress, color: HUES.amber, icon: 'clock' },
  completed: { label: TASK_STATUS_LABELS.completed, color: HUES.green, icon: 'check-circle' },
  cancelled: { label: TASK_STATUS_LABELS.cancelled, color: HUES.red, icon: 'circle' },
}

/** A status that its table lacks is shown as the table's first one. */
export const shownStatus = (table: StatusTable, status: string | undefined) =>
  (status && Object.hasOwn(table, status) ? table[status] : Object.values(table)[0])!
