/*
 * Provides the forms that add and edit opportunities: one for the CRM stages and one for sales
 * recorded by hand. Both save through `useSalesWrites`, and the request type tells their records
 * apart. A manual sale keeps its service type inside `notes`: `readSaleNotes` takes it out for the
 * form, and `writeSaleNotes` joins it again when a sale is added. `RefusedOpportunity` chooses
 * between the two forms for a record that has to be reopened.
 */
import { z } from 'zod'
import { useCustomerChoices } from '@/lib/choices'
import { entriesOf } from '@/ui/forms/entries'
import { RecordForm } from '@/ui/forms/record-form'
import { type NewRecordFormProps, ReopenRefused } from '@/ui/forms/reopen-refused'
import { amountNumber, amountText, emptyValues, optionalText } from '@/ui/forms/value-kinds'
import { statusOptions } from '@/ui/status-badge'
import {
  isManualSale,
  MANUAL_SALE,
  OPPORTUNITY_REQUEST_TYPES,
  OPPORTUNITY_STATUSES,
  opportunityKind,
  readSaleNotes,
  type SalesOpportunity,
  writeSaleNotes,
} from './opportunity'
import { SOURCES } from './sales-entries'
import { useSalesWrites } from './use-sales'

const opportunitySchema = z.object({
  customer_id: optionalText,
  request_type: z.string(),
  estimated_value: amountText,
  status: z.string(),
  closing_probability: amountNumber,
  last_contact: optionalText,
  next_followup: optionalText,
  notes: optionalText,
})

/**
 * The defaults are what the inputs hold before the schema reads them, so the probability is the
 * text '50' and not a number.
 */
const emptyOpportunity = emptyValues(opportunitySchema, {
  request_type: OPPORTUNITY_REQUEST_TYPES[0],
  status: 'new',
  closing_probability: '50',
})

/**
 * `service_type` is a field of the form, not of the stored record. The amount is required here:
 * `safeParse` gives no `data` for text that `amountText` rejects, so `refine` answers it with its
 * own message. `pipe` then gives the same output type as in `opportunitySchema`.
 */
const saleSchema = z.object({
  customer_id: optionalText,
  service_type: z.string(),
  estimated_value: z
    .string()
    .refine((typed) => !!amountText.safeParse(typed).data, 'الرجاء إدخال مبلغ صحيح')
    .pipe(amountText),
  notes: optionalText,
  last_contact: optionalText,
})

const emptySale = emptyValues(saleSchema)

/**
 * The intersection lets one set of inputs serve both forms, with the field names of either.
 */
const { TextEntry, AmountEntry, ChipEntry, DateEntry, SelectEntry } = entriesOf<
  typeof emptyOpportunity & typeof emptySale
>()

const requestTypes = OPPORTUNITY_REQUEST_TYPES.map((type) => ({ value: type, label: type }))

type SalesFormProps = NewRecordFormProps<SalesOpportunity> & {
  /** The record to edit; left out to add one. */
  opportunity?: SalesOpportunity
}

/**
 * With an `opportunity` the form edits it and saves `changes`; without one, `create` gets the full
 * values.
 */
export function OppForm({ opportunity, ...sheet }: SalesFormProps) {
  const { create, update } = useSalesWrites()
  return (
    <RecordForm
      {...sheet}
      title={opportunity ? 'تعديل فرصة' : 'فرصة جديدة'}
      saveLabel="حفظ"
      savingLabel="جار الحفظ..."
      schema={opportunitySchema}
      empty={emptyOpportunity}
      record={opportunity}
      shared={opportunity}
      save={(values, changes) => (opportunity ? update({ opportunity, changes }) : create(values))}
    >
      <CustomerEntry saved={opportunity?.customer_id} />
      <ChipEntry name="request_type" label="نوع الطلب" options={requestTypes} keepsChoice />
      <AmountEntry name="estimated_value" label="القيمة المتوقعة (USD)" placeholder="0" />
      <ChipEntry
        name="status"
        label="المرحلة"
        options={statusOptions(OPPORTUNITY_STATUSES)}
        keepsChoice
      />
      <AmountEntry name="closing_probability" label="احتمالية الإغلاق %" placeholder="50" />
      <DateEntry name="last_contact" label="آخر تواصل" />
      <DateEntry name="next_followup" label="موعد المتابعة القادمة" />
      <TextEntry name="notes" label="ملاحظات" multiline />
    </RecordForm>
  )
}

/**
 * The result of `readSaleNotes` must be spread last, so that its shorter `notes` replace the
 * stored text. Notes of «استشارة — تربة — مياه» become the service type «استشارة» and the notes
 * «تربة — مياه».
 */
const withServiceType = (sale: Partial<SalesOpportunity> = {}) => ({
  ...sale,
  ...readSaleNotes(sale.notes),
})

export function ManualSaleModal({ opportunity, prefill, ...sheet }: SalesFormProps) {
  const { create, update } = useSalesWrites()
  const { color } = SOURCES.manual

  // Stays undefined for a new sale, so that the form isn't given a record to edit.
  const sale = opportunity && withServiceType(opportunity)

  // The form doesn't ask for the type, status or probability, so they are set here: the sale is
  // already made, hence won at 100. `service_type` is taken out of the values and goes into the
  // notes. `MANUAL_SALE` is what later puts the record under the manual tab.
  const add = ({ service_type, notes, ...values }: z.output<typeof saleSchema>) =>
    create({
      request_type: MANUAL_SALE,
      status: 'won',
      closing_probability: 100,
      ...values,
      notes: writeSaleNotes({ service_type, notes }),
    })

  // An edit passes the stored `opportunity` to `update`, not `sale`, whose notes have been taken
  // apart.
  return (
    <RecordForm
      {...sheet}
      title={opportunity ? 'تعديل مبيعة يدوية' : 'تسجيل مبيعة يدوية'}
      tone={color}
      saveLabel="تسجيل المبيعة"
      savingLabel="جار الحفظ..."
      invalidTitle="خطأ"
      schema={saleSchema}
      empty={emptySale}
      record={sale}
      shared={sale}
      prefill={withServiceType(prefill)}
      save={(values, changes) => (opportunity ? update({ opportunity, changes }) : add(values))}
    >
      <CustomerEntry saved={opportunity?.customer_id} />
      <ChipEntry
        name="service_type"
        label="نوع الخدمة / المبيعة"
        options={requestTypes.map((type) => ({ ...type, color }))}
        keepsChoice
      />
      <AmountEntry name="estimated_value" label="المبلغ ($)" placeholder="0.00" required />
      <TextEntry
        name="notes"
        label="ملاحظات / بيان"
        placeholder="وصف المبيعة أو الخدمة"
        multiline
      />
      <DateEntry name="last_contact" label="تاريخ البيع" />
    </RecordForm>
  )
}

/**
 * `current` supplies an option with a general label for the customer already saved, and is null if
 * there is none.
 */
function CustomerEntry({ saved }: { saved?: string | null }) {
  return (
    <SelectEntry
      name="customer_id"
      label="العميل (اختياري)"
      placeholder="بدون عميل / عميل جديد"
      none="بدون عميل"
      {...useCustomerChoices()}
      current={saved ? { value: saved, label: 'العميل الحالي' } : null}
    />
  )
}

/**
 * Both sorts of record share `opportunityKind`, so the prefilled values decide which form opens.
 */
export const RefusedOpportunity = () => (
  <ReopenRefused kind={opportunityKind}>
    {(form) => (isManualSale(form.prefill) ? <ManualSaleModal {...form} /> : <OppForm {...form} />)}
  </ReopenRefused>
)
