/*
 * Shows one general task in a sheet where the employee can change its status, save notes and add
 * photos. `TaskDetailModal` picks the task, and `TaskSheet` holds the typed notes and runs the
 * three kinds of write. These keep out of each other's way: a running status write locks the
 * sheet, the notes and the photo button, while a running upload or notes write disables the status
 * buttons. Saving a status sends unsaved notes along and then closes the sheet.
 */
import { useState } from 'react'
import { Keyboard } from 'react-native'
import { type GeneralTask, taskPhotoFolders, useGeneralTaskWrites } from '@/features/tasks'
import { GENERAL_TASK_TYPE_LABELS, isOpen, workStep } from '@/features/work'
import { labelOf } from '@/lib/labels'
import { withNumbersInOrder } from '@/lib/text/left-to-right'
import { type Changes, ownChange, ownNotes } from '@/lib/own-changes'
import type { Waiting } from '@/lib/records'
import { useSupportMode } from '@/lib/support-mode'
import { pickImage } from '@/platform/pickers'
import { ActionButton } from '@/ui/action-button'
import { DetailCard } from '@/ui/detail-row'
import { platformAlert, reportFailure } from '@/ui/sheets/dialogs'
import { FormField } from '@/ui/fields/form-field'
import { formatDate } from '@/ui/format'
import { Row } from '@/ui/layout'
import { PageSheet } from '@/ui/sheets/page-sheet'
import { PhotoStrip, photosOf } from '@/ui/photos/photo-strip'
import { uploadImageViaApi } from '@/ui/photos/upload-photo'
import { WaitingBadge } from '@/ui/record-card'
import { Text } from '@/ui/text'
import { TitledCard } from '@/ui/titled-card'
import { useLastOpened, useOpeningKey } from '@/ui/sheets/use-opening-key'
import { useSingleRun } from '@/ui/use-single-run'
import { useTypedOver } from '@/ui/fields/use-typed-over'
import { TaskBadges } from './task-card'

/**
 * Replaces the shared wording of these six types on the dashboard; other types keep theirs. The
 * spread has to come first, or it would override the entries below it.
 */
const DASHBOARD_TASK_TYPE_LABELS = {
  ...GENERAL_TASK_TYPE_LABELS,
  general: 'عامة',
  maintenance: 'صيانة',
  inspection: 'فحص / تفتيش',
  delivery: 'تسليم / توصيل',
  administrative: 'إدارية',
  other: 'أخرى',
}

/**
 * Serves both ways a photo can fail: the upload itself, and the write that adds its address to the
 * task.
 */
const PHOTO_FAILED = 'فشل رفع الصورة، تأكد من الاتصال بالإنترنت وحاول مجدداً'

type TaskDetailModalProps = {
  tasks: Waiting<GeneralTask>[]
  /** The sheet is open while this is set. */
  taskId: string | undefined
  onClose: () => void
}

/** If the open task leaves the list, the sheet still shows it, with what was typed. */
export function TaskDetailModal({ tasks, taskId, ...sheet }: TaskDetailModalProps) {
  // Once `taskId` is cleared, `find` gives undefined, but `shown` keeps the last task, so the
  // sheet has content while it closes. Before the first opening there is no task, and nothing is
  // rendered.
  const { shown } = useLastOpened(tasks.find(({ id }) => id === taskId))
  // The key follows whether a task is open, not which one. A changed key makes React mount a new
  // `TaskSheet`, so notes typed in an earlier opening don't carry over.
  const opening = useOpeningKey(!!taskId)
  return shown ? <TaskSheet key={opening} task={shown} visible={!!taskId} {...sheet} /> : null
}

/** Each kind of change has a write of its own, so that only its own button shows it running. */
function useTaskChange(id: string, failure: string) {
  const { update, isBusy } = useGeneralTaskWrites()
  // Callers test the result of `save` and go on only if it is truthy, so a failed write neither
  // closes the sheet nor marks notes as saved.
  const save = (changes: Changes<GeneralTask>) => reportFailure(update(id, changes), failure)
  return { save, running: isBusy(id) }
}

type TaskSheetProps = Pick<TaskDetailModalProps, 'onClose'> & {
  task: Waiting<GeneralTask>
  visible: boolean
}

