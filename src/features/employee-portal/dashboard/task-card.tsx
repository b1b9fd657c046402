/*
 * Draws a general task as a pressable card with its status and priority as badges. The task's
 * detail sheet uses the same badges, and the service cards build on the same status labels, so a
 * change to either shows there too.
 */
import type { GeneralTask } from '@/features/tasks'
import { TASK_STATUS_LABELS } from '@/features/work'
import type { Waiting } from '@/lib/records'
import { HUES } from '@/ui/colors'
import { formatDate } from '@/ui/format'
import { Facts, RecordCard } from '@/ui/record-card'
import { StatusBadge, type StatusTable } from '@/ui/status-badge'
import { Text } from '@/ui/text'

/**
 * `satisfies` checks the table against `StatusTable` but keeps its exact keys in the type, which
 * an annotation would widen.
 */
export const DASHBOARD_TASK_STATUS_LABELS = {
  pending: { label: TASK_STATUS_LABELS.pending, variant: 'warning' },
  in_progress: { label: 'قيد التنفيذ', variant: 'accent' },
  completed: { label: TASK_STATUS_LABELS.completed, variant: 'success' },
  cancelled: { label: TASK_STATUS_LABELS.cancelled, variant: 'warning' },
} satisfies StatusTable

const DASHBOARD_PRIORITY_LABELS: StatusTable = {
  critical: { label: 'حرجة', color: HUES.red },
  high: { label: 'عالية', color: HUES.amber },
  medium: { label: 'متوسطة', color: HUES.azure },
  low: { label: 'منخفضة', color: HUES.grey },
}

export const TaskBadges = ({ task }: { task: GeneralTask }) => (
  <>
    <StatusBadge of={DASHBOARD_TASK_STATUS_LABELS} status={task.status} />
    <StatusBadge of={DASHBOARD_PRIORITY_LABELS} status={task.priority} />
  </>
)

type TaskCardProps = { task: Waiting<GeneralTask>; onPress: () => void }

/**
 * A task without a due date passes on its empty value, so the due date label never stands there
 * without a date.
 */
export const TaskCard = ({ task, onPress }: TaskCardProps) => (
  <RecordCard waiting={task.waiting} badges={<TaskBadges task={task} />} onPress={onPress}>
    <Text weight="bold" size={15} numberOfLines={2}>
      {task.title}
    </Text>
    <Facts facts={[{ text: task.due_date && `الاستحقاق: ${formatDate(task.due_date)}` }]} />
    <Facts facts={[{ icon: 'eye', text: 'عرض التفاصيل وتحديث الحالة', color: 'primary' }]} />
  </RecordCard>
)
