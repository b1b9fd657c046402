/*
 * Shows what was entered for a managed farm, read live from the form context. The rows are first
 * built with values that may be empty, then those without one are removed, and ReviewRows draws
 * the rest.
 */
import { useFormContext, useWatch } from 'react-hook-form'
import { StyleSheet } from 'react-native'
import { Card } from '@/ui/card'
import { Text } from '@/ui/text'
import { MANAGEMENT_TYPE_OPTIONS, type ManagementValues } from './management-values'
import { ReviewRows } from './review-rows'
import { StepHeading } from './step-heading'

/**
 * Gives a text in both cases, so the rows for power and roads survive the filter below even when
 * the value is undefined.
 */
const available = (value: boolean | undefined) => (value ? 'متاحة' : 'غير متاحة')
/**
 * Passes an empty or undefined area through, so that its row is dropped: '80' becomes "80 دونم",
 * '' stays ''.
 */
const dunums = (area: string | undefined) => area && `${area} دونم`
/**
 * 'full' gives 'إدارة كاملة'. A type that is not in the options is shown as it is, and undefined
 * stays undefined.
 */
const labelOf = (type: string | undefined) =>
  MANAGEMENT_TYPE_OPTIONS.find(({ value }) => value === type)?.label ?? type

export function ManagementReview() {
  const { control } = useFormContext<ManagementValues>()
  const farm = useWatch({ control })
  // as const keeps each row a pair of label and value; a plain array would lose that and not fit
  // ReviewRows.
  const rows = [
    ['رقم المزرعة', farm.farm_code],
    ['اسم المزرعة', farm.name],
    ['اسم المالك', farm.owner_name],
    ['الدولة', farm.country],
    ['المدينة', farm.city],
    ['المنطقة', farm.region],
    ['نوع الإدارة', labelOf(farm.management_type)],
    ['تاريخ بدء الإدارة', farm.management_start_date],
    ['تاريخ انتهاء العقد', farm.management_end_date],
    ['المساحة الإجمالية', dunums(farm.area_total)],
    ['المساحة المزروعة', dunums(farm.area_cultivated)],
    ['الكهرباء', available(farm.has_electricity)],
    ['طرق الوصول', available(farm.has_roads)],
    ['ملاحظات', farm.notes],
  ] as const
  // flatMap returns an empty list for a row without a value, which removes it and also narrows the
  // value to a string for ReviewRows, as that component does not filter.
  return (
    <>
      <StepHeading title="مراجعة البيانات" hint="تحقق من البيانات قبل الحفظ" />
      <Card style={styles.card}>
        <Text weight="bold">بيانات الإدارة</Text>
        <ReviewRows
          rows={rows.flatMap(([label, value]) => (value ? [[label, value] as const] : []))}
        />
      </Card>
    </>
  )
}

const styles = StyleSheet.create({ card: { gap: 8 } })
