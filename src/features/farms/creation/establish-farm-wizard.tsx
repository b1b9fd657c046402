/*
 * Takes a new farm through two wizard steps, one for entering its data and one for checking it,
 * and saves it as a farm record. Both steps work on one form: the entries write to it by field
 * name and the review watches its live values. On saving, the validated values are completed with
 * the fields that this way of adding a farm fixes, then passed to create. The result decides what
 * follows, because the standard phases are requested straight away for a farm that was written and
 * put off, with a notice, for one that is still queued.
 */
import { useWatch } from 'react-hook-form'
import { z } from 'zod'
import { STANDARD_PHASES, PHASES_LATER, useStandardPhases } from '@/features/establishment'
import {
  type Farm,
  farmKind,
  farmPlace,
  SOIL_TYPE_LABELS,
  WATER_SOURCE_LABELS,
} from '@/features/farm-records'
import { isQueued } from '@/lib/api'
import { labelOf } from '@/lib/labels'
import { useRecordWrites } from '@/lib/records'
import { isAdminLike } from '@/lib/roles'
import { useAuth } from '@/lib/session'
import { confirmWrite } from '@/ui/sheets/confirm-write'
import { entriesOf } from '@/ui/forms/entries'
import { InvestorVisibleNotes } from '@/ui/forms/investor-visible-notes'
import type { NewRecordFormProps } from '@/ui/forms/reopen-refused'
import { emptyValues, optionalText } from '@/ui/forms/value-kinds'
import { Text } from '@/ui/text'
import { Wizard } from '@/ui/sheets/wizard'
import { CurrencyEntry, LandAmounts, OwnerEntry, SoilAndWater } from '../farm-entries'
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
 * withPhases travels in the form so that the review step can switch it and onSaved can read it,
 * but it is a choice and not farm data. save therefore takes it out before the rest is spread into
 * create; any other field added here goes into the record.
 */
const schema = newFarm.extend({
  soil_type: optionalText,
  water_source: optionalText,
  establishment_date: optionalText,
  withPhases: z.boolean(),
})

/**
 * Its type is what the entries and the cast in Review rely on, so it has to come from the same
 * schema that the wizard validates with.
 */
const empty = emptyValues(schema, USUAL_VALUES)

const { TextEntry, DateEntry, SwitchEntry } = entriesOf<typeof empty>()

/**
 * Stands alone, or below PHASES_LATER when the phases have to wait.
 */
const SAVED_MESSAGE = 'تم تأسيس المزرعة بنجاح!'

/** Registers a farm that the company will establish, in the branch of the person who enters it. */
export function EstablishFarmWizard({ onSaved, ...wizard }: NewRecordFormProps<Farm>) {
  // The profile can be missing while the form is open. The farm is then created with a null
  // branch_id and an empty created_by, since neither is asked for in the form.
  const { profile } = useAuth()
  const { create } = useRecordWrites(farmKind)
  const createPhases = useStandardPhases()
  return (
    <Wizard
      {...wizard}
      title="تأسيس مزرعة"
      schema={schema}
      empty={empty}
      steps={[
        { label: 'معلومات عامة', content: <Fields /> },
        { label: 'المراجعة', content: <Review /> },
      ]}
      saveLabel="حفظ المزرعة"
      save={({ withPhases: _, ...values }) =>
        create({
          ...values,
          branch_id: profile?.branch_id ?? null,
          address: null,
          status: 'active',
          flow_type: 'establish',
          management_start_date: null,
          management_end_date: null,
          management_type: null,
          assigned_engineer_id: null,
          created_by: profile?.id ?? '',
        })
      }
      onSaved={(farm, { withPhases }) => {
        // The caller's callback is optional and runs first, before the message is shown and before
        // phases are requested.
        onSaved?.()
        // With the switch on and the farm queued, the text is PHASES_LATER, a blank line and the
        // saved message. In the other three combinations it is the saved message alone.
        confirmWrite(
          farm,
          withPhases && isQueued(farm) ? `${PHASES_LATER}\n\n${SAVED_MESSAGE}` : SAVED_MESSAGE,
        )
        // This condition is the counterpart of the one above: with the switch on, a farm gets
        // either the notice or the phases, not both. Changing one without the other would announce
        // a delay that does not happen or drop the phases silently. The call is not awaited, so
        // the wizard does not wait for the phases.
        if (withPhases && !isQueued(farm)) void createPhases(farm.id)
      }}
    />
  )
}

