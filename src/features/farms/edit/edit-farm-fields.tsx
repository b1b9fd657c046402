/*
 * Lays out the entries for editing a farm, without a form, a schema or a save button of its own.
 * The values live in the form context around it, from which it takes `control` for the entries it
 * binds directly. The farm's type picks the dates, the status options and the extra entries, while
 * `report` carries the validity of each date out to the parent.
 */
import { useFormContext } from 'react-hook-form'
import { ChipEntry, DateEntry, TextEntry } from '@/ui/forms/form-fields'
import type { Option } from '@/ui/option-sheet'
import type { useValidity } from '@/ui/use-validity'
import { CurrencyEntry } from '../fields/currency-entry'
import { SOIL_TYPE_OPTIONS, WATER_SOURCE_OPTIONS } from '../fields/land-options'
import { LandAmounts } from '../fields/land-amounts'
import { OwnerEntry } from '../fields/owner-entry'
import {
  FARM_STATUS_OPTIONS_ESTABLISH,
  FARM_STATUS_OPTIONS_MANAGE,
} from '../vocabulary/farm-status'
import type { FarmType } from '../vocabulary/farm-type'
import type { FarmEdits } from './farm-edits'

/**
 * The parent owns both the form and the validity, so it must pass the `report` that belongs to the
 * same form.
 */
type EditFarmFieldsProps = {
  farmType: FarmType
  /** The owner that the record names, for as long as the list of customers does not. */
  owner?: Option
  /**
   * Called with a field's name while rendering, it returns the callback that this date entry gets
   * as `onValidity`. Each date reports under its own name, so one invalid date can be told from
   * another.
   */
  report: ReturnType<typeof useValidity>['report']
}

export function EditFarmFields({ farmType, owner, report }: EditFarmFieldsProps) {
  // Needs a `FormProvider` above it: without one the context is null, and taking `control` from it
  // throws.
  const { control } = useFormContext<FarmEdits>()
  // Decides between two sets of entries. An established farm has the owner's name, one founding
  // date, soil and water; any other has the start and end of its management instead.
  const isEstablished = farmType === 'establish'
  // The owner, land and currency entries are given no `control`, unlike their neighbours. When the
  // farm type changes, the entries of the other type are unmounted, so their dates stop reporting
  // from here.
  return (
    <>
      <TextEntry control={control} name="name" label="اسم المزرعة" required />
      <OwnerEntry current={owner} />
      {isEstablished ? (
        <TextEntry control={control} name="owner_name" label="اسم المالك / التعريف" />
      ) : null}
      <TextEntry control={control} name="city" label="المدينة" />
      <TextEntry control={control} name="region" label="المنطقة / الحي" />
      <TextEntry control={control} name="address" label="العنوان التفصيلي" />
      <LandAmounts />
      {isEstablished ? (
        <DateEntry
          control={control}
          name="establishment_date"
          label="تاريخ التأسيس"
          onValidity={report('establishment_date')}
        />
      ) : (
        <>
          <DateEntry
            control={control}
            name="management_start_date"
            label="تاريخ بدء الإدارة"
            onValidity={report('management_start_date')}
          />
          <DateEntry
            control={control}
            name="management_end_date"
            label="تاريخ انتهاء العقد"
            onValidity={report('management_end_date')}
          />
        </>
      )}
      <TextEntry control={control} name="notes" label="ملاحظات" multiline />
      <ChipEntry
        control={control}
        name="status"
        label="الحالة"
        options={isEstablished ? FARM_STATUS_OPTIONS_ESTABLISH : FARM_STATUS_OPTIONS_MANAGE}
        keepsChoice
      />
      <CurrencyEntry />
      {isEstablished ? (
        <>
          <ChipEntry
            control={control}
            name="soil_type"
            label="نوع التربة"
            options={SOIL_TYPE_OPTIONS}
            keepsChoice
          />
          <ChipEntry
            control={control}
            name="water_source"
            label="مصدر المياه"
            options={WATER_SOURCE_OPTIONS}
            keepsChoice
          />
        </>
      ) : null}
    </>
  )
}
