/*
 * Draws one general task as a card, with buttons to move its status on and, where `manage` is
 * given, to edit and delete it. The card writes the status itself, while editing and deleting are
 * callbacks of the screen. A status change and a deletion both wait for a confirmation, and their
 * results go to `reportFailure`. Lateness is worked out once and drives the border, the wording
 * and the colour of the due date.
 */
import { Pressable, StyleSheet } from 'react-native'
import { GENERAL_TASK_TYPE_LABELS, isLate, PRIORITIES, workStep } from '@/features/work'
import { labelOf } from '@/lib/labels'
import { withNumbersInOrder } from '@/lib/text/left-to-right'
import { isOnServer, type Waiting } from '@/lib/records'
import { Badge } from '@/ui/badge'
import { Colors } from '@/ui/colors'
import { platformConfirm, reportFailure } from '@/ui/sheets/dialogs'
import { formatDate } from '@/ui/format'
import { IconButton } from '@/ui/icon-button'
import { PhotoStrip, photosOf } from '@/ui/photos/photo-strip'
import { EditAndDelete, Facts, RecordCard } from '@/ui/record-card'
import { StatusBadge } from '@/ui/status-badge'
import { Text } from '@/ui/text'
import { GENERAL_TASK_STATUS, type GeneralTask, useGeneralTaskWrites } from './general-task'

/**
 * Taken from the table's keys, so a next status always has a label for the question in `moveOn`.
 */
type TaskStatus = keyof typeof GENERAL_TASK_STATUS

/**
 * A status without an entry, pending among them, goes to in_progress. Repeated presses therefore
 * run pending, in_progress, completed and back to pending, and a cancelled task returns to
 * pending.
 */
const NEXT_STATUS: Record<string, TaskStatus> = {
  in_progress: 'completed',
  completed: 'pending',
  cancelled: 'pending',
}

type TaskCardProps = {
  task: Waiting<GeneralTask>
  /**
   * Shown as given: the card doesn't fall back to the task's own `assigned_name`.
   */
  assigneeName?: string | null
  /**
   * Controls the status button only; editing and deleting depend on `manage`.
   */
  canReport: boolean
  /** Given to those who may change and delete the task. */
  manage?: { edit: () => void; remove: () => Promise<{ error: string | null }> } | false
  /** Whether a link has pointed to this task. */
  isMarked: boolean
}

export function TaskCard({ task, assigneeName, canReport, manage, isMarked }: TaskCardProps) {
  const { update, isBusy } = useGeneralTaskWrites()
  const { id, title, due_date, notes } = task
  const late = isLate(task)
  const photos = photosOf(task.images).length

  // Works out the next status from the one on the card and writes nothing until the person
  // confirms. The time of a completion isn't set here, because `update` adds it when the status
  // entered is completed.
  const moveOn = () => {
    const status = NEXT_STATUS[task.status] ?? 'in_progress'
    platformConfirm(
      'تحديث الحالة',
      `تغيير الحالة إلى "${GENERAL_TASK_STATUS[status].label}"؟`,
      () => reportFailure(update(id, { status: workStep(task, status) })),
    )
  }

  // The description is cut to two lines only for those who can open the form and read the rest
  // there. Pressing the words edits too, but not before the task is on the server; screen readers
  // skip that area, since the edit button does the same. The key on the photo strip gives it fresh
  // state if the card is reused for another task.
  return (
    <RecordCard
      label={title}
      style={[late && styles.late, isMarked && styles.marked]}
      waiting={task.waiting}
      badges={
        <>
          <StatusBadge of={GENERAL_TASK_STATUS} status={task.status} />
          <StatusBadge of={PRIORITIES} status={task.priority} />
          <Badge
            size="sm"
            variant="muted"
            label={labelOf(GENERAL_TASK_TYPE_LABELS, task.task_type)}
          />
        </>
      }
      actions={
        <>
          {canReport ? (
            <IconButton
              icon="refresh-cw"
              size={17}
              color="primary"
              label={`تحديث حالة ${title}`}
              disabled={isBusy(id)}
              onPress={moveOn}
            />
          ) : null}
          {manage ? (
            <EditAndDelete
              name={title}
              onEdit={manage.edit}
              onDelete={() =>
                platformConfirm('حذف المهمة', `هل تريد حذف "${title}"؟`, () =>
                  reportFailure(manage.remove()),
                )
              }
            />
          ) : null}
        </>
      }
    >
      {/* The photos are buttons too, so they are not inside this one. */}
      <Pressable
        accessible={false}
        focusable={false}
        onPress={manage && isOnServer(task) ? manage.edit : undefined}
        style={styles.words}
      >
        <Text weight="bold" size={15}>
          {title}
        </Text>
        {task.description ? (
          <Text size={13} color="mutedForeground" numberOfLines={manage ? 2 : undefined}>
            {withNumbersInOrder(task.description)}
          </Text>
        ) : null}
        <Facts
          facts={[
            { icon: 'user', text: assigneeName, color: 'primary' },
            {
              icon: 'clock',
              text: due_date && `${late ? 'متأخرة — ' : ''}استحقاق: ${formatDate(due_date)}`,
              color: late ? 'destructive' : undefined,
            },
            { icon: 'image', text: photos > 0 && `${photos} ${photos === 1 ? 'صورة' : 'صور'}` },
          ]}
        />
        <Facts facts={[{ icon: 'message-square', text: withNumbersInOrder(notes) }]} />
      </Pressable>
      <PhotoStrip key={id} images={task.images} />
    </RecordCard>
  )
}

/**
 * The late bar uses the start side, so it follows the reading direction and stands on the right in
 * a right-to-left layout.
 */
const styles = StyleSheet.create({
  words: { gap: 6 },
  late: { borderStartWidth: 3, borderStartColor: Colors.light.destructive },
  marked: { borderWidth: 2, borderColor: Colors.light.primary },
})
