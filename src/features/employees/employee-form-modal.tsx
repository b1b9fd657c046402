/*
 * Adds a permanent employee or edits an existing one with a single form; whether `employee` is
 * given decides which. The schema supplies the validation, the empty values and the typed entries.
 * On saving, the login account is settled first, because that step returns the data to send, and
 * the employee is then created, updated, or updated inside a change of login. `RefusedEmployee`
 * opens the same form again through `ReopenRefused`.
 */
import { z } from 'zod'
import {
  AccountBox,
  accountFields,
  accountModeOf,
  changeLogin,
  checkAccount,
  useAccountStep,
} from '@/features/users'
import { useEmployeeChoices } from '@/lib/choices'
import { today } from '@/lib/dates'
import { optionsOf } from '@/lib/labels'
import { useRecordWrites } from '@/lib/records'
import { useAuth } from '@/lib/session'
import { CURRENCY_LABEL } from '@/lib/currencies'
import { BranchEntry } from '@/ui/forms/branch-entry'
import { CodeEntry } from '@/ui/forms/code-entry'
import { entriesOf } from '@/ui/forms/entries'
import { emailKeys, nationalIdKeys, phoneKeys } from '@/ui/forms/keyboards'
import { RecordForm } from '@/ui/forms/record-form'
import { type NewRecordFormProps, ReopenRefused } from '@/ui/forms/reopen-refused'
import { amountText, emptyValues, optionalText, requiredText } from '@/ui/forms/value-kinds'
import { DepartmentPickerField } from './department-picker-field'
import {
  CONTRACT_TYPE_LABELS,
  type Employee,
  type EMPLOYEE_STATUSES,
  employeeKind,
} from './employee'

/**
 * `contract_type` and `status` are plain strings, so the schema does not hold them to known keys;
 * their choices come from the select options. `checkAccount` is attached to the whole object
 * because it needs several fields at once.
 */
const schema = z
  .object({
    employee_code: requiredText('رمز الموظف مطلوب'),
    full_name: requiredText('الاسم مطلوب'),
    national_id: optionalText,
    phone: optionalText,
    email: optionalText,
    branch_id: optionalText,
    direct_manager_id: optionalText,
    role_title: requiredText('المسمى الوظيفي مطلوب'),
    department: optionalText,
    join_date: requiredText('تاريخ الانضمام مطلوب'),
    contract_type: z.string(),
    salary: amountText,
    id_verified: z.boolean(),
    status: z.string(),
    ...accountFields,
    notes: optionalText,
  })
  .superRefine(checkAccount)

/**
 * Both defaults have to be keys of the label tables behind their selects. The join date is not set
 * here, because a value computed when the module loads would be out of date in an app left open
 * overnight; the form's `prefill` supplies it.
 */
const empty = emptyValues(schema, { contract_type: 'permanent', status: 'active' })

const { TextEntry, AmountEntry, SelectEntry, DateEntry, SwitchEntry } = entriesOf<typeof empty>()

/**
 * The key type is taken from `EMPLOYEE_STATUSES`, so a status added there without a label here
 * fails to compile.
 */
const STATUS_LABELS: Record<keyof typeof EMPLOYEE_STATUSES, string> = {
  active: 'نشط',
  inactive: 'غير نشط',
  on_leave: 'في إجازة',
  terminated: 'منتهي الخدمة',
}

type EmployeeFormModalProps = NewRecordFormProps<Employee> & {
  /** The employee to edit; left out to add one. */
  employee?: Employee
}

/**
 * Editing changes more than the titles: the account step gets the changed fields instead of all
 * values, and the code is a plain text entry instead of one that is given a path for the next
 * code.
 */
