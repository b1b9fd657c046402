/*
 * Adds an animal to the register or edits one, together with new births for a female. The form's
 * values are split on saving: the animal's own fields go to its record, and each birth becomes a
 * record of its own that carries the mother's id. An edit already has that id and can send
 * everything at once, while a new mother has to be answered by the server first. The saving hook
 * remembers the created id and the births already stored, so pressing save again continues where
 * the last attempt stopped.
 */
import { useState } from 'react'
import { z } from 'zod'
import { amountOf } from '@/lib/amount'
import { apiPatch, apiPost } from '@/lib/api'
import { useWrite } from '@/lib/records'
import { HUES } from '@/ui/colors'
import { entriesOf } from '@/ui/forms/entries'
import { InvestorVisibleNotes } from '@/ui/forms/investor-visible-notes'
import { RecordForm } from '@/ui/forms/record-form'
import type { NewRecordFormProps } from '@/ui/forms/reopen-refused'
import { amountNumber, emptyValues, optionalText, wholeNumber } from '@/ui/forms/value-kinds'
import { SideBySide } from '@/ui/layout'
import { useOpeningKey } from '@/ui/sheets/use-opening-key'
import { birthOf } from '../births/birth'
import { healthValues } from '../register/health'
import { healthFields, LivestockHealthList } from '../register/health-entries'
import { coloredOptions } from '../register/colored-options'
import { SectionHeader } from '../register/section-header'
import { getLivestockLabel } from '../register/species'
import { animalKind, birthKind, type RegisterProject } from '../registers'
import {
  ANIMAL_HEALTH_META,
  ANIMAL_STATUS_META,
  type AnimalGender,
  type BreedingAnimal,
} from './animal'
import { birthEntries, LivestockBirthList } from './birth-entries'
import { forgetUnsentBirths, noteUnsentBirths, useUnsentBirthsNotice } from './unsent-births'

/**
 * births is the one field that is not part of the animal's record; save takes it out before the
 * body is built.
 */
const schema = z.object({
  tag: optionalText,
  name: optionalText,
  breed: optionalText,
  birth_year: wholeNumber,
  age_years: amountNumber,
  status: z.string(),
  purchase_date: optionalText,
  purchase_price: amountNumber,
  weight_kg: amountNumber,
  ...healthFields,
  pregnancy_date: optionalText,
  births: birthEntries,
  notes: optionalText,
})

type Values = z.output<typeof schema>

/**
 * A new animal starts as active and healthy. The type of this object also decides which field
 * names the entries below accept.
 */
const empty = emptyValues(schema, { status: 'active', health_status: 'healthy' })

const { AmountEntry, ChipEntry, DateEntry, TextEntry } = entriesOf<typeof empty>()

type AnimalFormProps = NewRecordFormProps<BreedingAnimal> & {
  project: RegisterProject
  gender: AnimalGender
  /** Set for an edit. */
  animal?: BreedingAnimal
}

/**
 * A new key makes React mount OpenedForm afresh, which drops the created id and the stored births
 * of the animal before. The notice about unsent births stays outside, so it is not remounted along
 * with the form.
 */
export function AnimalForm(props: AnimalFormProps) {
  useUnsentBirthsNotice(props.project.id)
  return <OpenedForm key={useOpeningKey(props.visible, props.animal?.id)} {...props} />
}

/**
 * The pregnancy date and the births are offered only for females. storedBirths goes from the
 * saving hook to the birth list, so the list knows which entries have already been saved.
 */
function OpenedForm({ project, gender, animal, ...form }: AnimalFormProps) {
  const word = getLivestockLabel(project.project_type, gender)
  const { save, storedBirths } = useAnimalSaving(project, gender, animal)
  return (
    <RecordForm
      {...form}
      title={`${animal ? 'تعديل' : 'إضافة'} ${word}`}
      schema={schema}
      empty={empty}
      record={animal && valuesOf(animal)}
      shared={animal}
      save={save}
    >
      <SectionHeader title="البيانات الأساسية" />
      <TextEntry name="tag" label="رقم الوسم / الهوية" placeholder="مثال: A-001" />
      <TextEntry name="name" label="الاسم (اختياري)" placeholder={`اسم ${word}`} />
      <TextEntry name="breed" label="السلالة / الفصيلة" placeholder="مثال: نجدي، أوسيمي" />
      <SideBySide>
        <AmountEntry
          name="birth_year"
          label="سنة الميلاد"
          placeholder="2022"
          keyboardType="number-pad"
        />
        <AmountEntry name="age_years" label="العمر (سنة)" placeholder="2.5" />
      </SideBySide>
      <ChipEntry
        name="status"
        label="الحالة"
        options={coloredOptions(ANIMAL_STATUS_META)}
        keepsChoice
      />

      <SectionHeader title="بيانات الشراء" color={HUES.darkAmber} />
      <DateEntry name="purchase_date" label="تاريخ الشراء" />
      <SideBySide>
        <AmountEntry name="purchase_price" label="سعر الشراء" placeholder="0" />
        <AmountEntry name="weight_kg" label="الوزن عند الشراء (كغ)" placeholder="0.0" />
      </SideBySide>

      <SectionHeader title="الصحة والتلقيح" color={HUES.darkGreen} />
      <LivestockHealthList states={ANIMAL_HEALTH_META} />

      {gender === 'female' ? (
        <>
          <SectionHeader title="الحمل والولادات" color={HUES.rose} />
          <DateEntry name="pregnancy_date" label="تاريخ الحمل" />
          <LivestockBirthList project={project} mother={animal} storedKeys={storedBirths} />
        </>
      ) : null}

      <InvestorVisibleNotes placeholder="ملاحظات اختيارية" />
    </RecordForm>
  )
}

