import { isLate, TASK_STATUS_LABELS } from '@/features/work'
import { HUES } from '@/ui/colors'
import type { StatusTable } from '@/ui/status-badge'

/** The fields that care tasks and the tasks of care programs have in common. */
export type BaseCareTask = {
  id: string
  task_type: string
  title: string
  description?: string | null
  scheduled_date: string | null
  priority: string
  /** May be missing until the server has created the task. */
  status?: string
  is_recurring: boolean
  recurrence_type: string
  assigned_to?: string | null
  assigned_employee?: { full_name: string } | null
  images?: string[] | null
  completed_at?: string | null
}

export type CareTask = BaseCareTask & {
  farm_id: string
  created_by?: string | null
  completed_by?: string | null
  notes?: string | null
  updated_at?: string
  archived_at?: string | null
  farm_name?: string | null
  assigned_name?: string | null
}

export const CARE_TASK_STATUSES = {
  pending: { label: TASK_STATUS_LABELS.pending, variant: 'muted' },
  in_progress: { label: TASK_STATUS_LABELS.in_progress, variant: 'accent' },
  completed: { label: TASK_STATUS_LABELS.completed, variant: 'success' },
  overdue: { label: 'متأخرة', variant: 'danger' },
  cancelled: { label: TASK_STATUS_LABELS.cancelled, variant: 'muted' },
} satisfies StatusTable

export const CARE_PRIORITIES: StatusTable = {
  low: { label: 'منخفض', color: HUES.grey },
  medium: { label: 'متوسط', color: HUES.gold },
  high: { label: 'عالي', color: HUES.red },
}

/** A status that is missing or unknown counts as pending. */
export const knownStatus = ({ status = '' }: Pick<BaseCareTask, 'status'>) =>
  Object.hasOwn(CARE_TASK_STATUSES, status) ? status : 'pending'

/** The status as a badge shows it: a late task is always `overdue`. */
export const shownStatus = (task: Pick<BaseCareTask, 'status' | 'scheduled_date'>) =>
  isLate(task) ? 'overdue' : knownStatus(task)

export const carePhotoFolder = (task: { id: string } | null | undefined) =>
  `task-images/care/${task?.id ?? 'new'}`
