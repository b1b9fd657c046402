/*
 * Holds what the forms that plan a care task share: the schema, the entries that fill it and the
 * dialog that edits an existing task. Creation forms place `PlanEntries` in a `RecordForm` of
 * their own and may extend `planSchema`, while `EditTaskModal` uses both as they are. The `of` key
 * picks the wording and, in the editor, the default task type.
 */
import { z } from 'zod'
import { CARE_TASK_TYPE_LABELS } from '@/features/work'
import { optionsOf } from '@/lib/labels'
import type { OnlyChanges } from '@/lib/own-changes'
import { entriesOf } from '@/ui/forms/entries'
import { RecordForm } from '@/ui/forms/record-form'
import { type Saved } from '@/ui/forms/use-record-form'
import { emptyValues, optionalText, requiredText } from '@/ui/forms/value-kinds'
import { CARE_PRIORITIES, type BaseCareTask } from './care-task'

/** The fields of every form that plans a care task. */
export const planSchema = z.object({
  task_type: z.string(),
  title: requiredText('عنوان المهمة مطلوب'),
  scheduled_date: requiredText('تاريخ المهمة مطلوب'),
  priority: z.string(),
  description: optionalText,
})

/**
 * Typed by this schema alone; a form that extends it, such as the one for new care tasks, makes
 * its own entries for the added fields.
 */
const { ChipEntry, DateEntry, TextEntry } = entriesOf<z.input<typeof planSchema>>()

/**
 * Keeps the table's order of low, medium, high; `low` becomes an option with the value `low` plus
 * its label and colour.
 */
const priorities = Object.entries(CARE_PRIORITIES).map(([value, look]) => ({ value, ...look }))

/** The labels and placeholders that differ between these forms. */
const PLAN_WORDS = {
  newCareTask: {
    title: { label: 'العنوان', placeholder: 'عنوان المهمة' },
    date: 'التاريخ المجدول',
    description: { label: 'الوصف', placeholder: 'وصف اختياري' },
  },
  careTask: {
    title: { label: 'عنوان المهمة', placeholder: 'مثال: ري المحصول، تسميد الأشجار...' },
    date: 'التاريخ',
    description: { label: 'الوصف (اختياري)', placeholder: 'وصف تفصيلي للمهمة...' },
  },
  newProgramTask: {
    title: { label: 'عنوان المهمة', placeholder: 'مثال: تسميد أشجار اللوز...' },
    date: 'التاريخ المجدول',
    description: { label: 'الوصف', placeholder: 'وصف اختياري للمهمة...' },
  },
  programTask: {
    title: { label: 'عنوان المهمة', placeholder: 'عنوان المهمة...' },
    date: 'التاريخ',
    description: { label: 'الوصف', placeholder: 'وصف اختياري...' },
  },
}

/**
 * Follows the keys of `PLAN_WORDS`, so a new set of words can be used here without a change to the
 * type.
 */
type PlanEntriesProps = { of: keyof typeof PLAN_WORDS }

/**
 * Must stand inside a `RecordForm` whose schema has all the fields of `planSchema`, since the
 * entries refer to them by name.
 */
export const PlanEntries = ({ of }: PlanEntriesProps) => (
  <>
    <ChipEntry
      name="task_type"
      label="نوع المهمة"
      options={optionsOf(CARE_TASK_TYPE_LABELS)}
      keepsChoice
    />
    <TextEntry name="title" {...PLAN_WORDS[of].title} required />
    <DateEntry name="scheduled_date" label={PLAN_WORDS[of].date} required />
    <ChipEntry name="priority" label="الأولوية" options={priorities} keepsChoice />
    <TextEntry name="description" {...PLAN_WORDS[of].description} multiline />
  </>
)

type EditTaskModalProps = PlanEntriesProps & {
  /**
   * Also decides the visibility: undefined closes the dialog.
   */
  task: BaseCareTask | undefined
  /**
   * Receives only the changes, as the dialog ignores the full values that `RecordForm` passes
   * first. The empty id there merely satisfies the type, because the dialog is visible only with a
   * task.
   */
  save: (id: string, changes: OnlyChanges<Partial<BaseCareTask>>) => Promise<Saved>
  onClose: () => void
}

/** Changes what is planned, but not the task's recurrence, assignee, status or report. */
export const EditTaskModal = ({ of, task, save, onClose }: EditTaskModalProps) => (
  <RecordForm
    visible={!!task}
    onClose={onClose}
    title="تعديل المهمة"
    saveLabel="حفظ التعديلات"
    savingLabel="جاري الحفظ..."
    invalidTitle="خطأ"
    schema={planSchema}
    empty={emptyValues(planSchema, {
      task_type: of === 'careTask' ? 'irrigation' : 'other',
      priority: 'medium',
    })}
    record={task}
    save={(_, changes) => save(task?.id ?? '', changes)}
  >
    <PlanEntries of={of} />
  </RecordForm>
)
