import { compareDates, isPast } from '@/lib/dates'
import { ownStep } from '@/lib/own-changes'
import type { StatusTable } from '@/ui/status-badge'

/** What care tasks, general tasks and services have in common. */
export type Work = {
  status?: string | null
  due_date?: string | null
  scheduled_date?: string | null
}

export const dateOfWork = (work: Work) => work.due_date ?? work.scheduled_date

export const isOpen = ({ status }: Work) => status !== 'completed' && status !== 'cancelled'

/** Whether work was carried out. A server may call that `done`, which `isOpen` takes for open. */
export const isDone = ({ status }: Work) => status === 'completed' || status === 'done'

/** Work is late from the day after its date, and only while it is open. */
export const isLate = (work: Work) => isOpen(work) && isPast(dateOfWork(work))

/** Stands in for the date of finished work, and of work without one. */
const AFTER_ALL_DATES = '9'
const urgencyOf = (work: Work) => (isOpen(work) && dateOfWork(work)) || AFTER_ALL_DATES

/** Open work first, what is due earliest at the top, then what is finished. */
export const byUrgency = (one: Work, other: Work) =>
  Number(isOpen(other)) - Number(isOpen(one)) || compareDates(urgencyOf(one), urgencyOf(other))

/** Finished care is archived with its month, but does not count as deleted. */
export const isDeleted = (type: string, work: Work & { archived_at?: string | null }) =>
  !!work.archived_at && (type !== 'care_task' || isOpen(work))

/** The month under which undated care is listed and archived. */
export const MONTH_WITHOUT_DATE = '2000-01'

export const WORK_STATUS_LABELS = {
  pending: 'معلق',
  in_progress: 'قيد التنفيذ',
  completed: 'مكتمل',
  cancelled: 'ملغي',
}

/** In the feminine, for tasks and phases. */
export const TASK_STATUS_LABELS = {
  pending: 'معلقة',
  in_progress: 'جارية',
  completed: 'مكتملة',
  cancelled: 'ملغية',
}

const OPEN_STATUSES = ['pending', 'scheduled', 'in_progress', 'overdue', null]

/** If a colleague changed the status first, the new one is refused, but these can still be sent. */
const REPORT_FIELDS = ['notes', 'completion_notes', 'execution_notes', 'images']

/** Open work moves on from any open status, closed work only from the one that was shown. */
export const workStep = (shown: Work, to: string) =>
  ownStep([shown.status, ...(isOpen(shown) ? OPEN_STATUSES : [])], to, WORK_STATUS_LABELS, {
    lasting: REPORT_FIELDS,
  })

export const PRIORITIES = {
  low: { label: 'منخفض', variant: 'default' },
  medium: { label: 'متوسط', variant: 'info' },
  high: { label: 'عالي', variant: 'warning' },
  critical: { label: 'حرج', variant: 'danger' },
} satisfies StatusTable

export const countWithStatus = (works: readonly Work[], ...statuses: string[]) =>
  works.filter(({ status }) => statuses.includes(status ?? '')).length

/** Work without a date first, then the earliest. */
export const byDate = (one: Work, other: Work) => compareDates(dateOfWork(one), dateOfWork(other))