/**
 * The order of the spreads matters: the later ones replace raw fields of the animal. Amounts that
 * are 0 or missing become null, so a stored weight of 0 opens as an empty field and not as "0".
 * The older vaccine type is handed over only if the animal is marked as vaccinated.
 */
const valuesOf = (animal: BreedingAnimal) => ({
  ...animal,
  ...healthValues(animal, animal.vaccinated ? animal.vaccine_type : null),
  ...Object.fromEntries(
    (['birth_year', 'age_years', 'purchase_price', 'weight_kg'] as const).map((name) => [
      name,
      amountOf(animal[name]) || null,
    ]),
  ),
})

/** Saves the animal, then its new births. After a failure, births that are stored are not sent again. */
function useAnimalSaving(project: RegisterProject, gender: AnimalGender, edited?: BreedingAnimal) {
  const { path, storedIn } = animalKind(project)
  // Set once the server has answered for a new mother. If her births then fail, the next save
  // updates her instead of creating a second animal.
  const [createdId, setCreatedId] = useState<string>()
  const [storedBirths, setStoredBirths] = useState<number[]>([])
  // Lists reload after each step, even if a later one fails.
  const step = useWrite((write: () => Promise<unknown>) => write(), { fallback: 'فشل الحفظ' })

  /** All are stored on the phone at once, so that none is lost if the app ends in between. */
  const saveBirths = async (births: Values['births'], mother_id: string, follows?: string) => {
    // The births run side by side and one failure does not stop the others, as each run resolves
    // with its error.
    const results = await Promise.all(
      births.map(async ({ key, ...entry }) => {
        // The entry's key is kept out of the birth itself and passed as an option, since it only
        // identifies the entry in this form.
        const birth = { ...birthOf(entry), mother_id }
        const saved = await step.run(() =>
          apiPost(birthKind(project).path, birth, { entry: key, follows }),
        )
        // Added through an updater function, because several births can finish before the next
        // render and would otherwise overwrite each other's keys.
        if (saved.error === null) setStoredBirths((keys) => [...keys, key])
        return saved
      }),
    )
    // The first error speaks for the whole set. With no births there is no result to return, so an
    // empty success takes its place.
    return results.find(({ error }) => error !== null) ?? results[0] ?? { data: null, error: null }
  }

  const change = async (id: string, body: object, births: Values['births']) => {
    // If only births were added, no update is sent for the mother, and the births have no write to
    // follow.
    if (Object.keys(body).length === 0) return saveBirths(births, id)
    const mother = `${path}/${id}`
    // Started but not awaited, so that the mother's update comes first and the births are on their
    // way in the same moment. They name her path in follows.
    const saving = step.run(() =>
      apiPatch(mother, body, { storedIn: storedIn?.(id), about: edited }),
    )
    const results = await Promise.all([saving, saveBirths(births, id, mother)])
    return results.find(({ error }) => error !== null) ?? results[0]
  }

  const create = async (body: Omit<Values, 'births'>, births: Values['births']) => {
    if (births.length === 0) return step.run(() => apiPost(path, body))
    // The note is written before the mother is sent and removed once her births have been handed
    // over. If the app ends in between, it is still there for useUnsentBirthsNotice.
    await noteUnsentBirths(project.id, { mother: body.tag ?? body.name, births: births.length })
    // Births need their mother's id, which comes with the server's answer.
    const saved = await step.run(() => apiPost(path, body, { queue: false }))
    const id = (saved.data as BreedingAnimal | null)?.id
    setCreatedId(id)
    // Begins sending the births without waiting for them, so the note is forgotten after they have
    // started, not after they have finished. Without an id no birth is sent, and the mother's
    // error is returned.
    const savingBirths = id ? saveBirths(births, id) : { error: saved.error ?? 'لم تُحفظ الولادات' }
    await forgetUnsentBirths(project.id)
    return savingBirths
  }

  const save = ({ births, ...values }: Values, { births: _, ...changes }: Partial<Values>) => {
    // An edited animal sends only its changed fields. One created in this opening sends the whole
    // body again, as an update. If births 1, 2 and 3 were entered and 1 was stored, the retry
    // sends 2 and 3.
    const id = edited?.id ?? createdId
    const body = { ...values, gender }
    const unsent = births.filter(({ key }) => !storedBirths.includes(key))
    return id ? change(id, edited ? changes : body, unsent) : create(body, unsent)
  }
  return { save, storedBirths }
}
