/*
 * Builds the form that adds an installment to a contract, the sheet that edits one, and the sheet
 * that brings back a new installment the server refused. They share one schema and one set of
 * entries, so the same checks hold however the person got there. Checked values go to the writes
 * of the contract whose id was given: an edit passes on the changes, a new installment its full
 * values.
 */
import { z } from 'zod'
import { readNumber, typedNumber } from '@/lib/text/numbers'
import { getCurrencySymbol } from '@/lib/currencies'
import { FoldedForm } from '@/ui/forms/card-form'
import { entriesOf } from '@/ui/forms/entries'
import { RecordForm } from '@/ui/forms/record-form'
import { type NewRecordFormProps, ReopenRefused } from '@/ui/forms/reopen-refused'
import { emptyValues, optionalText, requiredText } from '@/ui/forms/value-kinds'
import type { Contract } from '../contract'
import type { ContractInstallment } from '../installment'
import { useContracts } from '../use-contracts'
import { useInstallmentWrites } from '../use-installments'

const REQUIRED = 'اسم الدفعة والمبلغ والتاريخ مطلوبة'

/**
 * The amount is typed as text, so it is checked as a number before it is converted. Text that
 * can't be read gets its own message, not the one for an empty field.
 */
const schema = z.object({
  name: requiredText(REQUIRED),
  // May be 0 or negative, because a refund is entered as an installment too.
  amount: requiredText(REQUIRED)
    .refine((text) => readNumber(text).ok, 'اكتب رقماً، مثل 1250.5')
    .transform(typedNumber),
  due_date: requiredText(REQUIRED),
  notes: optionalText,
})

/**
 * Typed by the schema's input rather than its output, because the entries hold what is typed,
 * before the amount becomes a number.
 */
const { AmountEntry, DateEntry, TextEntry } = entriesOf<z.input<typeof schema>>()

/**
 * Asks for no more than the forms read, so RefusedSheet can open one when it knows just the
 * contract's id.
 */
type OfContract = { contract: Pick<Contract, 'id' | 'currency'> }

const Entries = ({ contract, example }: OfContract & { example: string }) => (
  <>
    <TextEntry name="name" label="اسم الدفعة" placeholder={example} required />
    <AmountEntry
      name="amount"
      label={`المبلغ (${getCurrencySymbol(contract.currency)})`}
      placeholder="10000"
      required
    />
    <DateEntry name="due_date" label="تاريخ الاستحقاق" required />
    <TextEntry name="notes" label="ملاحظات" placeholder="ملاحظات (اختياري)" multiline />
  </>
)

export function AddInstallmentForm({ contract }: OfContract) {
  const { createInstallment } = useInstallmentWrites(contract.id)
  return (
    <FoldedForm
      opener={{ label: 'إضافة دفعة / قسط', icon: 'plus' }}
      title="إضافة دفعة جديدة"
      saveLabel="حفظ الدفعة"
      schema={schema}
      empty={emptyValues(schema)}
      save={(values) => createInstallment(values)}
    >
      <Entries contract={contract} example="اسم الدفعة (مثال: الدفعة الأولى)" />
    </FoldedForm>
  )
}

type InstallmentSheetProps = NewRecordFormProps<ContractInstallment> &
  OfContract & { installment?: ContractInstallment }

/** Edits an installment, or corrects a new one that the server refused. */
export function InstallmentSheet({ contract, installment, ...sheet }: InstallmentSheetProps) {
  // Both writes are needed, because the same sheet updates when it has an installment and creates
  // when it has none.
  const { createInstallment, updateInstallment } = useInstallmentWrites(contract.id)
  return (
    <RecordForm
      {...sheet}
      title={installment ? 'تعديل الدفعة' : 'إضافة دفعة جديدة'}
      saveLabel={installment ? 'حفظ التعديلات' : 'حفظ الدفعة'}
      tone="primary"
      short
      cancellable
      schema={schema}
      empty={emptyValues(schema)}
      record={installment}
      save={(values, changes) =>
        installment ? updateInstallment(installment.id, changes) : createInstallment(values)
      }
    >
      <Entries contract={contract} example="الدفعة الأولى" />
    </RecordForm>
  )
}

/**
 * Captures the contract's id: '/contracts/42/installments' gives '42'. The end anchor keeps out
 * longer paths such as '/contracts/42/installments/7/pay', so edits and payments don't match.
 */
const INSTALLMENTS_PATH = /^\/contracts\/([^/]+)\/installments$/

/**
 * The non-null assertions rely on the path having matched this same pattern, so the pattern must
 * keep its one capture group.
 */
export const RefusedInstallment = () => (
  <ReopenRefused<ContractInstallment> kind={INSTALLMENTS_PATH}>
    {(form, path) => <RefusedSheet {...form} id={INSTALLMENTS_PATH.exec(path)![1]!} />}
  </ReopenRefused>
)

function RefusedSheet({ id, ...form }: NewRecordFormProps<ContractInstallment> & { id: string }) {
  // The contract may be absent from the list, for instance before the list is read. Saving needs
  // just the id from the path, so the form still opens, with a dash as its currency.
  const contract = useContracts().rows.find((listed) => listed.id === id)
  return <InstallmentSheet {...form} contract={contract ?? { id, currency: '—' }} />
}
