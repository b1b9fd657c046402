/*
 * Offers the form for a new care task, and opens it again for a creation that was refused. The
 * outer component gives the inner form a key per opening, so the recurring switch starts afresh
 * from `prefill`. That switch lives beside the form's values: it changes the title, reveals the
 * recurrence choice and has the last word on both recurrence fields at saving.
 */
import { useState } from 'react'
import { z } from 'zod'
import { useFarmDetail } from '@/features/farm-records'
import { AssigneeEntry, RECURRENCE_LABELS } from '@/features/work'
import { today } from '@/lib/dates'
import { optionsOf } from '@/lib/labels'
import { entriesOf } from '@/ui/forms/entries'
import { RecordForm } from '@/ui/forms/record-form'
import { type NewRecordFormProps, ReopenRefused } from '@/ui/forms/reopen-refused'
import { SwitchField } from '@/ui/forms/switch-field'
import { emptyValues, optionalText, withoutEmpty } from '@/ui/forms/value-kinds'
import { useOpeningKey } from '@/ui/sheets/use-opening-key'
import type { CareTask } from '../care-task'
import { PlanEntries, planSchema } from '../plan-form'
import { NEW_CARE_TASK_PATH, useCreateCareTask } from '../use-care-tasks'

/**
 * `recurrence_type` is checked even while its chips are hidden; the `monthly` of `empty` satisfies
 * it then, and saving replaces it with `none`.
 */
const schema = planSchema.extend({ assigned_to: optionalText, recurrence_type: z.string() })

const { ChipEntry } = entriesOf<z.input<typeof schema>>()

type CreateTaskModalProps = NewRecordFormProps<CareTask> & { farmId: string; farmName?: string }

/** Creates a care task. `prefill.is_recurring` decides whether «مهمة متكررة» is on at first. */
export const CreateTaskModal = (props: CreateTaskModalProps) => (
  <CreateTaskForm key={useOpeningKey(props.visible)} {...props} />
)

function CreateTaskForm({ farmId, farmName, prefill, ...sheet }: CreateTaskModalProps) {
  const createTask = useCreateCareTask(farmId, farmName)
  // Read once, at mount. The saved pair agrees either way: off gives `false` with `none`, on gives
  // `true` with the chosen recurrence.
  const [recurring, setRecurring] = useState(!!prefill?.is_recurring)
  return (
    <RecordForm
      {...sheet}
      title={recurring ? 'إضافة مهمة عناية شهرية' : 'إضافة مهمة منفردة'}
      saveLabel="حفظ المهمة"
      savingLabel="جار الحفظ..."
      invalidTitle="خطأ"
      schema={schema}
      empty={() =>
        emptyValues(schema, {
          task_type: 'irrigation',
          scheduled_date: today(),
          priority: 'medium',
          recurrence_type: 'monthly',
        })
      }
      // A single task's `none` is not among the choices.
      prefill={prefill?.is_recurring ? prefill : { ...prefill, recurrence_type: undefined }}
      save={(values) =>
        createTask({
          ...withoutEmpty(values),
          is_recurring: recurring,
          recurrence_type: recurring ? values.recurrence_type : 'none',
        })
      }
    >
      <PlanEntries of="newCareTask" />
      <AssigneeEntry label="تعيين لموظف (اختياري)" placeholder="بدون تعيين" />
      <SwitchField label="مهمة متكررة" value={recurring} onChange={setRecurring} />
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
}

/**
 * The farm's id is the first group that `NEW_CARE_TASK_PATH` captures. Both `!` rely on being
 * given only paths that match it.
 */
export const RefusedCareTask = () => (
  <ReopenRefused<CareTask> kind={NEW_CARE_TASK_PATH}>
    {(form, path) => <ReopenedForm {...form} farmId={NEW_CARE_TASK_PATH.exec(path)![1]!} />}
  </ReopenRefused>
)

/**
 * A component of its own because `useFarmDetail` is a hook, which the render function above can't
 * call. The name may be undefined until the farm is there.
 */
const ReopenedForm = (form: CreateTaskModalProps) => (
  <CreateTaskModal {...form} farmName={useFarmDetail(form.farmId).farm?.name} />
)