function TaskSheet({ task, visible, onClose }: TaskSheetProps) {
  const canReport = !useSupportMode().isSupportMode
  const statusWrite = useTaskChange(task.id, 'فشل تحديث حالة المهمة')
  const notesWrite = useTaskChange(task.id, 'فشل حفظ الملاحظات')
  const photoWrite = useTaskChange(task.id, PHOTO_FAILED)

  const notes = useTypedOver(task.notes ?? '')
  // Null as long as the text is unchanged. Otherwise it shows the save button and is also added to
  // a status write.
  const newNotes = notes.isChanged ? { notes: ownNotes(notes.before, notes.text) } : null
  const photos = photosOf(task.images)

  // Picking, uploading and writing form a single run, so `upload.running` keeps the status buttons
  // disabled until the task has been written.
  const upload = useSingleRun(async () => {
    const address = await pickAndUploadImage(task.id)
    // Without an address there is nothing to write. `ownChange` gets the list before and after:
    // with photos a and b and a new c, that is [a, b] and [a, b, c].
    if (address) await photoWrite.save({ images: ownChange(photos, [...photos, address]) })
  })
  const updateStatus = async (status: string) => {
    // The sheet closes once the status is saved: what is typed until then would be lost.
    Keyboard.dismiss()
    // Spreading a null `newNotes` adds nothing, so notes are sent only if they changed. After a
    // failure the sheet stays open with the typed text.
    if (await statusWrite.save({ status: workStep(task, status), ...newNotes })) onClose()
  }

  return (
    <PageSheet
      visible={visible}
      onClose={onClose}
      title={task.title}
      tone="primary"
      canClose={!statusWrite.running}
      footer={
        canReport && isOpen(task) ? (
          <StatusActions
            status={task.status}
            loading={statusWrite.running}
            // Otherwise the notes would be sent twice, or the photo after the sheet has closed.
            disabled={upload.running || notesWrite.running}
            onChoose={updateStatus}
          />
        ) : null
      }
    >
      <Row gap={6} wrap>
        <TaskBadges task={task} />
        {task.waiting ? <WaitingBadge /> : null}
      </Row>
      <TaskFacts task={task} />
      <FormField
        label="ملاحظات الموظف"
        placeholder="أضف ملاحظاتك هنا..."
        multiline
        // The sheet closes once a new status is saved: what is typed until then would be lost.
        editable={canReport && !statusWrite.running}
        value={notes.text}
        onChangeText={notes.type}
      />
      {newNotes ? (
        <ActionButton
          icon="save"
          label="حفظ الملاحظات"
          loading={notesWrite.running}
          disabled={statusWrite.running}
          onPress={async () => {
            // `notes.text` is the text from the render in which the button was pressed, the same
            // text that was sent. The field stays editable during this write, so anything typed
            // meanwhile isn't what gets marked as saved.
            if (await notesWrite.save(newNotes)) notes.markSaved(notes.text)
          }}
        />
      ) : null}
      <TitledCard title={`الصور (${photos.length})`}>
        {photos.length > 0 ? (
          <PhotoStrip images={photos} shown={Infinity} size={92} />
        ) : (
          <Text color="mutedForeground">لا توجد صور مرفقة بعد</Text>
        )}
        {canReport ? (
          <ActionButton
            icon="camera"
            label="رفع صورة"
            loading={upload.running}
            disabled={statusWrite.running}
            onPress={() => upload.run()}
          />
        ) : null}
      </TitledCard>
    </PageSheet>
  )
}

/**
 * A missing type or due date is passed on as it is, without a lookup or formatting. The
 * description gets a card of its own only if there is one.
 */
const TaskFacts = ({ task }: { task: GeneralTask }) => (
  <>
    <DetailCard
      title="تفاصيل المهمة"
      rows={[
        { icon: 'home', label: 'المزرعة', value: task.farm_name },
        {
          icon: 'tag',
          label: 'نوع المهمة',
          value: task.task_type && labelOf(DASHBOARD_TASK_TYPE_LABELS, task.task_type),
        },
        {
          icon: 'calendar',
          label: 'تاريخ الاستحقاق',
          value: task.due_date && formatDate(task.due_date),
        },
        { icon: 'clock', label: 'تاريخ الإنشاء', value: formatDate(task.created_at) },
      ]}
    />
    {task.description ? (
      <TitledCard title="الوصف">
        <Text>{withNumbersInOrder(task.description)}</Text>
      </TitledCard>
    ) : null}
  </>
)

/** Returns the address of the new photo; nothing if none was chosen or it could not be stored. */
async function pickAndUploadImage(taskId: string) {
  try {
    const photo = await pickImage({ quality: 0.7 }, () =>
      platformAlert('صلاحية مطلوبة', 'يرجى السماح بالوصول إلى معرض الصور'),
    )
    // If no photo was picked, the upload is skipped. The `await` must stay: a bare promise
    // returned from here would reject outside the `try`, and the `catch` would miss it.
    return photo && (await uploadImageViaApi(photo, taskPhotoFolders(taskId).dashboard))
  } catch (error) {
    // The error ends here. The employee sees the alert, and the caller gets undefined, so it skips
    // the write without any error handling of its own.
    console.warn('[TaskImage] upload error:', error)
    platformAlert('خطأ', PHOTO_FAILED)
  }
}

type StatusActionsProps = {
  status: string
  loading: boolean
  disabled: boolean
  onChoose: (status: string) => void
}

/**
 * Starting takes one press and is offered only for 'pending'. Completing takes two: the first
 * press sets `confirming` and changes the label, the second calls `onChoose`. `state` passes
 * `loading` and `disabled` to the buttons that write; the cancel button writes nothing and doesn't
 * get them.
 */
function StatusActions({ status, onChoose, ...state }: StatusActionsProps) {
  // Lives only as long as this component is mounted, so a newly mounted sheet starts with nothing
  // to confirm.
  const [confirming, setConfirming] = useState(false)
  return (
    <>
      <Text weight="semibold">تحديث الحالة</Text>
      <Row wrap>
        {status === 'pending' ? (
          <ActionButton
            {...state}
            icon="play"
            color="info"
            label="بدء التنفيذ"
            onPress={() => onChoose('in_progress')}
          />
        ) : null}
        <ActionButton
          {...state}
          icon="check-circle"
          label={confirming ? 'تأكيد الإتمام' : 'إتمام المهمة'}
          onPress={() => (confirming ? onChoose('completed') : setConfirming(true))}
        />
        {confirming ? (
          <ActionButton
            icon="x"
            color="mutedForeground"
            label="إلغاء"
            onPress={() => setConfirming(false)}
          />
        ) : null}
      </Row>
    </>
  )
}
