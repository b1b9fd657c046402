/*
 * Two folded forms that add entries to a maintenance log: one for work that was done, one for a
 * fault. The caller passes the kind of log, so the forms know no path themselves. Each form
 * validates with its own zod schema and saves through useNewEntry, which adds the name of the
 * signed-in user before the record is created.
 */
import { z } from 'zod'
import { today } from '@/lib/dates'
import { optionsOf } from '@/lib/labels'
import { type RecordKind, useRecordWrites } from '@/lib/records'
import { useAuth } from '@/lib/session'
import { FormField } from '@/ui/fields/form-field'
import { FoldedForm } from '@/ui/forms/card-form'
import { entriesOf } from '@/ui/forms/entries'
import { READ_BY_INVESTOR } from '@/ui/forms/investor-visible-notes'
import { amountText, emptyValues, optionalText, requiredText } from '@/ui/forms/value-kinds'
import { EQUIPMENT_MAINTENANCE_TYPES, type MaintenanceLog } from './maintenance'

/**
 * Describes what the work form may submit. The names must match fields of MaintenanceLog, because
 * the validated values are passed on as a new entry.
 */
const workSchema = z.object({
  type: z.string(),
  date: requiredText('يرجى ملء التاريخ والنوع'),
  description: optionalText,
  cost: amountText,
  next_maintenance: optionalText,
})

/**
 * The entry components are typed by the input side of workSchema, so a wrong field name fails to
 * compile. The fault form uses them too, which works because its date and description also exist
 * in this schema.
 */
const { TextEntry, AmountEntry, ChipEntry, DateEntry } = entriesOf<z.input<typeof workSchema>>()

type LogFormProps = { log: RecordKind<MaintenanceLog> }

/** Every entry names who made it. */
function useNewEntry(log: LogFormProps['log']) {
  const { create } = useRecordWrites(log)
  // Undefined while there is no profile or it has no name; a name of only spaces becomes an empty
  // string.
  const reporter = useAuth().profile?.full_name?.trim()
  // The reporter is spread in last, so a name that came with the entry would be overwritten.
  const add = (entry: Partial<MaintenanceLog>) => create({ ...entry, reported_by_name: reporter })
  return { reporter, add }
}

/**
 * Starts with the type "periodic", a key of EQUIPMENT_MAINTENANCE_TYPES, so one of the offered
 * choices is already set. The start values come from a function, so today's date is worked out
 * when they are needed and not when the module loads. The read-only name field shows a fallback
 * text without a reporter, but that text is never part of the saved entry.
 */
export function MaintenanceLogForm({ log }: LogFormProps) {
  const { reporter, add } = useNewEntry(log)
  return (
    <FoldedForm
      opener={{ label: 'إضافة سجل صيانة', icon: 'plus' }}
      title="إضافة سجل صيانة"
      schema={workSchema}
      empty={() => emptyValues(workSchema, { type: 'periodic', date: today() })}
      save={add}
    >
      <ChipEntry
        name="type"
        label="نوع الصيانة"
        options={optionsOf(EQUIPMENT_MAINTENANCE_TYPES)}
        required
        keepsChoice
      />
      <DateEntry name="date" label="التاريخ" required />
      <TextEntry
        name="description"
        label="الوصف"
        hint={READ_BY_INVESTOR}
        placeholder="وصف العمل المنجز"
        multiline
      />
      <AmountEntry name="cost" label="التكلفة" placeholder="0.00" />
      <DateEntry name="next_maintenance" label="الموعد القادم للصيانة" />
      <FormField label="اسم المُنفّذ / المُبلّغ" value={reporter || 'غير محدد'} editable={false} />
    </FoldedForm>
  )
}

/**
 * The caller supplies the wording: "title" serves both the opening button and the form, and
 * "missing" is the message for an empty description.
 */
type FaultReportProps = LogFormProps & {
  words: Record<'title' | 'label' | 'placeholder' | 'missing', string>
}

/** The only entry that a field employee may add to the log of a farm's equipment. */
export function FaultReport({ log, words }: FaultReportProps) {
  const { add } = useNewEntry(log)
  // The schema is built here because one of its messages comes from the props. The user never
  // chooses a type: "issue_report" is added on saving, and isFaultReport recognises exactly that
  // value.
  return (
    <FoldedForm
      opener={{ label: words.title, icon: 'alert-triangle', color: 'warning' }}
      title={words.title}
      saveLabel="إرسال البلاغ"
      savedMessage="تم إرسال البلاغ للمسؤول"
      schema={z.object({
        date: requiredText('يرجى ملء التاريخ'),
        description: requiredText(words.missing),
      })}
      empty={() => ({ date: today(), description: '' })}
      save={(report) => add({ ...report, type: 'issue_report' })}
    >
      <DateEntry name="date" label="التاريخ" required />
      <TextEntry
        name="description"
        label={words.label}
        hint={READ_BY_INVESTOR}
        placeholder={words.placeholder}
        required
        multiline
      />
    </FoldedForm>
  )
}
