/*
 * Adds or edits a customer, optionally together with a login account. The schema checks the
 * values, `empty` supplies the starting ones, and `RecordForm` calls `save` with the result.
 * Saving has two steps in a fixed order: the account is settled first, and its outcome supplies
 * the data for creating or updating the customer. The same modal also serves to reopen a customer
 * form whose record was refused.
 */
import { z } from 'zod'
import {
  AccountBox,
  accountFields,
  accountModeOf,
  checkAccount,
  useAccountStep,
} from '@/features/users'
import { useEmployeeChoices } from '@/lib/choices'
import { optionsOf } from '@/lib/labels'
import { CUSTOMER_ROLES } from '@/lib/roles'
import { useAuth } from '@/lib/session'
import { BranchEntry } from '@/ui/forms/branch-entry'
import { CodeEntry } from '@/ui/forms/code-entry'
import { entriesOf } from '@/ui/forms/entries'
import { emailKeys, phoneKeys } from '@/ui/forms/keyboards'
import { RecordForm } from '@/ui/forms/record-form'
import { type NewRecordFormProps, ReopenRefused } from '@/ui/forms/reopen-refused'
import { emptyValues, optionalEmail, optionalText, requiredText } from '@/ui/forms/value-kinds'
import {
  type Customer,
  CUSTOMER_SERVICE_STATUS_LABELS,
  CUSTOMER_SERVICE_TYPE_LABELS,
  CUSTOMER_SOURCE_LABELS,
  CUSTOMER_STATUS_LABELS,
  customerKind,
  useCustomerWrites,
} from './customer'

/**
 * `checkAccount` is attached to the whole object, so it can weigh the account fields against each
 * other and against the rest. `status` and `source` accept any string; their starting values come
 * from `empty`.
 */
const schema = z
  .object({
    customer_code: requiredText('رمز العميل / المستثمر مطلوب'),
    full_name: requiredText('الاسم مطلوب'),
    phone: requiredText('رقم الجوال مطلوب'),
    email: optionalEmail,
    country: requiredText('الدولة مطلوبة'),
    city: optionalText,
    status: z.string(),
    service_type: optionalText,
    service_status: optionalText,
    branch_id: optionalText,
    assigned_employee_id: optionalText,
    source: z.string(),
    last_contact_date: optionalText,
    ...accountFields,
    notes: optionalText,
  })
  .superRefine(checkAccount)

/**
 * A new customer starts as a prospect from a direct source, so neither select begins blank.
 */
const empty = emptyValues(schema, { status: 'prospect', source: 'direct' })

const { TextEntry, SelectEntry, DateEntry } = entriesOf<typeof empty>()

/**
 * The later key wins, so this select shows a shorter label for `social_media`, while the shared
 * table keeps the long one. The option also keeps its place in the order.
 */
const sources = optionsOf({ ...CUSTOMER_SOURCE_LABELS, social_media: 'وسائل التواصل' })

type CustomerFormModalProps = NewRecordFormProps<Customer> & {
  /** The customer to edit; left out to add one. */
  customer?: Customer
}

/**
 * Without `customer` the form adds one. The account mode is spread after the record or prefill, so
 * it wins where keys coincide. The first branch is preselected only for a new customer with no
 * prefilled branch; the test is against undefined because a caller may pass the `branch_id` key
 * without a value.
 */
export function CustomerFormModal({ customer, prefill, ...sheet }: CustomerFormModalProps) {
  const { profile } = useAuth()
  const { createCustomer, updateCustomer } = useCustomerWrites()
  const settleAccount = useAccountStep('client')
  // Shared by the two code fields below: an existing code is edited as plain text, a new one goes
  // through `CodeEntry`. `as const` keeps the name a literal type rather than any string.
  const code = { name: 'customer_code', label: 'رمز العميل / المستثمر' } as const
  return (
    <RecordForm
      {...sheet}
      title={customer ? 'تعديل العميل / المستثمر' : 'إضافة عميل / مستثمر جديد'}
      saveLabel={customer ? 'حفظ التعديلات' : 'إضافة العميل / المستثمر'}
      schema={schema}
      empty={empty}
      record={customer && { ...customer, ...accountModeOf(customer) }}
      shared={customer}
      prefill={{ ...prefill, ...accountModeOf(prefill) }}
      save={async (values, changes, fields) => {
        // This must come before the customer is written, since `settled.data` is what gets sent.
        // An edit passes just its changes, a new customer all values.
        const settled = await settleAccount(values, customer ? changes : values, fields)
        // Returning here leaves the customer unwritten when the account step fails, and gives the
        // form that step's error.
        if (settled.error !== null) return settled
        // `type` and `created_by` follow the spread, so values from the form can't override them.
        return customer
          ? updateCustomer(customer, settled.data)
          : createCustomer({ ...settled.data, type: 'customer', created_by: profile?.id })
      }}
    >
      {customer ? (
        <TextEntry {...code} required autoCapitalize="characters" />
      ) : (
        <CodeEntry {...code} placeholder="CLT-001" path="/customers/next-code" />
      )}
      <TextEntry
        name="full_name"
        label="الاسم الكامل"
        placeholder="اسم العميل / المستثمر"
        required
      />
      <TextEntry name="phone" label="رقم الجوال" required {...phoneKeys} />
      <TextEntry name="email" label="البريد الإلكتروني" {...emailKeys} />
      <TextEntry name="country" label="الدولة" placeholder="المملكة العربية السعودية" required />
      <TextEntry name="city" label="المدينة" placeholder="الرياض" />
      <SelectEntry
        name="status"
        label="الحالة"
        none=""
        options={optionsOf(CUSTOMER_STATUS_LABELS)}
      />
      <SelectEntry
        name="service_type"
        label="نوع الخدمة"
        placeholder="اختر نوع الخدمة..."
        none="غير محدد"
        options={optionsOf(CUSTOMER_SERVICE_TYPE_LABELS)}
      />
      <SelectEntry
        name="service_status"
        label="حالة الخدمة"
        placeholder="اختر حالة الخدمة..."
        none="غير محدد"
        options={optionsOf(CUSTOMER_SERVICE_STATUS_LABELS)}
      />
      <BranchEntry
        label="الفرع"
        placeholder="اختر الفرع..."
        none="بدون فرع محدد"
        beginsWithFirst={!customer && prefill?.branch_id === undefined}
      />
      <EmployeeEntry />
      <SelectEntry name="source" label="مصدر العميل / المستثمر" none="" options={sources} />
      <DateEntry name="last_contact_date" label="آخر تواصل" />
      <AccountBox
        roles={CUSTOMER_ROLES}
        withoutAccount="لن يتمكن العميل / المستثمر من تسجيل الدخول للتطبيق"
        newAccount="سيتم إنشاء حساب بدور «عميل / مستثمر» وربطه تلقائياً"
      />
      <TextEntry name="notes" label="ملاحظات" placeholder="ملاحظات..." multiline />
    </RecordForm>
  )
}

/**
 * The hook is called in a component of its own, so new employee choices redraw this field and not
 * the whole modal. Its result is spread last and wins over the props above it.
 */
function EmployeeEntry() {
  return (
    <SelectEntry
      name="assigned_employee_id"
      label="الموظف المسؤول"
      placeholder="اختر الموظف..."
      none="بدون موظف مسؤول"
      {...useEmployeeChoices()}
    />
  )
}

export const RefusedCustomer = () => (
  <ReopenRefused kind={customerKind}>{(form) => <CustomerFormModal {...form} />}</ReopenRefused>
)
