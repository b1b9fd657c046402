/*
 * Shows the form for a new offer, invoice or receipt and creates the record. The type decides the
 * title, whether the client's name is required, whether items are suggested and which date is
 * asked for. Values start as strings from emptyOffer, are checked and converted by offerSchema,
 * and become the record's body in newOffer. RefusedOffer opens the same form again with the values
 * of a refused record.
 */
import { type LastKnownSettings, PrintedText, useCompanySettings } from '@/features/documents'
import { useRecordWrites } from '@/lib/records'
import { entriesOf } from '@/ui/forms/entries'
import { RecordForm } from '@/ui/forms/record-form'
import {
  type NewRecordFormProps,
  ReopenRefused,
  type ReopenedFormProps,
} from '@/ui/forms/reopen-refused'
import type { Offer, OfferType } from '../offer'
import { offerKind } from '../use-offers'
import { ItemsEntry, TotalsEntry } from './items-entry'
import { PreviewButton } from './offer-preview'
import { emptyOffer, newOffer, offerSchema, type TypedOffer } from './offer-values'

/**
 * Looked up by type without a fallback, so a new OfferType needs its title here.
 */
const TITLES = { offer: 'عرض سعر جديد', invoice: 'فاتورة جديدة', receipt: 'إيصال دفع جديد' }

const { TextEntry, DateEntry } = entriesOf<TypedOffer>()

type OfferFormModalProps = NewRecordFormProps<Offer> & {
  type: OfferType
  companySettings: LastKnownSettings
}

export function OfferFormModal({ type, prefill, companySettings, ...sheet }: OfferFormModalProps) {
  const { create } = useRecordWrites(offerKind)
  const isInvoice = type === 'invoice'
  // Also supplies the items of the prefill below. Stored items hold numbers while the inputs hold
  // strings, so a template's quantity of 3 has to reach the form as '3'.
  const empty = emptyOffer(type, prefill)
  return (
    <RecordForm
      {...sheet}
      title={TITLES[type]}
      action={<PreviewButton type={type} companySettings={companySettings} />}
      saveLabel="حفظ"
      savingLabel="جار الحفظ..."
      invalidTitle="خطأ"
      schema={offerSchema(type)}
      empty={empty}
      prefill={{ ...prefill, items: empty.items }}
      save={(values) => create(newOffer(type, values))}
    >
      <TextEntry
        name="client_name"
        label="اسم العميل / الجهة"
        required={isInvoice}
        placeholder={
          isInvoice ? 'اسم العميل أو الجهة المصدرة إليها الفاتورة' : 'اسم العميل (اختياري)'
        }
      />
      <ItemsEntry suggests={type === 'offer'} />
      <TotalsEntry />
      {isInvoice ? (
        <DateEntry name="due_date" label="تاريخ الاستحقاق" />
      ) : (
        <DateEntry name="valid_until" label="صالح حتى" />
      )}
      <PrintedText name="notes" label={isInvoice ? 'شروط الدفع / ملاحظات' : 'الملاحظات'} />
    </RecordForm>
  )
}

/**
 * A reopened form gets no settings or type from a screen, so both are found here. A prefill
 * without a type opens as an offer.
 */
function RefusedOfferForm(form: ReopenedFormProps<Offer>) {
  const { settings } = useCompanySettings()
  return <OfferFormModal {...form} type={form.prefill.type ?? 'offer'} companySettings={settings} />
}

/**
 * RefusedOfferForm is rendered as a component, not called as a function, because it uses a hook
 * and needs a place of its own in the tree.
 */
export const RefusedOffer = () => (
  <ReopenRefused kind={offerKind}>{(form) => <RefusedOfferForm {...form} />}</ReopenRefused>
)