export function EmployeeFormModal({ employee, prefill, ...sheet }: EmployeeFormModalProps) {
  const { profile } = useAuth()
  const { create, update } = useRecordWrites(employeeKind)
  const settleAccount = useAccountStep('employee')
  // Shared by both variants of the code entry. `as const` keeps the name a literal type instead of
  // widening it to string.
  const code = { name: 'employee_code', label: 'رمز الموظف' } as const
  // The account mode is no field of an employee, so it is derived and added to both the record and
  // the prefill. In the prefill, today's date comes first, so that a `join_date` handed in by the
  // caller replaces it.
  return (
    <RecordForm
      {...sheet}
      title={employee ? 'تعديل الموظف' : 'إضافة موظف دائم'}
      saveLabel={employee ? 'حفظ التعديلات' : 'إضافة الموظف'}
      schema={schema}
      empty={empty}
      record={employee && { ...employee, ...accountModeOf(employee) }}
      prefill={() => ({ join_date: today(), ...prefill, ...accountModeOf(prefill) })}
      save={async (values, changes, fields) => {
        // An edit passes on what was changed, so fields that were not touched are not written
        // again. A new employee needs all values.
        const settled = await settleAccount(values, employee ? changes : values, fields)
        // Stops before anything is written to the employee and hands the account step's error to
        // the form.
        if (settled.error !== null) return settled
        const sent = settled.data
        // The creator is recorded at creation; the two update paths below do not add `created_by`.
        if (!employee) return create({ ...sent, created_by: profile?.id })
        // Tests for the key and not its value: a null `user_id` is also a change of login and has
        // to take the path below, while a missing key means that the link was left alone.
        if (!('user_id' in sent)) return update(employee.id, sent)
        // Never waits on the phone, because it changes what a login account may see.
        return changeLogin(employee, sent.user_id, () =>
          update(employee.id, sent, { queue: false }),
        )
      }}
    >
      {employee ? (
        <TextEntry {...code} required />
      ) : (
        <CodeEntry {...code} placeholder="EMP-001" path="/employees/next-code" />
      )}
      <TextEntry name="full_name" label="الاسم الكامل" placeholder="اسم الموظف" required />
      <TextEntry name="national_id" label="رقم الهوية الوطنية" {...nationalIdKeys} />
      <TextEntry name="phone" label="رقم الجوال" {...phoneKeys} />
      <TextEntry name="email" label="البريد الإلكتروني" {...emailKeys} />
      <BranchEntry
        saved={employee?.branch}
        beginsWithFirst={!employee && prefill?.branch_id === undefined}
      />
      <ManagerEntry employee={employee} />
      <TextEntry name="role_title" label="المسمى الوظيفي" placeholder="مهندس زراعي" required />
      <DepartmentPickerField />
      <DateEntry name="join_date" label="تاريخ الانضمام" required />
      <SelectEntry
        name="contract_type"
        label="نوع العقد"
        none=""
        options={optionsOf(CONTRACT_TYPE_LABELS)}
      />
      <AmountEntry
        name="salary"
        label={`الراتب (${CURRENCY_LABEL}) - اختياري`}
        placeholder="5000"
      />
      <SwitchEntry name="id_verified" label="تم التحقق من الهوية" />
      <SelectEntry name="status" label="الحالة" none="" options={optionsOf(STATUS_LABELS)} />
      <AccountBox
        withoutAccount="لن يتمكن الموظف من تسجيل الدخول للتطبيق"
        newAccount="سيتم إنشاء حساب للموظف وربطه تلقائياً"
      />
      <TextEntry name="notes" label="ملاحظات" placeholder="ملاحظات..." multiline />
    </RecordForm>
  )
}

/**
 * Leaves the employee out of the choices, so that no one can be picked as their own manager. For a
 * new employee the id is undefined, which matches no choice, so the options stay complete. The
 * record holds just the manager's id, hence the general label for the saved choice.
 */
function ManagerEntry({ employee }: { employee?: Employee }) {
  const { options, ...choices } = useEmployeeChoices({ onLeaveToo: true })
  const saved = employee?.direct_manager_id
  return (
    <SelectEntry
      name="direct_manager_id"
      label="المدير المباشر"
      placeholder="اختر المدير..."
      none="بدون مدير مباشر"
      {...choices}
      options={options.filter(({ value }) => value !== employee?.id)}
      current={saved ? { value: saved, label: 'المدير الحالي' } : null}
    />
  )
}

/**
 * `kind` has to be the one that the form writes with, here `employeeKind` in both places.
 */
export const RefusedEmployee = () => (
  <ReopenRefused kind={employeeKind}>{(form) => <EmployeeFormModal {...form} />}</ReopenRefused>
)
