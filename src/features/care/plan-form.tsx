import { z } from 'zod'
import { optionsOf } from '@/lib/labels'
import { entriesOf } from '@/ui/forms/entries'
import { RecordForm } from '@/ui/forms/record-form'
import { emptyValues, optionalText, requiredText } from '@/ui/forms/value-kinds'
import { CARE_PRIORITIES, CARE_TASK_TYPE_LABELS, type PlannedCare } from './care-task'

/** What every form that plans a piece of care asks for. */
export const planSchema = z.object({
  task_type: z.string(),
  title: requiredText('عنوان المهمة مطلوب'),
  scheduled_date: requiredText('تاريخ المهمة مطلوب'),
  priority: z.string(),
  description: optionalText,
})

const { ChipEntry, DateEntry, TextEntry } = entriesOf<z.input<typeof planSchema>>()

const priorities = Object.entries(CARE_PRIORITIES).map(([value, look]) => ({ value, ...look }))

type PlanEntriesProps = { titleHint?: string; dateLabel?: string }

export const PlanEntries = ({
  titleHint = 'عنوان المهمة',
  dateLabel = 'التاريخ المجدول',
}: PlanEntriesProps) => (
  <>
    <ChipEntry
      name="task_type"
      label="نوع المهمة"
      options={optionsOf(CARE_TASK_TYPE_LABELS)}
      keepsChoice
    />
    <TextEntry name="title" label="عنوان المهمة" placeholder={titleHint} required />
    <DateEntry name="scheduled_date" label={dateLabel} required />
    <ChipEntry name="priority" label="الأولوية" options={priorities} keepsChoice />
    <TextEntry name="description" label="الوصف" placeholder="وصف اختياري" multiline />
  </>
)

type EditTaskModalProps = {
  task: PlannedCare | undefined
  save: (id: string, changes: Partial<PlannedCare>) => Promise<{ error: string | null }>
  onClose: () => void
}

/** Changes what is planned; how the task recurs, whose it is and how it went stay as they are. */
export const EditTaskModal = ({ task, save, onClose }: EditTaskModalProps) => (
  <RecordForm
    visible={!!task}
    onClose={onClose}
    title="تعديل المهمة"
    saveLabel="حفظ التعديلات"
    faultTitle="خطأ"
    schema={planSchema}
    empty={emptyValues(planSchema, { task_type: 'other', priority: 'medium' })}
    record={task}
    save={(_, changes) => save(task?.id ?? '', changes)}
  >
    <PlanEntries titleHint="مثال: ري المحصول، تسميد الأشجار..." dateLabel="التاريخ" />
  </RecordForm>
)
