/*
 * Lists a farm's general tasks by stage: in progress, then pending, then done. The groups are
 * flattened into one array of rows, and the first row of each group carries the group's heading.
 * The card of a task takes its edge and the dot beside its priority from the same colour.
 */
import { isDone, PRIORITIES } from '@/features/work'
import { withNumbersInOrder } from '@/lib/text/left-to-right'
import { Colors, HUES } from '@/ui/colors'
import { formatDate } from '@/ui/format'
import { Heading } from '@/ui/heading'
import { Column, Row } from '@/ui/layout'
import { PhotoStrip } from '@/ui/photos/photo-strip'
import { Facts, RecordCard } from '@/ui/record-card'
import { RecordList } from '@/ui/lists/record-list'
import { StatusBadge, statusOf } from '@/ui/status-badge'
import { Text } from '@/ui/text'
import { Legend } from '../../parts/dot'
import { type InvestorTask, STATUS_BADGES } from '../investor-farm'

/**
 * The order of the keys is the order of the groups on the page. A task whose status matches none
 * of these tests is not listed.
 */
const GROUPS: Record<string, (task: InvestorTask) => boolean> = {
  جارية: ({ status }) => status === 'in_progress',
  معلقة: ({ status }) => status === 'pending',
  منجزة: isDone,
}

const TASK_PRIORITY_COLORS: Record<string, string> = {
  critical: HUES.red,
  high: HUES.brightOrange,
  medium: '#eab308',
  low: HUES.brightGreen,
}

/**
 * `as const` keeps the icon as a literal name instead of widening it to any string.
 */
const NO_TASKS = {
  icon: 'check-square',
  title: 'لا توجد مهام',
  description: 'لم يتم ربط مهام عامة بهذه المزرعة.',
} as const

export function TasksTab({ tasks }: { tasks: InvestorTask[] }) {
  // Two tasks in progress and one pending give rows with the headings «جارية (2)», null and «معلقة
  // (1)». An empty group yields no rows, and therefore no heading. The tasks are copied by the
  // spread, so the `tasks` prop stays unchanged.
  const rows = Object.entries(GROUPS).flatMap(([word, belongs]) =>
    tasks.filter(belongs).map((task, index, group) => ({
      ...task,
      heading: index === 0 ? `${word} (${group.length})` : null,
    })),
  )
  return (
    <RecordList
      list={{ rows }}
      empty={tasks.length === 0 ? NO_TASKS : null}
      card={(task) => (
        <Column>
          {task.heading ? <Heading title={task.heading} /> : null}
          <TaskCard task={task} />
        </Column>
      )}
    />
  )
}

function TaskCard({ task }: { task: InvestorTask }) {
  const { title, description, priority, due_date, completed_at } = task
  // A missing priority looks up the empty string, finds nothing and ends at the border colour, as
  // does a priority that the table doesn't know.
  const color = TASK_PRIORITY_COLORS[priority ?? ''] ?? Colors.light.border
  return (
    <RecordCard label={title} style={{ borderStartWidth: 3, borderStartColor: color }}>
      <Row>
        <Column gap={2} grow>
          <Text weight="bold" numberOfLines={2}>
            {title}
          </Text>
          {description ? (
            <Text size={13} color="mutedForeground" numberOfLines={2}>
              {withNumbersInOrder(description)}
            </Text>
          ) : null}
        </Column>
        <StatusBadge of={STATUS_BADGES} status={task.status} />
      </Row>
      <Row gap={14} wrap>
        <Legend entries={[{ text: statusOf(PRIORITIES, priority).label, color }]} />
        <Facts
          size={12}
          facts={[
            { icon: 'calendar', text: due_date && formatDate(due_date) },
            {
              icon: 'check',
              text: completed_at && `أُنجزت ${formatDate(completed_at)}`,
              color: 'success',
            },
          ]}
        />
      </Row>
      <PhotoStrip key={task.id} images={task.images} shown={4} size={68} />
    </RecordCard>
  )
}
