/*
 * Draws the parts of the daily record form that differ by what is kept: a herd, poultry or bees.
 * The sections hold no state of their own. An entry is tied by its field name to the surrounding
 * form, and values that decide what is drawn are read back with `useTyped`, so the sections must
 * be rendered inside that form. The treatment and vaccine texts each have two controls, chips and
 * a text box, which stay in step because both work on the same string.
 */
import { useFormContext } from 'react-hook-form'
import { optionsOf } from '@/lib/labels'
import { typedNumber } from '@/lib/text/numbers'
import { HUES } from '@/ui/colors'
import { MultiChipPicker } from '@/ui/forms/chip-picker'
import { SideBySide } from '@/ui/layout'
import { Facts } from '@/ui/record-card'
import { TitledCard } from '@/ui/titled-card'
import { AnimalDropdownSelect, type useAnimalChoices } from './animal-choice'
import {
  AmountEntry,
  ChipEntry,
  DateEntry,
  SelectEntry,
  SwitchEntry,
  TextEntry,
  useTyped,
} from './entry-fields'
import type { DailyRecordForm } from './entry-values'

const GENDERS = optionsOf({ male: 'ذكر', female: 'أنثى' })
const HEALTH = optionsOf({ healthy: 'سليم', weak: 'ضعيف', sick: 'مريض' })
/**
 * These words go into the text as they are and are searched for there, so after rewording one, its
 * chip no longer lights up for texts with the old wording. No phrase may be part of another in its
 * list, or the longer one would light both chips.
 */
const TREATMENT_PRESETS = ['مضاد حيوي', 'مضاد طفيلي', 'فيتامينات', 'مضاد للحرارة', 'مسكن', 'مكملات']
const VACCINE_PRESETS = [
  'حمى قلاعية',
  'جدري الغنم',
  'البروسيلا',
  'طاعون الغنم',
  'اللسان الأزرق',
  'الجمرة الخبيثة',
]

/**
 * `EntryForm` calls the hook and passes its result down. It gives «كغ» as the unit for fish and
 * «لتر» for other herds.
 */
type LivestockSectionProps = { animals: ReturnType<typeof useAnimalChoices>; unit: string }

/**
 * The yield of any herd is typed into `milk_quantity`, fish included, which is why that field's
 * label follows `unit`.
 */
export function LivestockSection({ animals, unit }: LivestockSectionProps) {
  // Watched, so that the transfer's date and price appear as soon as the switch is turned on.
  const isForSale = useTyped('birth_transferred_to_sale')
  const motherId = useTyped('mother_id')
  const { choices } = animals
  // Only females are offered as the mother; treatment and vaccine take the unfiltered `choices`.
  const mothers = choices
    .filter(({ kind }) => kind === 'female')
    .map(({ value, label }) => ({ value, label }))
  // The mother's select is also drawn with an empty list while animals load or when a mother is
  // already set. `current` then gives a label to a stored mother who is no longer among the
  // choices. The advice to register mothers waits until loading has ended without an error,
  // because a failed load doesn't prove that there are none.
  return (
    <>
      <TitledCard icon="heart" title="الثروة الحيوانية">
        <AmountEntry
          name="milk_quantity"
          label={unit === 'لتر' ? 'الحليب (لتر/كغ)' : `الكمية (${unit})`}
        />
        <SideBySide>
          <AmountEntry
            name="deaths_count"
            label="النفوق (عدد)"
            hint="من وُلد ميتاً لم يُحسب، فلا يُكتب هنا"
          />
          <TextEntry name="deaths_reason" label="سبب النفوق" />
        </SideBySide>
        <SideBySide>
          <TextEntry name="feed_type" label="نوع العلف" placeholder="برسيم/حبوب" />
          <AmountEntry name="feed_quantity" label="كمية العلف (كغ)" />
        </SideBySide>
      </TitledCard>
      <TitledCard icon="star" title="تفاصيل المولود">
        {mothers.length > 0 || motherId || animals.loading ? (
          <SelectEntry
            name="mother_id"
            label="الأم (اختياري)"
            none="بدون أم"
            placeholder="بدون أم"
            options={mothers}
            loading={animals.loading}
            current={{ value: motherId, label: 'أم لم تعد في القطيع' }}
          />
        ) : animals.error ? null : (
          <Facts
            facts={[
              {
                icon: 'info',
                text: 'لا توجد أمهات مسجلة — أضفها من تبويب «الأمهات» لربط المواليد',
              },
            ]}
          />
        )}
        <Facts facts={[{ icon: 'alert-circle', text: animals.error, color: 'danger' }]} />
        <TextEntry
          name="birth_id"
          label="رقم المولود"
          placeholder="رقم تعريفي"
          hint="يُضاف إلى سجل المواليد تلقائياً، فلا تسجّله هناك"
        />
        <DateEntry name="birth_date" label="تاريخ الولادة" />
        <ChipEntry name="birth_gender" label="الجنس" options={GENDERS} />
        <ChipEntry name="birth_status" label="حالة المولود" options={HEALTH} />
        <SwitchEntry
          name="birth_transferred_to_sale"
          label="تحويل للبيع؟"
          states={{ on: 'نعم', off: 'لا' }}
        />
        {isForSale ? (
          <>
            <DateEntry name="birth_transfer_date" label="تاريخ التحويل" />
            <AmountEntry
              name="birth_sale_price"
              label="سعر البيع"
              hint="لا يُحسب إيراداً، فسجّل البيع نفسه في «المواليد»"
            />
          </>
        ) : null}
      </TitledCard>
      <TitledCard icon="thermometer" title="العلاج المُعطى">
        <Phrases name="treatment_notes" label="العلاج المُعطى" phrases={TREATMENT_PRESETS} />
        <TextEntry
          name="treatment_notes"
          label="تفاصيل العلاج"
          placeholder="أو اكتب تفصيل الدواء والجرعة..."
          multiline
        />
        <AnimalDropdownSelect
          name="treatment_animal_ids"
          label="الحيوانات التي أخذت العلاج (اختياري)"
          animals={choices}
        />
      </TitledCard>
      <TitledCard icon="shield" title="اللقاح / التطعيم">
        <Phrases
          name="vaccination_type"
          label="اللقاح / التطعيم"
          phrases={VACCINE_PRESETS}
          color={HUES.violet}
        />
        <TextEntry name="vaccination_type" label="نوع اللقاح" placeholder="أو اكتب نوع اللقاح..." />
        <AnimalDropdownSelect
          name="vaccine_animal_ids"
          label="الحيوانات التي أخذت اللقاح (اختياري)"
          animals={choices}
        />
      </TitledCard>
    </>
  )
}

