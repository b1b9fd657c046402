/*
 * Records a new birth or edits a stored one, through one `RecordForm`. The entries hold text,
 * which `schema` checks and turns into numbers before `save` runs. A new birth is sent whole after
 * `withOutcome`, an edit only as its changes. The parts below the form share its state through the
 * form's context: `LitterEntries` keeps the living count in step with the type and the dead, and
 * `OutcomeEntries` follows the chosen sex.
 */
import { useState } from 'react'
import { useFormContext, useWatch } from 'react-hook-form'
import { z } from 'zod'
import { today } from '@/lib/dates'
import { optionsOf } from '@/lib/labels'
import { typedNumber } from '@/lib/text/numbers'
import { isOnServer, useRecordWrites } from '@/lib/records'
import { HUES } from '@/ui/colors'
import { entriesOf } from '@/ui/forms/entries'
import { InvestorVisibleNotes } from '@/ui/forms/investor-visible-notes'
import { RecordForm } from '@/ui/forms/record-form'
import type { NewRecordFormProps } from '@/ui/forms/reopen-refused'
import {
  amountNumber,
  emptyValues,
  optionalText,
  requiredText,
  wholeNumber,
} from '@/ui/forms/value-kinds'
import { SideBySide } from '@/ui/layout'
import { motherLabel, shortLabel } from '../animals/animal'
import { healthValues } from '../register/health'
import { healthFields, LivestockHealthList } from '../register/health-entries'
import { coloredOptions } from '../register/colored-options'
import { SectionHeader } from '../register/section-header'
import { birthKind, type RegisterProject, useBreedingAnimals } from '../registers'
import {
  BIRTH_GENDER_LABELS,
  BIRTH_HEALTH_META,
  BIRTH_TYPE_LABELS,
  type BirthRecord,
  birthStatuses,
  transferredLabel,
} from './birth'

/**
 * A count without a number becomes 0, so that `schema` and `withOutcome` have numbers to compare.
 */
const count = wholeNumber.transform((typed) => typed ?? 0)

/**
 * Kept apart from `schema` because `emptyValues` and the entry types work from this plain object;
 * only the rule that spans two fields is added afterwards.
 */
const fields = z.object({
  birth_number: optionalText,
  birth_date: requiredText('تاريخ الولادة مطلوب'),
  gender: z.string(),
  breed: optionalText,
  mother_id: optionalText,
  birth_type: z.string(),
  live_count: count,
  dead_count: count,
  birth_weight_kg: amountNumber,
  transferred_to_mothers: count,
  status: z.string(),
  ...healthFields,
  notes: optionalText,
})

/**
 * Equal counts pass: with 2 living, 2 may be transferred, but 3 puts the message on the
 * transferred field. With no living young it has to be 0.
 */
const schema = fields.refine((birth) => birth.transferred_to_mothers <= birth.live_count, {
  path: ['transferred_to_mothers'],
  message: 'عدد المنقولين أكبر من عدد الأحياء',
})

/** Without living young, a new birth is saved as dead instead of alive. */
const withOutcome = (birth: z.output<typeof fields>) =>
  birth.live_count === 0 && birth.status === 'alive' ? { ...birth, status: 'dead' } : birth

/**
 * A function, so that the date is today's when the form asks for it and not the day the module was
 * loaded. The counts are strings because they start out as typed text, and one living young
 * matches the type `single`.
 */
const newBirth = () =>
  emptyValues(fields, {
    birth_date: today(),
    gender: 'unknown',
    birth_type: 'single',
    live_count: '1',
    dead_count: '0',
    transferred_to_mothers: '0',
    status: 'alive',
    health_status: 'healthy',
  })

/**
 * Created once, outside the components. Made during a render, they would be new component types
 * each time, and React would remount the inputs and lose the focus.
 */
const { AmountEntry, ChipEntry, DateEntry, SelectEntry, TextEntry } =
  entriesOf<z.input<typeof fields>>()

type BirthFormProps = NewRecordFormProps<BirthRecord> & {
  project: RegisterProject
  /** Set for an edit. */
  birth?: BirthRecord
}

/**
 * `healthValues` is spread after the birth so that its values win over the record's own, and it
 * also receives the single `vaccine` of an older record.
 */
