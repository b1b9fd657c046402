/*
 * Merges the company's open general tasks and care tasks into one list, ordered by date and
 * filtered by farm and assignee. The answers of three reads are joined, and the reads that failed
 * are kept beside the rows, so that a partial list can be shown with a failure line. Waiting
 * writes are laid over the joined rows, and only then does the screen drop closed work, sort and
 * filter. The filter chips come from the open rows before filtering, so choosing one doesn't
 * remove the others.
 */
import { useState } from 'react'
import { StyleSheet } from 'react-native'
import { asCareTaskWrite, readOpenCareTasks } from '@/features/care'
import {
  byDate,
  CARE_TASK_TYPE_LABELS,
  countWithStatus,
  dateOfWork,
  GENERAL_TASK_TYPE_LABELS,
  isLate,
  isOpen,
  PRIORITIES,
  TASK_STATUS_LABELS,
  type Work,
} from '@/features/work'
import { failedReadsText, readEach } from '@/lib/tables'
import { labelOf, type Option } from '@/lib/labels'
import {
  readRows,
  useRecord,
  type Waiting,
  type UnseenWrite,
  withWaitingWrite,
} from '@/lib/records'
import { Badge } from '@/ui/badge'
import { ChoiceChips } from '@/ui/lists/choice-chips'
import { HUES } from '@/ui/colors'
import { FailureLine } from '@/ui/states/failure-line'
import { formatDate, formatNumber } from '@/ui/format'
import { Screen } from '@/ui/layout'
import { Facts, RecordCard } from '@/ui/record-card'
import { RecordList } from '@/ui/lists/record-list'
import { ScreenTitle } from '@/ui/bars/screen-title'
import { StatusBadge, type StatusTable } from '@/ui/status-badge'
import { Text } from '@/ui/text'

type TextField =
  'title' | 'task_type' | 'priority' | 'farm_id' | 'farm_name' | 'assigned_to' | 'assigned_name'
/**
 * Rows of both kinds share this type, so each text field may be absent or null and has to be
 * checked before use.
 */
type PendingTaskItem = Waiting<Work & { id: string } & Partial<Record<TextField, string | null>>>

const STATUSES: StatusTable = {
  pending: { label: TASK_STATUS_LABELS.pending, variant: 'warning' },
  in_progress: { label: TASK_STATUS_LABELS.in_progress, variant: 'info' },
}

/**
 * The keys also decide whether `PendingCard` shows a priority badge: a task with no priority, or
 * with one outside these keys, gets none.
 */
const PENDING_PRIORITIES: StatusTable = {
  low: { ...PRIORITIES.low, color: HUES.grey },
  medium: { ...PRIORITIES.medium, color: HUES.azure },
  high: { ...PRIORITIES.high, color: HUES.amber },
  critical: { ...PRIORITIES.critical, color: HUES.red },
}

/**
 * Later entries win: a care label replaces a general one with the same key, and the three written
 * here replace both.
 */
const TYPE_LABELS = {
  ...GENERAL_TASK_TYPE_LABELS,
  ...CARE_TASK_TYPE_LABELS,
  planting: 'زراعة',
  care: 'رعاية',
  monitoring: 'مراقبة',
}

/**
 * Returns the read without starting it, so that `readEach` can run it and note its failure under
 * the given name.
 */
const generalTasks = (status: string) => async () =>
  (await readRows<PendingTaskItem>(`/general-tasks?status=${status}`)).rows

/**
 * The map keeps the place of the first row with an id and the content of the last. If task 7 comes
 * as pending and then as in_progress, one row is left, at the first place, with in_progress.
 */
async function readOpenWork() {
  const { rows, failed } = await readEach<PendingTaskItem>([
    { name: 'المهام العامة المعلقة', read: generalTasks('pending') },
    { name: 'المهام العامة الجارية', read: generalTasks('in_progress') },
    { name: 'مهام الرعاية', read: readOpenCareTasks },
  ])
  // A task that was started between two answers is in both.
  return { rows: [...new Map(rows.map((row) => [row.id, row])).values()], failed }
}

/**
 * Applies one waiting write to the mixed list. The rows have no single record kind, so a small one
 * is built for each write, with the path that the write belongs to.
 */
