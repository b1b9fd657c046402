/*
 * Runs the register of one gender of a herd: the list with its key figures, the form for adding
 * and editing, and the sale form. The animals come from one shared query and are narrowed to the
 * gender here, so the cards, the figures and both forms work on the same rows. What is open is
 * kept in this component as ids or small objects, and the cards only report what was pressed. A
 * register that is empty when first answered is filled by the server once.
 */
import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { sumOf } from '@/lib/amount'
import { apiPost } from '@/lib/api'
import { HUES } from '@/ui/colors'
import { platformConfirm, reportFailure } from '@/ui/sheets/dialogs'
import { useOpenRow } from '@/ui/sheets/use-opening-key'
import { healthOf } from '../register/health'
import { RegisterFrame } from '../register/register-frame'
import { AnimalSaleForm } from '../animal-sale-form'
import { HERD_COUNT_HINT } from '../register/status-actions'
import { getLivestockLabel } from '../register/species'
import { projectPath, type RegisterProject, useBreedingAnimals } from '../registers'
import {
  type AnimalGender,
  type BreedingAnimal,
  genderOf,
  isActive,
  motherLabel,
  shortLabel,
} from './animal'
import { AnimalCard } from './animal-card'
import { AnimalForm } from './animal-form'

/**
 * The id and label given to onViewBirths are the mother's; without the callback, the cards show no
 * button for births.
 */
type AnimalsRecordTabProps = {
  project: RegisterProject
  gender: AnimalGender
  canEdit: boolean
  highlightMotherId?: string
  onViewBirths?: (id: string, label: string) => void
}

/** The register of a herd's mothers, or of its males. */
export function AnimalsRecordTab(props: AnimalsRecordTabProps) {
  const { project, gender, canEdit, highlightMotherId, onViewBirths } = props
  const all = useBreedingAnimals(project)
  // The spread keeps the query's state and functions and replaces only the rows. Animals without a
  // gender count as female, so they appear among the mothers.
  const animals = { ...all, rows: all.rows.filter((animal) => genderOf(animal) === gender) }
  useFillEmptyRegister(project, animals, canEdit)
  // Three states: null is closed, an empty object adds an animal, and one with an animal edits it.
  const [form, setForm] = useState<{ animal?: BreedingAnimal } | null>(null)
  // Only the id is kept, and the row is looked up among the current rows, so the sale form gets
  // the animal as it is now and not as it was when pressed.
  const [soldId, setSoldId] = useState<string | null>(null)
  const sold = useOpenRow(animals.rows, soldId)
  // One id for the whole list, so opening the weights of one animal closes those of another.
  const [weighedId, setWeighedId] = useState<string | null>(null)

  const word = getLivestockLabel(project.project_type, gender)
  const plural = getLivestockLabel(project.project_type, `${gender}P`)
  const named = (animal: BreedingAnimal) => `${word} "${shortLabel(animal)}"`

  // Both ways of dying share this path and differ in the verb and the stored status. The write
  // sits in run, which is handed to the dialog, so nothing is changed before the question is
  // answered.
  const recordDeath = (animal: BreedingAnimal, status: 'dead' | 'culled') => {
    const verb = status === 'dead' ? 'تسجيل كنافق' : 'ذبح'
    const run = () => reportFailure(animals.setStatus(animal.id, status))
    const question = `هل تريد ${verb} ${named(animal)}؟ ${HERD_COUNT_HINT}`
    platformConfirm(verb, question, run, verb, true)
  }
  // Removes the record itself, whereas a sale or death only changes the status and leaves the
  // animal in the register.
  const remove = (animal: BreedingAnimal) => {
    const run = () => reportFailure(animals.remove(animal.id))
    platformConfirm(`حذف ${word}`, `هل تريد حذف سجل ${named(animal)}؟`, run, 'حذف', true)
  }

  return (
    <>
      <RegisterFrame
        list={animals}
        isActive={isActive}
        figures={figuresOf(animals.rows, gender)}
        add={canEdit ? { label: `إضافة ${word}`, onPress: () => setForm({}) } : undefined}
        empty={{ icon: gender === 'male' ? 'user' : 'heart', title: `لا توجد سجلات ${plural} بعد` }}
        noneActive="لا توجد سجلات نشطة"
        markedId={highlightMotherId}
        card={(animal) => (
          <AnimalCard
            project={project}
            animal={animal}
            canEdit={canEdit}
            isMother={gender === 'female'}
            isMarked={animal.id === highlightMotherId}
            isBusy={animals.isBusy(animal.id)}
            showsWeights={animal.id === weighedId}
            onToggleWeights={() => setWeighedId(animal.id === weighedId ? null : animal.id)}
            onViewBirths={onViewBirths && (() => onViewBirths(animal.id, motherLabel(animal)))}
            onEdit={() => setForm({ animal })}
            onDelete={() => remove(animal)}
            onSell={() => setSoldId(animal.id)}
            onDeath={(status) => recordDeath(animal, status)}
          />
        )}
      />
      <AnimalForm
        project={project}
        gender={gender}
        visible={form !== null}
        animal={form?.animal}
        onClose={() => setForm(null)}
      />
      <AnimalSaleForm
        project={project}
        sold={sold && { id: sold.id, label: shortLabel(sold) }}
        setStatus={animals.setStatus}
        onClose={() => setSoldId(null)}
      />
    </>
  )
}

