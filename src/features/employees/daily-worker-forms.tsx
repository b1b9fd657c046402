/*
 * Provides two forms for workers paid by the day: one adds or edits a worker, the other records a
 * day's hours. Each has a schema that checks the typed text, matching empty values and a
 * `RecordForm` that calls `save` with the result. Workers are written through `dailyWorkerKind`,
 * while hours are posted directly to `/work-logs`. Both send the id of the signed-in profile as
 * `created_by` when something new is entered.
 */
import { z } from 'zod'
import { apiPost } from '@/lib/api'
import { today } from '@/lib/dates'
import { useRecordWrites, useWrite } from '@/lib/records'
import { useAuth } from '@/lib/session'
import { BranchEntry } from '@/ui/forms/branch-entry'
import { entriesOf } from '@/ui/forms/entries'
import { nationalIdKeys, phoneKeys } from '@/ui/forms/keyboards'
import { RecordForm } from '@/ui/forms/record-form'
import type { NewRecordFormProps } from '@/ui/forms/reopen-refused'
import { amountText, emptyValues, optionalText, requiredText } from '@/ui/forms/value-kinds'
import { statusOptions } from '@/ui/status-badge'
import { Text } from '@/ui/text'
import { useLastOpened } from '@/ui/sheets/use-opening-key'
import { type DailyWorker, dailyWorkerKind, WORKER_STATUSES } from './daily-worker'

/**
 * Fields hold text, the daily rate included. `requiredText` comes before `amountText`, so an empty
 * rate gets its own message and only a filled one is checked as an amount.
 */
const workerSchema = z.object({
  full_name: requiredText('الاسم مطلوب'),
  national_id: optionalText,
  phone: optionalText,
  branch_id: optionalText,
  daily_rate: requiredText('الأجر اليومي مطلوب').pipe(amountText),
  status: z.string(),
  notes: optionalText,
})

/**
 * The hours pass three checks in turn: filled in, a valid amount, and above 0 up to 24. So 8 and
 * 24 are accepted, while 0 and 25 are refused with the last message.
 */
const logSchema = z.object({
  work_date: requiredText('التاريخ مطلوب'),
  hours_worked: requiredText('ساعات العمل مطلوبة')
    .pipe(amountText)
    .refine((hours) => Number(hours) > 0 && Number(hours) <= 24, 'اكتب عدد ساعات يوم واحد، حتى 24'),
  task_description: optionalText,
  farm_name: optionalText,
})

/**
 * A new worker starts as `active`, which must be a key of `WORKER_STATUSES` to be found among the
 * options.
 */
const emptyWorker = emptyValues(workerSchema, { status: 'active' })
/**
 * Starts with 8 hours, so an ordinary day needs no typing there. The date is not set here but when
 * the form is filled in, because this line runs only once.
 */
const emptyLog = emptyValues(logSchema, { hours_worked: '8' })

/**
 * One set of fields for both forms, typed by their values together. The compiler therefore checks
 * that a name exists in one of them, but not that it belongs to the form it is used in.
 */
const { TextEntry, AmountEntry, SelectEntry, DateEntry } = entriesOf<
  typeof emptyWorker & typeof emptyLog
>()

type DailyWorkerFormModalProps = NewRecordFormProps<DailyWorker> & {
  /** The worker to edit; left out to add one. */
  worker?: DailyWorker
}

/**
 * Whether `worker` is given decides between editing and adding. Editing sends only `changes`, so
 * untouched fields are not written again; adding sends all values and who created them.
 */
export function DailyWorkerFormModal({ worker, prefill, ...sheet }: DailyWorkerFormModalProps) {
  const { profile } = useAuth()
  const { create, update } = useRecordWrites(dailyWorkerKind)
  return (
    <RecordForm
      {...sheet}
      title={worker ? 'تعديل العامل' : 'إضافة عامل يومي'}
      saveLabel={worker ? 'حفظ التعديلات' : 'إضافة العامل'}
      schema={workerSchema}
      empty={emptyWorker}
      record={worker}
      prefill={prefill}
      save={(values, changes) =>
        worker ? update(worker.id, changes) : create({ ...values, created_by: profile?.id })
      }
    >
      <TextEntry name="full_name" label="الاسم الكامل" placeholder="اسم العامل" required />
      <TextEntry name="national_id" label="رقم الهوية" {...nationalIdKeys} />
      <TextEntry name="phone" label="رقم الجوال" {...phoneKeys} />
      <BranchEntry
        saved={worker?.branch}
        beginsWithFirst={!worker && prefill?.branch_id === undefined}
      />
      <AmountEntry name="daily_rate" label="الأجر اليومي (USD)" placeholder="150" required />
      <SelectEntry name="status" label="الحالة" none="" options={statusOptions(WORKER_STATUSES)} />
      <TextEntry name="notes" label="ملاحظات" placeholder="ملاحظات..." multiline />
    </RecordForm>
  )
}

/**
 * `worker` is a required prop that may be undefined, so the parent has to say each time whether
 * the form is open.
 */
type WorkHoursModalProps = { worker: DailyWorker | undefined; onClose: () => void }

/** Enters one day's work of a daily worker; open while `worker` is given. */
export function WorkHoursModal({ worker, onClose }: WorkHoursModalProps) {
  const { profile } = useAuth()
  // `worker` becomes undefined as soon as the form is to close. The heading uses `shown` instead,
  // so that it can keep the name until the sheet is gone.
  const { shown } = useLastOpened(worker)
  // Takes the values as they are after the schema's checks. The worker's name is not part of the
  // stored log; it goes separately as `about`, next to the request.
  const addWorkLog = useWrite(
    (day: z.output<typeof logSchema>) =>
      apiPost(
        '/work-logs',
        { daily_worker_id: worker?.id, ...day, created_by: profile?.id },
        { about: { full_name: worker?.full_name } },
      ),
    { fallback: 'فشل تسجيل الدوام' },
  )
  return (
    <RecordForm
      visible={!!worker}
      onClose={onClose}
      short
      title="تسجيل دوام"
      saveLabel="تسجيل الدوام"
      schema={logSchema}
      empty={emptyLog}
      prefill={() => ({ work_date: today() })}
      save={(day) => addWorkLog.run(day)}
      // No list shows the day, so without this message people would enter it again.
      savedMessage="تم تسجيل الدوام"
    >
      <Text weight="semibold">{`تسجيل دوام: ${shown?.full_name}`}</Text>
      <DateEntry name="work_date" label="تاريخ العمل" required />
      <AmountEntry name="hours_worked" label="ساعات العمل" placeholder="8" required />
      <TextEntry
        name="task_description"
        label="وصف المهمة"
        placeholder="وصف ما تم إنجازه..."
        multiline
      />
      <TextEntry name="farm_name" label="اسم المزرعة / الموقع" placeholder="مزرعة ..." />
    </RecordForm>
  )
}