function withWaitingWork(rows: PendingTaskItem[], waiting: UnseenWrite) {
  const write = asCareTaskWrite(waiting)
  // Tests the converted write, not `waiting`, because the conversion may be what gives it a care
  // task path.
  const isCare = write.path.startsWith('/care-tasks')
  return withWaitingWrite<PendingTaskItem>({
    path: isCare ? '/care-tasks' : '/general-tasks',
    fallbacks: {},
    created: {
      // The defaults come before the spread, so values that the new task brings replace them.
      row: (task: object) => ({ status: 'pending', farm_id: null, due_date: null, ...task }),
    },
    // A changed assignee makes the stored name wrong, so it is cleared. `in` also catches a change
    // to null, which a test of the value would miss.
    changesInRow: (task) => ('assigned_to' in task ? { ...task, assigned_name: null } : task),
  })(rows, write)
}

/** The farms or the people of these rows, each once, to filter by. */
function namedIn(rows: readonly PendingTaskItem[], id: TextField, name: TextField): Option[] {
  // Rows that lack the id or the name are skipped. Two rows of farm f1 and one of f2 without a
  // name give a single option, f1.
  const names = new Map<string, string>()
  for (const row of rows) if (row[id] && row[name]) names.set(row[id], row[name])
  return [...names].map(([value, label]) => ({ value, label }))
}

/** The company's open general tasks and care tasks, the oldest first. */
export function AdminPendingTasksScreen() {
  const { data, loading, error, isOutdated, refresh } = useRecord({
    key: ['open-work'],
    read: readOpenWork,
    // Replaces only the rows, so `failed` still tells which reads are missing.
    applyWrite: (work, write) => ({ ...work, rows: withWaitingWork(work.rows, write) }),
  })
  const [farm, setFarm] = useState<Option | null>(null)
  const [assignee, setAssignee] = useState<Option | null>(null)

  // `filter` makes a new array, so sorting in place leaves the rows in `data` as they were.
  const open = data?.rows.filter(isOpen).sort(byDate) ?? []
  const rows = open.filter(
    ({ farm_id, assigned_to }) =>
      (!farm || farm_id === farm.value) && (!assignee || assigned_to === assignee.value),
  )
  // A list that couldn't be refreshed is reported first, and hides the names of single failed
  // reads.
  const failure = isOutdated ? 'تعذّر تحديث القائمة' : failedReadsText(data?.failed)
  // Counts the filtered rows, so the numbers follow the chosen farm and person.
  const count = (status: string) => formatNumber(countWithStatus(rows, status))

  // If something failed and there are no rows, both the counts and the empty message are left out,
  // because no rows then doesn't mean that no work is open.
  return (
    <Screen>
      <ScreenTitle title="المهام غير المنجزة" />
      {data && (rows.length > 0 || !failure) ? (
        <Text color="mutedForeground" style={styles.counts}>
          {`${count('pending')} معلقة · ${count('in_progress')} جارية`}
        </Text>
      ) : null}
      <ChoiceChips
        all="كل المزارع"
        options={namedIn(open, 'farm_id', 'farm_name')}
        chosen={farm}
        onChoose={setFarm}
      />
      <ChoiceChips
        all="كل الموظفين"
        accent={HUES.violet}
        options={namedIn(open, 'assigned_to', 'assigned_name')}
        chosen={assignee}
        onChoose={setAssignee}
      />
      <FailureLine band text={failure} onRetry={refresh} />
      <RecordList
        filterKey={`${farm?.value} ${assignee?.value}`}
        list={{ rows, loading, error, refresh }}
        empty={
          failure
            ? null
            : {
                icon: 'check-circle',
                title: 'لا توجد مهام معلقة',
                description: 'جميع المهام مكتملة أو ملغاة',
              }
        }
        card={(task) => <PendingCard task={task} />}
      />
    </Screen>
  )
}

function PendingCard({ task }: { task: PendingTaskItem }) {
  // Also stands in as the heading of a task whose title is null or absent.
  const type = labelOf(TYPE_LABELS, task.task_type)
  const date = dateOfWork(task)
  return (
    <RecordCard
      waiting={task.waiting}
      badges={
        <>
          <StatusBadge of={STATUSES} status={task.status} />
          <Badge size="sm" label={type} />
          {Object.hasOwn(PENDING_PRIORITIES, task.priority ?? '') ? (
            <StatusBadge of={PENDING_PRIORITIES} status={task.priority} />
          ) : null}
        </>
      }
    >
      <Text weight="bold" size={15}>
        {task.title ?? type}
      </Text>
      <Facts
        facts={[
          { icon: 'map-pin', text: task.farm_name },
          { icon: 'user', text: task.assigned_name },
          isLate(task)
            ? { icon: 'calendar', text: `متأخر: ${formatDate(date)}`, color: 'destructive' }
            : { icon: 'calendar', text: date && formatDate(date) },
        ]}
      />
    </RecordCard>
  )
}

const styles = StyleSheet.create({ counts: { paddingHorizontal: 16, paddingTop: 4 } })