/**
 * Computed over the rows of one gender, including animals that were sold or have died, except
 * where active is used.
 */
function figuresOf(animals: BreedingAnimal[], gender: AnimalGender) {
  const active = animals.filter(isActive)
  // The average divides by every animal in the register: 5 births among 2 animals give "2.5". An
  // empty register gives 0, because the length is tested before dividing.
  const births = sumOf(animals, (animal) => animal.total_births_count)
  const healthy = animals.filter((animal) => healthOf(animal) === 'healthy')
  // Pregnant counts only active animals with a pregnancy date, while healthy, shown for males in
  // its place, counts animals of any status.
  return [
    { label: 'نشط', value: active.length, color: HUES.darkGreen },
    { label: 'الإجمالي', value: animals.length },
    gender === 'male'
      ? { label: 'سليم', value: healthy.length, color: HUES.darkSky }
      : {
          label: 'حوامل',
          value: active.filter((animal) => animal.pregnancy_date).length,
          color: HUES.rose,
        },
    {
      label: 'متوسط الولادات',
      value: animals.length && (births / animals.length).toFixed(1),
      color: HUES.darkAmber,
    },
  ]
}

/**
 * Asks the server to fill a register whose first answer is empty. The person has not changed anything,
 * so this never waits on the phone, and no other screen reloads for it.
 */
function useFillEmptyRegister(
  project: RegisterProject,
  { isAnswered, rows, refresh }: ReturnType<typeof useBreedingAnimals>,
  canEdit: boolean,
) {
  // A ref and not state, as changing it must not cause a render.
  const hasLooked = useRef(false)
  // As an effect event it reads the latest canEdit and rows without being a dependency, so the
  // effect does not run again when they change.
  const seedIfEmpty = useEffectEvent(() => {
    if (!canEdit || rows.length > 0) return
    // Refreshes after a failure as well as a success, so the list is read again either way and the
    // rejected request is handled without a message.
    void apiPost(`${projectPath(project)}/sync-livestock`, {}, { queue: false }).then(
      refresh,
      refresh,
    )
  })
  useEffect(() => {
    if (!isAnswered || hasLooked.current) return
    // Set at the first answer even if there are rows, so a register that is emptied later by
    // deleting its animals is not filled again while this tab stays mounted.
    hasLooked.current = true
    seedIfEmpty()
  }, [isAnswered])
}