export function BirthForm({ project, birth, ...form }: BirthFormProps) {
  // `withOutcome` is applied to `create` only: an edit that leaves no living young keeps the
  // status chosen in the form.
  const { create, update } = useRecordWrites(birthKind(project))
  return (
    <RecordForm
      {...form}
      title={birth ? 'تعديل ولادة' : 'تسجيل ولادة'}
      schema={schema}
      empty={newBirth}
      record={birth && { ...birth, ...healthValues(birth, birth.vaccine) }}
      shared={birth}
      save={(values, changes) =>
        birth ? update(birth.id, changes, { about: birth }) : create(withOutcome(values))
      }
    >
      <SectionHeader title="البيانات الأساسية" />
      <TextEntry name="birth_number" label="رقم الولادة (اختياري)" placeholder="مثال: B-01" />
      <DateEntry name="birth_date" label="تاريخ الولادة" required />
      <ChipEntry name="gender" label="الجنس" options={optionsOf(BIRTH_GENDER_LABELS)} keepsChoice />
      <TextEntry name="breed" label="السلالة (اختياري)" placeholder="مثال: نجدي" />
      <MotherEntry project={project} birth={birth} />

      <SectionHeader title="تفاصيل الولادة" color={HUES.green} />
      <LitterEntries
        isCounted={!!birth || form.prefill?.live_count != null}
        hadNoneAlive={birth?.live_count === 0 && birth.status === 'dead'}
      />
      <OutcomeEntries />

      <SectionHeader title="الصحة والعلاج" color={HUES.red} />
      <LivestockHealthList states={BIRTH_HEALTH_META} />

      <InvestorVisibleNotes placeholder="ملاحظات اختيارية" />
    </RecordForm>
  )
}

/**
 * `isCounted` holds for an edit or when a living count was handed in, even 0. `hadNoneAlive` holds
 * for a stored birth that is dead and has no living young.
 */
type LitterEntriesProps = { isCounted: boolean; hadNoneAlive: boolean }

/** For a new birth, fills in how many live (the litter less the dead) until somebody types it. */
function LitterEntries({ isCounted, hadNoneAlive }: LitterEntriesProps) {
  // Needs to be rendered inside the form, whose context it reads.
  const { getValues, setValue } = useFormContext<z.input<typeof fields>>()
  // `isCounted` sets only the first value; a later change of the prop does not bring the counting
  // back.
  const [isTyped, setTyped] = useState(isCounted)
  const countLiving = () => {
    if (isTyped) return
    // Read at the moment of the event, so the form must already hold the new type or dead count
    // when this is called.
    const { birth_type, dead_count } = getValues()
    // The order of the keys in `BIRTH_TYPE_LABELS` carries the number: `single` is at 0 and gives
    // 1, `quad` at 3 gives 4. Reordering them would break this count. An unlisted type gives 0.
    const born = Object.keys(BIRTH_TYPE_LABELS).indexOf(birth_type) + 1
    // Twins with one dead give 2 - 1 = 1. A single birth with 3 dead would give -2 and is held at
    // 0.
    setValue('live_count', String(Math.max(born - typedNumber(dead_count), 0)))
  }
  const typeLiving = (text: string) => {
    // From here on the typed count stands, and a later change of type or dead count no longer
    // overwrites it.
    setTyped(true)
    // The birth was dead because none of its young lived, so a corrected count makes it alive.
    if (hadNoneAlive && typedNumber(text) > 0) setValue('status', 'alive')
  }
  return (
    <>
      <ChipEntry
        name="birth_type"
        label="نوع الولادة"
        options={optionsOf(BIRTH_TYPE_LABELS)}
        keepsChoice
        onChosen={countLiving}
      />
      <SideBySide>
        <TextEntry name="live_count" label="أحياء" keyboardType="number-pad" onTyped={typeLiving} />
        <TextEntry
          name="dead_count"
          label="نافقة"
          keyboardType="number-pad"
          onTyped={countLiving}
        />
      </SideBySide>
    </>
  )
}

function MotherEntry({ project, birth }: Pick<BirthFormProps, 'project' | 'birth'>) {
  const { rows, loading, error } = useBreedingAnimals(project)
  // Animals of unrecorded sex stay in the list; only those marked male drop out. A birth refers to
  // its mother by id, so one that is still waiting for the server is not offered.
  const options = rows
    .filter((mother) => mother.gender !== 'male' && isOnServer(mother))
    .map((mother) => ({
      value: mother.id,
      label: mother.tag && mother.name ? `${mother.tag} — ${mother.name}` : shortLabel(mother),
    }))
  // `current` names the mother of an edited birth separately, because she may be absent from the
  // options, for instance while they load.
  return (
    <SelectEntry
      name="mother_id"
      label="الأم (اختياري)"
      placeholder="غير محدد"
      none="غير محدد"
      options={options}
      loading={loading}
      failure={error}
      current={
        birth?.mother_id ? { value: birth.mother_id, label: motherLabel(birth.mother ?? {}) } : null
      }
    />
  )
}

/** Some labels depend on the chosen sex. */
function OutcomeEntries() {
  // Watching here redraws only these entries when the sex changes, not the whole form.
  const gender: string = useWatch({ name: 'gender' })
  return (
    <>
      <SideBySide>
        <AmountEntry name="birth_weight_kg" label="وزن الولادة (كغ)" placeholder="اختياري" />
        <TextEntry
          name="transferred_to_mothers"
          label={transferredLabel(gender)}
          keyboardType="number-pad"
        />
      </SideBySide>
      <ChipEntry
        name="status"
        label="الحالة"
        options={coloredOptions(birthStatuses(gender))}
        keepsChoice
      />
    </>
  )
}
