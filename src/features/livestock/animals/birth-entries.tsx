/*
 * Shows a mother's births inside her form and takes new ones below them. The history joins
 * `olderBirths` with the rows of `useBirths`, both shaped to the props of `BirthHistoryRow`. Typed
 * entries live in the surrounding form under `births`, each with a key from `newEntry`. An entry
 * whose key is in `storedKeys` turns into a short note and cannot be removed, so after a partly
 * failed save it is no longer open to editing.
 */
import { z } from 'zod'
import { today } from '@/lib/dates'
import { HUES } from '@/ui/colors'
import { FailureLine } from '@/ui/states/failure-line'
import { entriesOf } from '@/ui/forms/entries'
import { RowsEntry } from '@/ui/forms/rows-entry'
import { requiredText } from '@/ui/forms/value-kinds'
import { Text } from '@/ui/text'
import { headCount } from '../register/head-count'
import { InfoChips } from '../register/info-chips'
import { type RegisterProject, useBirths } from '../registers'
import { type BreedingAnimal, olderBirths } from './animal'
import { BirthHistoryRow } from './birth-history-row'

/** The births that are typed into a mother's form; the key tells equal ones apart. */
export const birthEntries = z.array(
  z.object({
    key: z.number(),
    date: requiredText('تاريخ الولادة مطلوب'),
    count: headCount,
    status: z.string().trim(),
    offspring_tags: z.string().trim(),
  }),
)

/**
 * Field names are built from the row's index, such as `births.0.date`, so the type accepts any
 * string and the compiler will not catch a misspelt name.
 */
const { DateEntry, TextEntry } = entriesOf<Record<string, string>>()

/**
 * Counts on for as long as the module is loaded, so two entries do not share a key even across
 * forms. An index would not do: removing a row moves the later ones up, and `storedKeys` would
 * then point at the wrong entry.
 */
let lastKey = 0

const newEntry = () => ({
  key: ++lastKey,
  date: today(),
  count: '1',
  status: 'أحياء',
  offspring_tags: '',
})

type LivestockBirthListProps = {
  project: RegisterProject
  mother?: BreedingAnimal
  /** Keys of the entries that are stored already, although the rest of the save failed. */
  storedKeys: number[]
}

/** A mother's births in her form: stored ones to read, new ones to type. */
export function LivestockBirthList({ project, mother, storedKeys }: LivestockBirthListProps) {
  // A new mother has no id to ask for, so the query is switched off; the hook itself must still
  // run on each render.
  const births = useBirths(project, { mother_id: mother?.id ?? '' }, { enabled: !!mother })
  // Older births come first and are numbered on from there: with two of them, the last of
  // `births.rows` becomes number 3. The rows are copied because `reverse` changes an array in
  // place. The tags are read from `notes`, where `birthOf` puts them.
  const stored = [
    ...(mother ? olderBirths(mother) : []),
    ...[...births.rows].reverse().map((birth) => ({
      date: birth.birth_date,
      count: (birth.live_count ?? 0) + (birth.dead_count ?? 0),
      status: birth.status === 'dead' ? 'نافق' : birth.status === 'sold' ? 'مباع' : 'حي',
      tags: birth.notes,
    })),
  ]
  // For a stored mother, an empty list proves nothing until the births are known, so the empty
  // text waits for that.
  const hasNone = stored.length === 0 && (!mother || births.isKnown)
  return (
    <>
      {mother?.total_births_count || mother?.total_live_births ? (
        <InfoChips
          infos={[
            {
              label: 'إجمالي الولادات',
              value: mother.total_births_count ?? 0,
              color: HUES.darkGreen,
            },
            { label: 'إجمالي الأحياء', value: mother.total_live_births ?? 0, color: HUES.darkSky },
          ]}
        />
      ) : null}
      <RowsEntry
        name="births"
        label="سجل الولادات"
        rowLabel="ولادة جديدة"
        addLabel="إضافة ولادة"
        emptyText={hasNone ? 'لا توجد ولادات مسجلة بعد' : undefined}
        newRow={newEntry}
        canRemove={({ key }) => !storedKeys.includes(key)}
        above={
          <>
            {stored.map((birth, index) => (
              <BirthHistoryRow key={index} {...birth} num={index + 1} />
            ))}
            {births.error ? (
              <FailureLine text="تعذّر تحميل ولاداتها" onRetry={births.refresh} />
            ) : null}
          </>
        }
      >
        {(index, { key }) =>
          storedKeys.includes(key) ? (
            <Text color="success">تم حفظ هذه الولادة</Text>
          ) : (
            <>
              <DateEntry name={`births.${index}.date`} label="التاريخ" required />
              <TextEntry
                name={`births.${index}.count`}
                label="عدد المواليد"
                placeholder="1"
                keyboardType="number-pad"
                hint="ما كُتب في السجل اليومي محسوب، فلا يُضاف هنا"
              />
              <TextEntry
                name={`births.${index}.status`}
                label="حالة المواليد"
                placeholder="مثال: أحياء، نافق، مباع"
              />
              <TextEntry
                name={`births.${index}.offspring_tags`}
                label="أرقام / هويات المواليد"
                placeholder="مثال: B-001, B-002"
                hint={mother ? undefined : 'حفظ أم جديدة مع ولاداتها يحتاج إلى اتصال بالإنترنت'}
              />
            </>
          )
        }
      </RowsEntry>
    </>
  )
}
