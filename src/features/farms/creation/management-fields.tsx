import { useFormContext } from 'react-hook-form'
import { ChipEntry, DateEntry, SelectEntry, SwitchEntry, TextEntry } from '@/ui/forms/form-fields'
import { CurrencyEntry } from '../fields/currency-entry'
import { OwnerEntry } from '../fields/owner-entry'
import { useBranchChoices, useEngineerChoices } from '../records/choices'
import { FarmCodeEntry } from './farm-code-entry'
import type { FieldsProps } from './flow'
import { MANAGEMENT_TYPE_OPTIONS, type ManagementValues } from './management-values'
import { StepHeading } from './step-heading'

const availability = { on: 'متاحة', off: 'غير متاحة' }

/** What the company has to know of a farm that it takes under its management. */
export function ManagementFields({ report }: FieldsProps) {
  const { control } = useFormContext<ManagementValues>()
  const branches = useBranchChoices()
  const engineers = useEngineerChoices()
  return (
    <>
      <StepHeading title="بيانات إدارة المزرعة" />
      <FarmCodeEntry placeholder="FM-002" />
      <TextEntry
        control={control}
        name="name"
        label="اسم المزرعة"
        required
        placeholder="مزرعة الأمل"
      />
      <TextEntry control={control} name="owner_name" label="اسم المالك" placeholder="اسم المالك" />
      <SelectEntry control={control} name="branch_id" label="الفرع المسؤول" {...branches} />
      <OwnerEntry />
      <SelectEntry
        control={control}
        name="assigned_engineer_id"
        label="المهندس المسؤول"
        {...engineers}
      />
      <TextEntry
        control={control}
        name="country"
        label="الدولة"
        required
        placeholder="المملكة العربية السعودية"
      />
      <TextEntry control={control} name="city" label="المدينة" placeholder="جدة" />
      <TextEntry control={control} name="region" label="المنطقة" placeholder="المنطقة الغربية" />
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
        placeholder="80"
      />
      <TextEntry
        control={control}
        name="area_cultivated"
        label="المساحة المزروعة (دونم)"
        keyboardType="decimal-pad"
        placeholder="60"
      />
      <ChipEntry
        control={control}
        name="management_type"
        label="نوع الإدارة"
        options={MANAGEMENT_TYPE_OPTIONS}
      />
      <CurrencyEntry />
      <DateEntry
        control={control}
        name="management_start_date"
        label="تاريخ بدء الإدارة"
        required
        onValidity={report('management_start_date')}
      />
      <DateEntry
        control={control}
        name="management_end_date"
        label="تاريخ انتهاء العقد"
        onValidity={report('management_end_date')}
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
        placeholder="ملاحظات الإدارة..."
      />
    </>
  )
}
