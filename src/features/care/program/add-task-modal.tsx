/*
 * Adds a task to one month of a farm's care program, and opens the form again for a creation that
 * was refused. Farm and month are not fields of the form: they choose where `create` writes, and
 * the month sets the date offered first.
 */
import { useRecordWrites } from '@/lib/records'
import { RecordForm } from '@/ui/forms/record-form'
import { type NewRecordFormProps, ReopenRefused } from '@/ui/forms/reopen-refused'
import { emptyValues } from '@/ui/forms/value-kinds'
import { PlanEntries, planSchema } from '../plan-form'
import { addedTaskKind, type CareProgramTask } from './care-program'

type AddTaskModalProps = NewRecordFormProps<CareProgramTask> & { farmId: string; yearMonth: string }

/** Every task of a program recurs by month. */
export function AddTaskModal({ farmId, yearMonth, ...sheet }: AddTaskModalProps) {
  const { create } = useRecordWrites(addedTaskKind(farmId, yearMonth))
  return (
    <RecordForm
      {...sheet}
      title="إضافة مهمة للبرنامج"
      tone="primary"
      saveLabel="حفظ المهمة"
      savingLabel="جاري الحفظ..."
      invalidTitle="خطأ"
      schema={planSchema}
      empty={emptyValues(planSchema, {
        task_type: 'other',
        priority: 'medium',
        scheduled_date: `${yearMonth}-01`,
      })}
      save={(plan) => create({ ...plan, is_recurring: true, recurrence_type: 'monthly' })}
    >
      <PlanEntries of="newProgramTask" />
    </RecordForm>
  )
}

/**
 * `/care-programs/f/2027-03/tasks` yields `f` and `2027-03`; the anchors keep out longer paths.
 */
const ADDED_TASK_PATH = /^\/care-programs\/([^/]+)\/([^/]+)\/tasks$/

export const RefusedProgramTask = () => (
  <ReopenRefused<CareProgramTask> kind={ADDED_TASK_PATH}>
    {(form, path) => {
      // Skips the whole match. The defaults only satisfy the type, as each group matches at least
      // one character.
      const [, farmId = '', yearMonth = ''] = ADDED_TASK_PATH.exec(path)!
      return <AddTaskModal {...form} farmId={farmId} yearMonth={yearMonth} />
    }}
  </ReopenRefused>
)
