import { z } from 'zod'
import { AssigneeEntry, withoutEmpty } from '@/features/work'
import { today } from '@/lib/dates'
import { optionsOf } from '@/lib/labels'
import { entriesOf } from '@/ui/forms/entries'
import { RecordForm } from '@/ui/forms/record-form'
import { SwitchField } from '@/ui/forms/switch-field'
import { emptyValues, optionalText } from '@/ui/forms/value-kinds'
import { type CareTask, RECURRENCE_LABELS } from '../care-task'
import { PlanEntries, planSchema } from '../plan-form'

const schema = planSchema.extend({ assigned_to: optionalText, recurrence_type: z.string() })

const { ChipEntry } = entriesOf<z.input<typeof schema>>()

type CreateTaskModalProps = {
  /** Whether the new task recurs; null while the form is closed. */
  recurring: boolean | null
  onRecurring: (recurring: boolean) => void
  create: (task: Partial<CareTask>) => Promise<{ error: string | null }>
  onClose: () => void
}

export const CreateTaskModal = ({
  recurring,
  onRecurring,
  create,
  onClose,
}: CreateTaskModalProps) => (
  <RecordForm
    visible={recurring !== null}
    onClose={onClose}
    title={recurring ? 'إضافة مهمة عناية شهرية' : 'إضافة مهمة منفردة'}
    saveLabel="حفظ المهمة"
    faultTitle="خطأ"
    schema={schema}
    empty={emptyValues(schema, {
      task_type: 'irrigation',
      scheduled_date: today(),
      priority: 'medium',
      recurrence_type: 'monthly',
    })}
    save={(values) =>
      create({
        ...withoutEmpty(values),
        is_recurring: !!recurring,
        recurrence_type: recurring ? values.recurrence_type : 'none',
      })
    }
  >
    <PlanEntries />
    <AssigneeEntry label="تعيين لموظف (اختياري)" placeholder="بدون تعيين" />
    <SwitchField label="مهمة متكررة" value={!!recurring} onChange={onRecurring} />
    {recurring ? (
      <ChipEntry
        name="recurrence_type"
        label="التكرار"
        options={optionsOf(RECURRENCE_LABELS)}
        keepsChoice
      />
    ) : null}
  </RecordForm>
)
