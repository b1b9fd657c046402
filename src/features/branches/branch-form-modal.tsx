/*
 * Adds or edits a branch in one form: given a `branch` it edits that one, otherwise it creates a
 * new one. The schema sets the fields and their checks, the empty values are derived from it, and
 * the entry components are typed by those values, so the three stay in step. `RecordForm` receives
 * them with the record and calls `save` with what was entered.
 */
import { z } from 'zod'
import { useRecordWrites } from '@/lib/records'
import { useAuth } from '@/lib/session'
import { CodeEntry } from '@/ui/forms/code-entry'
import { entriesOf } from '@/ui/forms/entries'
import { emailKeys, phoneKeys } from '@/ui/forms/keyboards'
import { RecordForm } from '@/ui/forms/record-form'
import { type NewRecordFormProps, ReopenRefused } from '@/ui/forms/reopen-refused'
import { emptyValues, optionalEmail, optionalText, requiredText } from '@/ui/forms/value-kinds'
import { statusOptions } from '@/ui/status-badge'
import { type Branch, BRANCH_STATUSES, branchKind } from './branch'

/**
 * A field needs a line here and an entry in the form below. The status is any string to the
 * schema; it is the select entry that limits the choice to `BRANCH_STATUSES`.
 */
const schema = z.object({
  code: requiredText('رمز الفرع مطلوب'),
  name: requiredText('اسم الفرع مطلوب'),
  country: requiredText('الدولة مطلوبة'),
  city: requiredText('المدينة مطلوبة'),
  address: optionalText,
  manager_name: optionalText,
  phone: optionalText,
  email: optionalEmail,
  opening_date: optionalText,
  status: z.string(),
  notes: optionalText,
})

/**
 * A new branch starts as active, which has to remain a key of `BRANCH_STATUSES` to be among the
 * options.
 */
const empty = emptyValues(schema, { status: 'active' })

const { TextEntry, DateEntry, SelectEntry } = entriesOf<typeof empty>()

type BranchFormModalProps = NewRecordFormProps<Branch> & {
  /** The branch to edit. Without it, a new one is added. */
  branch?: Branch
}

/**
 * An edit passes on `changes` alone, while a new branch sends all values and its creator.
 * `created_by` is left out of edits, so whoever edits a branch does not replace the one who added
 * it.
 */
export function BranchFormModal({ branch, ...sheet }: BranchFormModalProps) {
  const { profile } = useAuth()
  const { create, update } = useRecordWrites(branchKind)
  // Shared by the two entries for the code, of which one is drawn. `as const` keeps the name as
  // the literal 'code'; as a plain string it would not fit entries typed by field name.
  const code = { name: 'code', label: 'رمز الفرع' } as const
  return (
    <RecordForm
      {...sheet}
      title={branch ? 'تعديل الفرع' : 'إضافة فرع جديد'}
      saveLabel={branch ? 'حفظ التعديلات' : 'إضافة الفرع'}
      schema={schema}
      empty={empty}
      record={branch}
      save={(values, changes) =>
        branch ? update(branch.id, changes) : create({ ...values, created_by: profile?.id })
      }
    >
      {branch ? (
        <TextEntry {...code} required autoCapitalize="characters" />
      ) : (
        <CodeEntry {...code} placeholder="مثال: FR-001" path="/branches/next-code" />
      )}
      <TextEntry name="name" label="اسم الفرع" placeholder="اسم الفرع" required />
      <TextEntry name="country" label="الدولة" placeholder="المملكة العربية السعودية" required />
      <TextEntry name="city" label="المدينة" placeholder="الرياض" required />
      <TextEntry name="address" label="العنوان" placeholder="العنوان التفصيلي" />
      <TextEntry name="manager_name" label="اسم المدير" placeholder="اسم مدير الفرع" />
      <TextEntry name="phone" label="رقم الهاتف" {...phoneKeys} />
      <TextEntry name="email" label="البريد الإلكتروني" {...emailKeys} />
      <DateEntry name="opening_date" label="تاريخ الافتتاح" />
      <SelectEntry name="status" label="الحالة" none="" options={statusOptions(BRANCH_STATUSES)} />
      <TextEntry name="notes" label="ملاحظات" placeholder="ملاحظات إضافية..." multiline />
    </RecordForm>
  )
}

/**
 * Takes no props, so it can be listed as it is among the forms of `refused`.
 */
export const RefusedBranch = () => (
  <ReopenRefused kind={branchKind}>{(form) => <BranchFormModal {...form} />}</ReopenRefused>
)
