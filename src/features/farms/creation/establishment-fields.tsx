import { useFormContext } from 'react-hook-form'
import { ChipEntry, DateEntry, SwitchEntry, TextEntry } from '@/ui/forms/form-fields'
import { CurrencyEntry } from '../fields/currency-entry'
import { SOIL_TYPE_OPTIONS, WATER_SOURCE_OPTIONS } from '../fields/land-options'
import { OwnerEntry } from '../fields/owner-entry'
import type { EstablishmentValues } from './establishment-values'
import { FarmCodeEntry } from './farm-code-entry'
import type { FieldsProps } from './flow'
import { StepHeading } from './step-heading'

const availability = { on: 'متاحة', off: 'غير متاحة' }

/** The general information of a farm that begins on bare land. */
export function EstablishmentFields({ report }: FieldsProps) {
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
      <TextEntry
        control={control}
        name="land_price"
        label="سعر المزرعة / الأرض"
        keyboardType="decimal-pad"
        placeholder="100000"
      />
      <TextEntry
        control={control}
        name="area_total"
        label="المساحة الإجمالية (دونم)"
        keyboardType="decimal-pad"
        placeholder="50"
      />
      <TextEntry
        control={control}
        name="area_cultivated"
        label="المساحة المزروعة (دونم)"
        keyboardType="decimal-pad"
        placeholder="35"
      />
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
      <SwitchEntry
        control={control}
        name="has_electricity"
        label="الكهرباء"
        states={availability}
      />
      <SwitchEntry control={control} name="has_roads" label="طرق الوصول" states={availability} />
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
