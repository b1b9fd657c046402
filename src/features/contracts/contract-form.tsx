/*
 * Draws the sheet that creates a contract or edits an existing one; which of the two it does
 * depends on whether a `contract` is given. The zod schema checks what was typed, and its input
 * type also types the entries and form hooks. On saving, a new contract goes to `createContract`
 * with its values, while an existing one goes to `updateContract` together with the changes. The
 * client and value entries reach the form's state through react-hook-form's context, so they have
 * to stay inside `RecordForm`.
 */
import { useFormContext, useWatch } from 'react-hook-form'
import { z } from 'zod'
import { PrintedText } from '@/features/documents'
import { today } from '@/lib/dates'
import { optionsOf } from '@/lib/labels'
import { CURRENCY_OPTIONS, DEFAULT_CURRENCY, getCurrencySymbol } from '@/lib/currencies'
import { entriesOf } from '@/ui/forms/entries'
import { READ_BY_INVESTOR } from '@/ui/forms/investor-visible-notes'
import { RecordForm } from '@/ui/forms/record-form'
import { type NewRecordFormProps, ReopenRefused } from '@/ui/forms/reopen-refused'
import { amountNumber, emptyValues, optionalText, requiredText } from '@/ui/forms/value-kinds'
import { SideBySide } from '@/ui/layout'
import { useClientChoices } from './client-picker'
import { type Contract, CONTRACT_TYPE_LABELS } from './contract'
import { contractKind, SIGNED_MEANWHILE, useContractWrites } from './use-contracts'

/**
 * The end date may be empty, but one equal to the start date is refused: '2030-03-01' to
 * '2030-03-01' fails, '2030-03-01' to '2030-03-02' passes. The dates are compared as text, which
 * follows the calendar only while both are written year first with padded months and days.
 */
const contractFormSchema = z
  .object({
    client_id: optionalText,
    client_name: optionalText,
    title: requiredText('العنوان مطلوب (٣ أحرف على الأقل)', 3),
    type: z.string(),
    start_date: requiredText('تاريخ البداية مطلوب'),
    end_date: optionalText,
    value: amountNumber,
    currency: z.string(),
    notes: optionalText,
    // Not shown: the date of signing as it was when the form was opened.
    signed_at: optionalText,
  })
  .refine(({ start_date, end_date }) => !end_date || end_date > start_date, {
    path: ['end_date'],
    message: 'تاريخ الانتهاء يجب أن يكون بعد تاريخ البداية',
  })

/**
 * The values before zod converts them, which is what the inputs hold while a person types.
 */
type Typed = z.input<typeof contractFormSchema>

const { AmountEntry, DateEntry, SelectEntry, TextEntry } = entriesOf<Typed>()

type ContractFormProps = NewRecordFormProps<Contract> & { contract?: Contract }

export function ContractForm({ contract, ...sheet }: ContractFormProps) {
  const { createContract, updateContract } = useContractWrites()
  return (
    <RecordForm
      {...sheet}
      title={contract ? 'تعديل بيانات العقد' : 'عقد جديد'}
      saveLabel={contract ? 'حفظ التعديلات' : 'إنشاء العقد'}
      tone="primary"
      cancellable
      invalidTitle={null}
      schema={contractFormSchema}
      empty={() =>
        emptyValues(contractFormSchema, {
          currency: DEFAULT_CURRENCY,
          ...(!contract && { type: 'service', start_date: today() }),
        })
      }
      record={contract}
      shared={contract}
      save={async ({ signed_at, ...values }, { signed_at: _, ...changes }, fields) => {
        // `signed_at` was taken out of `values` above, so a new contract is created without a date
        // of signing.
        if (!contract) return createContract(values)
        // `contract` can be refreshed while the form is open, so its `signed_at` is replaced by
        // the one the form has held since it was opened. The field is also removed from `changes`,
        // so it isn't passed on as an edit.
        const saved = await updateContract({ ...contract, signed_at }, changes)
        // The message told the person of the signature, so a second save is allowed.
        if (saved.error === SIGNED_MEANWHILE) fields.setValue('signed_at', today())
        return saved
      }}
    >
      <ClientEntry contract={contract} />
      <TextEntry
        name="title"
        label="عنوان العقد"
        placeholder={contract ? undefined : 'عقد إدارة مزرعة الوادي'}
        required
      />
      <SelectEntry
        name="type"
        label="نوع العقد"
        options={optionsOf(CONTRACT_TYPE_LABELS)}
        required
      />
      <DateEntry name="start_date" label="تاريخ البداية" required />
      <DateEntry name="end_date" label="تاريخ الانتهاء" />
      <ValueEntries />
      <PrintedText
        name="notes"
        label="ملاحظات"
        hint={READ_BY_INVESTOR}
        placeholder="أي تفاصيل إضافية..."
      />
    </RecordForm>
  )
}

/**
 * The client's name is kept in step with the chosen id. `id && label` stores an empty name when
 * the choice is cleared, so the old name can't outlive its id.
 */
function ClientEntry({ contract }: Pick<ContractFormProps, 'contract'>) {
  const { setValue } = useFormContext<Typed>()
  return (
    <SelectEntry
      {...useClientChoices()}
      name="client_id"
      label="العميل / المستثمر"
      placeholder={contract ? 'اختر العميل / المستثمر' : 'اختر العميل / المستثمر (اختياري)'}
      current={{
        value: contract?.client_id ?? '',
        label: contract?.client_name ?? 'العميل الحالي',
      }}
      onChosen={(id, { label }) => setValue('client_name', id && label)}
    />
  )
}

/**
 * Watching the currency here redraws these two entries when it changes, and the symbol in the
 * amount's label follows the choice before anything is saved.
 */
function ValueEntries() {
  const currency = useWatch<Typed, 'currency'>({ name: 'currency' })
  return (
    <SideBySide>
      <AmountEntry
        name="value"
        label={`قيمة العقد (${getCurrencySymbol(currency)})`}
        placeholder="50000"
      />
      <SelectEntry
        name="currency"
        label="العملة"
        options={CURRENCY_OPTIONS}
        current={{ value: currency, label: currency }}
        title="اختر العملة"
        none=""
      />
    </SideBySide>
  )
}

export const RefusedContract = () => (
  <ReopenRefused kind={contractKind}>{(form) => <ContractForm {...form} />}</ReopenRefused>
)
