/*
 * Lists one employee's tasks as cards, with chips to filter them by status. The chosen status is
 * part of both the record's key and the request, so each filter has an answer of its own. Waiting
 * writes to the kinds of work behind these tasks are laid over that answer before it is shown.
 */
import { useState } from 'react'
import { TASK_STATUS_LABELS } from '@/features/work'
import { apiGet } from '@/lib/api'
import { useRecord, withWaitingWrite } from '@/lib/records'
import { HUES } from '@/ui/colors'
import { FilterChips } from '@/ui/lists/filter-chip'
import { formatDate } from '@/ui/format'
import { Facts, RecordCard } from '@/ui/record-card'
import { RecordList } from '@/ui/lists/record-list'
import { StatusBadge, statusOptions, type StatusTable } from '@/ui/status-badge'
import { Text } from '@/ui/text'

type EmployeeTaskItem = {
  id: string
  title: string
  status: string
  source: string
  due_date?: string | null
}

/**
 * The labels come from the work feature, so a status reads the same here as there; the colors are
 * chosen here.
 */
const STATUSES: StatusTable = {
  pending: { label: TASK_STATUS_LABELS.pending, color: HUES.brightAmber },
  in_progress: { label: TASK_STATUS_LABELS.in_progress, color: HUES.brightBlue },
  completed: { label: TASK_STATUS_LABELS.completed, color: HUES.brightGreen },
  cancelled: { label: TASK_STATUS_LABELS.cancelled, color: HUES.brightRed },
}

const SOURCES: StatusTable = {
  general: { label: 'عامة', icon: 'list' },
  farm: { label: 'مزارع', icon: 'map' },
  service: { label: 'خدمات', icon: 'tool' },
}

/**
 * A task row can come from any of these, so a waiting write is tried against each path. A kind of
 * work left out here would not show its waiting changes in this list.
 */
const WORK_PATHS = ['/general-tasks', '/care-tasks', '/services']

/**
 * Cancelled tasks get no chip, but 'الكل' sends no status, and the badge table still covers them.
 */
const chips = [
  { value: '', label: 'الكل' },
  ...statusOptions(STATUSES).filter(({ value }) => value !== 'cancelled'),
]

/** An employee's work of every kind. */
export function EmployeeTasks({ employeeId }: { employeeId: string }) {
  const [status, setStatus] = useState('')
  const { data, ...reading } = useRecord({
    key: ['employee-tasks', employeeId, status],
    // An empty status adds nothing to the path, while 'pending' makes it end in
    // "/tasks?status=pending".
    read: () =>
      apiGet<{ tasks?: EmployeeTaskItem[] }>(
        `/employees/${employeeId}/tasks${status && `?status=${status}`}`,
      ),
    // Passes the rows through the three paths in turn, each starting from the previous result. A
    // POST leaves them unchanged, so a new task appears once the server's answer has it. The
    // chosen status goes along as a filter, or an empty object when all are shown.
    applyWrite: (answer, write) => ({
      tasks: WORK_PATHS.reduce(
        (tasks, path) =>
          write.method === 'POST'
            ? tasks
            : withWaitingWrite<EmployeeTaskItem>({ path, fallbacks: {} }, status ? { status } : {})(
                tasks,
                write,
              ),
        answer.tasks ?? [],
      ),
    }),
  })
  return (
    <>
      <FilterChips options={chips} value={status} onChange={setStatus} />
      <RecordList
        filterKey={status}
        list={{ ...reading, rows: data?.tasks ?? [] }}
        empty={{ icon: 'check-circle', title: 'لا توجد مهام' }}
        card={(task) => (
          <RecordCard
            badges={
              <>
                <StatusBadge of={STATUSES} status={task.status} />
                <StatusBadge of={SOURCES} status={task.source} />
              </>
            }
          >
            <Text weight="semibold" numberOfLines={2}>
              {task.title}
            </Text>
            <Facts
              facts={[{ icon: 'calendar', text: task.due_date && formatDate(task.due_date) }]}
            />
          </RecordCard>
        )}
      />
    </>
  )
}
