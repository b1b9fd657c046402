/*
 * Takes a farm that already exists through two wizard steps, management data and review, and saves
 * it as a farm under management. The shared farm fields are extended with those of the management
 * contract, and both steps use the one form built from that schema. On saving, the fields that
 * belong to establishing a farm are set to null and the status and flow type are fixed. The
 * confirmation is a fixed message handed to the wizard, as nothing further is started after the
 * save.
 */
import { useWatch } from 'react-hook-form'
import { type Farm, farmKind, MANAGEMENT_CHOICES } from '@/features/farm-records'
import { useBranchChoices, useEmployeeChoices } from '@/lib/choices'
import { labelOf, optionsOf } from '@/lib/labels'
import { withNumbersInOrder } from '@/lib/text/left-to-right'
import { useRecordWrites } from '@/lib/records'
import { useAuth } from '@/lib/session'
import { entriesOf } from '@/ui/forms/entries'
import { InvestorVisibleNotes } from '@/ui/forms/investor-visible-notes'
import type { NewRecordFormProps } from '@/ui/forms/reopen-refused'
import { emptyValues, optionalText, requiredText } from '@/ui/forms/value-kinds'
import { Text } from '@/ui/text'
import { Wizard } from '@/ui/sheets/wizard'
import { CurrencyEntry, LandAmounts, OwnerEntry } from '../farm-entries'
import {
  availability,
  ConnectionEntries,
  CountryEntry,
  NameEntries,
  newFarm,
  ReviewCard,
  StepHeading,
  USUAL_VALUES,
} from './new-farm'

/**
 * The branch and the engineer are part of the form here, so create receives them from the entered
 * values. Of the fields added to the shared ones, the start date is the one that must be filled
 * in; the end date may stay empty for a contract without a known end.
 */
const schema = newFarm.extend({
  branch_id: optionalText,
  assigned_engineer_id: optionalText,
  management_type: optionalText,
  management_start_date: requiredText('تاريخ بدء الإدارة مطلوب'),
  management_end_date: optionalText,
})

/**
 * Country and currency start from USUAL_VALUES. The entries and the cast in Review take their type
 * from this value, so it should keep coming from the schema above.
 */
const empty = emptyValues(schema, USUAL_VALUES)

const { TextEntry, ChipEntry, DateEntry, SelectEntry } = entriesOf<typeof empty>()

/** Registers an existing farm that the company takes under its management. */
export function ManageFarmFlow(wizard: NewRecordFormProps<Farm>) {
  // The profile supplies created_by and nothing else; the branch is chosen in the form and is not
  // taken from the user. Without a profile, created_by is an empty string. In the wizard below,
  // the caller's props are spread first, so the title, schema, steps and save set here win over
  // props of the same name.
  const { profile } = useAuth()
  const { create } = useRecordWrites(farmKind)
  return (
    <Wizard
      {...wizard}
      title="إدارة مزرعة قائمة"
      tone="accent"
      schema={schema}
      empty={empty}
      steps={[
        { label: 'معلومات الإدارة', content: <Fields /> },
        { label: 'المراجعة', content: <Review /> },
      ]}
      saveLabel="حفظ المزرعة"
      save={(values) =>
        create({
          ...values,
          address: null,
          soil_type: null,
          water_source: null,
          status: 'under_management',
          flow_type: 'manage',
          establishment_date: null,
          created_by: profile?.id ?? '',
        })
      }
      savedMessage="تم تسجيل المزرعة بنجاح!"
    />
  )
}

/**
 * The result of each choices hook is spread into its select after name and label, so a key of
 * either name in that result would replace the one written here. The remaining entries need no
 * more than a name, which has to be a key of the schema because the form is found through context.
 */
function Fields() {
  const branches = useBranchChoices()
  const employees = useEmployeeChoices()
  return (
    <>
      <StepHeading title="بيانات إدارة المزرعة" />
      <NameEntries examples={['FM-002', 'مزرعة الأمل']} />
      <TextEntry name="owner_name" label="اسم المالك" placeholder="اسم المالك" />
      <SelectEntry name="branch_id" label="الفرع المسؤول" {...branches} />
      <OwnerEntry />
      <SelectEntry name="assigned_engineer_id" label="المهندس المسؤول" {...employees} />
      <CountryEntry />
      <TextEntry name="city" label="المدينة" placeholder="جدة" />
      <TextEntry name="region" label="المنطقة" placeholder="المنطقة الغربية" />
      <LandAmounts examples={['80', '60']} />
      <ChipEntry
        name="management_type"
        label="نوع الإدارة"
        options={optionsOf(MANAGEMENT_CHOICES)}
      />
      <CurrencyEntry />
      <DateEntry name="management_start_date" label="تاريخ بدء الإدارة" required />
      <DateEntry name="management_end_date" label="تاريخ انتهاء العقد" />
      <ConnectionEntries />
      <InvestorVisibleNotes placeholder="ملاحظات الإدارة..." />
    </>
  )
}

/**
 * Rows are given without a dash for empty values, since ReviewCard drops them. The && in front of
 * a text keeps that working: an area of 80 becomes "80 دونم", while an empty one stays empty and
 * its line is left out. Without it, the unit would stand there with no number. The management type
 * is guarded the same way, so labelOf is not asked about an empty choice.
 */
function Review() {
  // Follows the whole form through the context, so the card shows values as typed, before
  // validation transforms them. The cast is needed because a call without a control knows no
  // types.
  const farm = useWatch() as typeof empty
  return (
    <>
      <StepHeading title="مراجعة البيانات" />
      <Text color="mutedForeground">تحقق من البيانات قبل الحفظ</Text>
      <ReviewCard
        title="بيانات الإدارة"
        rows={[
          ['رقم المزرعة', farm.farm_code],
          ['اسم المزرعة', farm.name],
          ['اسم المالك', farm.owner_name],
          ['الدولة', farm.country],
          ['المدينة', farm.city],
          ['المنطقة', farm.region],
          [
            'نوع الإدارة',
            farm.management_type && labelOf(MANAGEMENT_CHOICES, farm.management_type),
          ],
          ['تاريخ بدء الإدارة', farm.management_start_date],
          ['تاريخ انتهاء العقد', farm.management_end_date],
          ['المساحة الإجمالية', farm.area_total && `${farm.area_total} دونم`],
          ['المساحة المزروعة', farm.area_cultivated && `${farm.area_cultivated} دونم`],
          ['الكهرباء', availability(farm.has_electricity)],
          ['طرق الوصول', availability(farm.has_roads)],
          ['ملاحظات', withNumbersInOrder(farm.notes)],
        ]}
      />
    </>
  )
}
