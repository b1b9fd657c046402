import type { Amount } from '@/lib/amount'
import { HUES } from '@/ui/colors'
import type { StatusTable } from '@/ui/status-badge'
import type { Health } from '../register/health'

export type AnimalGender = 'female' | 'male'

type OlderBirth<Name extends string> = Partial<
  Record<`${Name}_${'date' | 'status' | 'offspring_tags'}`, string | null> &
    Record<`${Name}_count`, number | null>
>

/** One mother or male of a herd. Older records have two births and the vaccination as plain fields. */
export type BreedingAnimal = Health &
  OlderBirth<'birth1' | 'birth2'> & {
    id: string
    tag: string | null
    name: string | null
    gender?: AnimalGender | null
    breed?: string | null
    birth_year?: number | null
    age_years?: Amount
    status: string
    purchase_date?: string | null
    purchase_price?: Amount
    weight_kg?: Amount
    pregnancy_date?: string | null
    notes?: string | null
    total_births_count?: number
    total_live_births?: number
    last_birth_date?: string | null
    vaccinated?: boolean | null
    vaccine_type?: string | null
    vaccine_count_year?: number | null
    created_at?: string
  }

export const ANIMAL_STATUS_META = {
  active: { label: 'نشطة', color: HUES.green },
  sold: { label: 'مُباعة', color: HUES.amber },
  dead: { label: 'نافقة', color: HUES.red },
  culled: { label: 'مذبوحة', color: HUES.purple },
  resting: { label: 'استراحة', color: HUES.sky },
} satisfies StatusTable

/** The statuses of an animal that is still in the herd. */
export const LIVING_ANIMAL_STATUSES = ['active', 'resting']

export const ANIMAL_HEALTH_META = {
  healthy: { label: 'سليمة', color: HUES.green },
  sick: { label: 'مريضة', color: HUES.red },
  treated: { label: 'تحت العلاج', color: HUES.amber },
} satisfies StatusTable

export const ANIMAL_GENDER_LABELS = { female: 'أنثى', male: 'ذكر' }

/** Part of the notes of an animal that was moved here from the births register. */
export const FROM_BIRTHS = 'من سجل المواليد'

export const genderOf = ({ gender }: BreedingAnimal): AnimalGender => gender ?? 'female'

export const isActive = ({ status }: BreedingAnimal) => status === 'active'

type Named = { tag?: string | null; name?: string | null }

/** An animal's name in questions and sale records. */
export const shortLabel = ({ tag, name }: Named) => tag || name || '---'

export const motherLabel = (mother: Named) =>
  mother.tag && mother.name ? `${mother.tag} (${mother.name})` : shortLabel(mother)

export const olderBirths = (animal: BreedingAnimal) =>
  ([1, 2] as const).flatMap((num) => {
    const date = animal[`birth${num}_date`]
    const count = animal[`birth${num}_count`]
    const tags = animal[`birth${num}_offspring_tags`]
    return date ? [{ num, date, count, status: animal[`birth${num}_status`], tags }] : []
  })