/**
 * Takes no props, because the entries find their values in the surrounding form by name; a name
 * has to match a key of the schema. The owner can be given in two ways, through OwnerEntry and as
 * free text in owner_name, and the review shows the free text.
 */
const Fields = () => (
  <>
    <StepHeading title="المعلومات العامة للمزرعة" />
    <NameEntries examples={['FM-001', 'مزرعة الوفاء']} />
    <OwnerEntry />
    <TextEntry
      name="owner_name"
      label="اسم المالك / التعريف"
      hint="اسم المالك (أو سيتعبأ تلقائياً من العميل / المستثمر)"
    />
    <CountryEntry />
    <TextEntry name="city" label="المدينة" placeholder="الرياض" />
    <TextEntry name="region" label="المنطقة / الحي" placeholder="المنطقة الشرقية" />
    <LandAmounts examples={['50', '35']} />
    <SoilAndWater />
    <CurrencyEntry />
    <DateEntry name="establishment_date" label="تاريخ التأسيس" />
    <ConnectionEntries />
    <InvestorVisibleNotes placeholder="ملاحظات إضافية..." />
  </>
)

/**
 * The card with the phases switch is rendered for admin-like roles. For other roles nothing in
 * this step changes withPhases, so it keeps its starting value. The number of phases in the texts
 * is the length of STANDARD_PHASES and follows that list.
 */
function Review() {
  const { role } = useAuth()
  // Called without arguments, useWatch follows the whole form and has no type for it, hence the
  // cast. The values are as typed, before the schema transforms them: an area entered as 50 reads
  // "50 دونم". ReviewCard leaves out a line without a value, so the rows with a dash as fallback
  // stay visible when empty, while the number and the name would disappear.
  const farm = useWatch() as typeof empty
  return (
    <>
      <StepHeading title="مراجعة البيانات" />
      <ReviewCard
        title="المعلومات العامة"
        rows={[
          ['رقم المزرعة', farm.farm_code],
          ['الاسم', farm.name],
          ['المالك', farm.owner_name || '—'],
          ['الموقع', farmPlace(farm)],
          ['سعر المزرعة / الأرض', farm.land_price || '—'],
          ['المساحة الإجمالية', farm.area_total ? `${farm.area_total} دونم` : '—'],
          ['نوع التربة', labelOf(SOIL_TYPE_LABELS, farm.soil_type)],
          ['مصدر المياه', labelOf(WATER_SOURCE_LABELS, farm.water_source)],
          ['الكهرباء', availability(farm.has_electricity)],
          ['الطرق', availability(farm.has_roads)],
        ]}
      />
      <ReviewCard title="المشاريع (0)">
        <Text color="mutedForeground">لا توجد مشاريع مضافة</Text>
      </ReviewCard>
      <ReviewCard title="البنية التحتية">
        <Text color="mutedForeground">
          لم يتم إدخال بيانات البنية التحتية — يمكن إضافتها لاحقاً.
        </Text>
      </ReviewCard>
      {isAdminLike(role) ? (
        <ReviewCard title="مراحل التأسيس">
          <SwitchEntry
            name="withPhases"
            label={`إنشاء المراحل المعيارية الشاملة (${STANDARD_PHASES.length} مرحلة)`}
          />
          {farm.withPhases ? (
            <Text color="mutedForeground">
              {`سيتم إنشاء ${STANDARD_PHASES.length} مرحلة تأسيسية جاهزة تشمل: سياج، خزانات، شبكة ري، طرقات، مخازن، مسكن عمال، زراعة أشجار، كاميرات وغيرها.`}
            </Text>
          ) : null}
        </ReviewCard>
      ) : null}
    </>
  )
}
