/*
 * Gathers the animals that a daily record can refer to and offers them for multiple choice.
 * useAnimalChoices loads a project's breeding animals and births and brings both into one shape
 * with choiceOf. AnimalDropdownSelect ties such a list to one of two fields of the surrounding
 * form.
 */
import { isAlive } from '@/features/farm-records'
import { isActive, useBirths, useBreedingAnimals } from '@/features/livestock'
import { isOnServer } from '@/lib/records'
import { HUES } from '@/ui/colors'
import { labelsIn, useEntry } from '@/ui/forms/entries'
import { MultiSelectField } from '@/ui/fields/multi-select-field'
import type { BadgedOption } from '@/ui/fields/option-sheet'
import type { RecordedProject } from '../recorded-project'

const KINDS = {
  female: { badge: 'أنثى', color: HUES.darkPink },
  male: { badge: 'ذكر', color: HUES.azure },
  birth: { badge: 'مولود', color: HUES.cyan },
}

/** The active animals and living births of a project, from which a daily record's form chooses. */
export function useAnimalChoices(project: RecordedProject, enabled: boolean) {
  const adults = useBreedingAnimals(project, { enabled })
  const births = useBirths(project, {}, { enabled })
  // Any gender but `male`, even a missing one, is marked as female. For births `||` is used so
  // that an empty tag also gives way to the birth number.
  const choices = [
    ...adults.rows
      .filter((animal) => isActive(animal) && isOnServer(animal))
      .map(({ id, tag, name, gender }) =>
        choiceOf(id, gender === 'male' ? 'male' : 'female', tag, name),
      ),
    ...births.rows
      .filter((birth) => isAlive(birth) && isOnServer(birth))
      // The server's mark for births that are not to be chosen.
      .filter(({ health_status }) => health_status !== '__shadow__')
      .map(({ id, tag, birth_number, name }) => choiceOf(id, 'birth', tag || birth_number, name)),
  ]
  // An animal with neither tag nor name has an empty label and is left out, as nobody could
  // recognise it. If one of the two queries fails, the rows of the other are still offered beside
  // the message.
  return {
    choices: choices.filter(({ label }) => label),
    // For the choice of the mother, who is never one of the births.
    loading: adults.loading,
    error: (adults.error ?? births.error) && 'تعذّر تحميل قائمة الحيوانات، ويمكن حفظ السجل بدونها',
  }
}

/**
 * Blank names are skipped: ' 12 ' and null give '12', while '12' and 'Star' give '12 — Star'.
 */
const choiceOf = (
  value: string,
  kind: keyof typeof KINDS,
  ...names: (string | null | undefined)[]
) => ({
  value,
  kind,
  ...KINDS[kind],
  label: names
    .map((name) => name?.trim())
    .filter(Boolean)
    .join(' — '),
})

type ListName = 'treatment_animal_ids' | 'vaccine_animal_ids'

export function AnimalDropdownSelect({
  name,
  label,
  animals,
}: {
  name: ListName
  label: string
  animals: BadgedOption[]
}) {
  // Must stay above the early return, because React needs the same hooks in each render, and
  // `animals` can go from empty to filled.
  const { value, onChange } = useEntry(name, label, labelsIn(animals))
  if (animals.length === 0) return null
  return (
    <MultiSelectField
      label={label}
      value={value}
      onChange={onChange}
      options={animals}
      summary={(count) => (count > 0 ? `${count} حيوان محدد` : 'اختر...')}
      offersAll
    />
  )
}
