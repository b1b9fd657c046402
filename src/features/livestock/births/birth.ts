import type { Amount } from '@/lib/amount'
import { HUES } from '@/ui/colors'
import type { StatusTable } from '@/ui/status-badge'
import type { Health } from '../register/health'

/** One birth, of one young or several. */
export type BirthRecord = Health & {
  id: string
  birth_number?: string | null
  birth_date: string
  mother_id?: string | null
  mother?: { tag?: string | null; name?: string | null } | null
  gender?: string | null
  breed?: string | null
  live_count?: number | null
  dead_count?: number | null
  /** How many of the young were first entered as living, then as dead. */
  died_since?: number | null
  birth_type?: string | null
  birth_weight_kg?: Amount
  /** How many of the young have become breeding animals, of either sex. */
  transferred_to_mothers?: number | null
  status?: string | null
  notes?: string | null
  /** The one vaccine of an older record. */
  vaccine?: string | null
  tag?: string | null
  name?: string | null
  created_at?: string
}

export const BIRTH_TYPE_LABELS = { single: 'مفرد', twin: 'توأم', triplet: 'ثلاثي', quad: 'رباعي' }

export const BIRTH_GENDER_LABELS = {
  male: 'ذكر',
  female: 'أنثى',
  mixed: 'مختلط',
  unknown: 'غير محدد',
}

export const BIRTH_HEALTH_META = {
  healthy: { label: 'سليم', color: HUES.green },
  sick: { label: 'مريض', color: HUES.red },
  treated: { label: 'تحت العلاج', color: HUES.amber },
} satisfies StatusTable

type Gender = BirthRecord['gender']

export const transferredLabel = (gender: Gender) =>
  gender === 'male' ? 'نُقل للذكور' : gender === 'female' ? 'نُقل للإناث' : 'نُقل للسجل'

/** The label of `transferred` depends on the sex. */
export const birthStatuses = (gender: Gender) =>
  ({
    alive: { label: 'حي', color: HUES.green },
    sold: { label: 'مُباع', color: HUES.amber },
    dead: { label: 'نافق', color: HUES.red },
    culled: { label: 'مذبوح', color: HUES.purple },
    transferred: { label: transferredLabel(gender), color: HUES.sky },
  }) satisfies StatusTable

export const destinationOf = (gender: Gender) => (gender === 'male' ? 'للذكور' : 'للإناث')

/** A birth as typed into a mother's form, with its status in free words. */
type BirthEntry = { date: string; count: number; status: string; offspring_tags: string }

export function birthOf({ date, count, status, offspring_tags }: BirthEntry) {
  const isDead = status.startsWith('نافق') || status === 'dead'
  const isSold = /^مُ?باع/.test(status) || status === 'sold'
  return {
    birth_date: date,
    status: isDead ? 'dead' : isSold ? 'sold' : 'alive',
    live_count: isDead ? 0 : count,
    dead_count: isDead ? count : 0,
    birth_type: Object.keys(BIRTH_TYPE_LABELS)[count - 1] ?? 'quad',
    gender: 'unknown',
    notes: offspring_tags || null,
  }
}
