/*
 * Draws one care task as a bordered row: badges and actions on top, then the title, description,
 * facts, notes and whatever the caller nests inside. It holds no state; the caller works out the
 * status and hands over callbacks only for the actions a person may take. The row narrows these
 * further by whether the task is on the server and, for reporting, whether it is still open.
 */
import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'
import { CARE_TASK_TYPE_LABELS, isOpen } from '@/features/work'
import { labelOf } from '@/lib/labels'
import { withNumbersInOrder } from '@/lib/text/left-to-right'
import { isOnServer, type Waiting } from '@/lib/records'
import { Badge } from '@/ui/badge'
import { Button } from '@/ui/button'
import { Colors, HUES } from '@/ui/colors'
import { platformConfirm, reportFailure } from '@/ui/sheets/dialogs'
import { formatDate } from '@/ui/format'
import { Icon } from '@/ui/icon'
import { Column, Row } from '@/ui/layout'
import { EditAndDelete, Facts, WaitingBadge } from '@/ui/record-card'
import type { Status } from '@/ui/status-badge'
import { Text } from '@/ui/text'
import { CARE_PRIORITIES, type BaseCareTask } from './care-task'

/**
 * Shared with the month card, so that a finished month has the same green wherever it is marked.
 */
export const DONE_COLOR = HUES.green

type CareTaskRowProps = {
  task: Waiting<BaseCareTask>
  /**
   * Besides filling the badge, the `danger` variant turns the border red; in `CARE_TASK_STATUSES`
   * only `overdue` has it.
   */
  status: Status
  /** The label of a badge on the person's own tasks. */
  mark?: string | false
  /**
   * The name to show, already looked up by the caller: the row reads neither `assigned_to` nor
   * `assigned_employee`.
   */
  assignee?: string | null
  /**
   * A prop of its own because `BaseCareTask` has no notes.
   */
  notes?: string | null
  /** Given to those who may change and delete the task. */
  manage?: { edit: () => void; remove: () => Promise<{ error: string | null }> } | false
  /**
   * May be passed for a finished task too, since the button shows only while `isOpen` holds.
   */
  onExecute?: (() => void) | false
  children?: ReactNode
}

/** One care task, in a farm's own list or in a care program. */
export function CareTaskRow(props: CareTaskRowProps) {
  const { task, status, mark, assignee, notes, manage, onExecute, children } = props
  // A priority outside the table, say `urgent`, gets the label and colour of `medium`, so the
  // facts below have both to show.
  const priority = CARE_PRIORITIES[task.priority] ?? CARE_PRIORITIES.medium!
  // Editing, deleting and reporting all need this. The waiting badge looks at `task.waiting`
  // instead, so it doesn't decide which buttons appear.
  const isStored = isOnServer(task)
  return (
    <View
      role="group"
      aria-label={task.title}
      style={[styles.row, status.variant === 'danger' && styles.late]}
    >
      <Row gap={12} style={styles.head}>
        <Row gap={6} wrap style={styles.badges}>
          <Badge size="sm" {...status} />
          {mark ? <Badge size="sm" variant="accent" label={mark} /> : null}
          {task.waiting ? <WaitingBadge /> : null}
        </Row>
        {manage && isStored ? (
          <EditAndDelete
            name={task.title}
            onEdit={manage.edit}
            onDelete={() =>
              platformConfirm(
                'حذف المهمة',
                'هل تريد حذف هذه المهمة؟',
                () => reportFailure(manage.remove(), 'فشل حذف المهمة'),
                'حذف',
                true,
              )
            }
          />
        ) : null}
        {onExecute && isStored && isOpen(task) ? (
          <Button
            label="تنفيذ"
            accessibilityLabel={`تنفيذ ${task.title}`}
            size="sm"
            variant="outline"
            icon={<Icon name="check-square" size={15} color="primary" />}
            onPress={onExecute}
          />
        ) : null}
      </Row>
      <Column gap={6}>
        <Text weight="bold" size={15}>
          {task.title}
        </Text>
        {task.description ? <Text size={13}>{withNumbersInOrder(task.description)}</Text> : null}
        <Facts
          size={12}
          facts={[
            { icon: 'calendar', text: task.scheduled_date && formatDate(task.scheduled_date) },
            { icon: 'tag', text: labelOf(CARE_TASK_TYPE_LABELS, task.task_type) },
            { icon: 'alert-circle', text: priority.label, color: priority.color },
            { icon: 'user', text: assignee, color: 'primary' },
          ]}
        />
        <Facts facts={[{ icon: 'message-square', text: withNumbersInOrder(notes) }]} />
        {children}
      </Column>
    </View>
  )
}

/**
 * `late` follows `row` in the style array, which is what lets its border colour win.
 */
const styles = StyleSheet.create({
  row: {
    paddingHorizontal: 12,
    paddingTop: 4,
    paddingBottom: 12,
    borderWidth: 1,
    borderRadius: Colors.radius,
    borderColor: Colors.light.border,
    backgroundColor: Colors.light.background,
  },
  late: { borderColor: `${HUES.red}60` },
  head: { minHeight: 44 },
  badges: { flex: 1 },
})
