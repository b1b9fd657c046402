/*
 * Lays out one form step and keeps no state of its own; the values live in the form context above
 * it. Entries written out here are handed the form's control, while composed ones such as the
 * owner, the land amounts and the currency are placed without it. The date entry also reports its
 * validity to the flow, which a value in the form alone would not tell.
 */
import { useFormContext } from 'react-hook-form'
import { ChipEntry, DateEntry, TextEntry } from '@/ui/forms/form-fields'
import { ConnectionEntries } from '../fields/connection-entries'
import { CurrencyEntry } from '../fields/currency-entry'
import { SOIL_TYPE_OPTIONS, WATER_SOURCE_OPTIONS } from '../fields/land-options'
import { LandAmounts } from '../fields/land-amounts'
import { OwnerEntry } from '../fields/owner-entry'
import type { EstablishmentValues } from './establishment-values'
import { FarmCodeEntry } from './farm-code-entry'
import type { FieldsProps } from './flow'
import { StepHeading } from './step-heading'

/** The general information of a farm that begins on bare land. */
export function EstablishmentFields({ report }: FieldsProps) {
  // There has to be a form provider above this component, or the destructuring fails. The type
  // argument is a promise and not a check: the provider must really hold EstablishmentValues.
  // Further down, report is called while rendering and what it returns becomes the date's validity
  // handler, so the key given to it should stay the same as the name of the field.
  const { control } = useFormContext<EstablishmentValues>()
  return (
    <>
      <StepHeading title="المعلومات العامة للمزرعة" />
      <FarmCodeEntry placeholder="FM-001" />
      <TextEntry
        control={control}
        name="name"
        label="اسم المزرعة"
        required
        placeholder="مزرعة الوفاء"
      />
      <OwnerEntry />
      <TextEntry
        control={control}
        name="owner_name"
        label="اسم المالك / التعريف"
        hint="اسم المالك (أو سيتعبأ تلقائياً من العميل / المستثمر)"
      />
      <TextEntry
        control={control}
        name="country"
        label="الدولة"
        required
        placeholder="المملكة العربية السعودية"
      />
      <TextEntry control={control} name="city" label="المدينة" placeholder="الرياض" />
      <TextEntry
        control={control}
        name="region"
        label="المنطقة / الحي"
        placeholder="المنطقة الشرقية"
      />
      <LandAmounts examples={['50', '35']} />
      <ChipEntry
        control={control}
        name="soil_type"
        label="نوع التربة"
        options={SOIL_TYPE_OPTIONS}
      />
      <ChipEntry
        control={control}
        name="water_source"
        label="مصدر المياه"
        options={WATER_SOURCE_OPTIONS}
      />
      <CurrencyEntry />
      <DateEntry
        control={control}
        name="establishment_date"
        label="تاريخ التأسيس"
        onValidity={report('establishment_date')}
      />
      <ConnectionEntries />
      <TextEntry
        control={control}
        name="notes"
        label="ملاحظات"
        multiline
        placeholder="ملاحظات إضافية..."
      />
    </>
  )
}
