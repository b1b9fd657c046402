/*
 * Words a farm's status and age: two badge tables made from the shared status labels, and a
 * function that writes a number of months in one of three lengths.
 */
import { FARM_STATUS_LABELS } from '@/features/farm-records'
import type { BadgeVariant } from '@/ui/badge'
import type { StatusTable } from '@/ui/status-badge'

/**
 * The labels decide which keys exist; a status not named in variants gets an undefined variant.
 */
const farmStatuses = (variants: Record<string, BadgeVariant>): StatusTable =>
  Object.fromEntries(
    Object.entries(FARM_STATUS_LABELS).map(([key, label]) => [
      key,
      { label, variant: variants[key] },
    ]),
  )

/** On a farm's card. */
export const FARM_STATUS_BADGES = farmStatuses({
  active: 'success',
  under_management: 'info',
  suspended: 'warning',
})

/** On a farm's own page. */
export const FARM_DETAIL_STATUS_BADGES = farmStatuses({
  active: 'success',
  under_management: 'info',
  inactive: 'warning',
  suspended: 'danger',
})

/**
 * Spaces are part of these pieces, because ageText joins them without adding any.
 */
const AGE_FORMS = {
  long: { year: ' سنة', and: ' و ', month: ' شهر' },
  short: { year: ' س', and: ' ', month: ' ش' },
  compact: { year: 'س', and: ' ', month: 'ش' },
}

/** Whole months as years and months; null where the age is not known. */
export function ageText(months: number | null | undefined, form: keyof typeof AGE_FORMS) {
  if (months == null) return null
  // Below a year the form makes no difference, and 0 is a known age that is written out.
  if (months < 12) return `${months} شهر`
  const { year, and, month } = AGE_FORMS[form]
  // In the short form 14 months gives "1 س 2 ش". For 24 the rest is 0, so the months are left out:
  // "2 س".
  const rest = months % 12
  return `${Math.floor(months / 12)}${year}${rest > 0 ? `${and}${rest}${month}` : ''}`
}
