/*
 * Adds or edits a general task in one form, whose schema also gives the empty values and the typed
 * entries. Whether `task` is given decides the mode: with it, only the changes go to `update`;
 * without it, the filled values go to `create`. What the form needs to be drawn again is passed
 * along in `reopening`.
 */
import { z } from 'zod'
import { AssigneeEntry, GENERAL_TASK_TYPE_LABELS, PRIORITIES } from '@/features/work'
import { optionsOf } from '@/lib/labels'
import { useAuth } from '@/lib/session'
import { entriesOf } from '@/ui/forms/entries'
import { RecordForm } from '@/ui/forms/record-form'
import { type NewRecordFormProps, ReopenRefused } from '@/ui/forms/reopen-refused'
import { emptyValues, optionalText, requiredText, withoutEmpty } from '@/ui/forms/value-kinds'
import { photosOf } from '@/ui/photos/photo-strip'
import { PhotosEntry } from '@/ui/photos/task-images-picker'
import { statusOptions } from '@/ui/status-badge'
import {
  type GeneralTask,
  generalTaskKind,
  taskPhotoFolders,
  useGeneralTaskWrites,
} from './general-task'

/**
 * The status isn't a field here; it is moved on from the card.
 */
const schema = z.object({
  task_type: z.string(),
  title: requiredText('يرجى ملء العنوان'),
  description: optionalText,
  priority: z.string(),
  due_date: optionalText,
  assigned_to: optionalText,
  notes: optionalText,
  images: z.array(z.string()),
})

/**
 * The schema accepts any string as type and priority, so these starting choices are what keeps a
 * new task from being saved without them.
 */
const empty = emptyValues(schema, { task_type: 'admin_task', priority: 'medium' })
const { ChipEntry, DateEntry, TextEntry } = entriesOf<typeof empty>()

export type TaskFormProps = NewRecordFormProps<GeneralTask> & {
  task?: GeneralTask
  canAssign: boolean
}

export function TaskForm({ task, canAssign, ...sheet }: TaskFormProps) {
  const { user, profile } = useAuth()
  const { create, update } = useGeneralTaskWrites()
  // Stored images may be null, but the schema needs an array. For a new task the record stays
  // undefined.
  const record = task && { ...task, images: photosOf(task.images) }
  // `given` holds the props that `KeptTask` spreads back into this form, so a prop added to
  // `TaskForm` that must survive reopening belongs there too. A new task takes its branch from the
  // profile, as the form has no field for it. New and existing tasks use the same photo folder,
  // because `form` doesn't contain the id.
  return (
    <RecordForm
      {...sheet}
      schema={schema}
      empty={empty}
      title={task ? 'تعديل مهمة' : 'إضافة مهمة'}
      saveLabel="حفظ المهمة"
      invalidTitle="خطأ"
      record={record}
      shared={record}
      reopening={{ form: 'task form', given: { task, canAssign } }}
      save={(values, changes) =>
        task
          ? update(task.id, changes)
          : create({ branch_id: profile?.branch_id ?? '', ...withoutEmpty(values) })
      }
    >
      <ChipEntry
        name="task_type"
        label="نوع المهمة"
        options={optionsOf(GENERAL_TASK_TYPE_LABELS)}
        keepsChoice
        required
      />
      <TextEntry name="title" label="العنوان" placeholder="عنوان المهمة" required />
      <TextEntry name="description" label="الوصف" placeholder="وصف تفصيلي" multiline />
      <ChipEntry name="priority" label="الأولوية" options={statusOptions(PRIORITIES)} keepsChoice />
      <DateEntry name="due_date" label="تاريخ الاستحقاق" />
      {canAssign ? (
        <AssigneeEntry
          label="تعيين إلى"
          placeholder="بدون تعيين (عام)"
          noneDetail="مهمة عامة"
          storedName={task?.assigned_name}
          except={user?.id}
        />
      ) : null}
      <TextEntry name="notes" label="ملاحظات" placeholder="ملاحظات إضافية" multiline />
      <PhotosEntry name="images" folder={taskPhotoFolders(task?.id).form} />
    </RecordForm>
  )
}

/**
 * Turns on `canAssign`, so that the assignee of a refused task can be seen and changed.
 */
export const RefusedTask = () => (
  <ReopenRefused kind={generalTaskKind}>{(form) => <TaskForm {...form} canAssign />}</ReopenRefused>
)