/**
 * Adds the phrase if the text lacks it, otherwise takes out its first occurrence, even one typed
 * by hand. A phrase that occurs twice therefore remains once, and its chip stays lit.
 */
function withPhraseToggled(text: string, phrase: string) {
  // An empty text gets the phrase without a separator; «مسكن» followed by «مكملات» gives «مسكن،
  // مكملات».
  if (!text.includes(phrase)) return text ? `${text}، ${phrase}` : phrase
  // Removal leaves a separator behind, and its place decides which step clears it. Without «مسكن»,
  // «مسكن، مكملات» becomes «، مكملات», and the comma at the edge goes. A phrase taken from the
  // middle leaves two commas in a row, which are merged into one.
  return text
    .replace(phrase, '')
    .replace(/^،\s*|،\s*$/g, '')
    .replace(/،\s*،/g, '،')
    .trim()
}

/**
 * `name` is limited to two free texts because the chips search and rewrite a string.
 */
type PhrasesProps = {
  name: 'treatment_notes' | 'vaccination_type'
  label: string
  phrases: string[]
  color?: string
}

/** Chips that write the usual words into a free text, and take them out again. */
function Phrases({ name, label, phrases, color }: PhrasesProps) {
  const { setValue } = useFormContext<DailyRecordForm>()
  // The text box below the chips edits this same field, so typing there also updates the chips.
  const text = useTyped(name)
  // Which chips are chosen is worked out from the text at each render and stored nowhere else.
  return (
    <MultiChipPicker
      bare
      label={label}
      options={phrases.map((phrase) => ({ value: phrase, label: phrase, color }))}
      chosen={phrases.filter((phrase) => text.includes(phrase))}
      onToggle={(phrase) => setValue(name, withPhraseToggled(text, phrase))}
    />
  )
}

/**
 * `egg_count` is not the produced quantity, so eggs entered here alone can't be sold. The number
 * hatched may be left empty: `derivedExtra` fills it on saving from the healthy and dead chicks,
 * so 56 and 4 give 60.
 */
export const PoultrySection = () => (
  <>
    <TitledCard icon="circle" title="الدواجن">
      <SideBySide>
        <AmountEntry name="egg_count" label="عدد البيض" />
        <AmountEntry name="birds_count" label="عدد الطيور" />
      </SideBySide>
      <SideBySide>
        <AmountEntry name="deaths_count" label="النفوق" />
        <AmountEntry name="feed_quantity" label="العلف (كغ)" />
      </SideBySide>
    </TitledCard>
    <TitledCard icon="feather" title="دفعة فقس / كتاكيت">
      <TextEntry name="hatch_batch_id" label="رقم الدفعة" placeholder="مثال: B-001 (اختياري)" />
      <AmountEntry name="hatch_count" label="عدد الكتاكيت المفقوسة" />
      <SideBySide>
        <AmountEntry name="hatch_healthy_count" label="عدد السليمة" />
        <AmountEntry name="hatch_dead_count" label="عدد النافقة" />
      </SideBySide>
    </TitledCard>
  </>
)

export function ApiarySection() {
  // The field for the new hives' id is drawn from a count of 1 upwards; 0 keeps it hidden. The
  // colonies below follow the same rule.
  const hasSplits = typedNumber(useTyped('hive_split_count')) > 0
  const hasColonies = typedNumber(useTyped('colony_added_count')) > 0
  return (
    <TitledCard icon="sun" title="النحل">
      <SideBySide>
        <AmountEntry name="hive_count" label="عدد الخلايا" />
        <AmountEntry name="honey_quantity" label="إنتاج العسل (كغ)" />
      </SideBySide>
      <SideBySide>
        <TextEntry name="hive_feeding" label="التغذية المُقدمة" placeholder="سكر، حبوب لقاح..." />
        <AmountEntry name="hive_split_count" label="انقسام خلايا (عدد)" />
      </SideBySide>
      {hasSplits ? (
        <TextEntry
          name="hive_split_colony_id"
          label="معرّف الخلايا المنقسمة (اختياري)"
          placeholder="مثال: COL-001"
        />
      ) : null}
      <AmountEntry
        name="colony_added_count"
        label="طوائف جديدة مضافة (طرود/شراء)"
        placeholder="0"
      />
      {hasColonies ? (
        <TextEntry
          name="colony_added_id"
          label="معرّف الطوائف الجديدة (اختياري)"
          placeholder="مثال: COL-S01"
        />
      ) : null}
      <TextEntry name="queen_status" label="حالة الملكات" placeholder="سليمة، تم استبدالها..." />
      <TextEntry
        name="hive_inspection"
        label="تقرير فحص الخلايا"
        placeholder="حالة الخلايا، أمراض، ملاحظات..."
        multiline
      />
    </TitledCard>
  )
}
