/*
 * Lays out the form step for a farm taken under management, with the values kept in the form
 * context above it. Branch and engineer are picked from lists that two hooks load, and the other
 * entries are typed, switched or chosen from fixed options. Both dates hand their validity to the
 * flow through report, each under its own key, so that an unfinished one can be told from the
 * other.
 */
import { useFormContext } from 'react-hook-form'
import { ChipEntry, DateEntry, SelectEntry, TextEntry } from '@/ui/forms/form-fields'
import { ConnectionEntries } from '../fields/connection-entries'
import { CurrencyEntry } from '../fields/currency-entry'
import { LandAmounts } from '../fields/land-amounts'
import { OwnerEntry } from '../fields/owner-entry'
import { useBranchChoices, useEngineerChoices } from '../records/choices'
import { FarmCodeEntry } from './farm-code-entry'
import type { FieldsProps } from './flow'
import { MANAGEMENT_TYPE_OPTIONS, type ManagementValues } from './management-values'
import { StepHeading } from './step-heading'

/** What the company has to know of a farm that it takes under its management. */
export function ManagementFields({ report }: FieldsProps) {
  // Fails without a form provider above it. The type argument is taken on trust, so the provider
  // has to hold ManagementValues. The control is passed to the entries written out here, while the
  // composed ones are placed without it.
  const { control } = useFormContext<ManagementValues>()
  // Spread into the select as props after name and label, so its keys must be ones that
  // SelectEntry takes, and a name or label among them would win.
  const branches = useBranchChoices()
  // Spread in the same way; the chosen value lands in assigned_engineer_id, which may stay empty.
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
      <LandAmounts examples={['80', '60']} />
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
      <ConnectionEntries />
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
