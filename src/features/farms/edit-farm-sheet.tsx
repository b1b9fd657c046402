/*
 * Edits a stored farm in a sheet, with one schema for both farms being established and farms under
 * management. The schema gives the empty values, and these give the typed entries; `RecordForm`
 * brings them together with the record and hands the changes to `save`. The farm's type decides
 * the title, the status options and which entries are shown, not which fields exist.
 */
import { z } from 'zod'
import {
  type Farm,
  FARM_STATUS_OPTIONS_ESTABLISH,
  FARM_STATUS_OPTIONS_MANAGE,
  farmKind,
  farmTypeOf,
} from '@/features/farm-records'
import { DEFAULT_CURRENCY } from '@/lib/currencies'
import { useRecordWrites } from '@/lib/records'
import { entriesOf } from '@/ui/forms/entries'
import { InvestorVisibleNotes } from '@/ui/forms/investor-visible-notes'
import { RecordForm } from '@/ui/forms/record-form'
import { amountText, emptyValues, optionalText, requiredText } from '@/ui/forms/value-kinds'
import { CurrencyEntry, LandAmounts, OwnerEntry, SoilAndWater } from './farm-entries'

/**
 * It covers the fields of both types, including those that a given farm has no entry for. Only the
 * name is required.
 */
const schema = z.object({
  name: requiredText('اسم المزرعة مطلوب'),
  investor_id: optionalText,
  owner_name: optionalText,
  city: optionalText,
  region: optionalText,
  address: optionalText,
  land_price: amountText,
  area_total: amountText,
  area_cultivated: amountText,
  soil_type: optionalText,
  water_source: optionalText,
  currency: z.string(),
  status: z.string(),
  notes: optionalText,
  establishment_date: optionalText,
  management_start_date: optionalText,
  management_end_date: optionalText,
})

/**
 * Currency and status are plain strings in the schema, so their starting values are named here.
 */
const empty = emptyValues(schema, { currency: DEFAULT_CURRENCY, status: 'active' })

/**
 * The entries are typed by the form's values, which ties their `name` to the fields above.
 */
const { TextEntry, ChipEntry, DateEntry } = entriesOf<typeof empty>()

type EditFarmSheetProps = {
  farm: Farm
  flowType: string | null | undefined
  visible: boolean
  onClose: () => void
}

export function EditFarmSheet({ farm, flowType, ...sheet }: EditFarmSheetProps) {
  // `update` gets the farm's id and the changes alone. If they hold a new `investor_id`, the
  // owner's name is added even when it did not change itself: `{ investor_id }` becomes `{
  // investor_id, owner_name }`.
  const { update } = useRecordWrites(farmKind)
  // Everything that `farmTypeOf` does not call `establish` is edited as a managed farm.
  const isEstablishing = farmTypeOf(flowType) === 'establish'
  // Takes the first name that is not null or undefined, from the farm's own investor name to the
  // linked record to the owner's name. It labels the current choice only when the farm has an
  // `investor_id`; otherwise no owner is preselected.
  const ownerName = farm.investor_name ?? farm.investor?.full_name ?? farm.owner_name ?? '—'
  return (
    <RecordForm
      {...sheet}
      title={isEstablishing ? 'تعديل مزرعة تأسيس' : 'تعديل مزرعة إدارة'}
      tone="primary"
      schema={schema}
      empty={empty}
      record={farm}
      // With a new owner, the name is always sent: without it, the farm would show no investor meanwhile.
      save={({ owner_name }, changes) =>
        update(farm.id, 'investor_id' in changes ? { ...changes, owner_name } : changes)
      }
      savedMessage="تم حفظ تعديلات المزرعة بنجاح"
    >
      <TextEntry name="name" label="اسم المزرعة" required />
      <OwnerEntry
        current={farm.investor_id ? { value: farm.investor_id, label: ownerName } : null}
      />
      {isEstablishing ? <TextEntry name="owner_name" label="اسم المالك / التعريف" /> : null}
      <TextEntry name="city" label="المدينة" />
      <TextEntry name="region" label="المنطقة / الحي" />
      <TextEntry name="address" label="العنوان التفصيلي" />
      <LandAmounts />
      {isEstablishing ? (
        <DateEntry name="establishment_date" label="تاريخ التأسيس" />
      ) : (
        <>
          <DateEntry name="management_start_date" label="تاريخ بدء الإدارة" />
          <DateEntry name="management_end_date" label="تاريخ انتهاء العقد" />
        </>
      )}
      <InvestorVisibleNotes />
      <ChipEntry
        name="status"
        label="الحالة"
        options={isEstablishing ? FARM_STATUS_OPTIONS_ESTABLISH : FARM_STATUS_OPTIONS_MANAGE}
        keepsChoice
      />
      <CurrencyEntry hint="لا تُحوَّل المبالغ المسجلة: تُقرأ بالعملة الجديدة كما هي" />
      {isEstablishing ? <SoilAndWater keepsChoice /> : null}
    </RecordForm>
  )
}
